// What a player has already looked at, in a small file on this device: entries, each followed by a comma.
#pragma once
#include <string>
#include <string_view>
#include <vector>

class ReadMarks {
 public:
  explicit ReadMarks(const char* name) : name_(name) {}
  // Reads the marks of a player or a device. Of what is over by now, nothing is kept.
  void load(std::string_view owner, const std::vector<std::string>& current);
  bool isRead(const std::string& id) const;
  void setRead(const std::string& id);

 private:
  const char* const name_;
  std::string path_;
  std::vector<std::string> read_;
};
