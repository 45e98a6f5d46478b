#pragma once

// Hands the rows of this folder's windows to the window manager.
void AddGuildWindows();

// Each stands beside its window.
void AddGuildBanishedMemberWnd();
void AddGuildHelperWnds();
void AddGuildInfoManageWnd();
void AddGuildMemberManageWnd();
void AddGuildNoticeWnd();
void AddGuildPositionManageWnd();
void AddGuildReasonWnds();
void AddGuildSkillWnd();
void AddGuildTotalInfoWnd();
void AddGuildWnd();
