#pragma once

#include <cstdint>
#include <string>

#include "data/items/item_info.h"

// A line of the mail list.
struct MailRecord {
  std::uint32_t id = 0;
  std::string title, sender;
  int isRead = 0;
  std::uint32_t sendTime = 0;
};

// The mail that the player reads.
struct MailContents {
  std::uint32_t id = 0;
  std::string title, sender, text;
  std::uint32_t deleteTime = 0, money = 0;
  ITEM_INFO item;
};

struct AuctionRecord {
  std::uint32_t id = 0;
  std::string seller, bidder;
  ITEM_INFO item;
  std::uint32_t price = 0, instantPrice = 0, endTime = 0;
};
