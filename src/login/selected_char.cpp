// The characters of the account, and how one of them becomes the player's.
#include <algorithm>

#include "data/client_context.h"
#include "data/jobs/job_rules.h"
#include "login/login_mode.h"
#include "ui/window_mgr.h"

CHARACTER_INFO* CLoginMode::FindChar(int slot) {
  const auto found = std::ranges::find(m_charList, slot, &CHARACTER_INFO::slot);
  return found == m_charList.end() ? nullptr : &*found;
}

// The list keeps its place in memory: windows hold pointers into it.
void CLoginMode::SetChars(const std::vector<CHARACTER_INFO>& chars) {
  m_charList.assign(chars.begin(), chars.begin() + std::min(chars.size(), kMostChars));
  CClientContext::GetInstance().m_charSelectData.charCount = static_cast<int>(m_charList.size());
}

void CLoginMode::ApplySelectedChar() {
  CClientContext& context = CClientContext::GetInstance();
  context.m_selectedSlot = g_selectedSlot;
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  windows.LoadShortcutItems();
  windows.LoadSkillUseLevels();
  const CHARACTER_INFO* info = FindChar(g_selectedSlot);
  if (!info) return;
  context.m_charSlot = info->slot;
  context.SetJob(info->job);
  context.m_charId = info->charId;
  context.m_speed = info->speed;
  context.m_baseLevel = info->level;
  context.m_skillPoint = info->skillPoint;
  context.m_statusPoint = info->statusPoint;
  std::ranges::copy(info->attr, context.m_attr.begin());
  context.m_baseExp = info->baseExp;
  context.SetHp(info->hp);
  context.SetMaxHp(info->maxHp);
  context.SetSp(info->sp);
  context.SetMaxSp(info->maxSp);
  context.m_money = info->money;
  context.m_jobExp = info->jobExp;
  context.m_jobLevel = info->jobLevel;
  context.m_param3 = info->karma;
  context.m_param4 = info->manner;
  context.m_hairColor = info->hairColor;
  context.m_headStyle = info->head;
  context.m_weapon = info->weapon;
  context.m_shield = info->shield;
  context.m_accessory1 = info->accessory1;
  context.m_accessory2 = info->accessory2;
  context.m_accessory3 = info->accessory3;
  context.m_headPalette = info->headPalette;
  context.m_bodyPalette = IsRepaintedJob(info->job) ? std::max<int>(info->bodyPalette, 1) : info->bodyPalette;
  context.m_robe = info->robe;
  context.m_bodyState = info->bodyState;
  context.m_healthState = info->healthState;
  context.m_option = info->option;
  context.InvalidateAllWindows();
}
