#pragma once

#include <string>
#include <string_view>
#include <type_traits>
#include <variant>
#include <vector>

struct lua_State;

// A value that goes into or comes out of a script function.
using LuaValue = std::variant<bool, int, double, std::string>;

// The one script state, in which all data scripts run.
class CLuaHost {
 public:
  CLuaHost() = default;
  ~CLuaHost() { Close(); }
  CLuaHost(const CLuaHost&) = delete;
  CLuaHost& operator=(const CLuaHost&) = delete;

  void Reset();
  void Close();
  // Runs name.lub or name.lua. Data scripts lie below "LuaFiles514\", the player's own files on disk (looseOnly).
  bool LoadFile(std::string_view name, bool isDataPath = true, bool looseOnly = false);

  // Calls a global function. The signature names the kinds: arguments, ">", results; b boolean, d integer, l double,
  // s text. Results are written only when the call ran:
  //   std::string name;
  //   host.CallFunc("GetJobName", "d>s", jobId, &name);
  template <class... Args>
  bool CallFunc(std::string_view name, std::string_view signature, const Args&... args) {
    std::vector<LuaValue> in;
    std::vector<LuaResult> out;
    (Add(in, out, args), ...);
    return Call(name, signature, in, out);
  }

  int GetGlobalInt(std::string_view name);
  bool IsGlobalTable(std::string_view name);
  int GetTableInt(std::string_view table, int key);  // -1 when there is no such number
  int GetTableInt(std::string_view table, std::string_view key);
  void ShowError(std::string_view caption, std::string_view text);
  lua_State* GetState() const { return m_state; }

 private:
  using LuaResult = std::variant<bool*, int*, double*, float*, std::string*>;

  template <class T>
  static void Add(std::vector<LuaValue>& in, std::vector<LuaResult>& out, const T& arg) {
    if constexpr (std::is_pointer_v<T> && !std::is_same_v<T, const char*>) {
      out.emplace_back(arg);
    } else if constexpr (std::is_same_v<T, bool>) {
      in.emplace_back(arg);
    } else if constexpr (std::is_integral_v<T> || std::is_enum_v<T>) {
      in.emplace_back(static_cast<int>(arg));
    } else if constexpr (std::is_floating_point_v<T>) {
      in.emplace_back(static_cast<double>(arg));
    } else {
      in.emplace_back(std::string(arg));
    }
  }
  bool Call(std::string_view name, std::string_view signature, const std::vector<LuaValue>& in,
            const std::vector<LuaResult>& out);
  void RegisterCallbacks();

  lua_State* m_state = nullptr;
};

// A script state of one's own, closed with the object.
class NLuaState {
 public:
  NLuaState();
  virtual ~NLuaState();
  NLuaState(const NLuaState&) = delete;
  NLuaState& operator=(const NLuaState&) = delete;

  lua_State* m_state = nullptr;
  int m_isValid = 0;
};
