#include "game/game_mode.h"
#include "login/login_messages.h"

MsgArg CGameMode::SendMsg(int message, MsgArg a, MsgArg b, MsgArg c, MsgArg /*d*/) {
  if (message == MM_GET_MAP_NAME) return ToMsgArg(m_rswName.c_str());
  if (!HasPlayer()) return CMode::SendMsg(message, a, b, c);
  switch (message) {
    case MM_RETURN_TO_LOGIN:
      ReturnToLogin(kStateLogin);
      return 0;
    case LM_CANCEL_WAIT:  // the wait window's button
      GiveUpZoneChange();
      return 0;
    default:
      return CMode::SendMsg(message, a, b, c);
  }
}
