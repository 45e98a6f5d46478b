#pragma once

#include <span>
#include <string>

#include "base/byte_reader.h"

class CLoginMode;

// What is done with a server's packet. The reader stands behind the id and, where there is one, the length.
struct Reply {
  int id;
  void (*handle)(CLoginMode& mode, ByteReader packet);
};

std::span<const Reply> GetAccountReplies();
std::span<const Reply> GetCharacterReplies();
std::span<const Reply> GetSecondPasswordReplies();

// The message that belongs to a result code.
struct CodeMessage {
  int code, message;
};
int FindMessage(std::span<const CodeMessage> rows, int code, int other);
