#pragma once

#include <cstdint>

// Arguments and results of every message hub. They carry pointers as often as numbers.
using MsgArg = std::intptr_t;

template <class T>
MsgArg ToMsgArg(const T* pointer) {
  return reinterpret_cast<MsgArg>(pointer);
}

template <class T>
T* FromMsgArg(MsgArg value) {
  return reinterpret_cast<T*>(value);
}
