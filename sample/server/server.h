#pragma once

#include <cstdint>
#include <list>
#include <map>
#include <memory>
#include <span>
#include <string>

#include "net/packet_builder.h"
#include "sample/server/accounts.h"
#include "sample/server/peer.h"
#include "sample/server/zone/zone.h"

// The account server, the character server and the zone server of the sample world, on the loopback address. Nothing
// here waits: Step does what there is to do. Any account and password will do.
class SampleServer {
 public:
  struct Options {
    std::string file{};  // keeps accounts and characters; empty: nothing lasts
    std::uint16_t accountPort = 6900, charPort = 6901, zonePort = 6902;  // 0: a free one
    std::string worldName = "Quorvane", mapName = "pondvillage";
    int x = 100, y = 92;     // where newcomers stand
    int deletionDelay = 10;  // seconds between asking for a deletion and being allowed to do it
    bool needsCode = false;  // everybody has to choose a second password
    bool isPeopled = true;   // the sample's maps have their people, portals and monsters; other maps are open ground
    bool keepsRequests = false;  // in `zoneRequests`
  };
  // What goes wrong with a request.
  enum Fault { kNone, kRefused, kUnanswered, kHungUp, kCutShort };

  static std::unique_ptr<SampleServer> Open(const Options& options);  // null when a port can't be had
  void Step();
  void SetFault(int request, Fault fault, int code = 0);  // the code of the refusal
  std::uint16_t GetAccountPort() const { return listeners_[0]->GetPort(); }

  // ---- For tests of the game ----
  struct Ticket {
    std::uint32_t accountId, charId, loginId1;  // what the request to enter at `options.zonePort` carries
  };
  Ticket Admit(const std::string& name, bool isKorean = true);  // without a login: an account and a character so named
  void SendToZone(const Bytes& packet, std::uint32_t accountId = 0);  // as it stands; 0: to everybody there
  std::vector<Bytes> zoneRequests;                                    // whole, with their ids made plain

  // ---- For the requests' answers ----
  struct Request {
    int id;
    void (*answer)(SampleServer& server, Peer& peer, ByteReader packet);
    void (*refuse)(SampleServer& server, Peer& peer, int code);
  };
  void Reply(Peer& peer, PacketBuilder& packet);
  Account* FindAccount(const Peer& peer);  // null while one of its characters is in the zone
  Account* GetAccount(const Peer& peer) { return peer.isLocked ? nullptr : FindAccount(peer); }
  Account* FindSession(std::uint32_t accountId, std::uint32_t loginId1);
  void SendChars(Peer& peer, const Account& account);
  void SendPasswordState(Peer& peer, const Account& account);

  Options options;
  Accounts accounts;
  std::optional<zone::Zone> zone;
  struct Session {
    std::uint32_t loginId1 = 0, loginId2 = 0;
    std::uint32_t charId = 0;      // about to enter the zone
    std::uint32_t keypadSeed = 0;  // of the second password
    bool isKorean = true;
  };
  std::map<std::uint32_t, Session> sessions;  // by account

 private:
  enum Kind { kAccountServer, kCharServer, kZoneServer, kSecondZoneServer, kKinds };
  struct Connection {
    Kind kind;
    Peer peer;
  };
  struct FaultOf {
    Fault fault;
    int code;
  };

  explicit SampleServer(const Options& given) : options(given), accounts(given.file) {}
  void Accept(Kind kind);
  bool Serve(Connection& connection);
  bool Handle(Connection& connection, const Bytes& packet);

  std::unique_ptr<platform::TcpListener> listeners_[kKinds];
  std::list<Connection> connections_;
  std::map<int, FaultOf> faults_;
  bool isCutShort_ = false;  // what is sent now
};

// What each server is asked for.
std::span<const SampleServer::Request> GetAccountRequests();
std::span<const SampleServer::Request> GetCharRequests();
std::span<const SampleServer::Request> GetPasswordRequests();
std::span<const SampleServer::Request> GetZoneRequests();

CHARACTER_INFO MakeNewcomer(SampleServer& server, const std::string& name);

// An address in dotted decimal as its four bytes.
std::uint32_t PackIp(const std::string& ip);
