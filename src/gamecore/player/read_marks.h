// What a player has already looked at, in a small file of his on this device: entries, each followed by a comma.
#pragma once
#include <string>
#include <vector>

class ReadMarks {
 public:
  explicit ReadMarks(const char* name) : name_(name) {}
  // Reads the marks of the player in the game. Of what is over by now, nothing is kept.
  void load(const std::vector<std::string>& current);
  bool isRead(const std::string& id) const;
  void setRead(const std::string& id);

 private:
  std::string path() const;
  const char* const name_;
  std::vector<std::string> read_;
};
