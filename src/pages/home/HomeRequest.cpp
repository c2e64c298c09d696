/*
 * Asks the server what is new at home and works the reply into the page. SendGetHome clears the
 * stored reply and marks the request as open. TakeHome then stores the new reply, shows expired
 * rewards, resets what belongs to the old day, hands over notices and login bonuses, and at last
 * picks one place to send the player. The outcome lands in isHomeOutEvent_, which the page reads
 * before it starts anything of its own, while isEndGetHome_ holds back work that must wait for the
 * reply.
 */
#include "data/player/PlayerPrefsWrapper.h"
#include "data/tables/TextTables.h"
#include "engine/tasks/Answer.h"
#include "game/arena/ArenaManager.h"
#include "game/home/AdsNotices.h"
#include "game/home/UserManager.h"
#include "game/missions/MissionManager.h"
#include "game/rewards/RewardManager.h"
#include "game/session/GameManager.h"
#include "game/tutorials/TutorialManager.h"
#include "pages/home/HomeTop.h"
#include "records/methods/Home.h"
#include "settings/FeatureSettings.h"
#include "shared/banners/NoticeBannerInfo.h"
#include "ui/navigation/PageManager.h"
#include "ui/navigation/PageWays.h"

// What the server tells whenever the player comes home.

void HomeTop::AgainGetHome() {
  ShowUI(true); // what comes now belongs to it
  SendGetHome(true, {this, &HomeTop::ShowNotice});
}

void HomeTop::SendGetHome(bool is_again, const Done& onNoticeEvent) {
  UserManager& user = *UserManager::instance();
  // Stays null until a reply is stored. OnPretreat checks this on the way back from login bonuses
  // or ads, so a request that brought nothing is sent again.
  user.getHomeData = nullptr;
  // True means that the answer is still awaited, though the name reads the other way round.
  // DoEndInterruptedCoop waits until it is false.
  isEndGetHome_ = true;
  // However it ends: home opens. What waits there is shown now, so meanwhile no reply leads the player to it.
  const engine::Hold asked([self = engine::Ref<HomeTop>(this), busy = HoldBusy(), stays = GameManager::KeepFromHome()] {
    // The page may be gone by the time the hold ends, so it is reached through a reference that is
    // checked first.
    if (self) self->isEndGetHome_ = false;
    if (const auto game = GameManager::instance()) game->SetHomeReturnFlag(IsHomeReturnType::None);
  });
  const bool isFirst = !TutorialManager::isTutorial() && user.is_logined_first_home;
  // The callback captures by value, so its copy of the hold lasts as long as it does, and TakeHome
  // gets another to give back itself.
  user.GetHome({this, [=, this](HomeData data,
                                HomeData2 data2) { StartTask(TakeHome(data, data2, is_again, onNoticeEvent, asked)); }},
               isFirst);
}

engine::Task<> HomeTop::TakeHome(HomeData data, HomeData2 data2, bool is_again, Done onNoticeEvent,
                                 engine::Hold asked) {
  UserManager& user = *UserManager::instance();
  user.getHomeData = data;
  if (data2 && ArenaManager::isValid()) {
    ArenaManager::instance()->SetCloseArenaSeasonState(data2->close_arena_season_state);
  }
  // Suspends until the player closes the window. The hold isn't given back meanwhile, so the
  // request still counts as open.
  if (!data->mission_expired_reward.empty()) co_await ShowExpiredRewards(data);
  if (!data->date_changed.empty() && data->date_changed[0] == 1) ForgetDay();
  Home().CreateEventInformationList();
  Home().notices.Take(*data, data2.get());
  user.SetupLoginBonuses(data->login_bonuses);

  // The chain stops at the first event that is sent, so at most one goes out: ads that precede the
  // login bonuses, then a login bonus, then other promotion. GoTo returns false where the page has
  // no such event, and the next choice gets its turn.
  isHomeOutEvent_ = (AdsNotices::IsExistLoginBonusBeforeAds() && GoTo("ToAds", is_again)) ||
                    ShowLoginBonuses(is_again) || (HasPromotion() && GoTo("ToAds", is_again));
  // On a first visit OnInitialize and OnPageStart do this work. When home is asked for again
  // neither runs, so it is done here.
  if (is_again) {
    cmp_NoticeBannerInfo->Setup();
    UpdateEventSchedule();
    UpdateMarks();
  }
  asked.GiveBack();
  onNoticeEvent();
}

// Of missions that ended before the player had fetched them.
engine::Task<> HomeTop::ShowExpiredRewards(HomeData data) {
  const auto text = [](int32_t id) {
    return StringContainerEx::Get(StringContainer::instance(), "mission_reward", id);
  };
  std::vector<cache::RewardCommon> rewards;
  for (const auto& reward : data->mission_expired_reward) rewards.push_back(RewardManager::ConvertCommon(reward));
  // This is the same object as user.getHomeData, so the stored reply no longer holds these rewards
  // either. They have been converted above and the window shows the copies.
  data->mission_expired_reward.clear();
  const engine::Answer<bool> closed;
  // The last list needs one text per reward: three rewards get three copies of text 10.
  PageManager::instance()->OpenSystemRewards(text(5), rewards, std::vector(rewards.size(), text(10)),
                                             {this, closed.Closer()}, {}, {},
                                             {.isPombelWarn = false, .isCorrectItem = false});
  co_await closed;
}

// A new game day has begun.
void HomeTop::ForgetDay() {
  GameManager::instance()->ResetDateChangeReturn();
  for (const std::string_view key : {"HIDE_RAID", "HIDE_LIMITED_SHOP_UPDATE_POINT"}) PlayerPrefsWrapper::DeleteKey(key);
  if (!FeatureEx::IsFix(Feature::Type::CoopStaminaGetDailyCheck)) { // there it is off for a day only
    PlayerPrefsWrapper::SetInt("Option_SystemNoticeFreeQuestPoint", 1);
  }
  if (!MissionManager::isValid()) return;
  MissionManager& missions = *MissionManager::instance();
  // Ids of the three daily categories are dropped, the others stay remembered.
  std::erase_if(missions.showInfoMissionID, [&missions](int32_t id) {
    using enum MissionCategory;
    const MissionCategory category = missions.GetMissionCategory(id);
    return category == Daily || category == EventDaily || category == EventPurchaseDaily;
  });
}

bool HomeTop::HasPromotion() {
  const bool isFirst = UserManager::instance()->is_logined_first_home;
  return AdsNotices::IsExistNotice() || (isFirst && AdsNotices::IsExistEventAds(0));
}

// Only looks and sends nothing, so OnBeforeFadeIn can ask it ahead of time and OnPageStart can act
// on the same answer later.
std::string HomeTop::ToNextLoginBonus() const {
  const UserManager& user = *UserManager::instance();
  const std::string event = user.HasOtherLoginBonusList() ? "ToLoginBonus" : "ToHomeLoginBonus";
  return user.NeedLoginBonusView() && IsThere(*this, event) ? event : "";
}

bool HomeTop::ShowLoginBonuses(bool is_again) {
  const std::string event = ToNextLoginBonus();
  return !event.empty() && GoTo(event, is_again);
}

// At once, or as soon as home has come.
bool HomeTop::GoTo(const std::string& event, bool is_again) {
  if (!IsThere(*this, event)) return false;
  if (is_again) {
    PostEvent(event);
  } else {
    CreateTransitionEvent(event);
  }
  return true;
}
