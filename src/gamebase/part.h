// A record that may be missing.
//
//   Part<ForceInfo> ForceInfo;                  // declaring ForceInfo is enough for this
//   if (data.ForceInfo) ...                     // is it there?
//   data.ForceInfo->LevelId                     // a missing record reads as an empty one
//   data.ForceInfo.edit().LevelId = 10001;      // made when missing
//
// Readers need no checks, then, and whoever holds many such records need not know their fields.
#pragma once
#include <memory>

#include "gamebase/record.h"

template <class T>
class Part {
 public:
  explicit operator bool() const { return record_ != nullptr; }
  const T& operator*() const {
    static const T missing{};
    return record_ ? *record_ : missing;
  }
  const T* operator->() const { return &**this; }
  T& edit() {
    if (!record_) set({});
    return *record_;
  }
  void set(T record) {
    record_ = {new T(std::move(record)), [](T* old) { delete old; }};
  }
  void reset() { record_.reset(); }

 private:
  std::unique_ptr<T, void (*)(T*)> record_{nullptr, [](T*) {}};
};

template <class T>
struct RecordCodec<Part<T>> {
  static void read(Part<T>& part, const Json& value) {
    if (value.is_structured())
      part.set(fromJson<T>(value));
    else
      part.reset();
  }
  static Json write(const Part<T>& part) { return part ? toJson(*part) : Json(); }
};
