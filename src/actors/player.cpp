#include "actors/player.h"

CPlayer::CPlayer() { m_isPc = 1; }

bool CPlayer::OnProcess() { return ProcessState(); }
