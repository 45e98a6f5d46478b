#include <algorithm>

#include "render/dc/dc.h"
#include "res/act_res.h"
#include "res/spr_res.h"
#include "ui/buttons/button.h"
#include "ui/window_mgr.h"

void UISpriteButton::OnDraw() {
  const CActRes* actions = CResourceCache::GetInstance().Get<CActRes>(m_actName);
  const CSprRes* sprite = CResourceCache::GetInstance().Get<CSprRes>(m_sprName);
  if (!m_dc || !actions || !sprite) return;

  ClearDC(ToColorRef(kColorKey));
  CActMotion motion = actions->GetMotion(m_action, m_motion);
  motion.layers.erase(std::ranges::find(motion.layers, -1, &CActLayer::image), motion.layers.end());
  // The first image stands in the middle, the others beside it as the motion has them.
  if (!motion.layers.empty()) {
    const CActLayer& first = motion.layers[0];
    const int x = m_w / 2 - GetSprWidth(m_action, m_motion) / 2 - first.x;
    const int y = m_h / 2 - GetSprHeight(m_action, m_motion) / 2 - first.y;
    m_dc->DrawActTextured({0, 0, m_w, m_h}, *sprite, motion, x, y, 1);
  }

  if (!m_animate) return;
  ++m_motion;
  if (m_action >= actions->GetActionCount()) m_action = m_motion = 0;
  if (m_motion >= actions->GetMotionCount(m_action)) m_motion = 0;
}

void UISpriteButton::SetSprName(std::string_view name) {
  const std::string base(name.substr(0, name.size() - std::min<std::size_t>(name.size(), 3)));
  m_sprName = base + "spr";
  m_actName = base + "act";
}

const SprImage* UISpriteButton::GetFirstImage(int action, int motion) const {
  const CActRes* actions = CResourceCache::GetInstance().Get<CActRes>(m_actName);
  const CSprRes* sprite = CResourceCache::GetInstance().Get<CSprRes>(m_sprName);
  if (!actions || !sprite || actions->GetMotion(action, motion).layers.empty()) return nullptr;
  const CActLayer& layer = actions->GetMotion(action, motion).layers[0];
  return sprite->GetImage(layer.imageType, layer.image);
}

int UISpriteButton::GetSprWidth(int action, int motion) const {
  const SprImage* image = GetFirstImage(action, motion);
  return image ? image->width : 0;
}

int UISpriteButton::GetSprHeight(int action, int motion) const {
  const SprImage* image = GetFirstImage(action, motion);
  return image ? image->height : 0;
}

// ---- The mouse ----

void UISpriteButton::PassToRoot(void (UIWindow::*handler)(int x, int y), int x, int y) {
  UIWindow* root = GetRoot();
  if (root == this) return;
  GetGlobalPos(x, y);
  (root->*handler)(x - root->m_x, y - root->m_y);
}

// A frame window takes the mouse to be dragged, so the button takes it after the frame and gives it back for the
// release: both see a whole click.
void UISpriteButton::OnLBtnDown(int x, int y) {
  PassToRoot(&UIWindow::OnLBtnDown, x, y);
  UIButton::OnLBtnDown(x, y);
}

void UISpriteButton::OnLBtnUp(int x, int y) {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  if (windows.GetCapture() == this) {
    windows.SetCapture(GetRoot());
    PassToRoot(&UIWindow::OnLBtnUp, x, y);
    windows.SetCapture(this);
  }
  UIButton::OnLBtnUp(x, y);
}

void UISpriteButton::OnLBtnDblClk(int x, int y) {
  OnLBtnDown(x, y);
  PassToRoot(&UIWindow::OnLBtnDblClk, x, y);
}

void UISpriteButton::OnMouseMove(int x, int y) { PassToRoot(&UIWindow::OnMouseMove, x, y); }
