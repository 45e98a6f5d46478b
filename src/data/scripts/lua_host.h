#pragma once

#include <initializer_list>
#include <set>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>

struct lua_State;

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
  // s text. Results are written only when the call ran, texts only when the script gave one:
  //   std::string name;
  //   host.CallFunc("GetJobName", "d>s", jobId, &name);
  template <class... Args>
  bool CallFunc(std::string_view name, std::string_view signature, const Args&... args) {
    return Call(name, signature, std::initializer_list<Slot>{MakeSlot(args)...});
  }

  int GetGlobalInt(std::string_view name);  // -1 when it is no number
  bool IsGlobalTable(std::string_view name);
  using Key = std::variant<int, std::string_view>;
  int GetTableInt(std::string_view table, Key key);  // -1 when there is no such number
  // A box for the player. What goes wrong in one place goes wrong thousands of times: a caption is shown once a run,
  // and the log has each of its different errors.
  void ShowError(std::string_view caption, std::string_view text);
  lua_State* GetState() const { return m_state; }

 private:
  // An argument, or the place for a result.
  using Slot = std::variant<int, double, std::string_view, bool*, int*, double*, float*, std::string*>;

  template <class T>
  static Slot MakeSlot(const T& arg) {
    if constexpr (std::is_convertible_v<const T&, std::string_view>) {
      return std::string_view(arg);
    } else if constexpr (std::is_pointer_v<T>) {
      return arg;
    } else if constexpr (std::is_floating_point_v<T>) {
      return double{arg};
    } else {
      return static_cast<int>(arg);
    }
  }
  bool Call(std::string_view name, std::string_view signature, std::span<const Slot> slots);
  void RegisterCallbacks();

  lua_State* m_state = nullptr;
  std::set<std::string, std::less<>> m_shownErrors;
};
