#pragma once

#include <algorithm>
#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "app/messages.h"
#include "base/text.h"
#include "game/game_run.h"
#include "ui/window.h"

// The running game for tests of what the hub and chat commands do. The pauses that follow the entry have passed.
class AskingRun : public GameRun {
 public:
  static constexpr std::uint32_t kOtherId = 1000555;
  using WindowCall = std::array<MsgArg, 4>;  // window id, message, two values

  // What goes to the server for it, as SentHex writes it.
  std::string Ask(int message, MsgArg a = 0, MsgArg b = 0, MsgArg c = 0, MsgArg d = 0) {
    Mode().SendMsg(message, a, b, c, d);
    return SentHex();
  }

  // A text as SentHex writes it, with zeros up to the field's length.
  static std::string Hex(std::string_view text, std::size_t field = 0) {
    std::string hex;
    for (const unsigned char byte : text) hex += FormatToString("%02X", byte);
    hex.resize(std::max(hex.size(), field * 2), '0');
    return hex;
  }
  static std::string LineHex(std::string_view packetId, std::string_view text) {
    return FormatToString("%s %02X00%s00|", packetId, text.size() + 5, Hex(text));
  }
  static std::string Line(int message) { return GetMsgString(message) + std::string("|"); }

  // Windows that only note what they are told take the place of the real ones.
  void StandIn(std::initializer_list<WindowId> ids) {
    struct NotingWnd : UIWindow {
      MsgArg SendMsg(UIWindow*, int message, MsgArg a, MsgArg b, MsgArg, MsgArg) override {
        if (message != UM_REFRESHITEM) calls->push_back({id, message, a, b});
        return 0;
      }
      std::vector<WindowCall>* calls = nullptr;
      int id = 0;
    };
    for (const WindowId id : ids) {
      Windows().DeleteWindow(id);
      if (UIWindow* kept = Windows().GetWindow(id)) Windows().DeleteWindowNow(kept);
      const auto make = [this, id] {
        auto* window = new NotingWnd;
        window->calls = &windowCalls;
        window->id = id;
        return window;
      };
      Windows().AddWindowSpecs({{.id = id, .make = make, .size = {10, 10}}});
    }
  }
  void OpenStandIn(WindowId id) {
    StandIn({id});
    Windows().MakeWindow(id);
  }

  static ITEM_INFO MakeItem(int index, int itemId, int count, int price = 0) {
    ITEM_INFO item;
    item.SetItemId(itemId);
    item.m_itemIndex = index, item.m_count = count, item.m_secondPrice = price;
    return item;
  }

  void AddOtherPlayer(const std::string& name);  // as kOtherId

  std::vector<WindowCall> windowCalls;

 protected:
  void SetUp() override {
    GameRun::SetUp();
    Skip(3000);
    Sent();
  }
};
