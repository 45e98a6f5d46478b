#include <string>

#include "app/client_info.h"
#include "app/messages.h"
#include "data/client_context.h"
#include "data/items/item_table.h"
#include "ui/frame_window.h"
#include "ui/window_spec.h"
#include "windows/info/windows.h"

namespace {

// Beside a shop: attack and defence of what is worn, and what they would be with the selected item.
class UIItemParamChangeDisplayWnd : public UIFrameWnd {
  static constexpr int kAttackText = 269, kDefenceText = 270;

  struct Values {
    int atk = 0, def = 0;
  };

  static Values GetValues(const ITEM_INFO& item) {
    const std::vector<int>& params = GetItemTableEntry(item.GetItemId()).m_params;
    return params.size() == 2 ? Values{params[0], params[1]} : Values();
  }

  void OnDraw() override {
    const auto wanted = static_cast<std::uint32_t>(GetItemTableEntry(m_selected.GetItemId()).m_locationMask);
    Values worn, after = GetValues(m_selected);
    std::uint32_t counted = 0;  // what fills several slots counts once
    for (const ITEM_INFO& item : CClientContext::GetInstance().m_equipItems) {
      if (item.m_itemIndex == 0 || item.m_count != 1 || item.m_wearState & counted) continue;
      const bool isReplaced = item.m_wearState & wanted && !(counted & wanted);
      const Values values = GetValues(item);
      worn.atk += values.atk;
      worn.def += values.def;
      if (!isReplaced) {
        after.atk += values.atk;
        after.def += values.def;
      }
      counted |= item.m_wearState;
    }
    DrawSysBox();
    DrawChange(0, kAttackText, worn.atk, after.atk);
    DrawChange(132, kDefenceText, worn.def, after.def);
  }

  void DrawChange(int x, int label, int before, int after) {
    TextOut(x + 20, 10, GetMsgString(label));
    TextOut(x + 70, 10, std::to_string(before));
    TextOut(x + 110, 10, std::to_string(after));
    if (after > before) {
      DrawTriangle({x + 94, 11}, {x + 90, 19}, {x + 98, 19}, Rgb(255, 0, 0));
    } else if (after < before) {
      DrawTriangle({x + 90, 11}, {x + 98, 11}, {x + 94, 19}, Rgb(0, 0, 255));
    } else {
      DrawBox(x + 90, 13, 8, 4, Rgb(80, 80, 80));
    }
  }

  MsgArg OnMessage(const Message& message) override {
    if (message.id != UM_COMPAREITEM && message.id != UM_REFRESH) return UIFrameWnd::OnMessage(message);
    if (message.id == UM_COMPAREITEM) m_selected.m_itemName = TextFromMsgArg(message.a);
    Invalidate();
    return 0;
  }

  ITEM_INFO m_selected;
};

}  // namespace

void AddItemParamChangeDisplayWnd() {
  AddWindowSpec({.id = kWndItemParamChangeDisplay,
                 .make = New<UIItemParamChangeDisplayWnd>,
                 .size = {280, 34},
                 .info = kItemParamChangeDisplayInfo,
                 .mayOpen = [] { return g_serviceType != kServiceVietnam; }});
}
