// The account server and the character server, and the file behind them.
#include <random>
#include <set>

#include "net/connection.h"
#include "platform/files.h"
#include "sample/server/zone_visit.h"

class FrontDoor : public ZoneVisit {
 protected:
  // Ids go to these servers unmixed.
  Guest& Call(std::uint16_t port) {
    guests.push_back({*this, {}});
    Guest& guest = guests.back();
    guest.socket = platform::TcpSocket::Create();
    guest.socket->SetNonBlocking();
    guest.socket->Connect("127.0.0.1", port);
    return guest;
  }

  // As far as the list of characters.
  Guest& LogIn(const std::string& name) {
    if (!server) server = SampleServer::Open(options);
    Guest& caller = Call(server->GetAccountPort());
    caller.Send(PacketBuilder(0x0064).U32(0).FullText(name, 24).Text("", 24).U8(0));
    ByteReader accepted = caller.Take(0x0069);
    const std::uint32_t loginId1 = accepted.U32(), accountId = accepted.U32();
    guests.pop_back();

    Guest& guest = Call(server->options.charPort);
    guest.ticket = {guest.id = accountId, 0, loginId1};
    guest.unframed = 4;
    guest.Send(PacketBuilder(0x0065).U32(accountId).U32(loginId1).U32(0).U16(0).U8(1));
    return guest;
  }

  static PacketBuilder Making(std::string_view name, int slot) {
    return PacketBuilder(0x0970).FullText(name, 24).U8(slot).U16(0).U16(1);
  }
};

TEST_F(FrontDoor, TakesOnlyNamesThatItCanKeep) {
  Guest& ara = LogIn("Ara");
  for (const std::string& name : {std::string(), std::string(24, 'a'), std::string("two\nlines")}) {
    ara.Send(Making(name, 0));
    EXPECT_EQ(ara.Take(0x006E).U8(), 2) << name;
  }
  ara.Send(Making(std::string(23, 'a'), 0));
  ara.Send(PacketBuilder(0x08FC).U32(ara.Take(0x006D).U32()).FullText(std::string(24, 'a'), 24));
  EXPECT_EQ(ara.Take(0x08FD).U32(), 3u);
}

TEST_F(FrontDoor, SecondPasswordCanBeNeitherSkippedNorReplaced) {
  Guest& owner = LogIn("Ara");
  owner.Send(Making("Ara", 0));
  const std::uint32_t charId = owner.Take(0x006D).U32();
  owner.Send(PacketBuilder(0x08BA).U32(owner.id).Raw("1234"));
  const Account& account = server->accounts.Get("Ara");
  const std::string code = account.codeHash;

  Guest& thief = LogIn("Ara");
  thief.Send(PacketBuilder(0x08BA).U32(thief.id).Raw("0000"));
  thief.Send(PacketBuilder(0x0066).U8(0));
  thief.Send(PacketBuilder(0x01FB).U32(charId).Text("", 50));
  EXPECT_EQ(account.codeHash, code);
  EXPECT_EQ(thief.Count(0x0071), 0);
  EXPECT_EQ(account.chars.size(), 1u);

  // Without the site's keypad numbers, the digits lie alike on every connection.
  thief.Send(PacketBuilder(0x08B8).U32(thief.id).Raw("1234"));
  thief.Send(PacketBuilder(0x0066).U8(0));
  EXPECT_EQ(thief.Count(0x0071), 1);
}

// A second player on it would be left with a line that is gone.
TEST_F(FrontDoor, OneLineCarriesOnePlayerAlsoOfANamelessAccount) {
  Guest& nameless = Join("");
  const SampleServer::Ticket other = server->Admit("Bom");
  nameless.Send(PacketBuilder(0x0363).U32(other.accountId).U32(other.charId).U32(other.loginId1).U32(0).U8(1));
  nameless.socket.reset();
  Pump();
  EXPECT_TRUE(server->zone->players.empty());
}

TEST_F(FrontDoor, DamagedFileIsSetAsideAndNotWrittenOver) {
  options.file = "accounts.dat";
  Join("Ara");
  server.reset();
  Bytes bytes = *platform::ReadFile(options.file);
  bytes.pop_back();
  platform::WriteFile(options.file, bytes);
  Join("Bom");
  server.reset();
  EXPECT_EQ(platform::ReadFile("accounts.dat.damaged"), bytes);
}

// Requests of every id, made of the numbers and names that mean something here; then plain noise.
TEST_F(FrontDoor, SurvivesWhateverComes) {
  options.deletionDelay = 0;
  std::mt19937 random(1);
  std::vector<int> ids;
  for (const auto requests : {GetAccountRequests(), GetCharRequests(), GetPasswordRequests()}) {
    for (const SampleServer::Request& request : requests) ids.push_back(request.id);
  }
  const char* const names[] = {"Ara", "Bom", "", "A name that fills it all"};
  std::set<int> answers;
  for (int visit = 0; visit < 200; ++visit) {
    guests.clear();  // hung up on, wherever they were
    Guest* const lines[] = {&LogIn(names[random() % 4]), &Call(server->GetAccountPort())};
    Account& account = *server->accounts.FindById(lines[0]->id);
    for (int round = 0; round < 60; ++round) {
      const int id = ids[random() % ids.size()];
      Guest& guest = *lines[random() % 4 == 0];
      if (id == 0x0065 && &guest == lines[0]) guest.unframed = 4;
      ByteWriter fields;
      while (fields.Size() < 200) {
        const std::uint32_t charId = account.chars.empty() ? 0 : account.chars[random() % account.chars.size()].charId;
        const std::uint32_t kind = random() % 5;
        if (kind == 0) fields.U32(charId);
        if (kind == 1) fields.U32(random());
        if (kind == 2) fields.U16(random() % 11);
        if (kind == 3) fields.Text(names[random() % 4], 24).U8(random() % 11);
        if (kind == 4) fields.Text(std::to_string(random() % 10000), 24).U8(random() % 11);
      }
      const bool isFixed = CQrvConnection::IsFixedLength(id);
      const std::size_t size = isFixed ? CQrvConnection::GetPacketSize(id) - 2 : random() % 200;
      guest.Send(PacketBuilder(id).Span(ByteSpan(fields.Data()).first(size)));
      for (const Bytes& packet : guest.packets) answers.insert(ByteReader(packet).U16());
      guest.packets.clear();
    }
    std::set<int> slots;
    for (const CHARACTER_INFO& info : account.chars) {
      EXPECT_TRUE(info.slot < 9 && slots.insert(info.slot).second);
      EXPECT_EQ(server->accounts.FindChar(info.name), &info);
    }
    account.codeHash.clear();  // or no later visit would get far
  }
  for (const int deep : {0x0069, 0x006D, 0x006F, 0x0071, 0x08D5, 0x08E3}) EXPECT_TRUE(answers.contains(deep)) << deep;

  guests.clear();
  Bytes noise(100000);
  std::vector<std::unique_ptr<platform::TcpSocket>> noisy;
  for (const std::uint16_t port : {server->GetAccountPort(), server->options.charPort}) {
    std::ranges::generate(noise, std::ref(random));
    noisy.push_back(std::move(Call(port).socket));
    noisy.back()->Send(noise.data(), static_cast<int>(noise.size()));
  }
  Wait(3000);
  Guest& cho = LogIn("Cho");
  cho.Send(Making("Cho", 0));
  EXPECT_EQ(cho.Count(0x006D), 1);
}
