// pack RES OUT: rasterises the drawings below RES into texture pages below OUT.
//
// OUT/index.json lists them by group: the size of each page (the file GROUP.N.zst: rows of premultiplied RGBA, packed
// by zstd), and each drawing as [page, x, y, width, height, left, top, full width, full height, insets top, right,
// bottom, left]; clear borders are cut off. A group whose drawings are the same as last time stays as it is.
#include <zstd.h>

#include <algorithm>
#include <atomic>
#include <boost/json.hpp>
#include <cstdio>
#include <fstream>
#include <iterator>
#include <mutex>
#include <thread>

#include "groups.h"
#include "page.h"

namespace fs = std::filesystem;
namespace json = boost::json;

namespace {
std::string read(const fs::path& file) {
  std::ifstream stream(file, std::ios::binary);
  return {std::istreambuf_iterator<char>(stream), {}};
}

// Writes beside the target and renames afterwards, so a reader never meets a half-written file
// under the final name. The stream is a temporary and is closed before the rename.
void write(const fs::path& file, std::string_view content) {
  const fs::path fresh = file.string() + ".new";
  std::ofstream(fresh, std::ios::binary) << content;
  fs::rename(fresh, file);
}

// Page 0 of "heroes/401" becomes "heroes_401.0.zst", so all pages lie in one folder.
std::string pageFile(const std::string& group, size_t page) {
  std::string name = group;
  std::ranges::replace(name, '/', '_');
  return name + "." + std::to_string(page) + ".zst";
}

class Packer {
 public:
  Packer(fs::path res, fs::path out, std::string_view program)
      : res_(std::move(res)), out_(std::move(out)), seed_(std::hash<std::string_view>()(program)) {
    // Without an index from an earlier run old_ stays empty, and every group is packed.
    if (fs::exists(out_ / "index.json")) old_ = json::parse(read(out_ / "index.json")).as_object();
  }

  bool run() {
    Groups groups = findGroups(res_);
    std::vector<Groups::value_type*> work;
    for (auto& group : groups) work.push_back(&group);
    std::atomic<size_t> next = 0;
    const auto worker = [&] {
      // The atomic counter hands each index to one worker only, so a group's drawings are changed
      // by a single thread.
      for (size_t i = next++; i < work.size(); i = next++) pack(work[i]->first, work[i]->second);
    };
    std::vector<std::jthread> workers;
    // hardware_concurrency() may return 0 when the number is unknown; one worker is started even
    // then.
    for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i) workers.emplace_back(worker);
    // Destroying a jthread joins it. Only after this are failed_ and index_ final, and index_ can
    // be read without the lock.
    workers.clear();
    if (failed_) return false;
    removeOldPages();
    write(out_ / "index.json", json::serialize(index_));
    return true;
  }

 private:
  void pack(const std::string& name, std::vector<Drawing>& drawings) {
    const std::string key = keyOf(drawings);
    // With an equal key the old entry is carried over and its page files are left alone; nothing
    // is rasterised.
    if (const auto* old = old_.if_contains(name); old && old->at("key") == json::value(key)) return keep(name, *old);
    for (Drawing& drawing : drawings)
      if (!rasterise(drawing)) {
        std::fprintf(stderr, "pack: %s is no drawing\n", drawing.file.c_str());
        // The other workers go on with their groups; run() looks at this once they are done, and
        // then leaves the index as it was.
        failed_ = true;
        return;
      }
    const Layout layout = layOut(drawings);
    json::array pages;
    for (const Page& page : layout.pages) {
      // The count of pages so far is the number of this one, so the file must be named before the
      // page is added to the list.
      savePage(out_ / pageFile(name, pages.size()), page);
      pages.push_back({page.width, page.height});
    }
    json::object pictures;
    for (size_t i = 0; i < drawings.size(); ++i) pictures[drawings[i].name] = entryOf(drawings[i], layout.places[i]);
    keep(name, {{"key", key}, {"pages", std::move(pages)}, {"pictures", std::move(pictures)}});
  }

  // Starts from the hash of the program and mixes in each name, file content and inset.
  // Multiplying before each step makes the order count, so the drawings must come sorted.
  std::string keyOf(const std::vector<Drawing>& drawings) const {
    size_t key = seed_;
    const auto add = [&](std::string_view text) { key = key * 1099511628211u ^ std::hash<std::string_view>()(text); };
    for (const Drawing& drawing : drawings) {
      add(drawing.name);
      add(read(drawing.file));
      for (const int inset : drawing.insets) add(std::to_string(inset));
    }
    return std::to_string(key);
  }

  static json::array entryOf(const Drawing& drawing, const Place& place) {
    json::array entry{place.page,   place.x,     place.y,       drawing.wide,  drawing.high,
                      drawing.left, drawing.top, drawing.width, drawing.height};
    // Only nine-slices have insets; the entries of other drawings end after nine numbers.
    std::ranges::copy(drawing.insets, std::back_inserter(entry));
    return entry;
  }

  static void savePage(const fs::path& file, const Page& page) {
    const size_t size = page.pixels.size() * sizeof page.pixels[0];
    // The bound is the largest size that zstd can need for this input; afterwards the string is
    // cut to what was really used.
    std::string packed(ZSTD_compressBound(size), '\0');
    packed.resize(ZSTD_compress(packed.data(), packed.size(), page.pixels.data(), size, 3));
    write(file, packed);
  }

  // Workers call this at the same time, so index_ is changed under the lock only. old_ needs none,
  // as it is just read while they run.
  void keep(const std::string& name, json::value group) {
    const std::lock_guard lock(mutex_);
    index_[name] = std::move(group);
  }

  // Pages that still exist keep their names, so only the surplus goes: a group that shrank from
  // three pages to one loses pages 1 and 2. A group that is gone loses all of them. This needs the
  // complete index_, or pages in use would be removed.
  void removeOldPages() const {
    for (const auto& [name, group] : old_) {
      const auto* now = index_.if_contains(name);
      const size_t left = now ? now->at("pages").as_array().size() : 0;
      for (size_t page = left; page < group.at("pages").as_array().size(); ++page)
        fs::remove(out_ / pageFile(name, page));
    }
  }

  fs::path res_, out_;
  size_t seed_;
  json::object old_, index_;
  std::mutex mutex_;
  std::atomic<bool> failed_ = false;
};
}  // namespace

int main(int, char** argv) {
  const fs::path out = argv[2];
  fs::create_directories(out);
  // A newer packer packs everything anew.
  return Packer(argv[1], out, read(argv[0])).run() ? 0 : 1;
}
