#pragma once

#include <cstddef>
#include <cstdint>

inline bool MayInviteToGuild(std::uint32_t rights) { return rights & 0x01; }
inline bool MayExpelFromGuild(std::uint32_t rights) { return rights & 0x10; }

// Places in m_tabListFlags. A single change is kept only for a list that has been asked for as a whole.
inline constexpr std::size_t kGuildRelationsAsked = 0, kGuildMembersAsked = 1, kGuildPositionsAsked = 2;
