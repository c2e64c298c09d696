/*
 * Runs home's notices as a single coroutine that ShowNotice starts and, when asked again, starts
 * over. DoShowNotices sets the order, and its helpers either just wait for a window to close or
 * return true when the player is led away, which ends the chain. Windows and coroutine meet in an
 * Answer: the window gets its Closer or Taker, and the coroutine awaits it. Several notices are
 * taken out of the shared home data before they are shown, so a restarted chain does not repeat
 * them.
 */
#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/ServerConstants.h"
#include "data/tables/ShopTables.h"
#include "data/tables/TextTables.h"
#include "data/time/UnixTime.h"
#include "engine/tasks/Answer.h"
#include "game/events/EventTopCacheInfoEx.h"
#include "game/home/UserManager.h"
#include "game/quests/CoopManager.h"
#include "game/rewards/RewardManager.h"
#include "game/shops/ShopManager.h"
#include "game/story/StoryManager.h"
#include "game/system/Websites.h"
#include "game/tutorials/TutorialManager.h"
#include "pages/home/HomeTop.h"
#include "records/methods/Home.h"
#include "records/player/Items.h"
#include "records/player/ServerConst.h"
#include "settings/OutGameSettings.h"
#include "shared/dialogs/CommonNoticeTag.h"
#include "shared/menus/MissionNotice.h"
#include "ui/navigation/PageManager.h"
#include "ui/navigation/PageWays.h"

// What the player is told at home: one message after the other, each until it is closed, until one of them leads away.

using engine::Answer;

namespace {

std::string TextOf(std::string_view group, int32_t id) {
  return StringContainerEx::Get(StringContainer::instance(), group, id);
}

} // namespace

void HomeTop::ShowNotice() {
  const bool isTutorial = TutorialManager::isTutorial();
  // In the tutorial the chain runs only if the safety settings allow it, and even then it ends
  // after the rewards.
  if (isHomeOutEvent_ || (isTutorial && !OutGameSettings::Current().safetySettings.isShowRewardHomeTop)) return;
  // The former chain has to stop first, or two of them would open windows over each other.
  notices_.Stop();
  notices_ = StartTask(DoShowNotices());
}

engine::Task<> HomeTop::DoShowNotices() {
  co_await ShowInformationMessage();
  const Answer<bool> rewardsShown;
  RewardManager::instance()->ShowReward({this, rewardsShown.Closer()});
  co_await rewardsShown;
  if (TutorialManager::isTutorial()) co_return;

  // An explanation of home comes first: it points at what these would cover.
  co_await engine::Until([] { return !TutorialManager::IsLeading(); });
  HomeNotices& notices = Home().notices;
  // LeadsTo posts the event as a side effect, so it must remain the last operand, reached only
  // when there is something to show. If the page has no such way, the chain just goes on.
  if (!notices.recaptureBattleGroupRankingResults.empty() && LeadsTo("ToRecaptureBattleGroupRankingResult")) co_return;
  const Answer<bool> rankShown;
  UserManager::instance()->ShowRankup({this, rankShown.Closer()});
  co_await rankShown;
  if (notices.NeedNoticesSaleLineupPopup() && LeadsTo("ToSaleLineup")) co_return;
  if (co_await ShowRuneRefineSelect()) co_return;
  co_await ShowShortComebackLogins();

  // Time has passed while the windows above were open, so the page may be changing or an
  // explanation may have begun. The popups wait until all of that has settled.
  co_await engine::Until([this] {
    return !isListening() && !PageManager::instance()->mainContext->isBusyTotal() && !TutorialManager::IsLeading();
  });
  // An event already on its way may change the page, so no popup is opened on top of it.
  if (isEventPosting() || co_await ShowPopups()) co_return;
  const Answer<bool> pointsShown;
  // A Taker carries a value where a Closer only reports the end. Here true means that the chain is
  // over.
  ShopManager::ShowPointNotice({this, pointsShown.Taker()});
  if (co_await pointsShown) co_return;
  if (!notices.gachaPointResetInfoList.empty() && LeadsTo("ToGachaPointReset")) co_return;
  co_await ShowPurchaseItemCoverInfos();
  // A plain call that is not awaited, so the season pass notice does not wait for the mission
  // tags.
  ShowMissionInfo();
  co_await ShowSeasonPassNotice();
}

// True means the event was posted and the caller should stop. A missing way posts nothing and
// gives false.
bool HomeTop::LeadsTo(const std::string& event) {
  if (!IsThere(*this, event)) return false;
  PostEvent(event);
  return true;
}

engine::Task<> HomeTop::ShowInformationMessage() {
  // Taken out before it is shown: if the chain is restarted while the window is open, the message
  // does not come again.
  const auto message = std::exchange(Home().notices.informationMessageInfo, std::nullopt);
  if (!message) co_return;
  const Answer<bool> closed;
  PageManager::instance()->OpenSystemRichMessage(message->message, {this, closed.Closer()}, message->title);
  co_await closed;
}

// Results of a refinement that wait for a choice. The player is reminded once.
engine::Task<bool> HomeTop::ShowRuneRefineSelect() {
  const auto& player = DiffResultDataManagerGen::Current();
  if (player.user_rune_sub_lot().Count() == 0 || !IsThere(*this, "ToRuneRefineSelect")) co_return false;
  // The first run sets the flag and shows the reminder. A later run with results still waiting
  // answers true without a window, which ends the chain there.
  if (std::exchange(isRuneRefine_, true)) co_return true;
  const Answer<bool> closed;
  PageManager::instance()->OpenSystemMessage(TextOf("rune_refine_return", 1), {this, closed.Closer()},
                                             TextOf("rune_refine_return_title", 1));
  co_await closed;
  co_return LeadsTo("ToRuneRefineSelect");
}

engine::Task<> HomeTop::ShowShortComebackLogins() {
  const HomeData home = UserManager::instance()->getHomeData;
  if (!home) co_return;
  // The list is emptied before the first popup opens, and the loop walks the copy taken out, which
  // lives until the loop ends. A change to the home data during an await therefore cannot disturb
  // it.
  for (const auto& login : std::exchange(home->short_comeback_login, {})) {
    const Answer<bool> closed;
    const PageEvent::Var ev = PageEvent::Make();
    ev->Give(login);
    PageManager::instance()->systemContext->Change("SystemComebackLoginPopup", ev.obj(),
                                                   {this, [end = closed.Closer()](PageEvent&) { end(); }});
    co_await closed;
  }
}

// True when the player goes somewhere else.
engine::Task<bool> HomeTop::ShowPopups() {
  PageManager& pages = *PageManager::instance();
  const Answer<bool> staminaShown;
  CoopManager::instance()->OpenCommonCoopStaminaGet({this, staminaShown.Closer()});
  co_await staminaShown;

  const auto* constants = ServerConstants();
  // The flag is cleared whether or not the website is then shown, so the first visit counts only
  // once.
  const bool isFirst = std::exchange(UserManager::instance()->is_logined_first_home, false);
  if (isFirst && constants && constants->webview_login_information == 1) {
    const Answer<bool> read;
    Utility::ShowWebsiteAddQuery(OutGameSettings::Current().news, {this, read.Closer()});
    co_await read;
  }
  if (OpenEventInformation()) co_return true;
  if (pages.mainContext->isAutoEventPlaying || pages.mainContext->isChanging) co_return false;
  const Answer<bool> storiesShown;
  // A window that closes without an event, or with an answer other than ok or yes, gives false and
  // lets the chain go on.
  StoryManager::instance()->ShowAdded(
      {this, [tell = storiesShown.Taker()](PageEvent* ev) { tell(ev && ev->isOkOrYes()); }});
  co_return co_await storiesShown;
}

// Of the first event that the player can take part in.
bool HomeTop::OpenEventInformation() {
  const OutGameSettings& settings = OutGameSettings::Current();
  auto& events = Home().eventInformations;
  if (!settings.safetySettings.isShowEventInformation) return false;
  const bool isEventLocked = TutorialManager::IsContentLock(TutorialType::Event);
  const bool isArenaLocked = TutorialManager::IsContentLock(TutorialType::Arena);
  // With fixHomeEventPopup set, only the event lock counts. Otherwise both locks do: with events
  // locked only panel mission events pass, and with the arena locked too, only those of them
  // without limited_pvps.
  const auto isFor = [&](const auto& top) {
    if (settings.fixHomeEventPopup != 0) return !isEventLocked;
    return (!isEventLocked || EventTopCacheInfoEx::IsPanelMissionsEvent(top.get())) &&
           (!isArenaLocked || top->limited_pvps.empty());
  };
  const auto found = std::ranges::find_if(events, isFor);
  if (found == events.end()) {
    // In this mode events that don't fit now are dropped for good; in the other they stay for a
    // later try.
    if (settings.fixHomeEventPopup == 0) events.clear();
    return false;
  }
  const PageEvent::Var ev = PageEvent::Make();
  // The id must be read before the erase, which invalidates the iterator.
  ev->id = (*found)->event_topid;
  events.erase(found);
  PageManager::instance()->mainContext->Change("EventInformation", ev.obj());
  return true;
}

// Passes that last longer because the game was closed.
engine::Task<> HomeTop::ShowPurchaseItemCoverInfos() {
  const auto& player = DiffResultDataManagerGen::Current();
  // Pop takes out one entry per turn, so an entry skipped by the continue below is gone as well
  // and the loop still ends.
  while (const auto cover = HomeNotices::Pop(Home().notices.purchaseItemCoverInfos)) {
    const auto row = PurchaseItemContainer::Find(cover->purchase_itemid);
    const auto item = player.user_purchase_item().Find(cover->purchase_itemid);
    if (!row || !item || item->limit_time.empty()) continue;
    const std::string end = UnixTime::FromUnixTime(item->limit_time[0]).ToText(TextOf("event_deadline_format", 2));
    const Answer<bool> closed;
    PageManager::instance()->OpenSystemMessage(
        StringContainerEx::Format(StringContainer::instance(), "purchase_item_cover_info", 1, row->name,
                                  cover->cover_days, end),
        {this, closed.Closer()});
    co_await closed;
  }
}

// Who is in the shop by then hears of it afterwards: they may be about to buy the pass anew.
engine::Task<> HomeTop::ShowSeasonPassNotice() {
  const PageContextBase& context = *PageManager::instance()->mainContext;
  // An empty list returns here, before the wait for the shop to close.
  if (context.isAutoEventPlaying || context.isChanging || Home().notices.seasonPassNotices.empty()) co_return;
  co_await engine::Until([] { return !PageManager::instance()->headerContext->FindPage("PurchaseShopTop"); });
  LeadsTo("ToSeasonPassNotice");
}

// Missions

void HomeTop::ShowMissionInfo() {
  TellClearedMissions(*cmp_NoticeTag);
}

void HomeTop::SkipMissionInfo() {
  cmp_NoticeTag->Skip(false);
}
