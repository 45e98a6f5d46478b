#pragma once

#include <list>
#include <memory>
#include <optional>

#include "base/math3d.h"
#include "base/message_arg.h"

// Everything that stands in the world.
class CGameObject {
 public:
  CGameObject() = default;
  CGameObject(const CGameObject&) = delete;
  CGameObject& operator=(const CGameObject&) = delete;
  virtual ~CGameObject() = default;
  virtual bool OnProcess() { return true; }  // false: the world deletes the object
  virtual MsgArg SendMsg(CGameObject* /*sender*/, int /*message*/, MsgArg /*a*/ = 0, MsgArg /*b*/ = 0, MsgArg /*c*/ = 0,
                         MsgArg /*d*/ = 0) {
    return 0;
  }
  virtual void Render(const Matrix& /*view*/) {}
  virtual int Get8Dir(float rotation) const;

 private:
  template <class T>
  friend class ObjectRef;
  friend class CWorld;
  std::optional<std::list<std::unique_ptr<CGameObject>>::iterator> m_worldPlace;
  std::shared_ptr<char> m_life;  // made when somebody wants to know about its end
};

// An object that may end at any time: from then on this reads null.
template <class T>
class ObjectRef {
 public:
  ObjectRef() = default;
  ObjectRef(T* object) : m_object(object) {
    if (!object) return;
    std::shared_ptr<char>& life = static_cast<CGameObject*>(object)->m_life;
    if (!life) life = std::make_shared<char>();
    m_life = life;
  }

  T* Get() const { return m_life.expired() ? nullptr : m_object; }
  operator T*() const { return Get(); }
  T* operator->() const { return Get(); }

 private:
  T* m_object = nullptr;
  std::weak_ptr<char> m_life;
};

// A world direction as the camera sees it, 0 to 360 degrees; 0 without a game.
float GetAngleToCamera(float rotation);

float GetCameraDistance();
// Screen pixels for a unit of the drawing effects: they shrink as the camera goes away.
inline float GetEffectUnit() { return 400 / GetCameraDistance(); }
