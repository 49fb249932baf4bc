#include "engine/font_file.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <array>

namespace {
// Of each letter FreeType asks first for its measures, two bytes at a time. Those come from pages that are kept.
struct OpenFile {
  struct Page {
    unsigned long number = ~0ul;
    size_t size = 0;
    std::array<unsigned char, 4096> bytes;
  };
  int descriptor;
  std::array<Page, 64> pages;

  size_t read(unsigned long offset, unsigned char* to, size_t count) const {
    const ssize_t got = pread(descriptor, to, count, off_t(offset));
    return got > 0 ? size_t(got) : 0;
  }
  const Page& pageOf(unsigned long offset) {
    const unsigned long number = offset / 4096;
    Page& page = pages[number % pages.size()];
    if (page.number != number) {
      page.number = number;
      page.size = read(number * 4096, page.bytes.data(), page.bytes.size());
    }
    return page;
  }
};

unsigned long readPiece(FT_Stream stream, unsigned long offset, unsigned char* to, unsigned long count) {
  if (count == 0) return offset > stream->size;  // asked whether it may go there
  auto& file = *static_cast<OpenFile*>(stream->descriptor.pointer);
  const size_t start = offset % 4096;
  if (count > 4 || start + count > 4096) return file.read(offset, to, count);
  const OpenFile::Page& page = file.pageOf(offset);
  if (start + count > page.size) return 0;
  std::copy_n(page.bytes.begin() + start, count, to);
  return count;
}

void closeFile(FT_Stream stream) {
  auto* const file = static_cast<OpenFile*>(stream->descriptor.pointer);
  close(file->descriptor);
  delete file;
  delete stream;
}
}  // namespace

FT_Face openFontFile(FT_Library library, const std::string& path, int face) {
  const int opened = open(path.c_str(), O_RDONLY | O_CLOEXEC);
  if (opened < 0) return nullptr;
  struct stat about {};
  fstat(opened, &about);
  FT_Open_Args from{};
  from.flags = FT_OPEN_STREAM;
  from.stream = new FT_StreamRec{};  // the face closes it, and so does a failure
  from.stream->size = static_cast<unsigned long>(about.st_size);
  from.stream->descriptor.pointer = new OpenFile{opened, {}};
  from.stream->read = readPiece;
  from.stream->close = closeFile;
  FT_Face result = nullptr;
  return FT_Open_Face(library, &from, face, &result) == 0 ? result : nullptr;
}
