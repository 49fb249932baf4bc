#include "engine/font_file.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

namespace {
unsigned long readPiece(FT_Stream file, unsigned long offset, unsigned char* to, unsigned long count) {
  if (count == 0) return offset > file->size;  // asked whether it may go there
  const ssize_t got = pread(int(file->descriptor.value), to, count, off_t(offset));
  return got > 0 ? static_cast<unsigned long>(got) : 0;
}

void closeFile(FT_Stream file) {
  close(int(file->descriptor.value));
  delete file;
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
  from.stream->descriptor.value = opened;
  from.stream->read = readPiece;
  from.stream->close = closeFile;
  FT_Face result = nullptr;
  return FT_Open_Face(library, &from, face, &result) == 0 ? result : nullptr;
}
