#include "data/client_context.h"

#include "base/xml.h"

CClientContext& CClientContext::GetInstance() {
  static CClientContext context;
  return context;
}

CClientContext::CClientContext() {
  m_shortcutName.fill("nothing");
  SetCharName("");
}
CClientContext::~CClientContext() = default;
