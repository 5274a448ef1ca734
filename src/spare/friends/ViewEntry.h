#pragma once

#include <functional>
#include <string>

#include "core/Json.h"
#include "data/Texts.h"
#include "ui/Button.h"
#include "ui/TableView.h"

// An entry of "CreatingViewUsingData": the place, size, picture and words of one part of a view.
class ViewEntry {
 public:
  ViewEntry(const char* view, const char* name) : m_entry(viewData("CreatingViewUsingData")[view][name]) {}

  double operator[](const char* key) const { return GetNumFromJsonTable(m_entry, key); }
  std::string word(const char* key) const { return GetStrFromJsonTable(m_entry, key); }

  // Adds the part at the entry's position, and in its size if it has one.
  template <class T>
  T* place(DrawingBase& parent, Own<T> part) const {
    part->setPos((*this)["x"], (*this)["y"]);
    if ((*this)["w"] > 0) part->setSize((*this)["w"], (*this)["h"]);
    return parent.addChild(std::move(part));
  }
  Image* addImage(DrawingBase& parent, const char* fileKey = "fileName") const {
    return place(parent, make<Image>(word(fileKey)));
  }
  template <class T = Text>
  T* addText(DrawingBase& parent, const std::string& text, const char* x = "x", const char* y = "y") const {
    const ViewEntry& at = *this;
    T* added = parent.addChild(
        make<T>(text, at["w"], at["h"], Align(at["align"]), "", at["size"], at["r"], at["g"], at["b"]));
    added->setPos(at[x], at[y]);
    return added;
  }
  // Adds a button with the entry's label. `face` is the entry of "commonData" with the button's picture.
  MahjongButton* addButton(DrawingBase& parent, const char* name, const char* face,
                           std::function<void()> onClick) const {
    auto* button = place(parent, make<MahjongButton>(ViewEntry("commonData", face).word("fileName")));
    const ViewEntry& at = *this;
    button->addChild(make<Text>(word("str"), button->getSize().x, button->getSize().y, kAlignCenter, "",
                                at["size"], at["r"], at["g"], at["b"]));
    button->setName(name);
    button->setOnAction(&parent, std::move(onClick));
    return button;
  }
  ListView* addList(DrawingBase& parent, Rect box) const {
    auto* list = parent.addChild(make<ListView>(box.x, box.y, box.w, box.h));
    list->setScrollBarWidth((*this)["scrollBarWidth"]);
    list->setMaxClickOffset((*this)["maxClickOffset"]);
    return list;
  }
  Rect box() const { return {(*this)["x"], (*this)["y"], (*this)["w"], (*this)["h"]}; }

 private:
  JsonNode m_entry;
};
