#pragma once

#include "data/client_context.h"
#include "ui/window_mgr.h"

// What nearly every step of the login turns to.
inline CClientContext& Context() { return CClientContext::GetInstance(); }
inline UIWindowMgr& Windows() { return UIWindowMgr::GetInstance(); }
inline CharSelectData& SelectData() { return Context().m_charSelectData; }
