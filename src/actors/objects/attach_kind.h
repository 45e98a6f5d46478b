#pragma once

// What CGameMode::CreateAttachedSprite can make.
enum AttachKind : int {
  kAttachMvp = 0,
  kAttachCart = 1,
  kAttachRedEmotion = 2,
  kAttachFreeze = 3,
  kAttachFreezeBreak = 4,
  kAttachSmoke = 5,
  kAttachCurse = 6,
  kAttachSleep = 7,
  kAttachStun = 8,
  kAttachSilence = 9,
  kAttachLowTicker = 10,  // these two aren't seen
  kAttachHighTicker = 11,
  kAttachCriticalIcon = 12,
  kAttachLuckyIcon = 13,
  kAttachFalcon = 14,
  kAttachCart1 = 16,  // up to cart 4
  kAttachGuard = 20,
  kAttachNoviceCart = 21,
  kAttachBlueMsg = 22,
  kAttachFalcon2 = 23,
  kAttachBabyFalcon = 24,
  kAttachBabyCart = 25,  // then the children's carts 1 to 4
  kAttachBabyNoviceCart = 30,
  kAttachCursorMark = 31,
  kAttachFollower1 = 32,  // three monsters that fly like a falcon
  kAttachWarg = 35,
  kAttachNpcMark = 36,  // six of them, by the mark's kind
  kAttachBabyWarg = 42,
  kAttachShield = 43,
  kAttachCostume = 44,
  kAttachCart5 = 45,  // up to cart 8, each followed by the children's
};
inline constexpr int kNoNpcMark = 9999;  // kind

// How a CMsgEffect behaves: its m_kind.
enum MsgKind : int {
  kMsgPlain = 0,
  kMsgEmotion = 1,
  kMsgMvp = 2,
  kMsgCart = 3,
  kMsgRedEmotion = 4,
  kMsgFreeze = 5,
  kMsgPuff = 6,  // breaking ice, smoke
  kMsgCurse = 7,
  kMsgSleep = 8,
  kMsgStun = 9,
  kMsgLastingEmotion = 10,
  kMsgLowTicker = 11,  // not seen: these two prod their owner now and then
  kMsgHighTicker = 12,
  kMsgMiss = 13,
  kMsgDamageDigit = 14,
  kMsgBouncingIcon = 15,
  kMsgCloseDigit = 16,  // bounces less far, and stays larger
  kMsgIcon = 17,
  kMsgFalcon = 18,
  kMsgStillIcon = 19,
  kMsgHitDigit = 21,  // one hit of several
  kMsgTotalDigit = 22,
  kMsgGuard = 24,
  kMsgBlueIcon = 25,
  kMsgCursorMark = 26,
  kMsgWarg = 27,
  kMsgNpcMark1 = 28,
  kMsgNpcMark2 = 29,
  kMsgNpcMark3 = 30,
  kMsgBabyWarg = 31,
  kMsgShield = 32,
  kMsgCostume = 33,
  kMsgRisingDigit = 114,
};
