#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>

// What several login requests carry.

// The client as the account servers know it: by service and server type.
std::uint8_t GetClientType();

// Filled up with zeros; a text as long as the field has no end mark.
std::string MakeTextField(std::string_view text, std::size_t length);
