#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

class CActRes;
class CPaletteRes;
class CSprRes;
class UIFrameWnd;
struct CActMotion;
struct CHARACTER_INFO;
struct Point;

struct FigureLook {
  int job = 0, sex = 0, head = 0, bodyPalette = 0, headPalette = 0;
  std::array<int, 3> accessories{};  // in the order in which they are drawn
  int robe = 0;
  bool operator==(const FigureLook&) const = default;
};

// A character that stands in a window, not in the world: built from its record, without an actor.
struct CharPreviewInfo {
  enum Layer { kBody, kHead, kAccessory1, kAccessory2, kAccessory3, kLayers };
  static constexpr int kStanding = 0, kSitting = 16;  // base actions

  // An unusable head becomes a usable one, in the record too.
  void FillFromCharInfo(CHARACTER_INFO& character);
  int Dress(const FigureLook& look);  // gives the usable head
  int SetHead(int head);              // gives the usable one
  void SetHeadPalette(int head, int palette);
  void SetBaseAction(int action) { m_baseAction = m_action = action; }

  // Scaled, it is drawn onto the frame and must be drawn again for the next one; see DrawSpriteLayer. The time tells
  // when the window opened: from then on headgear moves. True when some does.
  bool Draw(UIFrameWnd& window, bool isScaled, std::uint32_t openTime) const;
  // Only body and head, into the window's picture, each moved as the layer file tells.
  void DrawBare(UIFrameWnd& window) const;

  int m_x = 0, m_y = 0;                                   // its feet in the window
  std::array<std::string, kLayers> m_actName, m_sprName;  // empty: nothing to draw
  std::string m_imfName;
  int m_headPalette = 0, m_bodyPalette = 0;  // 0: the sprite's own
  std::string m_headPaletteName, m_bodyPaletteName;
  int m_baseAction = kStanding, m_action = kStanding, m_motion = 0;  // the action is the base one plus a direction
  int m_job = 0, m_robe = 0;
  std::array<int, kLayers> m_accessory{};  // by layer
  // Some headgear has a second picture over its own. Seen in the scaled form, or where it is asked for.
  struct ExtraPicture {
    int layer;
    std::string actName, sprName;
  };
  std::vector<ExtraPicture> m_extraPictures;
  bool m_showsExtraPictures = false;

 private:
  struct Sprite {
    const CActRes* actions = nullptr;
    const CSprRes* pictures = nullptr;
    explicit operator bool() const { return actions && pictures; }
  };
  int GetSex() const;
  void SetLayer(int layer, const std::string& actName, const std::string& sprName);
  void AddExtraPictures(int layer);
  static Sprite GetSprite(const std::string& actName, const std::string& sprName);
  Sprite GetSprite(int layer) const { return GetSprite(m_actName[layer], m_sprName[layer]); }
  const CActMotion* GetMotion(const Sprite& sprite) const;  // null without a sprite
  const CPaletteRes* GetPalette(int layer) const;
  void DrawPart(UIFrameWnd& window, int layer, const Sprite& sprite, Point offset, float zoom) const;

  std::optional<int> m_sex;  // the account's until it is dressed
};
