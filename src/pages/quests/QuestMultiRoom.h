#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/tasks/Task.h"
#include "shared/quests/CoopRoomPage.h"

class InGameMultiHandler;
class QuestInfoCommon;
class QuestMultPlayerInfoListItem;
class QuestMultiRoom3DManager;
class StampSlideMenu;

// The room where those who will fight together wait for each other. Others come and go by themselves; the host may set
// out earlier, or let anybody in. Opened with the room as the server booked it.
class QuestMultiRoom : public CoopRoomPage {
 public:
  engine::Ref<QuestInfoCommon> questInfoCommon;
  engine::Ref<engine::SceneObject> go_BtnStart;
  engine::Ref<engine::SceneObject> go_BtnStartDisable;
  engine::Ref<engine::SceneObject> go_HostOptions;
  engine::Ref<ButtonEx> btn_BtnSetting;
  engine::Ref<engine::SceneObject> go_BtnSettingDisable;
  engine::Ref<engine::Text> txt_RoomNum;
  engine::Ref<StampSlideMenu> stamp_StampSideMenu;
  engine::Ref<engine::SceneObject> go_StampBlocker;
  engine::Ref<engine::SceneObject> go_EnableEasyMatch;
  engine::Ref<engine::Text> txt_EnableEasyMatchText;
  engine::Ref<engine::SceneObject> countdown;
  engine::Ref<engine::Text> txt_WaitASec;
  std::vector<engine::Ref<QuestMultPlayerInfoListItem>> playerInfoArray;
  engine::Ref<QuestMultiRoom3DManager> cmp_QuestMultiRoom3DManager;
  engine::Ref<ImageEx> img_Logo;
  engine::Ref<engine::Sprite> coopLogoSprite, eventFloodCoopLogoSprite;

  engine::Task<> OnPretreat(PageEvent& ev) override;
  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnFinalize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;
  void OnRectSizeChanged() override;
  BackKey OnBackKey() override { return BackKey::OwnEvent; }

  bool IsStarting() const override;
  void OnStartGame(float seconds) override;
  void OnLoadStart() override { CloseAll(); }
  void CloseAll() override;
  void ReloadRoom(const proto::RoomSvForkResponse& room) override;
  void OnJoin2Error() override;
  void OnRecvForceLeave(int32_t code) override;
  static void CloseWarningDialog(); // says no to it
  void SetVisibleMiniMessage(bool isVisible);
  void DebugLeaveOnStart(); // the battle that is about to begin goes on without the player

  COMPONENT_CLASS(QuestMultiRoom, CoopRoomPage)

 private:
  enum class Notice : int32_t { None, EasyMatching, RescueGuild };

  static InGameMultiHandler* Handler();

  engine::Task<> DoReload(int32_t number);
  engine::Task<> FindCoop();
  void Fill();
  void UpdatePlayerList();
  void ShowNotice(Notice notice);
  void OnRecvForceStartPropriety(bool isPossible);
  void OnRecvPermitMatching();
  engine::Task<> DoCountDown(float seconds);

  void StartNow();
  void OpenToAll();
  void AskToLeave(PageEvent& ev);
  void CopyNumber();
  void OpenEnemyDetail(PageEvent& ev);
  bool ShowStamp(const PageEvent& ev);
  void RequestForceStart();
  void Leave(const engine::Callback<void(bool hasLeft)>& cb);
  engine::Task<> DoLeave(engine::Callback<void(bool hasLeft)> cb);

  int32_t number_ = 0; // of the room
  bool isStartGame_ = false;
  bool isForceStartEnabled_ = false;
  bool isForceStartRequested_ = false;
  bool isEasyMatchEnabled_ = false;
  bool isLeaving_ = false;
  bool hasAsked_ = false; // whether to leave, or to begin
  engine::TaskHandle countDown_, reload_;
};
