// The account servers that the client information lists, for the player to choose from. They are read once.
#include "app/client_info.h"
#include "base/xml.h"
#include "login/login_mode.h"

namespace {

ACCOUNT_LIST_ENTRY ReadEntry(const CXmlElement& element) {
  const auto read = [&](const char* name) {
    CXmlElement* child = element.FindChild(name);
    return child ? child->GetText() : std::string();
  };
  return {read("display"), read("desc"), read("balloon")};
}

CXmlElement* FindConnection(const CXmlElement& info, int index) {
  CXmlElement* connection = info.FindChild("connection");
  for (; connection && index > 0; --index) connection = connection->FindNextSibling("connection");
  return connection;
}

}  // namespace

bool CLoginMode::LoadAccountList() {
  const bool isShown = !GetClientInfo().hideAccountList;
  if (!m_accountList.empty()) return isShown;
  const CXmlElement* info = GetClientInfoElement();
  if (!info) return false;
  for (const CXmlElement* connection = FindConnection(*info, 0); connection;
       connection = connection->FindNextSibling("connection")) {
    m_accountList.push_back(ReadEntry(*connection));
  }
  return isShown && !m_accountList.empty();
}

bool CLoginMode::LoadSubAccountList(int index) {
  const bool isShown = !GetClientInfo().hideAccountList;
  if (!m_subAccountList.empty()) return isShown;
  const CXmlElement* info = GetClientInfoElement();
  if (!info) return false;
  const CXmlElement* connection = FindConnection(*info, index);
  if (!connection) return isShown;
  const CXmlElement* part = connection->FindChild("subconnection");
  if (!part) m_subAccountList.push_back(ReadEntry(*connection));
  for (; part; part = part->FindNextSibling("subconnection")) m_subAccountList.push_back(ReadEntry(*part));
  return isShown;
}
