#pragma once

#include <array>
#include <cstdint>
#include <list>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "base/byte_reader.h"
#include "base/color.h"
#include "base/message_arg.h"
#include "base/rect.h"
#include "render/primitives.h"
#include "ui/control_id.h"
#include "ui/messages.h"

class CBitmapRes;
class CDCBitmap;
struct CActLayer;
struct DragInfo;
struct ITEM_INFO;
struct ItemNameText;
struct SprImage;

// A box of one colour under a window's bitmap, for windows that let the world shine through.
struct TransBox {
  int x = 0, y = 0, w = 0, h = 0;
  Argb color;
};

// Base of all windows and controls. Mouse positions are local to the window; texts are bytes in the service's code
// page; colours of texts and fills have red in the low byte.
class UIWindow {
 public:
  // What a control does when its frame window changes size.
  enum Pin : int { kMovesRight = 1, kMovesDown = 2, kWidens = 4, kLengthens = 8 };

  UIWindow();
  virtual ~UIWindow();  // takes the window out of everything that knows it
  UIWindow(const UIWindow&) = delete;
  UIWindow& operator=(const UIWindow&) = delete;

  virtual void Resize(int cx, int cy);
  virtual bool IsFrameWnd() const { return false; }
  virtual bool IsAutoRefresh() const { return false; }  // repainted once a frame when values change
  virtual void Move(int x, int y) {
    m_x = x;
    m_y = y;
  }
  virtual bool CanFocus() const { return false; }
  virtual bool GetTransBox(TransBox& /*box*/) { return false; }
  virtual bool IsPassThrough() const { return false; }
  virtual bool CanHitTest() const { return true; }
  virtual void DragAndDrop(int x, int y, DragInfo* drag);
  virtual void StoreInfo() {}  // copies its place into its layout record
  virtual void SavePos() {}
  virtual void MoveRelative(int /*dx*/, int /*dy*/) {}
  virtual void SetShow(int show) { m_show = show; }
  virtual int IsShow() const { return m_show; }
  virtual void OnCreate(int /*cx*/, int /*cy*/) {}  // builds the children
  virtual void OnDestroy() {}
  virtual void OnProcess() {}
  virtual void OnDraw() {}
  virtual void OnReserved() {}
  virtual void OnCreated(int /*cx*/, int /*cy*/) {}
  virtual void OnSetFocus() {}
  virtual void OnKillFocus() {}
  virtual void OnLBtnDown(int /*x*/, int /*y*/) {}
  virtual void OnLBtnDblClk(int /*x*/, int /*y*/) {}
  virtual void OnMouseMove(int /*x*/, int /*y*/) {}
  virtual void OnMouseHover(int /*x*/, int /*y*/) {}
  virtual void OnGlobalMouseMove(int /*x*/, int /*y*/) {}  // on the screen
  virtual void OnSetCursor(int x, int y);
  virtual void OnLBtnUp(int /*x*/, int /*y*/) {}
  virtual void OnRBtnDown(int /*x*/, int /*y*/) {}
  virtual void OnRBtnUp(int /*x*/, int /*y*/) {}
  virtual void OnRBtnDblClk(int /*x*/, int /*y*/) {}
  virtual void OnWheel(int /*delta*/) {}
  virtual void OnMove() {}
  virtual MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                         MsgArg val4 = 0);
  virtual void Invalidate() { m_isDirty = 1; }
  virtual void OnInvalidateAll() {}
  virtual Argb GetColor();  // moves the fade on
  virtual bool HasTransBox(TransBox& /*box*/) { return false; }
  virtual void DrawTransBox() {}
  virtual Bytes GetWndState() { return {}; }
  virtual int GetWndType() const { return 0; }  // 1 frame window, 2 edit control

  void Create(int cx, int cy);
  void AddChild(UIWindow* child);  // takes it over
  void RemoveChild(UIWindow* child);
  void RemoveAllChildren();
  // Makes a control of the given size and place and takes it over.
  template <class T, class... Args>
  T* MakeChild(int x, int y, int cx, int cy, Args&&... args) {
    auto* child = new T(std::forward<Args>(args)...);
    child->Create(cx, cy);
    child->Move(x, y);
    AddChild(child);
    return child;
  }
  UIWindow* GetRoot();
  bool IsAncestor(const UIWindow* window) const;
  void GetGlobalPos(int& x, int& y) const;
  UIWindow* HitTest(int x, int y);
  // Repaints what is dirty and lays the children's pictures into this one. True when anything has changed.
  bool DrawChildren(bool force);
  void InvalidateAll();
  void SetState(int state);
  UIWindow* GetNextFocusable(UIWindow* child);
  UIWindow* GetPrevFocusable(UIWindow* child);
  void FlushRenderList();

  // What the player does here, for the replay that is being recorded; nothing while none is.
  void RecordUIAction(int val1, int val2, int val3, int val4) const;
  void RecordUITextAction(int value, std::string_view text) const;
  void RecordUIValueTextAction(int value1, int value2, std::string_view text) const;
  void RecordUIItemAction(int value1, int value2, const DragInfo& drag, int windowId = -1) const;  // -1: its own
  int RecordEditTexts() const;             // length of the record
  int RestoreEditTexts(ByteSpan payload);  // how many bytes it took

  // ---- Text. A length of 0 means all of it. ----
  void TextOut(int x, int y, std::string_view text, int length = 0, int font = 0, int size = 12, ColorRef color = {});
  void TextOutRight(int x, int y, std::string_view text, int length, int font, int size, ColorRef color);
  void TextOutWithShadow(int x, int y, std::string_view text, int length, ColorRef color, ColorRef shadow, int font,
                         int size);
  void TextOutWithOutline(int x, int y, std::string_view text, int length, ColorRef color, ColorRef outline, int font,
                          int size, bool isBold = false);
  // Each line a text's height further right: vertical names stand side by side.
  void TextOutWithOutlineShifted(int x, int y, std::string_view text, int length, ColorRef color, ColorRef outline,
                                 int font, int size, bool isBold = false);
  void TextOutBold(int x, int y, std::string_view text, ColorRef color, ColorRef second, int length, int font,
                   int size);
  void TextOutColorCoded(int x, int y, std::string_view text, int length, ColorRef& color, int font, int size);
  void TextOutVertical(int x, int y, std::string_view text, int length, int font, int size, ColorRef color);
  void TextOutDena(std::int64_t amount, std::string_view text, int x, int y);
  int GetTextWidth(std::string_view text, int length = 0, int font = 0, int size = 12, bool isBold = false) const;
  int GetTextHeight(std::string_view text, int length = 0, int font = 0, int size = 12, bool isBold = false) const;
  int GetVerticalTextHeight(std::string_view text, int length = 0, int font = 0, int size = 12,
                            bool isBold = false) const;
  void SplitColorText(std::string_view text, std::vector<std::string>& lines, int maxWidth) const;
  std::string GetEllipsisText(std::string_view text, int maxWidth, int font = 0, int size = 12,
                              bool isBold = false) const;
  // Names of items. What is too wide takes two lines around y, and then ends in "...".
  void DrawColoredParts(int x, int y, int maxWidth, const ItemNameText& name, ColorRef color, int lineStep);
  void DrawItemNameWithCount(int x, int y, int maxWidth, const ITEM_INFO& item, ColorRef color, int lineStep);

  // ---- Shapes and pictures, cut at the window's edges ----
  void ClearDC(ColorRef color);
  void ClearDCRect(ColorRef color, const Rect& rect);
  void DrawBox(int x, int y, int w, int h, ColorRef color);
  void DrawBoxOutline(int x, int y, int w, int h, ColorRef color);
  void DrawRoundBoxOutline(int x, int y, int w, int h, ColorRef color);
  void DrawRoundBox(int x, int y, int w, int h, ColorRef color);
  void DrawTriangle(Point a, Point b, Point c, ColorRef color);
  void DrawBitmap(int x, int y, const CBitmapRes* bitmap, bool isTransparent);
  void DrawPicture(int x, int y, std::string_view name, bool isTransparent = false);  // see GetPicturePath
  void TakeSizeOf(std::string_view bitmapName);  // see GetInterfaceBitmap; keeps its own when nobody has it
  void DrawBitmapTinted(int tint, int x, int y, CBitmapRes* bitmap, bool isTransparent, bool isRebuilt);
  void DrawSprite(int x, int y, const SprImage& image, const CActLayer& layer, float zoom, Argb color,
                  const std::array<std::uint32_t, 256>& palette, std::uint32_t paletteSerial);

  UIWindow* m_parent = nullptr;
  int m_w = 0, m_h = 0;
  int m_x = 0, m_y = 0;  // in the parent
  std::unique_ptr<CDCBitmap> m_dc;
  int m_show = 1;
  int m_id = kNoControl;  // a WindowId, or the control's id in its window
  int m_state = 0;
  int m_pins = 0;
  int m_frameCount = 0;
  std::uint32_t m_targetAlpha = 255, m_fadeStartTime, m_alpha = 255;
  std::list<UIWindow*> m_children;  // owned; the last is on top
  int m_isDirty = 1;
  std::vector<RPQuad*> m_rpList;
};

int ScaleToScreenWidth(int x);  // from a screen of 640 x 480
int ScaleToScreenHeight(int y);
int CenterOnScreenX(int x);
