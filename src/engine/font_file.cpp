/*
 * Opens a font through a FreeType stream of its own that reads the file on demand. `openFontFile`
 * ties an `OpenFile` to the stream, and FreeType then calls `readPiece` for bytes and `closeFile`
 * at the end. Small reads are served from kept pages, middling ones from a single buffer, and
 * large ones go straight to the disk.
 */
#include "engine/font_file.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <unordered_map>
#include <vector>

namespace {
constexpr size_t kPage = 4096;

// Of each letter FreeType asks for its curves, sometimes twice, and for its measures, two bytes at a time. The pages
// with the measures are few, and kept.
struct OpenFile {
  struct Piece {
    unsigned long start = 0;
    std::vector<unsigned char> bytes;
  };
  int descriptor;
  std::unordered_map<unsigned long, Piece> pages;
  Piece curves;

  size_t read(unsigned long start, unsigned char* to, size_t count) const {
    // A failed read counts as no bytes.
    return size_t(std::max<ssize_t>(pread(descriptor, to, count, off_t(start)), 0));
  }
  void read(unsigned long start, size_t count, Piece& piece) const {
    piece.start = start;
    piece.bytes.resize(count);
    // Cut to what really came, so that `holds` can tell at the end of the file.
    piece.bytes.resize(read(start, piece.bytes.data(), count));
  }
  const Piece& pageOf(unsigned long offset) {
    const auto [page, isNew] = pages.try_emplace(offset / kPage);
    // Offset 10000 lies in page 2, which starts at 8192.
    if (isNew) read(offset / kPage * kPage, kPage, page->second);
    return page->second;
  }
};

bool holds(const OpenFile::Piece& piece, unsigned long offset, unsigned long count) {
  return offset >= piece.start && offset + count <= piece.start + piece.bytes.size();
}

unsigned long readPiece(FT_Stream stream, unsigned long offset, unsigned char* to, unsigned long count) {
  if (count == 0) return offset > stream->size;  // asked whether it may go there
  auto& file = *static_cast<OpenFile*>(stream->descriptor.pointer);
  if (count > kPage) return file.read(offset, to, count);  // whole tables, as it opens
  // Two bytes at 4094 still fit their page; four there would cross into the next, and go through
  // `curves`.
  const bool isMeasure = count <= 4 && offset % kPage + count <= kPage;
  if (!isMeasure && !holds(file.curves, offset, count)) file.read(offset, count, file.curves);
  const OpenFile::Piece& piece = isMeasure ? file.pageOf(offset) : file.curves;
  // FreeType takes fewer bytes than it asked for as an error.
  if (!holds(piece, offset, count)) return 0;
  std::copy_n(piece.bytes.begin() + std::ptrdiff_t(offset - piece.start), count, to);
  return count;
}

// Ends all that `openFontFile` made for the stream: the descriptor, the `OpenFile` and the stream
// record itself. Nothing may use them afterwards.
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
  from.stream->descriptor.pointer = new OpenFile{opened, {}, {}};
  from.stream->read = readPiece;
  from.stream->close = closeFile;
  FT_Face result = nullptr;
  return FT_Open_Face(library, &from, face, &result) == 0 ? result : nullptr;
}
