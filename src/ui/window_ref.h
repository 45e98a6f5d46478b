#pragma once

#include <memory>

#include "ui/window_mgr.h"

// A window that somebody else may delete at any time: from then on this reads null.
template <class T = UIWindow>
class WindowRef {
 public:
  WindowRef() = default;
  WindowRef(T* window) : m_place(UIWindowMgr::GetInstance().GetPlaceOf(window)) {}

  T* Get() const { return m_place ? static_cast<T*>(*m_place) : nullptr; }
  operator T*() const { return Get(); }
  T* operator->() const { return Get(); }

 private:
  std::shared_ptr<UIWindow*> m_place;
};
