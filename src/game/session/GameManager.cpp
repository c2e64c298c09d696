/*
 * Keeps the session with the social server alive and acts on what its replies say besides their
 * own data. Each common result sets the time of the last contact, the schedule version and perhaps
 * a reason to go home. OnFrame uses these: it sends a sign of life after a long silence, and calls
 * HomeReturn once the player is free. HomeReturn tells the reason and GoHome clears it and picks
 * the way back. The end of the code keeps the client's notes for the server and empties the
 * device's store except for a chosen few values.
 */
#include "game/session/GameManager.h"

#include <algorithm>
#include <array>
#include <optional>

#include "data/player/PlayerPrefsWrapper.h"
#include "data/tables/SceneTables.h"
#include "data/tables/TextTables.h"
#include "data/time/SvTime.h"
#include "data/time/UnixTime.h"
#include "engine/device/Application.h"
#include "engine/device/Clock.h"
#include "game/guild/GuildBattleManager.h"
#include "game/home/HomeManager.h"
#include "game/items/ItemManager.h"
#include "game/tutorials/TutorialManager.h"
#include "net/NetworkTmpl.h"
#include "net/http/HttpClient.h"
#include "net/login/AuthCode.h"
#include "net/login/LoginsvClient.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/Account.h"
#include "settings/FeatureSettings.h"
#include "settings/GlobalSettings.h"
#include "settings/OutGameSettings.h"
#include "ui/navigation/PageContextBaseEx.h"
#include "ui/navigation/PageData.h"
#include "ui/navigation/PageManager.h"

void GameManager::OnCreated() {
  // The silence is counted from here until the first reply comes.
  recvTime_ = engine::Clock::Current().RealTime();
  lowMemory_ = engine::Application::Current().LowMemory.Connect({this, [] {
                                                                   if (PageSystemManager::isValid())
                                                                     PageManager::instance()->ClearMemoryLight(true);
                                                                 }});
  GameFacts::OnCreated();
}

const std::string& GameManager::clVer() {
  return engine::Application::Current().Version();
}

bool GameManager::isCBT() {
  return NetworkTmpl::isValidLogin() && NetworkTmpl::ilogin()->cbtEnable();
}

// What every reply says

void GameManager::RegistCommonResultRecvCall() {
  results_ = SocialsvProtoGen::onCommonResultRecvCall.Connect({this, &GameManager::OnCommonResultRecvCall});
  errors_ = SocialsvProtoGen::onErrorRecvCall.Connect({this, [this](int64_t, const std::string&, bool) {
                                                         sendActiveInterval = 0; // until the next good reply
                                                       }});
}

// Called with the common part of a reply. The time and the schedule are taken before the check for
// an empty result_info, since they count for replies without further news too.
void GameManager::OnCommonResultRecvCall(const proto::CommonResultReceiveData* data) {
  if (!data) return;
  recvTime_ = engine::Clock::Current().RealTime();
  // Only a stopped interval is set again, so a good reply restarts the signs of life that an error
  // had ended, and a running interval keeps its value.
  if (sendActiveInterval == 0) sendActiveInterval = OutGameSettings::Current().activeSendIntervalTime;
  OnUpdateScheduleVersion(data->tag_schedule_version);
  if (data->result_info.empty()) return;

  const proto::CommonResultInfo& info = data->result_info.front();
  // The server sends single values as lists; an empty one reads as 0.
  const auto first = [](const auto& values) { return values.empty() ? 0 : int32_t(values.front()); };
  menuDecorations = info.menu_decoration_infos;
  // An empty list means no news, so the flag from an earlier reply stays.
  if (!info.is_player_level_up_reward_present_box.empty()) {
    playerLvUpRewardPresentBoxFlag_ = first(info.is_player_level_up_reward_present_box);
  }
  if (first(info.is_home_return) == 0) return; // a reason that waits still counts
  // A later reason replaces one that still waits, together with its parameter.
  homeReturnFlag_ = IsHomeReturnType(first(info.is_home_return));
  homeReturnParam_ = first(info.is_home_return_param);
}

// Keeping the session alive

void GameManager::OnFrame() {
  if (SendActiveEnable()) SendActive();
  if (IsHomeReturn() && IsPlayerFree()) HomeReturn();
}

// Nothing may be sent while somebody has set activeStopFlag, another request is under way, the
// social server isn't connected, or the pages are busy. Without a page system that last condition
// doesn't count.
bool GameManager::CanSend() const {
  return activeStopFlag == 0 && HttpClient::isValid() && !HttpClient::instance()->isBusy() &&
         NetworkTmpl::isValidSoc() && !(PageSystemManager::isValid() && PageManager::instance()->isBusyTotal());
}

bool GameManager::SendActiveEnable() const {
  // With an interval of 60 and the last contact at 100, the next sign is due from 160 on. An
  // interval of 0 means stopped, not at once.
  return sendActiveInterval > 0 && engine::Clock::Current().RealTime() - recvTime_ >= sendActiveInterval && CanSend();
}

void GameManager::SendActive() {
  // Set on sending and not just on the reply; otherwise the condition would still hold in the next
  // frame and another sign could follow.
  recvTime_ = engine::Clock::Current().RealTime();
  SocialsvProtoGen::SendQuietly(proto::ActiveSendData(), {},
                                {this, [this](int64_t, const std::string&) { sendActiveInterval = 0; }});
}

// The server's clock has gone on, whatever the device's date says now.
void GameManager::OnAppPaused(bool paused) {
  if (!paused) SvTime::Setup(UnixTime::ToUnixTime(SvTime::NowReal()));
}

// Home

bool GameManager::IsCalledHome() const {
  if (TutorialManager::isPrologueBeforeHome()) return false; // there is no home yet
  const auto tutorials = TutorialManager::instance();
  const bool isExplaining = tutorials && tutorials->isPlaySubTutorial() && tutorials->isPlayTutorialAdventure();
  if (isExplaining && FeatureEx::IsFix(Feature::Type::HomeReturnTutorial)) return false;
  return homeReturnFlag_ != IsHomeReturnType::None;
}

// Counts the holds, so that several may overlap: with two taken, giving one back still leaves 1.
// Without a manager the hold is empty and does nothing.
engine::Hold GameManager::KeepFromHome() {
  const auto game = instance();
  if (!game) return {};
  game->keptFromHome_++;
  return engine::Hold([game] {
    if (game) game->keptFromHome_--;
  });
}

// True when a message may come up without cutting into something: a page other than the title is
// there, no page is changing, the player isn't being asked anything above it, and no event is on
// its way. top is tested first because it also proves that pages exists.
bool GameManager::IsPlayerFree() {
  const auto pages = PageManager::instance();
  const PageHierarchy::Data* top = pages ? pages->mainContext->hierarchy.last() : nullptr;
  const bool isAtTitle = top && top->sceneData && top->sceneData->name == "Title";
  return top && !isAtTitle && pages->isQuitTotal() && !pages->IsPlayerAskedAbove(*pages->mainContext) &&
         !pages->mainContext->isEventPosting();
}

bool GameManager::IsSetNoticeFlag() const {
  using enum IsHomeReturnType;
  return homeReturnFlag_ == DateChange || homeReturnFlag_ == Gacha || homeReturnFlag_ == NoticeStart;
}

void GameManager::HomeReturn() {
  // The reason stays set while the message is open, and OnFrame would call again in each frame;
  // this flag keeps a second message away until GoHome clears it.
  if (isHomeReturnOpen_ || !PageSystemManager::isValid()) return;
  isHomeReturnOpen_ = true;
  // The lowest page of the main context tells GoHome whether home still lies under the others.
  const PageHierarchy::Data* bottom = PageManager::instance()->mainContext->hierarchy.Get(0);
  const engine::Ref<PageBase> first = bottom ? bottom->page : nullptr;
  // Done before the message is shown, so that what belongs to the old day is reset while the
  // player is still reading.
  if (homeReturnFlag_ == IsHomeReturnType::DateChange) ResetDateChangeReturn();

  std::string message;
  switch (homeReturnFlag_) {
    case IsHomeReturnType::DateChange:
      message = Words("go_home_datechange", homeReturnParam_);
      break;
    case IsHomeReturnType::Gacha:
      message = Words("go_home_gachaupdate", homeReturnParam_);
      break;
    case IsHomeReturnType::NoticeStart:
      message = Words("go_home_noticestart", homeReturnParam_);
      break;
    case IsHomeReturnType::ImportantInfo:
      message = Words("go_home_importantmessage", 1);
      break;
    default:
      // Other reasons lead home without a message.
      return GoHome(first);
  }
  // The parameter picks one of several texts. If the table has none for it, the first text about
  // the new date stands in, whatever the reason.
  if (message.empty()) message = Words("go_home_datechange", 1);
  PageManager::instance()->OpenSystemEditButtonMessage(std::vector{message, std::string(), Words("common", 5)},
                                                       {this, [this, first] { GoHome(first); }});
}

void GameManager::GoHome(engine::Ref<PageBase> first) {
  // Cleared before the pages change, so that a new reason brought by the replies that follow isn't
  // wiped out.
  isHomeReturnOpen_ = false;
  homeReturnFlag_ = IsHomeReturnType::None;
  homeReturnParam_ = 0;
  PageContextBase& context = *PageManager::instance()->mainContext;
  const bool wasHome = first && first->hierarchyData && first->hierarchyData->name == "HomeTop";
  // There are three ways. Without a home at the bottom everything is destroyed and home is opened
  // anew. With home below other pages or a popup, it goes back there and then loads its data
  // again. With home already in front, only the data is loaded again.
  if (!wasHome || !HomeManager::isValid()) {
    const PageEvent::Var ev = PageEvent::Make();
    ev->SetChangeControlFlag(PageEvent::ChangeControlType::DestroyAllPage, true);
    context.Change("HomeTop", ev.obj());
  } else if (context.history.last() != "HomeTop" || PageManager::instance()->IsOpenPopup()) {
    PageContextBaseEx::BackToCallback(context, "HomeTop", {this, [] { HomeManager::instance()->AgainGetHome(); }});
  } else {
    HomeManager::instance()->AgainGetHome();
  }
  isDoHomeReturn_ = true;
}

void GameManager::ResetDateChangeReturn() {
  if (GuildBattleManager::isValid()) GuildBattleManager::instance()->ResetSelectBossIndex();
  if (FeatureEx::IsUnfix(Feature::Type::CoopStaminaGetDailyCheck)) {
    GlobalSettings::instance()->option.systemNoticeCoopStamina = true;
  }
  if (ItemManager::isValid()) ItemManager::instance()->ResetItemLookupSchedule();
}

// Schedule

void GameManager::OnUpdateScheduleVersion(int32_t version) {
  // This runs for each common result, so the table is gone through only when the version has
  // changed.
  if (version == scheduleVersion_) return;
  scheduleVersion_ = version;
  notReleasedTags_.clear();
  const auto tags = ScheduleTagListContainer::instance();
  if (!tags) return;
  for (const ScheduleTagListRow& row : tags->items) {
    // At version 5 a row that asks for 7 isn't released yet, while one that asks for 5 is. The set
    // is built afresh, so tags leave it as the version rises.
    if (version < row.scheduleVer) notReleasedTags_.insert(row.key);
  }
}

std::string GameManager::GetScheduleNotReleasedTags() const {
  std::string tags;
  for (const std::string& tag : notReleasedTags_) tags += (tags.empty() ? "" : ", ") + tag;
  return tags;
}

// The client's notes

void GameManager::AddDebugLog(ClDebugLogCh ch, const std::string& tag, const std::string& msg) {
  debugLogInfos_.push_back({ch, tag, msg});
}

bool GameManager::SendDebugLogEnable() const {
  return !debugLogInfos_.empty() && CanSend();
}

// With nothing noted it returns without calling cb, so a caller that waits for cb must ask
// SendDebugLogEnable first. Otherwise cb runs after success and failure alike.
void GameManager::SendDebugLog(const engine::Callback<void()>& cb) {
  if (debugLogInfos_.empty()) return;
  // The list is emptied as it is handed over: notes made while the request runs go into the next
  // one, and those of a failed request aren't put back.
  SocialsvProtoGen::SendQuietly(proto::DebugLogSendData{std::exchange(debugLogInfos_, {})},
                                {this, [cb](std::shared_ptr<proto::DebugLogReceiveData>) { cb(); }},
                                {this, [cb](int64_t, const std::string&) { cb(); }});
}

// The store of this device

namespace {

// Numbers and texts are listed apart because the store reads and writes them by different calls; a
// key in the wrong list would be copied as the wrong type.
constexpr std::array developerNumbers = {
    "DebugManager_isLogOutputFile",
    "DebugManager_enableLogErrorPaint",
    "DebugManager_isVisibleScreenFps",
    "DebugGameManager_isVisibleScreenMemory",
    "DebugGameManager_isVisibleScreenFps",
    "DebugGameManager_renderFullMode",
    "DebugGameManager_isVisibleScreenSleep",
    "DebugGameManager_forceValidRaidSystem",
    "DebugGameManager_dummyModel",
    "DebugGameManager_stressTestMode",
    "_DebugGameManager.beta3",
    "DebugGameManager_ingameTestStageEnable",
    "DebugGameManager_ingameTestStageID",
    "DebugGameManager_ingameTestModelEnable",
    "DebugGameManager_ingameTestModelPlayerID",
    "DebugGameManager_ingameTestPlayerAnimID",
    "DebugGameManager_ingameTestPlayerEventID",
    "DebugGameManager_ingameTestModelEnemyID",
    "DebugGameManager_ingameTestModelEnemyAnimID",
    "DebugGameManager_ingameTestModelEnemyEventID",
    "DebugGameManager.disableMovie",
    "DebugGameManager.isForceTotalBeatCountEffect",
    "DebugGameManager.enableAllocTrack",
    "DebugGameManager.failedConnectToActionSv",
    "DebugGameManager.skipLoginDownload",
    "DebugGameManager.enableDebugStoryQuest",
    "DebugGameManager_isLoginBonusSkip",
    "DebugGameManager_isAdsMovieSkip",
    "DebugGameManager_isInfomationSkip",
    "DebugGameManager_disableEventInfo",
};
constexpr std::array developerTexts = {
    "DebugScreenViewer",
    "DebugGameManager.testAppVersion",
    "DebugGameManager.testPageSceneVersion",
    "DebugGameManager.testAssetbundleUrl",
    "DebugGameManager.testAssetbundleVersion",
    "DebugGameManager.testscheduleVersion",
};

} // namespace

// Copies what must survive, deletes the whole store and writes the copies back. A new value that
// has to outlast this needs a line on both sides of DeleteAll.
void GameManager::ClearPlayerPrefs() {
  namespace prefs = PlayerPrefsWrapper;
  std::vector<std::pair<std::string, int32_t>> numbers;
  std::vector<std::pair<std::string, std::string>> texts;
  const auto keepText = [&texts](const std::string& key) {
    if (prefs::HasKey(key)) texts.emplace_back(key, prefs::GetString(key));
  };
  for (const char* key : developerNumbers) {
    // Keys that aren't there are left out, so that they don't come back holding a default value.
    if (prefs::HasKey(key)) numbers.emplace_back(key, prefs::GetInt(key));
  }
  for (const char* key : developerTexts) keepText(key);
  keepText(std::string(prefs::KeyServerName));
  // Each server has its own key for the code, so the player's accounts on the other servers
  // outlast the clearing too.
  for (const ServerInfo& server : GlobalSettings::Current().serverInfos) keepText(prefs::ToAutoCodeKey(server.name));
  const std::string authCode = AuthCode::Get(), uuid = prefs::GetUuid();
  const bool isAgreed = prefs::GetIsAgreed(), isLoggedin = prefs::GetIsLoggedin(),
             isFirstTutorial = prefs::GetIsFirstTutorial();

  prefs::DeleteAll();

  for (const auto& [key, value] : numbers) prefs::SetInt(key, value);
  for (const auto& [key, value] : texts) prefs::SetString(key, value);
  // On a device without a player none is written, so it still counts as one where nobody plays.
  if (!uuid.empty()) prefs::ForceUpdateUUID(uuid);
  prefs::SetIsAgreed(isAgreed);
  prefs::SetIsLoggedin(isLoggedin);
  prefs::SetIsFirstTutorial(isFirstTutorial);
  AuthCode::Set(authCode); // last: it also stores all the rest
  prefs::Save();
}
