#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "ui/signs/balloon_text.h"

// What is known of an actor. Where titles are shown, they stand above the name.
struct NameInfo {
  std::string name, party, guild, title;
};

// The name under a character, with the emblem of its guild.
class UINameBalloonText : public UIBalloonText {
 public:
  void OnDraw() override;
  virtual void SetEmblem(std::string_view name);               // a resource; none takes it away
  virtual void SetNameInfo(const NameInfo& info, bool isCut);  // cut before its first "#"
  virtual void SetSingleText(std::string_view text);

  std::uint32_t m_ownerId = 0;  // whose name it is
  std::string m_emblemName;
  int m_textWidth = 0;

 protected:
  static constexpr int kEdge = 4;

  virtual std::string JoinParty(const NameInfo& info) const;
  virtual std::string JoinGuild(const NameInfo& info) const;
  virtual int Measure(const std::string& line) const;
  virtual void Fit();
  bool DrawEmblem(int x, int y);
};

// The same from above to below, a column a line.
class UIVerticalNameBalloonText : public UINameBalloonText {
 public:
  void OnDraw() override;
  void SetEmblem(std::string_view name) override;

 protected:
  std::string JoinParty(const NameInfo& info) const override;
  std::string JoinGuild(const NameInfo& info) const override;
  int Measure(const std::string& line) const override;
  void Fit() override;
};
