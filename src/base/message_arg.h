#pragma once

#include <cstdint>
#include <string_view>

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

inline std::string_view TextFromMsgArg(MsgArg value) { return value ? FromMsgArg<const char>(value) : ""; }
