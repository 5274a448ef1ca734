#include "preview/Preview.h"

#include <poll.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>
#include <functional>
#include <iostream>
#include <nlohmann/json.hpp>
#include <sstream>

#include "core/SceneLoader.h"
#include "core/System.h"
#include "engine/Canvas.h"
#include "engine/Log.h"
#include "ui/Image.h"
#include "ui/Text.h"
#include "ui/TextView.h"
#include "ui/Widgets.h"
#include "widgets/MoreWidgets.h"

namespace {
// The layout editor's custom control, which is a plain node.
class Custom : public Node {
 public:
};

Own<DrawingBase> editor_loadCustom(const LayoutNode& node) {
  if (node.customName != "Custom") return nullptr;
  Own<Custom> custom = make<Custom>();
  SceneLoader::setBaseInfo(*custom, node);
  return custom;
}

DrawingBase& widgetNamed(const std::string& name) {
  DrawingBase* widget = SceneLoader::editorWidget(name);
  if (!widget) throw UsageError("no such widget: " + name);
  return *widget;
}

template <class Widget>
Widget& widgetOf(DrawingBase& widget) {
  auto* kind = dynamic_cast<Widget*>(&widget);
  if (!kind) throw UsageError("this widget takes no such command: " + widget.getName());
  return *kind;
}

// The words of a command after the widget's name.
struct Words {
  std::istringstream in;
  double number() {
    double value;
    if (!(in >> value)) throw UsageError("a number is missing");
    return value;
  }
  bool flag() { return number() != 0; }
  std::string word() {
    std::string value;
    in >> value;
    return value;
  }
  // The rest of the line, with its blanks.
  std::string rest() {
    std::string value;
    std::getline(in >> std::ws, value);
    return value;
  }
};

using Change = std::function<void(DrawingBase&, Words&)>;

const std::map<std::string, Change>& changes() {
  static const std::map<std::string, Change> table = {
      {"editor_setPos",
       [](auto& w, Words& a) {
         const double x = a.number();
         w.setPos(x, a.number());
       }},
      {"editor_setSize",
       [](auto& w, Words& a) {
         const double x = a.number();
         w.setSize(x, a.number());
       }},
      {"editor_setFillRegion",
       [](auto& w, Words& a) {
         if (!a.flag()) return w.setFillRegion(false);
         const double left = a.number(), top = a.number(), right = a.number(), bottom = a.number();
         w.setFillRegion(true, left, top, right, bottom);
       }},
      {"editor_setAlign", [](auto& w, Words& a) { w.setAlign(Align(int(a.number()))); }},
      {"editor_setFillParent",
       [](auto& w, Words& a) {
         const bool x = a.flag();
         w.setFillParent(x, a.flag());
       }},
      {"editor_setColor",
       [](auto& w, Words& a) {
         const double r = a.number(), g = a.number();
         w.setColor(r, g, a.number());
       }},
      {"editor_setTransparency", [](auto& w, Words& a) { w.setTransparency(a.number()); }},
      {"editor_setVisible", [](auto& w, Words& a) { w.setVisible(a.flag()); }},
      {"editor_setName", [](auto& w, Words& a) { w.setName(a.rest()); }},
      {"editor_setLevel", [](auto& w, Words& a) { w.setLevel(int(a.number())); }},
      {"editor_removeChild", [](auto& w, Words& a) { w.removeChild(&widgetNamed(a.word())); }},
      {"editor_setResRectPlain",
       [](auto& w, Words& a) {
         const int index = int(a.number());
         const double x = a.number(), y = a.number(), width = a.number();
         widgetOf<DrawingImage>(w).setResRectPlain(index, {x, y, width, a.number()});
       }},
      {"editor_setFile",
       [](auto& w, Words& a) {
         LayoutNode node;
         node.file = a.word();
         if (const std::string atlas = a.word(); !atlas.empty()) node.packFile = atlas;
         const auto file = SceneLoader::getResPath(node, node.file);
         if (!file) throw UsageError("no such picture: " + *node.file);
         widgetOf<Image>(w).setFile(*file);
       }},
      // The text comes last: width, height, red, green, blue, text.
      {"editor_setText",
       [](auto& w, Words& a) {
         const double width = a.number(), height = a.number(), r = a.number(), g = a.number(), b = a.number();
         const auto write = [&](auto& label) {
           label.setTextColor(r, g, b);
           label.setText(a.rest(), width, height);
         };
         if (auto* lines = dynamic_cast<TextView*>(&w)) return write(*lines);
         write(widgetOf<Text>(w));
       }},
  };
  return table;
}
}  // namespace

Point editor_calcSetPos(const DrawingBase& widget, double x, double y) {
  if (widget.getFillRegion()) return {x, y};
  const double scale = System::getLayoutScale();
  const DrawingBase* parent = widget.getParent();
  const Point size = widget.getSize();
  const Point room =
      parent ? parent->getSize() : Point{System::getScreenScaleWidth(), System::getScreenScaleHeight()};
  const double spareX = (room.x - size.x) * scale, spareY = (room.y - size.y) * scale;
  const Align align = widget.getAlign();
  const auto offset = [](int side, double spare, double at) {
    return side < 0 ? at : side > 0 ? spare - at : at - spare / 2;
  };
  return {offset(horizontalSide(align), spareX, x), offset(verticalSide(align), spareY, y)};
}

void Preview::load() {
  registerWidgets();
  registerMoreWidgets();
  SceneLoader::registLoadFunc("CustomControl", editor_loadCustom);
  m_editor = callEachFrame(nullptr, [this](int) { readCommands(); });
  m_root = SceneLoader::load(layoutNamed(m_layout));
  m_root->setVisible(true);
  // Layouts place dialogs above the screen, ready to drop in. Moves them to the middle.
  const auto dropIn = [](DrawingBase& part, double room) {
    const double height = part.getSize().y;
    if (height > 0 && part.getUnalignPos().y + height <= 0) part.setPos({}, (room - height) / 2);
  };
  dropIn(*m_root, System::getScreenScaleHeight());
  for (DrawingBase* part : m_root->getChildren()) dropIn(*part, m_root->getSize().y);
}

void Preview::key(Key key) {
  if (key == Key::Back) App::getInstance().quit();
}

void Preview::onError(const std::string& text) {
  FwLog(text);
  App::getInstance().quit(2);
}

void Preview::draw(Canvas& canvas) {
  // A neutral background, so that light and dark parts both show.
  canvas.rectangle({}, canvas.width(), canvas.height(), {0.25f, 0.3f, 0.28f, 1});
  StageProgram::draw(canvas);
}

void Preview::readCommands() {
  pollfd input{STDIN_FILENO, POLLIN, 0};
  char bytes[4096];
  while (poll(&input, 1, 0) > 0 && (input.revents & POLLIN)) {
    const ssize_t count = read(STDIN_FILENO, bytes, sizeof bytes);
    if (count <= 0) break;
    m_typed.append(bytes, size_t(count));
  }
  for (size_t end; (end = m_typed.find('\n')) != std::string::npos; m_typed.erase(0, end + 1)) {
    try {
      if (const std::string result = command(m_typed.substr(0, end)); !result.empty())
        std::cout << result << std::endl;
    } catch (const std::exception& error) {
      FwLog(error.what());
    }
  }
}

std::string Preview::command(const std::string& line) {
  Words words{std::istringstream(line)};
  const std::string name = words.word();
  if (name.empty()) return "";
  if (name == "editor_newClass" || name == "editor_newCustom") {
    const auto json = nlohmann::json::parse(words.rest(), nullptr, false);
    if (!json.is_object()) throw UsageError(name + " takes a layout node");
    const LayoutNode node = LayoutNode::fromJson(json);
    Own<DrawingBase> widget =
        name == "editor_newClass" ? SceneLoader::loadOne(node) : editor_loadCustom(node);
    if (!widget) throw UsageError("no such custom control");
    SceneLoader::registerForEditor(node, widget.get());
    widget->addToRoot();
    const std::string editorName = "editor" + std::to_string(node.time);
    m_made[editorName] = std::move(widget);
    return editorName;
  }
  const std::string target = words.word();
  DrawingBase& widget = widgetNamed(target);
  if (name == "editor_addChild") {
    const std::string childName = words.word();
    DrawingBase& child = widgetNamed(childName);
    for (const DrawingBase* above = &widget; above; above = above->getParent())
      if (above == &child) throw UsageError("a widget cannot lie in itself: " + childName);
    const auto made = m_made.find(childName);
    if (made != m_made.end()) {
      widget.addChild(std::move(made->second));
      m_made.erase(made);
    } else if (DrawingBase* parent = child.getParent()) {
      widget.addChild(parent->removeChild(&child));
    }
    return "";
  }
  if (name == "editor_calcSetPos") {
    const double x = words.number();
    const Point pos = editor_calcSetPos(widget, x, words.number());
    std::ostringstream result;
    result << pos.x << ' ' << pos.y;
    return result.str();
  }
  const auto change = changes().find(name);
  if (change == changes().end()) throw UsageError("no such command: " + name);
  change->second(widget, words);
  return "";
}

bool Preview::drawAll(App& app, const std::string& folder) {
  std::filesystem::create_directories(folder);
  std::vector<std::string> names;
  for (const auto& file : std::filesystem::directory_iterator(app.options().share + "/view/SC_800_480"))
    names.push_back(file.path().stem());
  std::sort(names.begin(), names.end());
  bool all = true;
  for (const std::string& name : names) {
    try {
      Preview preview(name);
      preview.load();
      Canvas& canvas = Canvas::getInstance();
      canvas.begin();
      preview.draw(canvas);
      canvas.submit();
      all &= canvas.save(folder + "/" + name + ".png");
    } catch (const std::exception& error) {
      FwLog(name + ": " + error.what());
      all = false;
    }
    DeletionQueue::deleteAll();
  }
  return all;
}
