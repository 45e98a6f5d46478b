// The second password. The client tells places on its keypad, not digits; both know the order from a number that is
// drawn for each connection.
#include <algorithm>
#include <array>
#include <numeric>
#include <random>

#include "app/site_config.h"
#include "sample/server/server.h"

namespace {

using Request = SampleServer::Request;

enum State { kNoPassword = 0, kEnterPassword = 1, kMakePassword = 2, kSwitchedOff = 7, kWrongPassword = 8 };

std::array<char, 10> GetDigitOrder(std::uint32_t seed) {
  std::vector<std::uint32_t> numbers = SiteConfig::GetInstance().GetNumbers("keypad_numbers");
  numbers.resize(2);
  std::array<char, 10> digits;
  std::iota(digits.begin(), digits.end(), '0');
  for (std::uint32_t i = 1; i < digits.size(); ++i) {
    seed = numbers[0] * seed + numbers[1];
    std::swap(digits[i], digits[seed % (i + 1)]);
  }
  return digits;
}

std::string ReadCode(ByteReader& packet, std::uint32_t seed) {
  const std::array<char, 10> digits = GetDigitOrder(seed);
  std::string code;
  for (const char place : packet.Text(4)) {
    if (place >= '0' && place <= '9') code += digits[place - '0'];
  }
  return code;
}

void SendState(SampleServer& server, Peer& peer, const Account& account, State state) {
  PacketBuilder packet(0x08B9);
  packet.U32(server.sessions[account.id].keypadSeed).U32(account.id).U16(state);
  server.Reply(peer, packet);
}

void Check(SampleServer& server, Peer& peer, ByteReader packet) {
  const Account* account = server.FindAccount(peer);
  if (!account) return;
  packet.Skip(4);
  const bool isRight = account->IsCode(ReadCode(packet, server.sessions[account->id].keypadSeed));
  if (isRight) peer.isLocked = false;
  SendState(server, peer, *account, isRight ? kNoPassword : kWrongPassword);
}

// Requests to change the second password begin with the one that holds, unless there is none.
struct CodeChange {
  int request, reply;
  bool hasOld;
  void (*work)(Account& account, const std::string& code);
};
constexpr CodeChange kChanges[] = {
    {PACKET_CH_NEW_SECOND_PASSWORD, 0x08BB, false,
     [](Account& account, const std::string& code) { account.SetCode(code); }},
    {PACKET_CH_CHANGE_SECOND_PASSWORD, 0x08BD, true, [](Account& account, const std::string&) { account.SetCode(""); }},
    {PACKET_CH_MAKE_SECOND_PASSWORD, 0x08BF, true,
     [](Account& account, const std::string& code) { account.SetCode(code); }},
    {PACKET_CH_DROP_SECOND_PASSWORD, 0x08C4, true,
     [](Account& account, const std::string&) { account.isCodeOff = true; }},
};

template <int request>
void Change(SampleServer& server, Peer& peer, ByteReader packet) {
  const CodeChange& change = *std::ranges::find(kChanges, request, &CodeChange::request);
  Account* account = server.FindAccount(peer);
  if (!account) return;
  const std::uint32_t seed = server.sessions[account->id].keypadSeed;
  packet.Skip(4);
  const bool isRight = change.hasOld ? account->IsCode(ReadCode(packet, seed)) : account->codeHash.empty();
  if (isRight) {
    change.work(*account, ReadCode(packet, seed));
    peer.isLocked = false;
  }
  server.zone->Save();
  PacketBuilder result(change.reply);
  result.U16(isRight ? 0 : 1).U32(seed);
  server.Reply(peer, result);
  if (isRight && !account->isCodeOff) SendState(server, peer, *account, kNoPassword);
}

void SwitchOn(SampleServer& server, Peer& peer, ByteReader) {
  if (Account* account = server.GetAccount(peer)) account->isCodeOff = false;
  server.zone->Save();
  PacketBuilder result(0x08C6);
  result.U16(0);
  server.Reply(peer, result);
}

constexpr Request kPasswordRequests[] = {
    {PACKET_CH_SECOND_PASSWORD, Check, nullptr},
    {PACKET_CH_NEW_SECOND_PASSWORD, Change<PACKET_CH_NEW_SECOND_PASSWORD>, nullptr},
    {PACKET_CH_CHANGE_SECOND_PASSWORD, Change<PACKET_CH_CHANGE_SECOND_PASSWORD>, nullptr},
    {PACKET_CH_MAKE_SECOND_PASSWORD, Change<PACKET_CH_MAKE_SECOND_PASSWORD>, nullptr},
    {PACKET_CH_DROP_SECOND_PASSWORD, Change<PACKET_CH_DROP_SECOND_PASSWORD>, nullptr},
    {PACKET_CH_SECOND_PASSWORD_REQ, SwitchOn, nullptr},
};

}  // namespace

std::span<const Request> GetPasswordRequests() { return kPasswordRequests; }

void SampleServer::SendPasswordState(Peer& peer, const Account& account) {
  sessions[account.id].keypadSeed = std::random_device()();
  State state = options.needsCode ? kMakePassword : kNoPassword;
  if (!account.codeHash.empty()) state = account.isCodeOff ? kSwitchedOff : kEnterPassword;
  peer.isLocked = state == kEnterPassword;
  SendState(*this, peer, account, state);
}
