#pragma once

#include <gtest/gtest.h>

#include <string_view>

#include "data/scripts/lua_host.h"
#include "platform/files.h"
#include "shown_boxes.h"
#include "temp_folder.h"

// A fresh script host in a folder of its own.
struct ScriptRun : testing::Test {
  void SetUp() override { host.Reset(); }
  bool Run(std::string_view script) {
    platform::WriteFile("script.lua", script);
    return host.LoadFile("script", false, true);
  }
  TempFolder folder;
  ShownBoxes boxes;
  CLuaHost host;
};
