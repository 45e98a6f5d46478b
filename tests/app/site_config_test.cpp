#include "app/site_config.h"

#include <gtest/gtest.h>

#include "sample/site_conf.h"

TEST(SiteConfig, ReadsTheSampleService) {
  SampleFiles files;
  AddSiteConf(files);
  const Bytes& text = files.loose.at("site.conf");
  SiteConfig config;
  config.Parse({reinterpret_cast<const char*>(text.data()), text.size()});
  EXPECT_EQ(config.GetText("server_address_1"), "127.0.0.1");
  EXPECT_EQ(config.GetNumber("zone_port"), 6902u);
  EXPECT_EQ(config.GetNumbers("zone_seeds"), (std::vector<std::uint32_t>{0x51D3A7C9, 0x19660D, 0x3C6EF35F}));
  for (const char* name : {"cipher_key", "cipher_chain"}) EXPECT_EQ(config.GetNumbers(name).size(), 16u);
  EXPECT_EQ(config.GetNumber("# Accounts", 7), 7u);
}
