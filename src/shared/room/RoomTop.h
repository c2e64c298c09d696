#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Hold.h"
#include "engine/base/Signal.h"
#include "engine/ui/RectTransform.h"
#include "game/room/RoomCharaReaction.h"
#include "shared/room/IRestsWhileDragging.h"
#include "shared/room/RoomStageManager.h"
#include "sound/SoundHandler.h"
#include "ui/input/InputArea.h"
#include "ui/navigation/Page.h"
#include "ui/tweens/TweenComponents.h"

class RoomCharaManager;
class RoomStamina;

// The base of pages that stand in a room: its stage behind them, somebody at each of its places, and a tab for each
// place. A drag leads from place to place, a tap lets who stands there speak.
class RoomTop : public Page, public IRestsWhileDragging {
 public:
  static constexpr std::string_view Home2DProtoModeKey = "isHome2DProtoMode";
  static constexpr std::string_view TabChangeSE = "se_60100007";

  engine::Ref<InputArea> inp_InputArea;
  engine::Ref<RoomStamina> cmp_Stamina;
  engine::Ref<TweenLocalPosition> twn_TabCursorPos;
  engine::Ref<TweenUISize> twn_TabCursorSize;
  std::vector<engine::Ref<engine::SceneObject>> t_TabOns;
  std::vector<engine::Ref<engine::SceneObject>> t_TabOffs;
  std::vector<engine::Ref<engine::RectTransform>> t_Tabs;
  std::vector<engine::Ref<engine::SceneObject>> t_TabGroup; // what belongs to a tab; there may be none
  std::vector<engine::Ref<engine::SceneObject>> go_DragOffs;

  bool isShow2DCharaImage = false; // a picture stands for who lives at home

  // The player wants to see home as a picture.
  static bool isHome2DProtoMode();
  static void SetIsHome2DProtoMode(bool isPicture);

  engine::Task<> OnQueryFinal(PageEvent& ev) override;
  engine::Task<> OnPretreat(PageEvent& ev) override;
  engine::Task<> OnInitialize(PageEvent& ev) override { return OnInitialize(ev, usualTab); }
  engine::Task<> OnInitialize(PageEvent& ev, int32_t init_tab_index);
  engine::Task<> OnFinalize(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  void OnPageStart() override;
  void OnRectSizeChanged() override;
  bool OnEvent(PageEvent& ev) override;
  void OnQuery(PageEvent& ev) override;

  virtual void SetActiveButton(int32_t index);
  virtual void OnChangeActiveUI(int32_t /*index*/) {}
  // Where those who stand there speak.
  virtual void GetCharaMessageObject(engine::Ref<engine::SceneObject>& /*go*/, engine::Ref<RichText>& /*text*/) {}
  virtual RoomNews News() const { return {}; }
  virtual void OnInputDown(InputArea::EventData& touch);
  virtual void OnInputFlick(InputArea::EventData& /*touch*/) {}
  virtual bool IsSomebodyAt(const engine::Vector2& screenPosition) const;
  virtual bool IsRoomDragged() const { return true; } // from place to place

  engine::Signal<void(int32_t index)> onChangeActiveUI; // for other pages in the room
  bool isDown() const { return isDown_; }               // a touch that may become a tap

  void SetDragHide(bool is_hide); // what would be in the way of a drag
  // The mark below the tabs: there, within so many seconds; or between two of them.
  void SetActiveCursor(int32_t index, float time = 0);
  void SetActiveCursor(float rate);
  // Other pages in the room borrow the touches on it, and stand in place of what a drag hides; null gives both back.
  void SetInputAreaParent(engine::SceneObject* parent);
  bool IsRoomFree() const; // nothing is under way or open, but for the page that borrows the touches
  void StopVoice();
  // Whether widgets that are turned or lie deeper look so, as the room behind them does.
  void SetPerspectiveUI(bool isPerspective);

  COMPONENT_CLASS(RoomTop, Page)

 protected:
  static constexpr int32_t usualTab = 2;

  SoundHandler voiceHandler;

 private:
  struct StageAndMusic {
    std::string stage;
    int32_t bgm = 0;
    float volume = 0;
  };

  StageAndMusic FindStageAndMusic() const;
  void PlaceCursor(const engine::Vector3& place, const engine::Vector2& size);
  void PlayTabGroup(engine::SceneObject& group);
  void Listen();
  void OnInputUp(InputArea::EventData& touch);
  void OnInputDragMove(InputArea::EventData& touch);
  bool ToDispatch();

  int32_t lastTagIndex_ = -1;
  std::optional<float> cursor_; // where it was put last
  bool isPerspectiveUI_ = false;
  bool isDown_ = false;
  bool isLent_ = false; // to another page
  engine::Ref<engine::SceneObject> inputAreaParent_;
  std::vector<engine::Hold> touches_; // that it hears
};
