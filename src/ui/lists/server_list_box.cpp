#include "ui/lists/server_list_box.h"

#include <utility>

#include "app/mouse_device.h"
#include "ui/signs/balloon_text.h"
#include "ui/window_mgr.h"

// Goes when the mouse leaves the list.
class UIServerListBox::TipBalloon : public UIColorTransBalloonText {
 public:
  TipBalloon(UIServerListBox& list, int line) : m_line(line), m_list(&list) {}
  void OnGlobalMouseMove(int x, int y) override {
    if (!m_list) return;
    int left = 0, top = 0;
    m_list->GetGlobalPos(left, top);
    if (!Rect{left, top, left + m_list->m_w, top + m_list->m_h}.Contains(x, y)) m_list->RemoveTip();
  }

  const int m_line;

 private:
  const WindowRef<UIServerListBox> m_list;
};

void UIServerListBox::RemoveTip() { UIWindowMgr::GetInstance().DeferDelete(std::exchange(m_tipBalloon, {})); }

void UIServerListBox::OnMouseHover(int x, int y) {
  constexpr int kBytesALine = 50;
  const int line = HitTestLine(x, y);
  const bool hasTip = line >= 0 && line < static_cast<int>(m_tips.size()) && !m_tips[line].empty();
  if (!hasTip || (m_tipBalloon && m_tipBalloon->m_line != line)) RemoveTip();
  if (!hasTip) return;
  if (!m_tipBalloon) {
    m_tipBalloon = new TipBalloon(*this, line);
    m_tipBalloon->Create(8, 8);
    m_tipBalloon->SetText(m_tips[line], kBytesALine);
    UIWindowMgr::GetInstance().AddWindow(m_tipBalloon);
  }
  int left = 80, top = 0;
  GetGlobalPos(left, top);
  m_tipBalloon->Move(left, CMouseDevice::GetInstance().m_y - 6);
}
