#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/objects/SceneObjectPool.h"
#include "net/social/Refused.h"
#include "pages/recapture/RecaptureMapView.h"
#include "ui/effects/FullScreenDrag.h"
#include "ui/input/InputArea.h"
#include "ui/navigation/Page.h"
#include "ui/tweens/Tween.h"

class RecaptureBattleBG;
class RecaptureBattleBossAppearance;
class RecaptureBattleManager;
class RecaptureBattleObject;
class RecaptureBattleObjectRoot;
class RecaptureBattleObjectStage;
class RecaptureBattleStageInfo;
class RecaptureBattleTopUI;

// The town that the guild wins back: a map that fingers and the wheel move and zoom, over it a panel for the whole
// event or for the chosen place. The server tells the state of the event each time the player comes, and what is new
// is shown piece by piece. Two pages have this class.
class RecaptureBattleTop : public Page, public FullScreenDrag::IListener {
 public:
  enum class MODE : int32_t { TOP, STAGE_INFO };
  enum class LAYER : int32_t { BG, BGOBJ1, BGOBJ2, OBJ };

  engine::Ref<RawImageEx> img_BG; // the map; all that lies on it is below it
  float zoomScaleLimitMax = 1.8f;
  float zoomScaleLimitMin = -1; // -1 for none
  engine::Vector2 focusOffset{0, 0};
  std::vector<engine::Ref<engine::SceneObject>> go_Layers; // by LAYER
  engine::Ref<RecaptureBattleTopUI> topUI;
  engine::Ref<RecaptureBattleStageInfo> stageInfo;
  engine::Ref<TemplateLinker> lnk_StageClear;
  engine::Ref<engine::SceneObject> go_EndlessLabel;
  engine::Ref<engine::SceneObject> go_arrow;
  engine::Ref<ButtonEx> btn_StageRight;
  engine::Ref<ButtonEx> btn_StageLeft;
  engine::Ref<RecaptureBattleBG> recaptureBattleBG;
  engine::Ref<RecaptureBattleBossAppearance> lastBossCutin;
  float autoFocusDuration = 0.5f;
  engine::Ref<engine::SceneObject> go_InfoTween; // goes out of the way while the map is moved
  engine::Ref<RawImageEx> img_Movie;
  std::string movieName; // the film for those who are new here; empty for none

  MODE mode() const { return mode_; }

  engine::Task<> OnPretreat(PageEvent& ev) override;
  engine::Task<> OnInitialize(PageEvent& ev) override;
  void OnPageStart() override;
  bool OnEvent(PageEvent& ev) override;
  void OnFrame() override;
  void OnRectSizeChanged() override;
  bool CheckObserveTargetButton(ButtonEx& button, engine::PointerEventData* pointer) override;
  bool CheckButtonClickWhileDragging(ButtonEx& button) override;

  COMPONENT_CLASS(RecaptureBattleTop, Page)

 private:
  // What the player hasn't been told yet.
  struct News {
    bool isRecapture = false;
    bool isReward = false;
    bool isRewardBonus = false;
    bool isRateRankUp = false;
    bool isDrinkRankUp = false;
    bool isDifficultyNotice = false;
    bool isOpenLastBoss = false;
    bool isReceiveStamina = false;
    bool isResetDeckUsed = false;
    bool isAllDeckUsed = false;
  };
  struct Reply {
    bool isGiven = false;
    int64_t code = 0; // of the refusal
    std::string text;
  };
  using Done = engine::Callback<void()>;
  using Sending = void (RecaptureBattleManager::*)(const Done&, const Refused&);

  // The event and its news, in RecaptureTopNotices.cpp
  engine::Task<Reply> Ask(Sending send);
  engine::Task<bool> Refresh(bool is_pretreat);
  void Fail(const Reply& reply, bool is_pretreat);
  bool IsNewHere() const;
  engine::Task<> Begin();
  engine::Task<> ShowFilm();
  engine::Task<> RefreshAgain();
  engine::Task<> Notice();
  engine::Task<> ShowRecapture();
  engine::Task<> ShowReward();
  engine::Task<> ShowRewardBonus();
  engine::Task<> ShowRateRank();
  engine::Task<> ShowDrinkRank();
  engine::Task<> ShowDifficulty();
  engine::Task<> ShowLastBoss();
  engine::Task<> ShowStamina();
  engine::Task<> ShowResetDecks();
  engine::Task<> ShowAllDecksUsed();

  // The map, in RecaptureTopMap.cpp
  void UpdateDisplay();
  void UpdateMap();
  void FitView();
  void UpdateUI();
  void ShowNeighbour(const engine::Ref<ButtonEx>& button, int32_t number) const;
  void InitSelectStage();
  void Focus(bool is_immidiate);
  void SetupInput();
  void ShowView();
  bool FollowTwoFingers();
  void MoveInfoAway(bool isMapMoved);
  InputArea::EventData* FindTouch(InputArea::Conditions conditions, bool is_single) const;
  engine::Vector2 CanvasSize() const;
  engine::Vector2 ToCanvas(const engine::Vector2& pixels) const;

  void RefreshByPlayer();
  void SelectStage(PageEvent& ev);
  void OpenStageLog();
  void FocusStage();
  bool OpenEventInfo(PageEvent& ev);
  bool OpenMissions(PageEvent& ev);
  void ExplainAgain();
  void OpenDrinkInfo();
  bool OnStageInfo(PageEvent& ev);
  bool GoBack(PageEvent& ev);
  bool IsStillOpen();

  MODE mode_ = MODE::TOP;
  News news_;
  engine::TaskHandle telling_;
  bool isError_ = false; // the way home has begun
  engine::Hold cover_;   // of the screen, until the film shows that is still to be seen
  RecaptureMapView view_;
  float shownZoom_ = 0;
  std::vector<float> layerXs_; // where the other parts of the town begin
  std::vector<Pooled<RecaptureBattleObjectStage>> stages_;
  std::vector<Pooled<RecaptureBattleObjectRoot>> roots_;
  engine::Ref<InputArea> inputArea_;
  Tween focusTween_{Tween::ValueType::Vector3}; // the place on the map, and the zoom
  float infoExitTimer_ = 0;
};
