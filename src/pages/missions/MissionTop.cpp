/*
 * Runs the mission page: displays on the left, tabs of categories above, and the missions of the
 * chosen pair on the right. The choice lies in the manager's displayId and in category_; TopId and
 * KindOfDisplay derive the rest from it. ShowPlace sets both, finds the tabs and calls
 * UpdateDisplay, which refreshes rows, badges and tabs before UpdateList fetches missions_ and
 * hands them to a list, a track of points or a panel board. Touching a tab changes category_ and
 * repeats only UpdateList. On leaving, the place is kept with the visit, and FirstPlace takes it
 * up again.
 */
#include "pages/missions/MissionTop.h"

#include <algorithm>
#include <utility>

#include "data/tables/ShopTables.h"
#include "data/tables/TextTables.h"
#include "data/time/UnixTime.h"
#include "engine/ui/graphics/Text.h"
#include "game/characters/CardDetail.h"
#include "game/events/EventFloodCoopManager.h"
#include "game/events/EventTopCacheInfoEx.h"
#include "game/home/UserManager.h"
#include "game/session/PageHistoryDataManager.h"
#include "game/tutorials/TutorialManager.h"
#include "pages/missions/MissionListItem.h"
#include "pages/missions/PanelMissionItem.h"
#include "pages/missions/PointMissionReward.h"
#include "records/player/Items.h"
#include "records/player/User.h"
#include "shared/icons/Icon.h"
#include "shared/icons/WidgetPictures.h"
#include "shared/menus/Header.h"
#include "ui/Widgets.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/Switcher.h"
#include "ui/widgets/ToggleEx.h"

COMPONENT_FIELDS(MissionTop, lst_EventList, tgl_MissionTabs, txt_MissionTabNames, txt_MissionNums, go_onlyTab,
                 txt_onlyTabName, txt_onlyTabNum, go_MissionTab, go_MissionBadge, go_EventMissionBadge,
                 go_MissionListGrp, lst_MissionList, go_NoMissionText, btn_GetItemsBtn, go_GetItemsBtnOverlay,
                 go_ScheduleRoot, txt_ScheduleTime, txt_ScheduleMissionTime, go_EventFloodCoopRoot,
                 go_EventFloodCoopGuildScorePointRoot, txt_EventFloodCoopGuildScorePoint,
                 t_EventFloodCoopGuildScoreGauge, img_PurchaseItemImage, btn_PurchaseShopBtn, pointTotals, panels)

using enum MissionCategory;

namespace {

MissionManager& Manager() {
  return *MissionManager::instance();
}

// The order of the rows is the usual missions, then passes, then events: one pass and two events
// make 4 rows.
int32_t CountDisplays() {
  return 1 + MissionManager::CountMissionPassCacheInfo() + Manager().missionEventCount();
}

// Skips the rows before the events: with one pass, event 1 is row 1 + 1 + 1 = 3.
int32_t DisplayIdOf(int32_t event) {
  return Manager().GetDisplayId(event + 1 + MissionManager::CountMissionPassCacheInfo());
}

bool IsFlood(int32_t topId) {
  return EventTopCacheInfoEx::IsEventFloodCoopEvent(MissionManager::GetEventTopCacheInfoToTopID(topId).get());
}

} // namespace

// The rest of the class takes 0 to mean that no event is shown, as with the usual missions.
int32_t MissionTop::TopId() const {
  return Manager().GetEventMissionTopID(Manager().ToEventIndex(Manager().displayIndex()));
}

// A pass is asked for first, since it has no event whose type could be looked up. What is left,
// the usual missions included, is a plain List.
MissionTop::Kind MissionTop::KindOfDisplay() const {
  const int32_t display = Manager().displayIndex();
  if (Manager().ToMissionPassIndex(display) >= 0) return Kind::Pass;
  const ZunEventType type = Manager().GetZunEventType(Manager().ToEventIndex(display));
  if (type == ZunEventType::UiMissionTotal) return Kind::PointTotal;
  return type == ZunEventType::PanelMission ? Kind::Panel : Kind::List;
}

bool MissionTop::IsPassOpen() const {
  const int32_t pass = Manager().ToMissionPassIndex(Manager().displayIndex());
  return MissionManager::IsUnlockMissionPass(MissionManager::GetMissionPassCacheInfo(pass));
}

// Its life

engine::Task<> MissionTop::OnPretreat(PageEvent& ev) {
  Manager().OnDiffEventTopCacheReceive(); // others may have begun since they were told
  ConnectTabs();
  // The place is found before anything is shown, since looking for rewards needs only the manager.
  // The list on the left is then sized, so that UpdateDisplays, reached through ShowPlace, finds
  // the count right and just redraws the rows.
  const Place first = FirstPlace(ev);
  ListDisplays(0);
  ShowPlace(first);
  return {};
}

void MissionTop::OnPageStart() {
  ShowTutorial();
}

engine::Task<> MissionTop::OnReturn(PageEvent& ev) {
  // Closing that popup leaves the missions as they are. After other pages the list is fetched
  // again, since rewards or progress may have changed there.
  UpdateDisplay(ev.page != "RuneDetailLongTapPopup");
  if (ev.page == "MissionCharacterDetailGetDirection") Open(CardPopup{.cardId = openedCard_});
  return {};
}

// A way back that leads through other pages ends here at the same place.
engine::Task<> MissionTop::OnFinalize(PageEvent&) {
  // The first row in view, from how far the content has been moved. A negative index would become
  // a huge size_t, which the comparison with the size turns down.
  const auto first = size_t(lst_MissionList->GetContentItemIndex(-lst_MissionList->content->AnchoredPosition()));
  const bool isMoved = first > 0 && first < missions_.size();
  // Keeps the mission's id rather than its index, because the list may be ordered differently on
  // return. 0 stands for a list that wasn't moved.
  Visit<Place>() = {Manager().displayId, category_, isMoved ? missions_[first]->missionid : 0};
  return {};
}

void MissionTop::OnFrame() {
  UpdateTime();
}

bool MissionTop::OnEvent(PageEvent& ev) {
  // Built once and shared by all pages of this class. What Run doesn't take goes on to
  // Page::OnEvent. The names are those that the rows and UpdateGetButton set as click events, so
  // renaming one here means renaming it there too.
  static const PageActions<MissionTop> actions{{"Change", &MissionTop::ChangeDisplay},
                                               {"ToMission", &MissionTop::ShowEvent},
                                               {"Exec", &MissionTop::Exec},
                                               {"Get", &MissionTop::Get},
                                               {"GetAll", &MissionTop::GetAll},
                                               {"GetTotalPointItem", &MissionTop::GetTotalPointItem},
                                               {"GetTotalPointPurchaseItem", &MissionTop::GetTotalPointPurchaseItem},
                                               {"NotGetMission", &MissionTop::TellWhyNot},
                                               {"GuildNotJoinWarning", &MissionTop::TellWhyNot},
                                               {"StackOver", &MissionTop::TellWhyNot},
                                               {"StackOverWarning", &MissionTop::TellWhyNot},
                                               {"OverDay", &MissionTop::GoHomeForDay},
                                               {"OverEvent", &MissionTop::GoHomeForEvent},
                                               {"ToChangeStory", &MissionTop::ToChangeStory},
                                               {"ToStoryNotice", &MissionTop::ShowEventNotice},
                                               {"PanelMissionInfo", &MissionTop::ShowEventNotice},
                                               {"ToMissionPanelCompleteDetail", &MissionTop::ToPanelDetail},
                                               {"ToCharaDetail", &MissionTop::ToCharaDetail},
                                               {"ToGetCharaDetail", &MissionTop::ToCharaDetail},
                                               {"ToCharaGetDirection", &MissionTop::ShowNewCard},
                                               {"ToPurchaseShop", &MissionTop::ToPurchaseShop}};
  return actions.Run(*this, ev) || Page::OnEvent(ev);
}

// Where it begins

MissionTop::Place MissionTop::FirstPlace(const PageEvent& ev) {
  // A reference into the visit, not a copy: a place restored from the former visit below is
  // thereby stored in this one as well.
  Place& left = Visit<Place>();
  const auto detours = PageHistoryDataManager::instance();
  if (const auto* card = detours ? detours->LeftAbove(hierarchyData->name) : nullptr) {
    // Only posted here, so the card opens once the event is handled, above a page that already
    // stands at its old place.
    PostEvent("ToCharaDetail", card->selectCharaID);
    // After a battle that is a new visit: the card knows the former one.
    const auto former = card->visits.find(hierarchyData->name);
    if (left.category == None && former != card->visits.end()) left = former->second->Get<Place>();
  }
  // A category of None marks a visit that has kept no place yet. Only then do the event's id and
  // the rewards decide.
  if (left.category != None) return left;
  const int32_t topId = GetPageEventTopID(ev.id);
  MissionCategory category = GetPageEventCategory(ev.id);
  if (category == None) category = Daily;
  if (topId == 0) {
    for (const MissionCategory wanted : {Total, Beginner, Daily}) {
      if (Manager().GetClearCount(0, wanted) > 0) category = wanted;
    }
  } else if (!Manager().isShowEventMission()) {
    category = Beginner;
  } else if (const Place place = PlaceInEvent(topId, category); place.displayId != 0) {
    return place;
  }
  // The category is only the last resort here: anything that can be received comes before it.
  return PlaceWithRewards(category);
}

// What can be received decides, then what is still to be done today.
MissionTop::Place MissionTop::PlaceInEvent(int32_t topId, MissionCategory category) const {
  for (int32_t event = 0; event < Manager().missionEventCount(); event++) {
    if (Manager().GetEventMissionTopID(event) != topId) continue;
    // These events have tabs of their own for one player and for the guild, so the wanted category
    // is passed on unchanged.
    if (IsFlood(topId)) return {DisplayIdOf(event), category};
    const bool hasDaily = Manager().GetClearCount(topId, EventDaily) > 0;
    const bool hasEvent = Manager().GetClearCount(topId, Event) > 0;
    // If just one of the two has rewards, it wins: none daily and two of the event open Event.
    // With both or neither, the next lines choose the daily ones as long as one of them is open.
    if (hasDaily != hasEvent) return {DisplayIdOf(event), hasDaily ? EventDaily : Event};
    const bool isOpen = !Manager().GetMissionInfos(topId, EventDaily, MissionState::Open).empty();
    return {DisplayIdOf(event), isOpen ? EventDaily : Event};
  }
  // Not found. Both callers test displayId for 0.
  return {};
}

// Goes through the displays in the order of their rows and stops at the first with something to
// receive. If there is none, it is the usual missions with the category given.
MissionTop::Place MissionTop::PlaceWithRewards(MissionCategory otherwise) const {
  // The order of the categories passed in is the order of preference, and None tells that none of
  // them has rewards.
  const auto firstOf = [](int32_t topId, MissionManager::Categories categories) {
    const auto found = std::ranges::find_if(
        categories, [topId](MissionCategory category) { return Manager().GetClearCount(topId, category) > 0; });
    return found != categories.end() ? *found : None;
  };
  if (const MissionCategory usual = firstOf(0, MissionManager::MissionTabCategorys); usual != None) return {0, usual};
  if (MissionManager::CountMissionPassCacheInfo() > 0 && Manager().GetMissionPassTotalClearCount() > 0) {
    return {MissionManager::PassId, MissionpassDaily};
  }
  for (int32_t event = 0; event < Manager().missionEventCount(); event++) {
    const int32_t topId = Manager().GetEventMissionTopID(event);
    const bool isTotal = Manager().GetZunEventType(event) == ZunEventType::UiMissionTotal;
    // Totals of points have categories of their own; those of other events would find nothing for
    // them.
    const MissionCategory category = isTotal ? firstOf(topId, MissionManager::PointTotalTabCategorys)
                                             : firstOf(topId, MissionManager::EventMissionTabCategorys);
    if (category != None) return {DisplayIdOf(event), category};
  }
  return {0, otherwise};
}

// The left side

bool MissionTop::ChangeDisplay(PageEvent& ev) {
  // Touching the chosen row again does nothing. Otherwise only the id is given, and ChooseTab
  // picks the tab by itself.
  if (ev.id != Manager().displayId) ChangePlace({ev.id});
  return false;
}

void MissionTop::ChangePlace(const Place& place) {
  // The new content is set in the callback of the first group, and the second then plays with it.
  // The place is captured by value, because callers pass temporaries that are gone by the time it
  // runs.
  PlayTweenGroup("Before", true, {this, [this, place] {
                                    ShowPlace(place);
                                    PlayTweenGroup("After", true);
                                    ShowTutorial();
                                  }});
}

// A banner of the menu means an event; the menu's own button means none.
void MissionTop::ShowEvent(PageEvent& ev) {
  const int32_t topId = GetPageEventTopID(ev.id);
  const Place place = topId != 0 ? PlaceInEvent(topId, GetPageEventCategory(ev.id)) : Place();
  // Covers both a button without an event and an event that isn't found: the page stays where it
  // is.
  if (place.displayId == 0) return;
  // Brings the row into view, as the event may lie outside the visible part of the list.
  lst_EventList->FocusIndex(Manager().FindDisplay(place.displayId), true);
  ChangePlace(place);
}

void MissionTop::ListDisplays(int32_t focused) {
  DynamicListEx::Initialize(*lst_EventList, CountDisplays());
  lst_EventList->FocusIndex(focused, true);
}

// A pass that is bought meanwhile gets its row, and events end.
void MissionTop::UpdateDisplays() {
  // Only another count needs a new start, focused on the chosen row. With the same count the rows
  // are redrawn and the list keeps its position.
  if (lst_EventList->settings.itemCount != CountDisplays()) return ListDisplays(Manager().displayIndex());
  lst_EventList->UpdateAllItem();
}

void MissionTop::ShowPlace(const Place& place) {
  // Has to come first: the index, the kind, the top id and with them the tabs all follow from
  // displayId.
  Manager().displayId = place.displayId;
  Manager().ChangeUiMissionCache(Manager().ToEventIndex(Manager().displayIndex()));
  category_ = None;
  // ChooseTab searches tabs_, so they must belong to the new display before it is called.
  tabs_ = FindTabs();
  ChooseTab(place.category);
  UpdateDisplay(true);
  // Searched only now, since UpdateDisplay has just filled missions_. A mission that is gone, or
  // an id of 0, finds nothing and leaves the list as it is.
  const auto seen =
      std::ranges::find(missions_, place.missionid, [](const auto& mission) { return mission->missionid; });
  if (seen != missions_.end()) lst_MissionList->FocusIndex(int(seen - missions_.begin()), true);
}

void MissionTop::ShowTutorial() {
  const bool isTotal = KindOfDisplay() == Kind::PointTotal;
  // The header or the tutorials may not exist yet, so each is asked before its instance is used.
  if (Header::isValid()) {
    Header::Instance()->SetSubTutorial(isTotal ? Header::SubTutorial::PointTotalMission : Header::SubTutorial::Mission);
  }
  constexpr int32_t ofTotals = 6, ofMissions = 1;
  if (TutorialManager::isValid()) {
    TutorialManager::instance()->CheckSubTutorial(hierarchyData->name, isTotal ? ofTotals : ofMissions);
  }
}

void MissionTop::UpdateDisplay(bool isUpdateList) {
  UpdateDisplays();
  const int32_t topId = TopId();
  const bool isEvent = topId != 0;
  // At most one of the two badges shows: the first for daily missions of an event, the second for
  // the usual daily ones.
  Show(go_EventMissionBadge, isEvent && !Manager().IsAllReceivedMission(topId, EventDaily));
  Show(go_MissionBadge, !isEvent && !Manager().IsAllReceivedMission(0, Daily));
  // Before UpdateList, because a tab may have vanished and category_ changed with it, and the
  // missions are fetched by category_.
  UpdateTab();
  if (isUpdateList) UpdateList();
  UserManager::instance()->ShowRankup({});
  CheckPanelMissionComplete();
}

// Tabs

std::vector<MissionCategory> MissionTop::FindTabs() const {
  // The result is never empty, which the callers rely on when they take tabs_.front(). Its order
  // is the order of the tabs on the page.
  const int32_t topId = TopId();
  std::vector<MissionCategory> tabs;
  const auto add = [&](MissionCategory category, bool isThere) {
    if (isThere) tabs.push_back(category);
  };
  const auto exists = [&](MissionCategory category) {
    // Either source is enough: missions the player has, or a category that the event itself
    // announces.
    return Manager().IsExistMission(topId, category) || MissionManager::IsExistEventMissionCategory(topId, category);
  };
  if (KindOfDisplay() == Kind::Pass) return {MissionpassDaily};
  if (KindOfDisplay() == Kind::PointTotal) return {EventPointTotal, EventPurchasePointTotal};
  if (topId == 0) {
    // The tab for beginners goes away once all its rewards are received; the other two are always
    // there.
    add(Beginner, Manager().IsExistMission(0, Beginner) && !Manager().IsAllReceivedMission(0, Beginner));
    add(Daily, true);
    add(Total, true);
    return tabs;
  }
  // While events are still locked by the tutorial these tabs are left out, but special and panel
  // ones can still appear.
  if (!TutorialManager::IsContentLock(TutorialType::Event)) {
    const bool isFlood = IsFlood(topId);
    // A flood event shows daily, personal and guild tabs whether or not they hold missions, and
    // never the plain Event tab.
    add(EventDaily, isFlood || exists(EventDaily));
    add(Event, !isFlood && exists(Event));
    add(EventFloodCoop_Personal, isFlood);
    add(EventFloodCoop_Guild, isFlood);
  }
  for (const MissionCategory category : {Special1, Special2}) add(category, exists(category));
  for (const MissionCategory panel : MissionManager::PanelMissionTabCategorys) add(panel, exists(panel));
  // Keeps the promise that there is at least one tab, even if its list turns out empty.
  if (tabs.empty()) tabs = {EventDaily};
  return tabs;
}

const std::vector<engine::Ref<ToggleEx>>& MissionTop::Toggles() const {
  // The first tab speaks for all of them: panel missions use a row of toggles of their own.
  return MissionManagerEx::IsPanelMission(tabs_.front()) ? panels.tgl_PanelMissionTabs : tgl_MissionTabs;
}

size_t MissionTop::ToggleOf(size_t tab) const {
  // The last tab takes the last toggle, whatever lies between stays unused. With three toggles,
  // two tabs sit on toggles 0 and 2, and a single tab on 2. Panel tabs take the toggle of the same
  // number.
  const bool isLast = !MissionManagerEx::IsPanelMission(tabs_.front()) && tab + 1 == tabs_.size();
  return isLast ? Toggles().size() - 1 : tab;
}

void MissionTop::ConnectTabs() {
  // Both rows are connected once, before the page is shown. A second call would handle each change
  // twice.
  for (const auto* toggles : {&tgl_MissionTabs, &panels.tgl_PanelMissionTabs}) {
    for (const auto& toggle : *toggles) {
      tabChanges_.push_back(toggle->onValueChanged.Connect({this, [this, toggle](bool) { OnToggleChange(*toggle); }}));
    }
  }
}

void MissionTop::ChooseTab(MissionCategory category) {
  // More tabs than toggles are cut off at the end, so that ToggleOf can't point past the row.
  if (tabs_.size() > Toggles().size()) tabs_.resize(Toggles().size());
  const bool isPanel = MissionManagerEx::IsPanelMission(tabs_.front());
  const auto wanted = std::ranges::find(tabs_, category);
  const size_t first = isPanel ? PanelMissionBoard::FindCurrent(TopId(), tabs_) : 0;
  // The wanted category if it has a tab. Otherwise the first tab, or for panels the one that the
  // board finds to be current.
  const size_t tab = wanted != tabs_.end() ? size_t(wanted - tabs_.begin()) : first;
  category_ = tabs_[tab];
  // Setting the toggles can report changes of its own. OnToggleChange ignores them while this
  // holds, and the old value returns at the end of the scope.
  const engine::ScopedValue choosing(isChoosing_, true);
  for (size_t i = 0; i < Toggles().size(); i++) Toggles()[i]->SetIsOn(i == ToggleOf(tab));
}

// Only one is on, also when that one is touched again.
void MissionTop::OnToggleChange(const ToggleEx& toggle) {
  if (isChoosing_) return;
  for (size_t tab = 0; tab < tabs_.size(); tab++) {
    // The toggle is looked up through ToggleOf, since its number in the row isn't always that of
    // its tab.
    if (Toggles()[ToggleOf(tab)].Get() != &toggle) continue;
    // The former category is kept for the comparison. ChooseTab sets all toggles anew in any case,
    // but the missions are fetched again only if the category is a different one.
    const MissionCategory before = std::exchange(category_, tabs_[tab]);
    ChooseTab(category_);
    if (category_ != before) UpdateList();
    return;
  }
}

void MissionTop::UpdateTab() {
  // Receiving rewards can remove a tab, such as the one for beginners. The chosen category is kept
  // while it still has a tab; only otherwise is another one chosen.
  const MissionCategory chosen = category_;
  tabs_ = FindTabs();
  if (std::ranges::count(tabs_, chosen) == 0) ChooseTab(chosen);
  const bool isPanel = MissionManagerEx::IsPanelMission(tabs_.front());
  Show(panels.go_PanelMissionTop, isPanel);
  isPanel ? panels.ShowTabs(TopId(), tabs_) : ShowMissionTabs();
}

void MissionTop::ShowMissionTabs() {
  const bool isOnly = tabs_.size() == 1;
  const auto countOf = [this](MissionCategory category) { return Manager().GetClearCount(TopId(), category); };
  // A single tab is shown as a plain heading instead of a toggle, and not at all for passes,
  // points or panels.
  Show(go_onlyTab, isOnly && KindOfDisplay() == Kind::List);
  SetText(txt_onlyTabName, TabName(tabs_.front()));
  ShowCountOnBadge(txt_onlyTabNum, countOf(tabs_.front()));
  // All are hidden first, because the used toggles needn't be neighbours and a former display may
  // have used others.
  for (const auto& toggle : tgl_MissionTabs) Hide(toggle);
  for (size_t tab = 0; tab < tabs_.size() && !isOnly; tab++) {
    const size_t toggle = ToggleOf(tab);
    Show(tgl_MissionTabs[toggle]);
    // Names and numbers are separate lists that may be shorter than the toggles, so each is
    // checked by itself.
    if (toggle < txt_MissionTabNames.size()) SetText(txt_MissionTabNames[toggle], TabName(tabs_[tab]));
    if (toggle < txt_MissionNums.size()) ShowCountOnBadge(txt_MissionNums[toggle], countOf(tabs_[tab]));
  }
}

std::string MissionTop::TabName(MissionCategory category) const {
  if (category == Special1 || category == Special2) {
    const auto* special = Manager().GetSpecialMissionCache(category == Special1 ? 0 : 1);
    return special ? special->tab_name : "";
  }
  if (category == EventFloodCoop_Personal) return Words("mission", 39);
  if (category == EventFloodCoop_Guild) return Words("mission", 40);
  // The number of the text is the category's own value plus 9, so new values in the middle of
  // MissionCategory would shift the names.
  return Words("mission", int32_t(category) + 9);
}

// The right side

void MissionTop::UpdateList() {
  const int32_t topId = TopId();
  const Kind kind = KindOfDisplay();
  // The points take their missions regardless of category_, since both of their categories are
  // shown together on one track.
  missions_ = kind == Kind::PointTotal ? Manager().GetShowPointTotalMissionInfos()
                                       : Manager().GetShowMissionInfos(topId, category_);
  purchaseMissions_ = Manager().GetShowPointTotalMissionInfos(EventPurchasePointTotal);
  using Expired = MissionManager::Expired;
  // During the prologue nothing counts as expired, so the player isn't led away from it.
  const Expired expired =
      TutorialManager::isPrologue() ? Expired::None : MissionManager::CheckExistExpiredMission(missions_, category_);
  // Emptied at once, so that no expired mission is drawn or can be touched until the posted event
  // leads home.
  if (expired != Expired::None) missions_.clear();
  if (expired == Expired::Event) PostEvent("OverEvent");
  if (expired == Expired::Day) PostEvent("OverDay");

  Show(go_MissionListGrp, kind == Kind::List || kind == Kind::Pass);
  Show(pointTotals.go_PointTotalMissionList, kind == Kind::PointTotal);
  if (kind == Kind::PointTotal) {
    pointTotals.Draw(missions_);
    // The whole track is a single row, or none without missions. The function reads the members
    // when the row is drawn, so it shows what they hold at that time.
    FillList<PointMissionReward>(pointTotals.lst_PointTotalMissionList, missions_.empty() ? 0 : 1, this,
                                 [this](PointMissionReward& track, int) { track.Show(missions_, purchaseMissions_); });
  } else if (kind == Kind::Panel) {
    panels.Draw(topId, category_, missions_, clearedPanels_);
    // Handed to the board just once, so that the next Draw doesn't treat the same panels as newly
    // cleared.
    clearedPanels_.clear();
  } else {
    ShowList();
  }
  // These three read missions_ or category_ and so come last, after an expired list has been
  // emptied.
  InitSchedule();
  ShowGuildScore();
  UpdateGetButton();
}

void MissionTop::ShowList() {
  const bool isClosedPass = KindOfDisplay() == Kind::Pass && !IsPassOpen();
  const std::pair list(Manager().displayId, category_);
  // Only another display or category starts at the top. When the same list is drawn again, for
  // instance after a reward, the player keeps the position. Must be set before FillList, which
  // starts the list anew.
  lst_MissionList->settings.isRepositionWhenInitialize = std::exchange(list_, list) != list;
  Show(go_MissionTab, KindOfDisplay() == Kind::List);
  FillList(lst_MissionList, missions_, this, &MissionListItem::Show);
  lst_MissionList->UpdateAllItem(true);
  // A pass that isn't open has its picture in this place, so the text about missing missions would
  // be wrong there.
  Show(go_NoMissionText, missions_.empty() && !isClosedPass);
  ShowPass();
}

// A pass that has to be bought shows what it is instead.
void MissionTop::ShowPass() {
  const int32_t index = Manager().ToMissionPassIndex(Manager().displayIndex());
  // Null for an open pass, which hides the button and ends the method at the missing item.
  const auto pass = IsPassOpen() ? nullptr : MissionManager::GetMissionPassCacheInfo(index);
  Show(btn_PurchaseShopBtn, pass != nullptr);
  Hide(img_PurchaseItemImage);
  const auto item = pass ? PurchaseItemContainer::Find(pass->purchase_itemid) : nullptr;
  if (!item) return;
  ShowPicture(img_PurchaseItemImage, LoadSupportUtility::GetPassUpdateBGAssetPath(item->key));
  constexpr int32_t dailyMissions = 3, none = -1; // the places in the shop
  const bool isDaily =
      item->purchaseItemType == PurchaseItemType::SeasonPass && item->seasonPassType == SeasonPassType::DailyMission;
  btn_PurchaseShopBtn->clickEventID = isDaily ? dailyMissions : none;
}

void MissionTop::ShowGuildScore() {
  const int32_t topId = TopId();
  const int64_t max = EventFloodCoopManager::GetPersonalGuildScorePointMax();
  // A maximum of 0 hides the gauge and so also keeps the division below from dividing by zero.
  const bool isShown = !missions_.empty() && category_ == EventFloodCoop_Guild && max > 0;
  Show(go_EventFloodCoopRoot, isShown);
  Show(go_EventFloodCoopGuildScorePointRoot, isShown);
  if (!isShown) return;
  // Capped, so that text and gauge agree at the end: 1200 of 1000 reads as 1000 with a full bar,
  // and 250 gives a scale of 0.25.
  const int64_t score = std::min(EventFloodCoopManager::GetPersonalGuildScorePoint(topId), max);
  SetText(txt_EventFloodCoopGuildScorePoint, Words("mission", 41, score, max));
  t_EventFloodCoopGuildScoreGauge->SetLocalScale({float(double(score) / double(max)), 1, 1});
}

// Until when its rewards can be received, and until when the event is played.
void MissionTop::InitSchedule() {
  // Otherwise UpdateTime would go on writing over texts with the times of the display shown
  // before.
  ends_.clear();
  const auto top = MissionManager::GetEventTopCacheInfoToTopID(TopId());
  const EventStoryType about = EventTopCacheInfoEx::GetEventStoryType(top.get());
  const bool isTold = about == EventStoryType::Story || about == EventStoryType::RecaptureBattle ||
                      about == EventStoryType::Auction || IsFlood(TopId()) ||
                      EventTopCacheInfoEx::IsPanelMissionsEvent(top.get());
  // Both times stay 0 for events that aren't told about, and that hides the schedule below.
  const int64_t end = isTold ? Manager().GetEventMissionEndTime(TopId(), category_, true) : 0;
  const int64_t playEnd = isTold ? top->main_schedule.end_time : 0;
  // The bool serves as an index: 0 is the schedule beside a list, 1 the one on the panel board.
  const size_t place = KindOfDisplay() == Kind::Panel;
  for (size_t i = 0; i < go_ScheduleRoot.size(); i++) Show(go_ScheduleRoot[i], i == place && end > 0 && playEnd > 0);
  if (end <= 0 || playEnd <= 0 || place >= go_ScheduleRoot.size()) return;
  // Writes the date and remembers the text with its time, so that UpdateTime can replace the words
  // once it has passed.
  const auto tell = [this](const engine::Ref<engine::Text>& text, int32_t words, int64_t time, int32_t wordsWhenOver) {
    const engine::DateTime date = UnixTime::FromUnixTime(time);
    SetText(text, Words("mission", words, date.Year(), date.Month(), date.Day(), date.Hour(), date.Minute()));
    ends_.push_back({text, time, wordsWhenOver});
  };
  tell(txt_ScheduleTime[place], 24, end, 27);
  tell(txt_ScheduleMissionTime[place], 25, playEnd, 26);
  // Called right away, so that a time already over isn't shown as a date until the next frame.
  UpdateTime();
}

void MissionTop::UpdateTime() {
  // Runs on each frame, so the clock is left alone when there is nothing to wait for.
  const int64_t now = ends_.empty() ? 0 : UnixTime::Now();
  std::erase_if(ends_, [now](const End& end) {
    // The very second of the end already counts as over. Each entry is erased once its text is
    // replaced, so the words are set just once.
    if (end.time > now) return false;
    SetText(end.text, Words("mission", end.textWhenOver));
    return true;
  });
}

void MissionTop::UpdateGetButton() {
  using State = MissionManager::StackOverState;
  const auto show = [](const engine::Ref<ButtonEx>& button, const engine::Ref<engine::SceneObject>& overlay,
                       int32_t count, State state) {
    if (button) {
      // The button itself is never switched off. With nothing to receive it lies under the
      // overlay, and its event tells the reason instead.
      button->clickEventName = count > 0                      ? "GetAll"
                               : state == State::Over         ? "StackOverWarning"
                               : state == State::GuildNotJoin ? "GuildNotJoinWarning"
                                                              : "NotGetMission";
    }
    Show(overlay, count < 1);
  };
  const Kind kind = KindOfDisplay();
  // A pass still to be bought has no button for receiving, even if some of its missions are
  // cleared.
  const bool isOnList = kind == Kind::List || (kind == Kind::Pass && IsPassOpen());
  btn_GetItemsBtn->Object().Parent()->SetActive(isOnList);
  State state{}, purchaseState{};
  int32_t count = Manager().GetGetRewardCount(TopId(), category_, state);
  if (kind == Kind::PointTotal) {
    // Both halves of the track are received with one button, so their counts are added: 2 and 3
    // show 5. Each call gets a state of its own, as the second would otherwise overwrite the
    // first. The larger of the two is then used, which relies on the order of the values in
    // StackOverState.
    count = Manager().GetGetRewardCount(TopId(), EventPointTotal, state) +
            Manager().GetGetRewardCount(TopId(), EventPurchasePointTotal, purchaseState);
    show(pointTotals.btn_GetPointTotalMissionItemsBtn, pointTotals.go_GetPointTotalMissionItemsBtnOverlay, count,
         std::max(state, purchaseState));
  } else if (kind == Kind::Panel) {
    // A fixed count of 1 keeps the panel button on GetAll and without overlay, whatever can be
    // received.
    show(panels.btn_PanelMissionGetItemsBtn, panels.go_PanelMissionGetItemsBtnOverlay, 1, state);
  } else {
    show(btn_GetItemsBtn, go_GetItemsBtnOverlay, count, state);
  }
}
