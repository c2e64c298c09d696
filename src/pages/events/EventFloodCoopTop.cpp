/*
 * Loads the event from the server, collects what past battles earned, fills the page and sends the
 * player on to the event's other pages. Load awaits the top answer first, then the rewards, then
 * the rescue rooms, because the later steps read topData. UpdateDisplay in turn reads what these
 * left in Floods(), so it may run only after a load that succeeded. A failed load sets isError_,
 * which keeps display, news and frame checks away from data that may be absent. OnEvent maps event
 * names to handlers, and one that returns false leaves the event, sometimes rewritten, to
 * Page::OnEvent.
 */
#include "pages/events/EventFloodCoopTop.h"

#include <algorithm>

#include "data/tables/TextTables.h"
#include "data/time/ScheduleSimpleEx.h"
#include "data/time/SvTime.h"
#include "engine/tasks/Answer.h"
#include "engine/ui/graphics/Text.h"
#include "game/events/EventFloodCoopManager.h"
#include "game/home/UserManager.h"
#include "game/missions/MissionManager.h"
#include "game/quests/AutoManager.h"
#include "game/quests/CoopManager.h"
#include "game/session/MaintenanceManager.h"
#include "game/tutorials/TutorialManager.h"
#include "pages/events/EventFloodCoopTopListItem.h"
#include "records/methods/FloodCoop.h"
#include "records/player/Events.h"
#include "records/player/Story.h"
#include "records/player/User.h"
#include "settings/OutGameSettings.h"
#include "shared/backgrounds/BackGroundManager.h"
#include "shared/dialogs/EventScreens.h"
#include "shared/icons/FloodTicket.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconDetails.h"
#include "shared/icons/WidgetPictures.h"
#include "shared/menus/MenuBars.h"
#include "shared/menus/MenuDoors.h"
#include "shared/quests/CoopResultGroups.h"
#include "shared/quests/CoopStaminaOffer.h"
#include "shared/quests/QuestDropListItem.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(EventFloodCoopTop, img_Banner, txt_Schedule, txt_Score, go_ScoreNext, ico_ScoreReward,
                 go_ScoreRewardGet, go_ScoreRewardComplete, go_ScoreRewardParent, txt_GuildScore, go_GuildScoreNext,
                 ico_GuildScoreReward, go_GuildScoreRewardGet, go_GuildScoreRewardComplete, go_GuildScoreRewardParent,
                 txt_Rank, go_GuildRankBase, txt_GuildRank, swt_CoopMode, swt_Title, lst_CoopList, txt_ListNotice,
                 img_TicketIcon, txt_TicketNum, btn_Rescue, go_RescueBadge, btn_JoinRoomNumber,
                 go_EventMissionButtonBadge, go_EventMissionButtonBadgeNum, txt_EventMissionButtonBadgeNum,
                 go_JVButtonLock)

using engine::Answer;

namespace {

// The way back leads to the quests, also from home's own doors.
void LeadBackToQuests(PageHistory& history, const PageEvent& ev) {
  history.Forget("TitleTop");
  // Arrivals from other pages keep the history they came with.
  if (ev.page != "HomeTop" && ev.page != "QuestMultiRoom") return;
  for (const char* page : {"QuestSelectTop", "EventFloodCoopTop"}) {
    // The order of the two names is the order of the way back: a history with neither gets
    // QuestSelectTop first and this page on top of it. A page already there is not pushed twice.
    if (!history.Has(page)) history.Push(page);
  }
}

} // namespace

// Its life

engine::Task<> EventFloodCoopTop::OnPretreat(PageEvent& ev) {
  LeadBackToQuests(PageManager::mainHistory(), ev);
  // An id below 1 names no event, so the one Floods() already holds is loaded again.
  co_await Load(ev.id < 1 ? Floods().eventTopId() : ev.id);
}

engine::Task<> EventFloodCoopTop::OnInitialize(PageEvent&) {
  SetHeaderHelp(HeaderHelp::EventFloodCoop, HeaderSubTutorial::EventFloodCoop);
  // After a refused load eventTopCache may be null, and UpdateDisplay dereferences it unchecked.
  if (!isError_) UpdateDisplay();
  return {};
}

void EventFloodCoopTop::OnPageStart() {
  // It runs again when a page above is closed: what was being told then goes on by itself.
  if (!isError_ && !telling_) telling_ = StartTask(Notice());
}

engine::Task<> EventFloodCoopTop::OnReturn(PageEvent& ev) {
  if (!isError_) {
    // EventFloodCoopRescueRoom sends the same request for rescue rooms, so rescueRoomsData may
    // have changed since this page was loaded.
    UpdateRescueButton();
    if (ev.page == "EventFloodCoopDamageRanking") UpdateRanks();
    // Closing the story page with any other name also resets an earlier choice.
    if (ev.page == "EventFloodCoopStoryChapterUnlock") isStoryChosen_ = ev.name == "PlayStory";
  }
  return {};
}

engine::Task<> EventFloodCoopTop::OnFinalize(PageEvent&) {
  // The rows draw every quest in this list as locked, so an id left behind would still look locked
  // on the next visit.
  Floods().unlockEffectCoopIdList.clear();
  return {};
}

void EventFloodCoopTop::OnFrame() {
  // Load has cleared AutoManager when it failed, so nothing is checked after that.
  if (!isError_ && isQuiet()) AutoManager::instance()->CheckConditionAndResultMessage({});
}

// What the server tells

engine::Task<> EventFloodCoopTop::Load(int32_t event_topid) {
  struct Refusal {
    int64_t code = 0;
    std::string text;
  };
  const engine::Hold busy = HoldBusy();
  // This turns the two callbacks into one value to wait for: nullopt when the server agreed, a
  // Refusal when it did not.
  const Answer<std::optional<Refusal>> refusal;
  Floods().SendGetEventFloodCoopTop(event_topid, {this, [take = refusal.Taker()] { take(std::nullopt); }},
                                    {this, [take = refusal.Taker()](int64_t code, const std::string& text) {
                                       take(Refusal{code, text});
                                     }});
  std::optional<Refusal> refused = co_await refusal;
  // An accepted answer can still leave no event to show. It is then handled like a refusal, with
  // code 0 and a text of our own.
  if (!refused && !Floods().eventTopCache) refused = Refusal{.text = Words("event_deadline_caution", 3)};
  if (refused) {
    // This must be set before leaving, as OnInitialize, OnPageStart, OnReturn and OnFrame all go
    // by it.
    isError_ = true;
    AutoManager::instance()->Clear(); // nothing here tells its end, and its cover would lie over home, too
    // The widgets have not been filled, so none of them may be seen while the page is being left.
    for (size_t i = 0; i < Object().ChildCount(); i++) Object().Child(i).SetActive(false);
    co_return EventScreens::Leave(*this, refused->code, refused->text);
  }
  co_await ReceiveRewards();
  // The second request is spared when the top answer names no calls for help.
  if (!Floods().topData->exists_coop_rescue.empty()) co_await FindRescueRooms();
}

engine::Task<> EventFloodCoopTop::ReceiveRewards() {
  // The copy is taken before the request, so add matches the received rewards with the histories
  // of this load even if topData is replaced while waiting.
  const std::vector<proto::CoopHistoryInfo> histories = Floods().topData->histories;
  const Answer<bool> received;
  const auto add = [this, histories, end = received.Closer()](const EventFloodCoopManager::RewardList& list) {
    results_ = GroupByQuest(histories, list.receive_histories);
    end();
  };
  // A refusal only ends the wait: results_ stays as it was and the page opens all the same.
  const auto refuse = [end = received.Closer()](int64_t, const std::string&) { end(); };
  // When nothing is sent, no callback would come to end the wait, so there must be none.
  if (Floods().TrySendReceiveEventFloodCoopRewardList({this, add}, {this, refuse})) co_await received;
}

engine::Task<> EventFloodCoopTop::FindRescueRooms() {
  const Answer<bool> found;
  // Both outcomes have to call end, or Load would wait forever and the page would never open.
  // Unlike in ReceiveRewards, the player is told of the refusal.
  const auto refuse = [this, end = found.Closer()](int64_t code, const std::string& text) {
    CommonWarningCallback(code, text);
    end();
  };
  Floods().SendGetEventFloodCoopRescueRoomList({this, found.Closer()}, {this, refuse});
  co_await found;
}

// What is shown

void EventFloodCoopTop::UpdateDisplay() {
  const proto::EventTopCacheInfo& event = *Floods().eventTopCache;
  const proto::EventFloodCoopInfo& info = Floods().topData->event_info;
  ShowPicture(img_Banner, LoadSupportUtility::GetEventTopBigBannerAssetPath(event.home_iconid));
  ShowFloodTicket(img_TicketIcon);
  SetNumber(txt_TicketNum, UserManager::instance()->GetMoney(RewardType::MoneyFloodCoopTicket, event.event_topid));
  ShowBackground();
  ShowSchedule();
  UpdateRanks();
  ShowScore({txt_Score, go_ScoreNext, ico_ScoreReward, go_ScoreRewardGet, go_ScoreRewardComplete, go_ScoreRewardParent},
            info.score, CompleteCountType::EventFloodCoopScore);
  ShowScore({txt_GuildScore, go_GuildScoreNext, ico_GuildScoreReward, go_GuildScoreRewardGet,
             go_GuildScoreRewardComplete, go_GuildScoreRewardParent},
            info.event_coop_guild.guild_score, CompleteCountType::EventFloodCoopGuildScore);
  ShowQuests();
  ShowMissionBadge();
  const auto maintenance = MaintenanceManager::instance();
  // The lock shows for either reason, the tutorial or maintenance. The manager may be null, which
  // counts as no maintenance.
  Show(go_JVButtonLock, TutorialManager::IsContentLock(TutorialType::Guild) ||
                            (maintenance && maintenance->IsSelectContentUnderMaintenance(ContentType::Guild)));
  UpdateRescueButton();
  ZunUIUtility::ShowButtonDisable(btn_JoinRoomNumber.Get(), !Floods().isOpen());
  // The tab is kept in CoopManager and not in the page, so the choice outlives it. Any value but
  // Create opens the matching tab.
  SelectTab(CoopManager::instance()->selectTab == CoopModeTab::Create);
}

void EventFloodCoopTop::ShowBackground() const {
  BackGroundManager::instance()->LoadImage(OutGameSettings::Current().bgFadeTime,
                                           LoadSupportUtility::GetEventQuestBackGroundAssetPath(Floods().eventTopId()));
}

void EventFloodCoopTop::ShowSchedule() {
  const cache::ScheduleSimple& played = Floods().eventTopCache->main_schedule;
  // The order of the cases matters: isOpen is asked only when this test has failed and the
  // schedule has a period, so GetEventTermString is never handed a schedule without one.
  if (SvTime::Available(played.start_time)) {
    SetText(txt_Schedule, ScheduleSimpleEx::GetEventNoticeTermString(played, false, true));
  } else if (!ScheduleSimpleEx::HasPeriod(played)) {
    SetText(txt_Schedule, Words("event_deadline", 3));
  } else {
    SetText(txt_Schedule, Floods().isOpen() ? ScheduleSimpleEx::GetEventTermString(played, false)
                                            : Words("event_deadline_caution", 4));
  }
}

// The missions for that score are its steps.
void EventFloodCoopTop::ShowScore(const ScoreWidgets& widgets, int64_t score, CompleteCountType type) {
  SetNumber(widgets.text, score);
  auto steps = MissionManager::instance()->GetUserMissionInfoList(Floods().eventTopId(), type);
  // The search below takes the first step above the score, which is the next one only if the steps
  // are in ascending order.
  std::ranges::sort(steps, {}, [](const auto& mission) { return mission->num_max; });
  // With steps of 100, 500 and 1000, a score of 500 has reached the second and finds 1000; a score
  // of 1000 finds none.
  auto step = std::ranges::find_if(steps, [=](const auto& mission) { return score < mission->num_max; });
  // Without the test for empty, an event with no such missions would count as finished, and
  // stepping back from the end of an empty list is undefined.
  const bool areAllReached = !steps.empty() && step == steps.end();
  if (areAllReached) step--;
  // From here on step is the next step, or the last one when all are reached. The end iterator
  // remains only for an empty list, and is not dereferenced then.
  const bool hasReward = step != steps.end() && !(*step)->rewards.empty();
  Show(widgets.next, hasReward);
  Show(widgets.reward, hasReward);
  Show(widgets.got, hasReward && areAllReached);
  Show(widgets.complete, hasReward && areAllReached);
  Show(widgets.parent, hasReward && !areAllReached);
  // The icon keeps its old picture here, which does not matter without a reward since it has just
  // been hidden.
  if (!hasReward || !widgets.reward) return;
  // Only the first reward of a step is shown; hasReward guarantees that there is one.
  const cache::RewardSimple& reward = (*step)->rewards[0];
  widgets.reward->SetRewardIcon(reward);
  const std::string detail = QuestDropListItem::DetailEventOf(reward.type);
  IconDetails::SetTouch(*widgets.reward, detail, 0, detail);
}

void EventFloodCoopTop::UpdateRanks() {
  using enum EventFloodCoopManager::EventFloodCoopRankingType;
  const auto textOf = [](EventFloodCoopManager::EventFloodCoopRankingType type) {
    const auto& rankings = Floods().GetRankings(type);
    const int32_t rank = rankings.currentSeasonRank;
    // Only places from 1 up to the maximum are told as a number. If the maximum were 100, place
    // 100 would be named, while 0 and 101 would get the text made from currentSeasonRankPer.
    const bool isNamed = rank >= 1 && rank <= OutGameSettings::Current().eventFloodCoopSettings.damageRankingUserMax;
    return isNamed ? Words("flood_coop_damage_ranking", 5, rank)
                   : Floods().GetDamageRankingRankPerText(type, Floods().GetCurrentSeason(),
                                                          rankings.currentSeasonRankPer, false);
  };
  SetText(txt_Rank, textOf(Default));
  Show(go_GuildRankBase, EventFloodCoopManager::IsSetGuildRankingEvent());
  SetText(txt_GuildRank, textOf(Guild));
}

// Of the locked ones only the last is seen, before all others.
void EventFloodCoopTop::ShowQuests() {
  coops_.clear();
  std::shared_ptr<proto::CoopInfo> locked;
  for (const proto::CoopInfo& coop : Floods().topData->coops) {
    const auto shared = Floods().GetCoopInfo(coop.coopid);
    // Open quests keep the server's order and each locked one replaces the one before. From A
    // open, B locked, C open, D locked the list becomes D, A, C. The cast to void gives both
    // branches the same type.
    EventFloodCoopManager::IsLocked(coop) ? void(locked = shared) : coops_.push_back(shared);
  }
  if (locked) coops_.insert(coops_.begin(), locked);
  Show(txt_ListNotice, coops_.empty());
  FillList<EventFloodCoopTopListItem>(lst_CoopList, int(coops_.size()), this,
                                      [this](EventFloodCoopTopListItem& row, int index) {
                                        // The rows read the member coops_, not a copy, so the
                                        // index is checked against its present size.
                                        if (size_t(index) < coops_.size()) row.UpdateUI(*coops_[size_t(index)]);
                                      });
}

// How many rewards wait, or else that there is something to do today.
void EventFloodCoopTop::ShowMissionBadge() {
  const MissionManager& missions = *MissionManager::instance();
  const int32_t event = Floods().eventTopId(), cleared = missions.GetEventFloodCoopClearCount(event);
  // The two badges exclude each other: with 3 cleared missions the number badge shows 3, with 0
  // the plain one depends on the daily missions alone.
  Show(go_EventMissionButtonBadge, cleared < 1 && !missions.IsAllReceivedMission(event, MissionCategory::EventDaily));
  Show(go_EventMissionButtonBadgeNum, cleared > 0);
  SetNumber(txt_EventMissionButtonBadgeNum, cleared);
}

void EventFloodCoopTop::UpdateRescueButton() {
  // ToRescue tests the same two conditions again when its event comes, and has a message for each.
  const bool isCalled = Floods().isOpen() && !Floods().rescueRoomsData.empty();
  ZunUIUtility::ShowButtonDisable(btn_Rescue.Get(), !isCalled);
  Show(go_RescueBadge, isCalled);
}

void EventFloodCoopTop::SelectTab(bool isCreate) {
  CoopManager::instance()->selectTab = isCreate ? CoopModeTab::Create : CoopModeTab::Matching;
  // The flag doubles as the index in both switchers: 0 is matching, 1 is creating a room.
  swt_CoopMode->SetActiveSwitcherIndex(isCreate);
  swt_Title->SetCurrentIndex(isCreate);
}

// Events

bool EventFloodCoopTop::OnEvent(PageEvent& ev) {
  using Self = EventFloodCoopTop;
  static const PageActions<Self> actions{{"ToDetail", &Self::ToDetail},
                                         {"ToDetail_Guest", &Self::ToDetail},
                                         {"ToSearchRescueNumEnter", &Self::ToRoomNumber},
                                         {"ToRescue", &Self::ToRescue},
                                         {"ToMission", &Self::ToMission},
                                         {"ToJV", &Self::ToGuild},
                                         {"TabCoopMode", &Self::ChangeTab},
                                         {"ToEventInfo", &Self::OpenInfo},
                                         {"PlusMultiBattleCount", &Self::BuyCoopStamina}};
  // True from a handler means the event is used up. On false it goes on to Page::OnEvent with
  // whatever name, id and data the handler has given it.
  return actions.Run(*this, ev) || Page::OnEvent(ev);
}

bool EventFloodCoopTop::TellIfOver() {
  if (Floods().isOpen()) return false;
  ShowBelt("event_deadline_caution", 2);
  return true;
}

// Whoever enters a room has brought it along.
void EventFloodCoopTop::OnQueryAuto(PageEvent& ev, const std::vector<AutoEventData>& datas, int index) {
  // Such a room is the ToPlay that EventFloodCoopRescueRoom::OnEvent sends along with
  // "ToDetail_Guest". The index must be valid, as it is not checked here.
  if (const auto room = datas[size_t(index)].data.GetShared<ToPlay>()) ev.Give(*room);
}

bool EventFloodCoopTop::ToDetail(PageEvent& ev) {
  const auto coop = Floods().GetCoopInfo(ev.id);
  // An unknown quest uses up the event without a word, but the message that the event is over
  // comes first.
  if (TellIfOver() || !coop) return true;
  // A guest's event already holds the room to enter, and a new ToPlay would replace it.
  if (ev.name != "ToDetail_Guest") {
    ev.Give(ToPlay{.battle = WorkerType::EventFloodCoop, .event = Floods().eventTopId(), .coop = coop});
  }
  // Both kinds go on under one name, so Page::OnEvent need not know of guests.
  ev.name = "ToDetail";
  return false;
}

bool EventFloodCoopTop::ToRoomNumber(PageEvent&) {
  return TellIfOver();
}

bool EventFloodCoopTop::ToRescue(PageEvent&) {
  if (TellIfOver()) return true;
  if (!Floods().rescueRoomsData.empty()) return false;
  ShowBelt("flood_coop_top_warning", 2);
  return true;
}

bool EventFloodCoopTop::ToMission(PageEvent& ev) {
  const int32_t event = Floods().eventTopId();
  // This asks for schedule and not isOpen, so missions are not shut merely because quests can no
  // longer be played.
  if (!ScheduleSimpleEx::Available(Floods().eventTopCache->schedule)) {
    PageManager::instance()->OpenSystemMessageAndChangeHomeTop(Words("event_deadline_caution", 3));
    return true;
  }
  // Ids 1 and 2 ask for a fixed tab; with any other the mission manager chooses one.
  const MissionCategory tab =
      ev.id == 1   ? MissionCategory::EventFloodCoop_Guild
      : ev.id == 2 ? MissionCategory::EventFloodCoop_Personal
                   : MissionManager::instance()->GetToEventMissionCategory(event, {.checkAllReceived = true});
  // The event's id and the tab travel together in the one number the event can carry.
  ev.id = MissionManager::MakePageEventID(event, tab);
  return false;
}

bool EventFloodCoopTop::ToGuild(PageEvent& ev) {
  if (TutorialManager::instance()->CheckContentLock(TutorialType::Guild, true)) return true;
  ev.name = "ToGuild"; // as home's door is called
  if (MenuDoors(*this).Open(ev)) return true;
  // The name is put back because Page::OnEvent is to see this page's own event, not the one for
  // home's door.
  ev.name = "ToJV";
  return false;
}

void EventFloodCoopTop::ChangeTab(PageEvent& ev) {
  // Any id but 0 chooses the tab for creating a room.
  SelectTab(ev.id != 0);
}

void EventFloodCoopTop::OpenInfo() {
  EventScreens::OpenInfo(*this, Floods().eventTopId());
}

bool EventFloodCoopTop::BuyCoopStamina(PageEvent& ev) {
  // The result of the offer decides whether Page::OnEvent still sees the event.
  return OfferCoopStamina(ev);
}
