#include "Studio.h"

#include <algorithm>
#include <atomic>
#include <exception>
#include <functional>
#include <mutex>
#include <stdexcept>
#include <thread>

#include "Files.h"

namespace fs = std::filesystem;

namespace {

// Some names start with a slash and still mean a place below the folder.
fs::path below(const fs::path& folder, const std::string& path) {
  return folder / fs::path(path).relative_path();
}

// Runs all jobs, in their order, on all processors; the first failure is thrown when all have ended.
void runAll(const std::vector<std::function<void()>>& jobs) {
  std::atomic<size_t> next = 0;
  std::exception_ptr failure;
  std::mutex guard;
  const auto work = [&] {
    for (size_t i = next++; i < jobs.size(); i = next++) {
      try {
        jobs[i]();
      } catch (...) {
        const std::lock_guard lock(guard);
        if (!failure) failure = std::current_exception();
      }
    }
  };
  {
    std::vector<std::jthread> hands(std::max(1u, std::thread::hardware_concurrency()));
    for (std::jthread& hand : hands) hand = std::jthread(work);
  }
  if (failure) std::rethrow_exception(failure);
}

// A picture under several names becomes one file, which the game then decodes once.
void linkTwins(const fs::path& images, const std::map<std::string, Size>& singles) {
  std::map<std::tuple<double, double, std::string>, fs::path> firsts;
  for (const auto& [path, size] : singles) {
    const fs::path file = below(images, path);
    const fs::path& first = firsts.try_emplace({size.w, size.h, readFile(file)}, file).first->second;
    if (fs::equivalent(first, file)) continue;
    fs::remove(file);
    std::error_code noLinksHere;
    fs::create_hard_link(first, file, noLinksHere);
    if (noLinksHere) fs::copy_file(first, file);
  }
}

Surface load(const fs::path& file) {
  Surface picture(cairo_image_surface_create_from_png(file.c_str()), cairo_surface_destroy);
  if (cairo_surface_status(picture.get()) != CAIRO_STATUS_SUCCESS)
    throw std::runtime_error(file.string() + " is no PNG picture");
  return picture;
}

Size pixelsOf(cairo_surface_t* picture) {
  return {double(cairo_image_surface_get_width(picture)), double(cairo_image_surface_get_height(picture))};
}

Surface shrunk(Surface picture, double share) {
  const Size pixels = pixelsOf(picture.get());
  Surface small(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, int(pixels.w * share), int(pixels.h * share)),
                cairo_surface_destroy);
  cairo_t* cr = cairo_create(small.get());
  cairo_scale(cr, share, share);
  cairo_set_source_surface(cr, picture.get(), 0, 0);
  cairo_paint(cr);
  cairo_destroy(cr);
  return small;
}

// The empty margins in whole units, less a little room for soft edges. An empty picture keeps one unit.
Margins marginsOf(cairo_surface_t* picture, const Cell& cell) {
  constexpr int kRoom = 2;
  constexpr uint32_t kFaintest = 2;
  cairo_surface_flush(picture);
  const Size pixels = pixelsOf(picture);
  int left = int(pixels.w), top = int(pixels.h), right = 0, bottom = 0;
  for (int y = 0; y < pixels.h; ++y) {
    const auto* row = reinterpret_cast<const uint32_t*>(cairo_image_surface_get_data(picture) +
                                                        y * cairo_image_surface_get_stride(picture));
    for (int x = 0; x < pixels.w; ++x) {
      if (row[x] >> 24 < kFaintest) continue;
      left = std::min(left, x), top = std::min(top, y);
      right = std::max(right, x + 1), bottom = y + 1;
    }
  }
  if (right == 0) return {0, 0, cell.w - 1, cell.h - 1};
  const auto units = [](double empty) { return std::max(0, int(empty / kPixelsPerUnit) - kRoom); };
  return {units(left), units(top), units(pixels.w - right), units(pixels.h - bottom)};
}

// A plate in the usual style, for a picture that nobody has designed yet.
void plainPlate(Brush& b) {
  b.round(b.box().inset(1), 20);
  b.fillKeep(Fill::down(0, b.h, {kPanelTop, kPanelBottom}));
  b.stroke(kGold, 2);
}

}  // namespace

Studio::Studio(const Gallery& gallery, const Assets& assets, fs::path realArt)
    : m_gallery(gallery), m_assets(assets), m_realArt(std::move(realArt)) {
  if (!m_realArt.empty() && fs::exists(m_realArt / "sizes.json")) {
    const auto sizes = nlohmann::json::parse(readFile(m_realArt / "sizes.json"));
    for (const auto& [path, size] : sizes.items()) m_realSizes[path] = {size.at(0), size.at(1)};
  }
  for (const auto& [path, picture] : gallery.pictures())
    if (picture.size.w > 0 && !assets.leavesOut(path)) m_singles[path] = {};
  for (const auto& [path, size] : assets.singles()) m_singles[path] = size;
  for (const Sheet& sheet : assets.sheets()) m_singles.erase(sheet.file);
  for (auto& [path, size] : m_singles) {
    if (!gallery.find(path) && realFile(path).empty()) m_unknown.push_back(path);
    size = naturalSize(path, size);
  }
  for (const Sheet& sheet : assets.sheets())
    for (const std::string& key : sheet.keys)
      if (const std::string path = pathInSheet(sheet, key); !gallery.find(path) && realFile(path).empty())
        m_unknown.push_back(path);
}

fs::path Studio::realFile(const std::string& path) const {
  if (m_realArt.empty() || !fs::is_regular_file(below(m_realArt, path))) return {};
  return below(m_realArt, path);
}

Size Studio::naturalSize(const std::string& path, Size asked) const {
  if (const fs::path real = realFile(path); !real.empty()) {
    const auto found = m_realSizes.find(path);
    return found == m_realSizes.end() ? pixelsOf(load(real).get()) : found->second;
  }
  if (asked.w > 0 && asked.h > 0) return asked;
  const Picture* picture = m_gallery.find(path);
  return picture ? picture->size : Size{120, 60};
}

Surface Studio::draw(const std::string& path, Size size) const {
  Brush brush(size);
  if (const fs::path real = realFile(path); !real.empty()) {
    const Surface picture = load(real);
    const Size pixels = pixelsOf(picture.get());
    cairo_scale(brush.cr(), size.w / pixels.w, size.h / pixels.h);
    cairo_set_source_surface(brush.cr(), picture.get(), 0, 0);
    cairo_paint(brush.cr());
  } else if (const Picture* picture = m_gallery.find(path)) {
    picture->paint(brush);
  } else {
    plainPlate(brush);
  }
  return brush.release();
}

void Studio::drawSingle(const std::string& path, const fs::path& images) const {
  if (const fs::path real = realFile(path); !real.empty()) {
    writeFile(below(images, path), readFile(real));
  } else {
    Surface picture = draw(path, m_singles.at(path));
    const Picture* known = m_gallery.find(path);
    if (known && known->sharpness < 1) picture = shrunk(std::move(picture), known->sharpness);
    writePng(below(images, path), picture.get());
  }
}

MarginsByPath Studio::findMargins() const {
  MarginsByPath found;
  std::vector<std::function<void()>> jobs;
  for (const Sheet& sheet : m_assets.sheets())
    for (size_t i = 0; sheet.isAnimation() && i < sheet.keys.size(); ++i) {
      const std::string path = pathInSheet(sheet, sheet.keys[i]);
      jobs.push_back([this, path, &cell = sheet.cells[i], &margins = found[path]] {
        margins = marginsOf(draw(path, {double(cell.w), double(cell.h)}).get(), cell);
      });
    }
  runAll(jobs);
  return found;
}

void Studio::drawSheet(const Sheet& sheet, const fs::path& images) const {
  const double pixelsPerUnit = sheet.isAnimation() ? 1 : kPixelsPerUnit;
  const Surface whole(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, int(sheet.size.w * pixelsPerUnit),
                                                 int(sheet.size.h * pixelsPerUnit)),
                      cairo_surface_destroy);
  cairo_t* cr = cairo_create(whole.get());
  for (size_t i = 0; i < sheet.keys.size(); ++i) {
    const Cell& cell = sheet.cells[i];
    const Surface picture = draw(pathInSheet(sheet, sheet.keys[i]), {double(cell.w), double(cell.h)});
    cairo_save(cr);
    cairo_scale(cr, pixelsPerUnit, pixelsPerUnit);
    if (sheet.isAnimation()) {
      cairo_rectangle(cr, cell.x, cell.y, cell.storedW(), cell.storedH());
      cairo_clip(cr);
    }
    cairo_translate(cr, cell.x - cell.margins.left, cell.y - cell.margins.top);
    cairo_scale(cr, 1 / kPixelsPerUnit, 1 / kPixelsPerUnit);
    cairo_set_source_surface(cr, picture.get(), 0, 0);
    cairo_paint(cr);
    cairo_restore(cr);
  }
  cairo_destroy(cr);
  writePng(images / sheet.file, whole.get());
}

nlohmann::json Studio::sizes() const {
  nlohmann::json all;
  for (const auto& [path, size] : m_singles) all[path] = {size.w, size.h};
  for (const Sheet& sheet : m_assets.sheets()) all[sheet.file] = {sheet.size.w, sheet.size.h};
  return all;
}

std::string Studio::stamp() const {
  std::string all = readFile("/proc/self/exe") + sizes().dump(1);
  for (const Sheet& sheet : m_assets.sheets())
    for (size_t i = 0; i < sheet.keys.size(); ++i)
      all += sheet.keys[i] + " " + std::to_string(sheet.cells[i].w) + " " + std::to_string(sheet.cells[i].h) +
             "\n";
  if (!m_realArt.empty())
    for (const auto& entry : fs::recursive_directory_iterator(m_realArt))
      if (entry.is_regular_file())
        all += entry.path().string() + " " +
               std::to_string(entry.last_write_time().time_since_epoch().count()) + "\n";
  return std::to_string(std::hash<std::string>{}(all));
}

void Studio::removeUnwanted(const fs::path& images) const {
  if (!fs::exists(images / "sizes.json")) return;
  const auto before = nlohmann::json::parse(readFile(images / "sizes.json"), nullptr, false);
  if (!before.is_object()) return;
  const nlohmann::json now = sizes();
  for (const auto& [path, size] : before.items())
    if (!now.contains(path)) fs::remove(below(images, path));
}

void Studio::drawTo(const fs::path& images) const {
  // Written first: if this run is interrupted, the next one needs the list to remove unwanted pictures.
  writeFile(images / "sizes.json", sizes().dump(1));
  struct Job {
    double area;
    std::function<void()> draw;
  };
  std::vector<Job> jobs;
  for (const Sheet& sheet : m_assets.sheets())
    jobs.push_back({double(sheet.size.w) * sheet.size.h, [&] { drawSheet(sheet, images); }});
  for (const auto& [path, size] : m_singles)
    jobs.push_back({size.w * size.h, [this, &path, &images] { drawSingle(path, images); }});
  std::sort(jobs.begin(), jobs.end(), [](const Job& a, const Job& b) { return a.area > b.area; });

  std::vector<std::function<void()>> largestFirst;
  for (Job& job : jobs) largestFirst.push_back(std::move(job.draw));
  runAll(largestFirst);
  linkTwins(images, m_singles);
}
