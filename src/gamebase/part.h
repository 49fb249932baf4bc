// A record that may be missing.
//
//   Part<ForceInfo> ForceInfo;                  // declaring ForceInfo is enough for this
//   if (data.ForceInfo) ...                     // is it there?
//   data.ForceInfo->LevelId                     // a missing record reads as an empty one
//   data.ForceInfo.edit().LevelId = 10001;      // made when missing
//
// Readers need no checks, then, and whoever holds many such records need not know their fields.
#pragma once
#include <utility>

#include "gamebase/record.h"

template <class T>
class Part {
 public:
  Part() = default;
  Part(Part&& other) noexcept { take(other); }
  Part& operator=(Part&& other) noexcept {
    Part old(std::move(*this));
    take(this == &other ? old : other);
    return *this;
  }
  ~Part() { reset(); }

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
    T* const fresh = new T(std::move(record));
    reset();
    record_ = fresh;
    free_ = [](T* old) { delete old; };
  }
  void reset() {
    if (record_) free_(std::exchange(record_, nullptr));
  }

 private:
  void take(Part& other) {
    record_ = std::exchange(other.record_, nullptr);
    free_ = other.free_;
  }

  // No std::unique_ptr: hundreds of files would each instantiate it for dozens of records.
  T* record_ = nullptr;
  void (*free_)(T*) = nullptr;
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
  static bool isWritten(const Part<T>& part, const Json& value) {
    return part ? ::isWritten(*part, value) : value.is_null();
  }
};
