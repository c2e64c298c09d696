#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Hold.h"
#include "engine/base/Signal.h"
#include "records/Results.h"
#include "records/data/Account.h"
#include "settings/GameFacts.h"

class PageBase;

// What all screens share of the session with the social server: it keeps the session alive while the player rests,
// and hears what every reply says besides its own record. Start-up adds it to the main object; the title calls
// RegistCommonResultRecvCall once the player's data is there.
class GameManager : public GameFacts {
 public:
  static engine::Ref<GameManager> instance() { return GameFacts::instance().As<GameManager>(); }

  // Reasons not to send anything by itself, a bit each.
  enum ActiveStopFlag : int32_t { Gacha = 1, Purchase = 2 };

  float sendActiveInterval = 0; // seconds of silence after which the session is kept alive; 0 for never
  int32_t activeStopFlag = 0;   // ActiveStopFlag
  std::vector<proto::MenuDecoration> menuDecorations; // badges of the menus

  static const std::string& clVer();
  // A closed test: much that costs money is hidden.
  static bool isCBT();

  void RegistCommonResultRecvCall();

  // Home

  // Something has changed that the player only gets at home. They are led there as soon as nothing else goes on: no
  // page is busy, and no dialog is open.
  bool IsCalledHome() const;
  // And nothing speaks against going there now.
  bool IsHomeReturn() const { return IsCalledHome() && keptFromHome_ == 0; }
  // Nobody is led home while one of these is held: by what goes over several pages, as a payment or a battle does, or
  // by a page where they would lose what they have changed.
  [[nodiscard]] static engine::Hold KeepFromHome();
  // Tells the player why, then goes home.
  void HomeReturn();
  IsHomeReturnType homeReturnFlag() const { return homeReturnFlag_; }
  void SetHomeReturnFlag(IsHomeReturnType reason) { homeReturnFlag_ = reason; }
  bool IsSetNoticeFlag() const; // for one of the reasons that are announced beforehand
  bool isHomeReturnOpen() const { return isHomeReturnOpen_; }
  // Until the home screen takes note and clears it.
  bool isDoHomeReturn() const { return isDoHomeReturn_; }
  void SetDoHomeReturnFlag(bool flag) { isDoHomeReturn_ = flag; }
  // Forgets what counts only for one game day.
  void ResetDateChangeReturn();

  // A new rank has put something into the present box; the level-up dialog tells so.
  bool IsPlayerLvUpRewardPresentBox() const { return playerLvUpRewardPresentBoxFlag_ > 0; }
  void ResetPlayerLvUpRewardPresentBoxFlag() { playerLvUpRewardPresentBoxFlag_ = 0; }

  // Schedule

  // The server announces the version of the schedule. Tags of later versions are not released yet.
  void OnUpdateScheduleVersion(int32_t version);
  int32_t GetScheduleVersion() const { return scheduleVersion_; }
  std::string GetScheduleNotReleasedTags() const;

  // Notes of the client, for the server's log.
  void AddDebugLog(ClDebugLogCh ch, const std::string& tag, const std::string& msg);
  bool SendDebugLogEnable() const;
  void SendDebugLog(const engine::Callback<void()>& cb);

  // Empties the store of this device, except for who plays here and what developers have set.
  static void ClearPlayerPrefs();

  void OnCreated() override;
  void OnFrame() override;
  void OnAppPaused(bool paused) override;

  COMPONENT(GameManager, GameFacts)

 private:
  bool CanSend() const;
  static bool IsPlayerFree();
  bool SendActiveEnable() const;
  void SendActive();
  void OnCommonResultRecvCall(const proto::CommonResultReceiveData* data);
  void GoHome(engine::Ref<PageBase> first);

  IsHomeReturnType homeReturnFlag_{};
  int32_t keptFromHome_ = 0;
  int32_t homeReturnParam_ = 0; // which text tells of it
  bool isHomeReturnOpen_ = false;
  bool isDoHomeReturn_ = false;
  int32_t playerLvUpRewardPresentBoxFlag_ = 0;
  double recvTime_ = 0; // of the last sign of life between client and server
  int32_t scheduleVersion_ = -1;
  std::vector<proto::ClDebugLogInfo> debugLogInfos_;
  engine::Connection results_, errors_, lowMemory_;
};
