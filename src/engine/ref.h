// Shared ownership of nodes, textures and the like. Everything runs on one thread, so the count is a plain number.
#pragma once
#include <boost/smart_ptr/intrusive_ptr.hpp>
#include <utility>

class RefCounted {
 public:
  RefCounted() = default;
  RefCounted(const RefCounted&) = delete;
  RefCounted& operator=(const RefCounted&) = delete;
  int refCount() const { return refs_; }

 protected:
  virtual ~RefCounted() = default;

 private:
  mutable int refs_ = 0;
  friend void intrusive_ptr_add_ref(const RefCounted* object) { ++object->refs_; }
  friend void intrusive_ptr_release(const RefCounted* object) {
    if (--object->refs_ == 0) delete object;
  }
};

template <class T>
using Ref = boost::intrusive_ptr<T>;

template <class T, class... Args>
Ref<T> make(Args&&... args) {
  return Ref<T>(new T(std::forward<Args>(args)...));
}
