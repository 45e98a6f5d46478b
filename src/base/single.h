#pragma once

#include <memory>

// Base of the managers that start-up makes one by one and shut-down deletes in reverse.
template <class T>
class Single {
 public:
  static bool CreateInstance() {  // false when there is one already
    if (s_instance) return false;
    s_instance = std::make_unique<T>();
    return true;
  }
  static void DestroyInstance() { s_instance.reset(); }
  static T* GetInstance() { return s_instance.get(); }

 private:
  static inline std::unique_ptr<T> s_instance;
};
