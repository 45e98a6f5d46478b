#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <list>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "app/mouse_device.h"
#include "base/byte_reader.h"
#include "base/color.h"
#include "base/message_arg.h"
#include "base/rect.h"
#include "ui/manager/snap_mgr.h"
#include "ui/messages.h"
#include "ui/window_id.h"
#include "ui/window_spec.h"
#include "ui/wnd_info.h"

class CBitmapRes;
class CSurface;
class CWebBrowser;
class UIFrameWnd;
class UIWindow;
struct RPQuad;
struct DragInfo;

// Owns the windows, gives them mouse and keyboard, draws them, remembers their places.
class UIWindowMgr {
 public:
  static UIWindowMgr& GetInstance();
  UIWindowMgr();
  virtual ~UIWindowMgr();
  UIWindowMgr(const UIWindowMgr&) = delete;
  UIWindowMgr& operator=(const UIWindowMgr&) = delete;

  // ---- Windows by id ----
  void AddWindowSpecs(const std::vector<WindowSpec>& specs);
  UIWindow* MakeWindow(int id);  // null when it may not open
  UIWindow* GetWindow(int id) const;
  template <class T>
  T* Get(int id) const {
    return dynamic_cast<T*>(GetWindow(id));
  }
  bool DeleteWindow(int id);
  bool DismissWindow(int id);    // the server has closed it, or asks anew: nobody waits for an answer
  void Close(UIWindow* window);  // by DeleteWindow where its row allows that, else by DeferDelete
  void DeleteNamedWindow(int index);
  void RememberWindowRect(int id);
  bool IsUntrackedWindowId(int id) const;
  bool RemoveRecentId(int id);
  void PushRecentWindow(int id);
  int GetRecentWindowId() const;
  void RecordWindowOpen(int id);
  void RecordClose(const UIWindow& window) const;

  // ---- The list of windows, bottom first ----
  void AddWindow(UIWindow* window);  // takes it over
  void AddWindowBottom(UIWindow* window);
  void BringToFront(UIWindow* window);
  void PutUnderFrames(UIWindow* sign);  // under those that it would cover, but readable over a chat
  void DeferDelete(UIWindow* window);   // deleted at the next input pass; nobody finds it any more
  void DeleteWindowNow(UIWindow* window);
  void Forget(UIWindow* window);  // the window is going: focus, capture, hover and all lists let go of it
  std::shared_ptr<UIWindow*> GetPlaceOf(UIWindow* window);  // holds null once the window is gone: see WindowRef
  UIWindow* HitTest(int x, int y) const;
  int ListWindowIds(std::vector<int>* ids) const;
  void RemoveAllWindows();
  void RemoveAllWindowsExceptChat();
  void ResetWindowPointers();

  // ---- Once a frame ----
  Handled ProcessInput();
  void ProcessWindows();
  void RefreshAutoWindows();
  void InvalidateAllWindows();
  void AddPendingInvalidate(UIWindow* window);
  void RemovePendingInvalidate(UIWindow* window);
  void InvalidatePending();
  void ProcessGlobalMouse(int x, int y);
  void ResetAllStates();
  void Render();

  // ---- Mouse and focus ----
  void SetCapture(UIWindow* window) { m_captureWnd = window; }
  UIWindow* GetCapture() const { return m_captureWnd; }
  void ReleaseCapture() { m_captureWnd = nullptr; }
  void SetFocusEdit(UIWindow* edit);
  void ClickIntoEdit(UIWindow* edit);
  void OfferFocus(UIWindow* edit);           // unless the player needs it elsewhere or a box waits
  bool EnterWindow(const UIWindow& window);  // false: nobody can type there
  void LeaveWindow(const UIWindow& window);  // the caret returns to where it was before
  UIWindow* GetFocusEdit() const { return m_focusEdit; }
  void NotifyKillFocus();
  void FocusChatEdit();
  void FocusFirstEdit();
  void FocusNext();
  void FocusPrev();
  void FocusFirstSibling();
  void FocusLastSibling();
  bool IsFirstFocusable(UIWindow* control) const;
  bool IsLastFocusable(UIWindow* control) const;
  bool IsChatInputFocused() const;
  bool IsWindowEditFocused() const;
  void ResetChatInput();
  bool DropOnWindow(int x, int y, DragInfo* drag);

  // ---- Keyboard ----
  // Before each letter, or the beginning of one, and before each other key. False: it goes nowhere.
  bool TakeLetter();
  bool TakeCommandKey(int key);
  // Key data: the PC scan code in bits 16 to 23, the repeat count below. True when the key was used.
  bool ProcessKeyDown(int key, std::uint32_t keyData, bool isFirst);
  enum KeyState { kEscape, kForBox, kModifierAlone, kIgnored, kMayBeHotKey };
  KeyState ReadKeyState(int key, std::uint32_t keyData);
  static bool IsHotKeyWhileTyping(int key);
  int GetHotKeyBehavior();  // -1: none
  bool RunHotKeyBehavior(KeyState keyState);
  void ProcessDefaultKey(int key, bool isFirst);
  bool PressEnter();
  void PressEscape();
  bool EscapeFocusedWindow();
  bool EscapeWindow(int id);
  std::string GetChatText() const { return m_chatText; }
  void RunChatMacro(int number);
  void RunChatMacroIfMode(int number);
  void UseEmotionHotKey(int behavior);
  bool IsHotKeyAllowedInReplay(int behavior) const;
  void ToggleInterface();
  bool LetterKeyShortcut(int key, std::uint32_t keyData);
  bool LetterCharShortcut(char character);  // the client goes by keys and does not use it

  // ---- Messages ----
  MsgArg SendMsg(int kind, MsgArg a = 0, MsgArg b = 0, MsgArg c = 0, MsgArg d = 0);
  void AddChatLine(std::string_view text, ColorRef color);  // kind 1, for texts at hand
  int OnWhisper(std::string_view name, std::string_view text, ColorRef color);
  void AddWhisperWnd(std::string_view name, UIWindow* window);
  void NotifyWhisperWnd(std::string_view name);
  void RemoveWhisperWnd(std::string_view name);
  void AddWhisperNameIfNew(std::string_view name);
  void AddWhisperName(std::string_view name);
  UIWindow* MakeSubChatHisWnd(int index, int x, int y, int width, int height);
  bool ShowWindow(int kind, int value);
  void ReopenWindows();
  bool HasMinimap() const;  // of the map where the player is
  void RefreshItemWindows();
  void RefreshGuildWindows();
  void RefreshStopWatch();
  void SendPacket0815(std::string_view newFriend);
  MsgArg Tell(int id, int message, MsgArg a = 0, MsgArg b = 0, MsgArg c = 0, MsgArg d = 0);  // when it's open
  void BroadcastMsg(int message, MsgArg value = 0);  // to every frame window; an open list takes the arrows alone

  // ---- Message boxes: whole frames run until the player answers. Look windows up again afterwards. ----
  int ErrorMsg(std::string_view text, int kind = 0, bool isFirstDefault = true, bool isRefreshed = false,
               std::uint32_t countdown = 0, std::string_view caption = {}, int width = 280, int height = 120);
  int MsgBoxAutoreturn(std::string_view text, int value);
  int EmailAddressBox();
  void MsgBox(std::string_view text, int kind, bool isFirstDefault, std::uint32_t countdown, std::string_view caption,
              int width, int height, std::string_view picture);
  int RunModalLoop(UIWindow* box);

  // ---- Screen and background ----
  void SetScreenSize(int width, int height);
  void SetWallpaper(const CBitmapRes* bitmap);
  void DrawWallpaper();
  void DrawLoadingScreen();
  void ReleaseWallpaper();
  void DrawLoginBackground();
  void DrawBuildMark();
  void DrawBitmapAt(int x, int y, const CBitmapRes* bitmap);
  CWebBrowser* GetBrowser(int width, int height);
  void DeleteBrowser();
  void HideChatWindow();

  // ---- Places ----
  void SaveWndRect(UIFrameWnd* window);
  void RemoveWndRect(UIFrameWnd* window);
  void GetSnapOffsets(UIFrameWnd* window, int& dx, int& dy, bool isSticky);
  WndInfo& GetWndInfo(WndInfoId id) { return m_wndInfo[id]; }
  WndInfo* FindWndInfo(MsgArg value);  // null when a message carries anything else
  void ResetAllWndInfo();
  void ResetShowFlags(int showChat, int showShortcuts);
  void LoadUIRectInfo();
  void SaveUIRectInfo();
  // Places are stored as they are on the largest screen so far: what a smaller one makes of them can't be undone.
  Point GetShownPlace(Point stored, Size window) const;
  Point GetStoredPlace(Point shown, Size window) const;
  void LoadShortcutItems();
  void SaveShortcutItems();
  void LoadSkillUseLevels();
  void SaveSkillUseLevels();

  // ---- Replays ----
  // What a replay does with a window: the viewer can use it; what is dropped, typed or open there is recorded.
  enum ReplayPolicy : int { kWorksInReplay = 3, kRecordsItems = 5, kRecordsEdits, kRecordsState, kReplayPolicies };
  int GetReplayPolicy(int flag, int id) const;
  void ResetReplayPolicy();
  Bytes MakeWindowStateChunks() const;
  Bytes MakeDragAllChunks() const;
  Bytes MakeEmptyChunks26000() const;
  int RestoreWindowStates(ByteSpan bytes);
  int ReadDragAllChunks(ByteSpan bytes);
  int SkipChunks26000(ByteSpan bytes);

  std::list<UIWindow*> m_windowList;  // owned
  std::list<UIWindow*> m_deleteList, m_invalidateList;
  std::map<int, UIWindow*> m_windowById;
  std::list<int> m_recentIds;
  // The rooms above tell how these are made: they have no id.
  std::function<UIWindow*(int index)> m_makeSubChatWnd;
  std::function<UIWindow*(std::string_view name, std::string_view title)> m_makeWhisperWnd;
  std::function<UIWindow*()> m_makeEmailAddressWnd;
  std::map<int, UIWindow*> m_subChatWnds;
  std::map<std::string, UIWindow*, std::less<>> m_whisperWnds;
  std::vector<UIWindow*> m_msgBoxes;
  struct ChatLine {
    std::string text;
    ColorRef color;
  };
  std::list<ChatLine> m_pendingChatLines;                       // until there is a chat window
  std::string m_chatText;                                       // what the game mode is about to say
  std::function<void(std::string_view line)> m_runChatCommand;  // a line that begins with "/", as if it were typed

  UIWindow* m_captureWnd = nullptr;
  UIWindow* m_focusEdit = nullptr;
  bool m_isServersTurn = false;  // one of its packets is dealt with
  UIWindow* m_modalWnd = nullptr;
  int m_modalResult = 0;
  UIWindow* m_hoverWnd = nullptr;
  UIWindow* m_openMsgBox = nullptr;
  int m_lastMouseX = -1, m_lastMouseY = -1;
  bool m_isCameraTurned = false;  // by a press of the secondary button that no window has taken

  int m_screenWidth = 640, m_screenHeight = 480;
  std::unique_ptr<CSurface> m_wallpaper;
  int m_autoRefreshDone = 0;
  std::unique_ptr<CWebBrowser> m_browser;

  static constexpr int kChatWndWidth = 600;
  int m_chatWndX = 0, m_chatWndY = 0, m_chatWndHeight = 98, m_chatWndShow = 1, m_chatWndStatus = 1;
  float m_minimapZoom = 4;
  static constexpr std::uint32_t kOpaqueMinimap = 0xFFFFFFFF, kTranslucentMinimap = 0xAAFFFFFF;
  std::uint32_t m_minimapArgb = kTranslucentMinimap;
  int m_isTownInfoOn = 1;  // the minimap marks shops and inns
  int m_isDrawCompass = 1, m_isDragAll = 0;
  std::uint8_t m_chatStickOn = 1, m_onStickSubChat = 0, m_onBattleSubChat = 0;
  int m_skillDescShow = 0;
  std::uint8_t m_bCanSetChatMode = 1;

  int m_lastKey = 0, m_lastModifier = 0;
  std::uint8_t m_chatInputShown = 0, m_inputLineToggle = 0, m_keyToText = 0;
  int m_hideState = 0;
  std::set<int> m_keepShown;  // ids of what is hidden, not closed

  // Parts of the login background, which the player may drag.
  std::int16_t m_loginPanelX = 0, m_loginPanelY = 0, m_loginSpareX = 0, m_loginSpareY = 0, m_loginTapeY = 0,
               m_loginTapeTop = 0, m_loginBadgeX = 0, m_loginBadgeY = 0;
  std::int8_t m_loginDragPart = 0;
  int m_gradeMarkWidth = 203, m_gradeMarkHeight = 115, m_gradeMarkX = 0, m_gradeMarkY = 0;

  std::vector<RPQuad*> m_rpList;  // of no window in particular: queued above the one that is being drawn

 private:
  using Windows = std::vector<UIWindow*>;

  // The windows of this moment, bottom first. Those that go before their turn are left out.
  void ForEachWindow(const std::function<void(UIWindow*)>& visit);
  void DrawWindow(UIWindow& window);
  bool IsGoing(const UIWindow* window) const;  // deferred, but not deleted yet
  void Unregister(const UIWindow* window);
  void DeleteDeferred();
  void DeleteWindowsExcept(const Windows& kept);

  const WindowSpec* FindSpec(int id) const;
  UIWindow* MakeNewWindow(const WindowSpec& spec);
  bool ReadScriptedPlace(int id, Size& size, Point& at) const;
  void PutWithinReach(UIWindow& window) const;
  void FollowScreen(Size stored);  // with all places, which are stored for a screen of that size

  int RunBox(UIWindow* box);
  void CloseAfterBox();
  bool IsInModalWnd(const UIWindow* window) const;  // true as well when no box is open

  void ForgetPress();  // nobody has let the button go, but the press is over
  void TellCaptured(const CMouseDevice& mouse);
  Handled TellHovered(const CMouseDevice& mouse);
  void RepaintAnimated();

  UIWindow* FindWaitingWnd(const UIWindow* begun) const;  // for Enter; where a line was begun, only for that
  struct Field;
  Field* FindField();  // in which the player is; null: nowhere
  bool CanTypeIn(UIWindow* edit) const;
  void EndCutWord();
  void KeepCaret();  // where he is
  void BindCaret(UIWindow* edit);
  void RememberChat();
  void StayInField();
  void TurnTo(const UIWindow* window);
  void KeepBegunLines();
  bool IsBegun(const Field& field) const;
  void OnPress(UIWindow* hit, bool isPrimary);  // of the mouse
  bool IsTyping();                              // he has begun a line
  const UIWindow* FindBegunWnd() const;
  bool IsCaretHeld();
  UIWindow* FindTalkLine(const UIWindow& window) const;
  bool IsTalk(UIWindow* edit) const;
  void CutTalk(const UIWindow* window = nullptr);
  void LeaveTalk();
  void GoOnIn(UIWindow* line);
  bool IsWordCut() const;
  bool MayBeHotKey() const;
  void MoveFocus(bool isBackwards);
  void EndConversation();
  void OpenEscapeMenu();
  void HideInterface();
  void ShowInterface();
  void ShowHiddenWindows();
  void HideWindow(UIWindow* window);

  void AddChatLine(int kind, const char* text, ColorRef color, MsgArg category, MsgArg sender);
  void SayPendingChatLines();
  int OpenWhisperWnd(std::string_view name, std::string_view tag);
  UIWindow* FindOnlyReceiver(int message) const;

  struct Field {
    std::shared_ptr<UIWindow*> edit;
    bool isAtWork = false;  // he writes there, and hasn't turned elsewhere with the mouse or a hot key
  };
  std::vector<Field> m_fields;  // in which the player was, the last one last
  struct {
    std::shared_ptr<UIWindow*> window;  // where he is in the middle of a word
    std::uint32_t time = 0;             // of his last letter or Enter
    std::optional<std::uint32_t> cutShown;
  } m_word;
  std::vector<Windows*> m_walks;                                   // of ForEachWindow, as far as they have come
  std::map<const UIWindow*, std::shared_ptr<UIWindow*>> m_places;  // of WindowRefs
  std::vector<std::shared_ptr<UIWindow*>> m_hiddenWnds;            // by ToggleInterface
  std::vector<std::pair<int, UIWindow*>> m_closeAfterBox;          // asked to close while a box waits
  std::map<const UIWindow*, SnapEdges> m_snapRects;                // of frame windows
  std::map<int, WindowSpec> m_specs;
  std::map<int, Rect> m_scriptedRects;  // where windows stood when they closed
  WndInfoList m_wndInfo;
  struct FollowedPlace {
    Point stored, shown;  // what is still where it was shown first keeps its stored place
  };
  std::map<int, FollowedPlace> m_followedPlaces;  // by WndInfoId; kWndInfos: the chat
  Size m_largestScreen;
  std::array<std::array<int, kReplayPolicies>, kWindowIds> m_replayPolicy{};
};

std::string FormatNumberPadded(int value, unsigned digits);
std::string FormatNumberWithCommas(int value, bool hasCommas, bool hasPlus);
std::string FormatNumberWithCommas64(std::int64_t value, bool hasPlus);
