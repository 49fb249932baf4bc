// A record that the server keeps for a feature, without knowing its fields. Its type says under which name:
//
//   struct ArenaLadder {
//     static constexpr std::string_view kName = "arenaLadder";  // in saved games: it never changes
//     std::map<int, long long> holders;
//     FIELDS(holders)
//   };
#pragma once
#include <memory>

#include "gamebase/record.h"

class KeptRecord {
 public:
  virtual ~KeptRecord() = default;
  virtual void read(const Json& saved) = 0;
  virtual Json write() const = 0;
  virtual bool isWritten(const Json& saved) const = 0;  // whether `write` would give this

  template <class T>
  static std::unique_ptr<KeptRecord> make();
  template <class T>
  T& as();  // throws when two types have taken one name

 private:
  template <class T>
  struct Of;
};
using MakeKept = std::unique_ptr<KeptRecord> (*)();

template <class T>
struct KeptRecord::Of final : KeptRecord {
  void read(const Json& saved) override { record = fromJson<T>(saved); }
  Json write() const override { return toJson(record); }
  bool isWritten(const Json& saved) const override { return ::isWritten(record, saved); }
  T record{};
};
template <class T>
std::unique_ptr<KeptRecord> KeptRecord::make() {
  return std::make_unique<Of<T>>();
}
template <class T>
T& KeptRecord::as() {
  return dynamic_cast<Of<T>&>(*this).record;
}
