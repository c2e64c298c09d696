#include "pages/quests/QuestSelectTop.h"

#include "assets/load/AssetLoader.h"
#include "assets/load/LoadSupportUtility.h"
#include "core/text/IsOneOf.h"
#include "data/player/PlayerFinders.h"
#include "data/tables/StoryId.h"
#include "data/tables/TextTables.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/widgets/Slider.h"
#include "game/events/EventFloodCoopManager.h"
#include "game/home/UserManager.h"
#include "game/quests/CoopManager.h"
#include "game/quests/QuestUtility.h"
#include "game/session/GameManager.h"
#include "game/session/PageHistoryDataManager.h"
#include "game/story/StoryManager.h"
#include "game/tutorials/TutorialManager.h"
#include "pages/quests/CompetitionList.h"
#include "pages/quests/CoopQuestController.h"
#include "pages/quests/DuelQuestControllers.h"
#include "pages/quests/EventQuestController.h"
#include "pages/quests/EventQuestInfo.h"
#include "pages/quests/GrowCounters.h"
#include "pages/quests/GrowQuestController.h"
#include "pages/quests/MainQuestController.h"
#include "pages/quests/QuestStoryChapterSelectQuestListItem.h"
#include "pages/quests/TowerQuestController.h"
#include "pages/quests/TowerQuestInfo.h"
#include "records/data/Common.h"
#include "records/player/User.h"
#include "settings/OutGameSettings.h"
#include "shared/backgrounds/BackGroundManager.h"
#include "shared/icons/CampaignIconController.h"
#include "shared/menus/GlobalMenu.h"
#include "shared/menus/Header.h"
#include "shared/quests/QuestChapterScrollList.h"
#include "sound/SoundManagerEx.h"
#include "sound/SoundSettings.h"
#include "stage/effect/EffectManager.h"
#include "ui/Widgets.h"
#include "ui/images/ImagePaths.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/PageManager.h"
#include "ui/tweens/TweenGroup.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(QuestSelectTop, go_SelectChapterTop, go_SelectQuestTop, lst_QuestChapterScrollList, lst_QuestList,
                 txt_QuestList, rt_QuestList_t_default, rt_QuestList_t_multi, rt_QuestList_t_event, rt_QuestList_t_grow,
                 go_ListNoticeLabel, txt_ListNoticeLabel, go_SelectStoryCursor, txt_QuestStoryTitle, go_LeftButton,
                 go_RightButton, swt_TabQuestSelect, swt_ContentsInfoTop, go_TabBase, go_TabGrowLock, go_TabCoopLock,
                 go_TabAuctionLock, go_TabArenaLock, go_TabEventLock, go_TabTowerLock, txt_TabCoopLabelNow,
                 txt_TabCoopLabelMax, txt_TabArenaLabelNow, txt_TabArenaLabelMax, txt_TabTowerLabelNow,
                 txt_TabTowerLabelMax, txt_TabGrowUserLabelNow, txt_TabGrowUserLabelMax, txt_TabGrowCharaLabelNow,
                 txt_TabGrowCharaLabelMax, go_GrowBadge, go_ToggleQuestLevelTop, swt_ToggleQuestLevel,
                 btn_ToggleQuestLevel, twn_UnlockToggleQuestLevel, go_AcquiredStar, txt_AcquiredStarNum,
                 cmp_AcquiredStarGauge, rt_SubGoalRewards, go_GrowSubTabTop, swt_GrowSubTabTop, cmp_GrowChallengeNum,
                 cmp_GrowRewardNum, swt_CoopMode, swt_Title, btn_Relief, btn_RoomNum, go_ReliefBadge,
                 btn_EventFloodCoopBanner, img_EventFloodCoopBanner, img_EventFloodCoopBannerDisable,
                 cmp_CompetitionList, cmp_EventQuestInfo, cmp_TowerQuestInfo, go_MainCampaignLabel,
                 go_GrowCampaignLabel, go_CoopCampaignLabel, go_EventCampaignLabel, cmp_CampaignIcon,
                 missionStarGaugeAnimTime, charaGetEffectName, ChapterFocusSpeed)

using engine::RectTransform;

namespace {

const auto& TopicsOf(QuestCategory category) {
  using Help = Header::Help;
  using SubTutorial = Header::SubTutorial;
  static constexpr std::pair<Help, SubTutorial> topics[] = {
      {Help::MainQuest, SubTutorial::Quest_Main}, {Help::Grow, SubTutorial::Quest_Grow},
      {Help::Coop, SubTutorial::Quest_Coop},      {Help::Auction, SubTutorial::Quest_Auction},
      {Help::Arena, SubTutorial::Quest_Arena},    {Help::EventQuest, SubTutorial::Quest_Event},
      {Help::Tower, SubTutorial::Quest_Tower}};
  return topics[size_t(category)];
}

int32_t MusicOf(QuestCategory category) {
  const SoundSettings::BGMList& music = SoundSettings::Current().BGM;
  const int32_t ids[] = {music.mainQuest,  music.growQuest,     music.coopQuest, music.auctionQuest,
                         music.arenaQuest, music.eventScenario, music.towerQuest};
  return ids[size_t(category)];
}

// On another tab: else the way back from elsewhere would lead to the event that was open before.
void ForgetEvent() {
  StoryManager& stories = *StoryManager::instance();
  stories.ChooseEvent(0);
  if (StoryId::IsEvent(stories.selectStoryId())) stories.ChooseStory(0);
}

} // namespace

QuestSelectTop::QuestSelectTop() = default;
QuestSelectTop::~QuestSelectTop() = default;

AssetLoader& QuestSelectTop::loader() {
  return Object().GetOrAdd<AssetLoader>();
}

QuestCategoryController* QuestSelectTop::currentCategoryController() const {
  return Has(category_) ? controllers_[size_t(category_)].get() : nullptr;
}

bool QuestSelectTop::Has(QuestCategory category) const {
  return category > QuestCategory::None && category < QuestCategory::Max && controllers_[size_t(category)];
}

// Its life

void QuestSelectTop::OnCreated() {
  Page::OnCreated();
  for (const auto& hidden : {go_ListNoticeLabel, go_GrowSubTabTop, go_SelectStoryCursor, go_AcquiredStar,
                             go_ToggleQuestLevelTop, go_SelectQuestTop, go_SelectChapterTop}) {
    Hide(hidden);
  }
}

engine::Task<> QuestSelectTop::OnInitialize(PageEvent& ev) {
  PageContextBase& context = *PageManager::instance()->mainContext;
  isViaShop_ = context.prevSceneData && context.prevSceneData->name == "Shop_Quorin";
  if (isViaShop_ && context.history.last() == "ShopTop") { // back there, and nowhere else
    context.history.Replace({"ShopTop"});
    PageHistoryDataManager::instance()->ClearLookupData();
  }
  controllers_[size_t(QuestCategory::MainQuest)] = std::make_unique<MainQuestController>(*this);
  controllers_[size_t(QuestCategory::Grow)] = std::make_unique<GrowQuestController>(*this);
  controllers_[size_t(QuestCategory::Coop)] = std::make_unique<CoopQuestController>(*this);
  controllers_[size_t(QuestCategory::Auction)] = std::make_unique<AuctionQuestController>(*this);
  controllers_[size_t(QuestCategory::Arena)] = std::make_unique<ArenaQuestController>(*this);
  controllers_[size_t(QuestCategory::Event)] = std::make_unique<EventQuestController>(*this);
  controllers_[size_t(QuestCategory::Tower)] = std::make_unique<TowerQuestController>(*this);
  for (const auto& controller : controllers_) controller->Initialize();
  lst_QuestChapterScrollList->SetDefaultFocusSpeed(ChapterFocusSpeed);
  const bool isHardLocked = TutorialManager::IsContentLock(TutorialType::StoryHard);
  SetUsable(btn_ToggleQuestLevel, !isHardLocked);
  Show(twn_UnlockToggleQuestLevel, isHardLocked);
  if (EffectManager::isValid()) EffectManager::instance()->LoadAhead(charaGetEffectName);

  Choice choice = ResolveCategory(ev);
  if (choice.category == QuestCategory::None) choice = Visit<Choice>(); // not every page tells where the player was
  TakeFromHistory(choice);
  if (ev.page == "TicketResult") { // the stage that the player looked for has no plays left
    PageHistoryDataManager::instance()->RemoveHistoryItemEventData();
  }
  if (!Has(choice.category)) choice = {QuestCategory::MainQuest, 0};
  EnterCategory(choice);
  UpdateTabLabels();
  if (GlobalMenu::Instance()) GlobalMenu::SetViewGlobalControlMenu(true);
  co_await engine::Until([this] { return !lst_QuestChapterScrollList->isBuilding(); });
}

void QuestSelectTop::OnPageStart() {
  UpdateHeader();
  currentCategoryController()->OnPageStart();
  const auto game = GameManager::instance();
  if (hasNotices_ && !(game && game->isDoHomeReturn())) Notice();
  Explain();
}

engine::Task<> QuestSelectTop::OnLeave(PageEvent&) {
  selectStoryIdCash_ = StoryManager::instance()->selectStoryId();
  return {};
}

engine::Task<> QuestSelectTop::OnReturn(PageEvent& ev) {
  if (ev.page == "StoryScenarioTop") {
    StoryManager::instance()->ChooseStory(selectStoryIdCash_);
    SetBgImage(bgImageId_, isBgHard_); // that one had its own
  }
  ShowLocks(); // skips bring ranks
  ShowCampaignLabels();
  starRewards_.OnReturn(ev);
  const Choice choice = ResolveCategory(ev);
  if (Has(choice.category) && choice.category != category_) {
    ChangeCategory(choice);
  } else if (QuestCategoryController* controller = currentCategoryController()) {
    SoundManagerEx::instance()->ChangeBGM(MusicOf(category_)); // a page above may have had its own
    co_await controller->OnReturn(ev);
  }
}

engine::Task<> QuestSelectTop::OnFinalize(PageEvent&) {
  const auto history = PageHistoryDataManager::instance();
  const QuestCategoryController* controller = currentCategoryController();
  Visit<Choice>() = {category_, controller ? controller->FocusOnWayBack() : 0};
  if (history && controller) {
    using History = PageHistoryDataManager::History;
    const int32_t event_topid = category_ == QuestCategory::Event ? StoryManager::instance()->selectEventId() : 0;
    const bool isPassed = category_ == QuestCategory::Arena; // nobody stays on its tab
    history->Set(&History::nowQuestCategory, isPassed ? QuestCategory::None : category_);
    history->Set(&History::questFocusId, event_topid != 0 ? event_topid : controller->focusId);
  }
  if (category_ == QuestCategory::Tower && BackGroundManager::isValid() &&
      BackGroundManager::instance()->isUseTemplate()) {
    BackGroundManager::instance()->ResetDefault();
  }
  return {};
}

// More can be played now.
void QuestSelectTop::UpdatePassEvent() {
  if (QuestCategoryController* controller = currentCategoryController()) controller->UpdatePassEffect();
}

void QuestSelectTop::OnFrame() {
  if (PageManager::instance()->isChanging()) return;
  if (QuestCategoryController* controller = currentCategoryController()) controller->OnUpdate();
  UpdateTabLabels();
}

// Which tab

QuestSelectTop::Choice QuestSelectTop::ResolveCategory(const PageEvent& ev) {
  prevPageName = ev.page;
  prevEventName = ev.name;
  StoryManager& stories = *StoryManager::instance();
  const auto choice = QuestCategories::Resolve({.page = ev.page,
                                                .event = ev.name,
                                                .id = ev.id,
                                                .selectStoryId = stories.selectStoryId(),
                                                .selectEventId = stories.selectEventId(),
                                                .workerType = stories.workerType()});
  if (!choice.hasNotices) hasNotices_ = false;
  if (choice.newSelectEventId != 0) stories.ChooseEvent(choice.newSelectEventId);
  return {choice.category, choice.focusId};
}

// Back from a long way round, the page shows what it showed then, unless the player has asked for something else. A
// shared battle leads to its own tab: no other tells what it has brought, and that its repetition is over.
void QuestSelectTop::TakeFromHistory(Choice& choice) const {
  if (!prevEventName.empty() && !prevEventName.starts_with("[")) return;
  using History = PageHistoryDataManager::History;
  const auto manager = PageHistoryDataManager::instance();
  if (choice.category == QuestCategory::Coop && IsOneOf(prevPageName, "InGameBattleResult", "QuestMultiRoom")) {
    return manager->ClearLookupData(); // here the way round ends
  }
  const History* last = manager ? manager->last() : nullptr;
  if (!last) return;
  if (last->nowQuestCategory != QuestCategory::None) choice.category = last->nowQuestCategory;
  const int32_t focus = last->questFocusId;
  if (focus != 0 && (choice.category != QuestCategory::Event || StoryId::IsEvent(focus))) choice.focusId = focus;
  manager->Set(&History::nowQuestCategory, QuestCategory::None);
  manager->Set(&History::questFocusId, 0);
}

// While the player still leaves one tab, the next wish takes the place of the last one.
void QuestSelectTop::ChangeCategory(const Choice& choice) {
  next_ = choice;
  if (!switch_) switch_ = StartTask(DoChangeCategory());
}

engine::Task<> QuestSelectTop::DoChangeCategory() {
  if (QuestCategoryController* controller = currentCategoryController()) {
    co_await controller->OnFinalize();
    controller->EndWork();
  }
  gauge_.Clear();
  EnterCategory(next_);
  Explain();
}

void QuestSelectTop::EnterCategory(const Choice& choice) {
  if (choice.category != category_) {
    lst_QuestList->DestroyList();
    lst_QuestChapterScrollList->DeleteListItemAll();
    category_ = choice.category;
    if (category_ != QuestCategory::Event) ForgetEvent();
    status_ = SelectStatus::None;
    levelChange_++;
    bgImageId_ = 0;
    SetupListNoticeLabel(false);
    UpdateChapterInfo();
    ShowCampaigns({});
    ChangePanel();
    swt_TabQuestSelect->SetActiveSwitcherIndex(int(category_));
    UpdateHeader();
  }
  ShowLocks(); // a story that was read here may have opened something
  ShowCampaignLabels();
  QuestCategoryController& controller = *currentCategoryController();
  controller.focusId = choice.focusId;
  controller.LoadBackGround();
  SoundManagerEx::instance()->ChangeBGM(MusicOf(category_));
  controller.StartTask(controller.OnMakePage());
}

void QuestSelectTop::ShowLocks() {
  const std::pair<engine::Ref<engine::SceneObject>, std::pair<QuestCategory, TutorialType>> locks[] = {
      {go_TabGrowLock, {QuestCategory::Grow, TutorialType::StoryGrow}},
      {go_TabCoopLock, {QuestCategory::Coop, TutorialType::Coop}},
      {go_TabAuctionLock, {QuestCategory::Auction, TutorialType::Competition}},
      {go_TabArenaLock, {QuestCategory::Arena, TutorialType::Arena}},
      {go_TabEventLock, {QuestCategory::Event, TutorialType::Event}},
      {go_TabTowerLock, {QuestCategory::Tower, TutorialType::StoryTower}}};
  for (const auto& [lock, of] : locks) Show(lock, of.first != category_ && TutorialManager::IsContentLock(of.second));
}

void QuestSelectTop::UpdateHeader() {
  if (category_ == QuestCategory::None) return;
  const engine::Callback<void(Header&)> update(this, [this](Header& header) {
    const auto& [help, subTutorial] = TopicsOf(category_);
    header.SetHelp(help);
    header.SetSubTutorial(subTutorial);
    header.SetTitle(Words("quest_select_categoty", int32_t(category_)));
  });
  if (Header* header = Header::Instance()) {
    update(*header);
  } else {
    Header::onCreate.push_back(update);
  }
}

// What the header's leaf explains is told by itself to who comes to that tab for the first time. It waits for another
// visit while something is about to open above the tab, or a flood takes its place.
void QuestSelectTop::Explain() {
  if (category_ == QuestCategory::None || isEventPosting()) return;
  if (category_ == QuestCategory::Coop && EventFloodCoopManager::GetOpenEventFloodCoopEventTopCache()) return;
  TutorialManager::instance()->CheckSubTutorial(hierarchyData->name, int32_t(TopicsOf(category_).second));
}

void QuestSelectTop::ShowPlays(const engine::Ref<engine::Text>& now, const engine::Ref<engine::Text>& max,
                               int32_t count, int32_t most) {
  SetText(now, Words("freequest_boost_num", 1, count));
  SetText(max, Words("freequest_boost_num", 2, most));
}

void QuestSelectTop::UpdateTabLabels() {
  const auto show = &QuestSelectTop::ShowPlays;
  show(txt_TabCoopLabelNow, txt_TabCoopLabelMax, CoopManager::coopStaminaTotal(), CoopManager::coopStaminaMax());
  if (const auto arena = UserManager::instance()->GetLimitedPointInfo(LimitedPointType::ArenaPlay, 0)) {
    show(txt_TabArenaLabelNow, txt_TabArenaLabelMax, UserLimitedPointInfoEx::Point(*arena), arena->point_max);
  }
  if (const auto tower = UserManager::instance()->towerQuestStaminaInfo()) {
    show(txt_TabTowerLabelNow, txt_TabTowerLabelMax, UserManager::instance()->towerQuestStamina(), tower->point_max);
  }
}

void QuestSelectTop::ShowCampaignLabels() {
  Show(go_MainCampaignLabel, QuestUtility::HasCampaign(ContentType::StoryMainQuest));
  Show(go_GrowCampaignLabel, QuestUtility::HasCampaign(ContentType::StoryGrow, false));
  Show(go_CoopCampaignLabel, QuestUtility::HasCampaign(ContentType::Coop));
  Show(go_EventCampaignLabel, QuestUtility::HasCampaign(ContentType::StoryEvent));
}

void QuestSelectTop::ShowCampaigns(const std::vector<CampaignManager::CheckContentTypeData>& contents) {
  Show(cmp_CampaignIcon);
  cmp_CampaignIcon->SetupMultiContent(contents, contents.size() == 1 && contents[0].bookid != 0);
}

void QuestSelectTop::SetGrowTabLabel(std::pair<int32_t, int32_t> user, std::pair<int32_t, int32_t> chara) {
  ShowPlays(txt_TabGrowUserLabelNow, txt_TabGrowUserLabelMax, user.first, user.second);
  ShowPlays(txt_TabGrowCharaLabelNow, txt_TabGrowCharaLabelMax, chara.first, chara.second);
  Show(go_GrowBadge, StoryManager::IsCanChallengeGrowQuest());
}

// The two levels

void QuestSelectTop::Fade(const engine::Ref<engine::SceneObject>& object, bool isIn, const Done& on_complete) {
  Appear(object, isIn, {TweenGroup::Find(object.Get(), "FadeIn"), TweenGroup::Find(object.Get(), "FadeOut")},
         on_complete);
}

// A motion that is still under way gives way to this one.
void QuestSelectTop::Appear(const engine::Ref<engine::SceneObject>& object, bool isIn, const Motions& motions,
                            const Done& on_complete) {
  if (!object) return on_complete();
  const auto [in, out] = motions;
  const bool isFading = (in && in->isUnderWay()) || (out && out->isUnderWay());
  for (TweenGroup* group : {in, out}) {
    if (!group) continue;
    group->StopTweens();
    group->onComplete = nullptr;
  }
  TweenGroup* group = isIn ? in : out;
  const bool isThere = object->IsActiveSelf() == isIn && !isFading;
  if (isThere || !group) {
    object->SetActive(isIn);
    return on_complete();
  }
  object->SetActive(true);
  group->PlayTweens({this, [group, object, isIn, on_complete] {
                       Show(object, isIn);
                       group->StopTweens(); // hidden objects begin their motions anew
                       group->onComplete = nullptr;
                       on_complete();
                     }});
}

// One that shows already changes in its place, but for that of another tab.
void QuestSelectTop::UpdateSelectStatus(SelectStatus status, const Done& fill) {
  const auto& next = status == SelectStatus::Chapter ? go_SelectChapterTop : go_SelectQuestTop;
  const uint32_t change = ++levelChange_;
  const bool isNewTab = std::exchange(status_, status) == SelectStatus::None;
  TweenGroup* leaving = TweenGroup::Find(next.Get(), "FadeOut");
  const bool isLeaving = leaving && leaving->isUnderWay();
  if (!isNewTab && next->IsActiveSelf() && !isLeaving) return fill();
  const Done enter(this, [this, change, next, leaving, fill] {
    if (change != levelChange_) return;
    Hide(next == go_SelectChapterTop ? go_SelectQuestTop : go_SelectChapterTop);
    if (leaving) leaving->StopTweens(); // an event's top has hidden it: it would begin anew
    Show(next);
    fill();
    PlayTweenGroup(next.Get(), "FadeIn", true);
  });
  const bool isInQuests = go_SelectQuestTop->IsActiveSelf();
  const auto& shown = isInQuests ? go_SelectQuestTop : go_SelectChapterTop;
  if (shown->IsActiveSelf()) {
    Fade(shown, false, {this, [enter, unbusy = BusyUntilCalled()] {
                          unbusy();
                          enter();
                        }});
  } else {
    enter();
  }
}

void QuestSelectTop::UpdateChapterList(int num, std::string_view templateName, const OnCard& on_create) {
  centresChapters_ = false;
  lst_QuestChapterScrollList->SetEnabled(true);
  lst_QuestChapterScrollList->horizontal = true;
  lst_QuestChapterScrollList->Initialize(num, GetTemplate(templateName),
                                         {this, [on_create](int index, QuestChapterScrollListItemBase& card) {
                                            on_create(index, card);
                                            card.UpdateItem(index, index, 0);
                                          }});
  SetupListNoticeLabel(num < 1);
}

void QuestSelectTop::SetChapterScrollEnabled(bool isEnabled) {
  if (!isEnabled) lst_QuestChapterScrollList->SetNormalizedPosition(engine::AxisX, 0.5f);
  lst_QuestChapterScrollList->horizontal = isEnabled;
}

// Where all cards are seen, they stand in the middle and stay there.
void QuestSelectTop::CentreChaptersThatFit() {
  const auto* level = go_SelectChapterTop->Get<RectTransform>();
  const auto& list = lst_QuestChapterScrollList;
  if (!level || !list->content) return;
  centresChapters_ = true;
  SetChapterScrollEnabled(level->Size().x < list->content->Size().x);
}

void QuestSelectTop::OnRectSizeChanged() {
  if (!centresChapters_) return;
  CentreChaptersThatFit();
  QuestChapterScrollList& list = *lst_QuestChapterScrollList;
  if (list.horizontal) list.FocusIndex(list.focusIndex, true);
}

void QuestSelectTop::UpdateQuestList(int num, std::string_view templateName, const OnRow& on_create, int32_t listName) {
  const bool isNarrow = category_ == QuestCategory::Grow || category_ == QuestCategory::Tower;
  const auto& place = isNarrow                            ? rt_QuestList_t_grow
                      : category_ == QuestCategory::Coop  ? rt_QuestList_t_multi
                      : category_ == QuestCategory::Event ? rt_QuestList_t_event
                                                          : rt_QuestList_t_default;
  if (auto* rectangle = lst_QuestList->Get<RectTransform>(); rectangle && place) {
    rectangle->SetOffsetMin(place->OffsetMin());
    rectangle->SetOffsetMax(place->OffsetMax());
  }
  SetText(txt_QuestList, Words("quest_list_name", listName));
  Show(lst_QuestList, num > 0);
  SetupListNoticeLabel(num < 1);
  if (num < 1) return;
  DynamicList& list = *lst_QuestList;
  engine::SceneObject* itemTemplate = GetTemplate(templateName);
  const bool isSame = list.settings.itemCount == num && list.settings.itemTemplate.Get() == itemTemplate;
  list.OnCreateItemCallback = {this, [on_create](DynamicListItemBase& row, int, int, int) { on_create(row); }};
  if (isSame && !list.GetItemList().empty()) { // then the rows change in their place
    for (const auto& row : list.GetItemList()) {
      if (row) on_create(*row);
    }
    return list.UpdateAllItem();
  }
  list.DestroyList();
  DynamicListEx::Initialize(list, num, itemTemplate);
}

void QuestSelectTop::UpdateStageList(int num, const StageFill& fill, int32_t listName) {
  UpdateQuestList<QuestStoryChapterSelectQuestListItem>(num, "QuestStoryChapterSelectQuestListItem", fill.Owner(), fill,
                                                        listName);
}

void QuestSelectTop::SetupListNoticeLabel(bool visible) {
  Show(go_ListNoticeLabel, visible);
  if (!visible) return;
  const std::string_view group = "attention_quest_list_empty";
  const std::string& text = Words(group, int32_t(status_) + int32_t(category_) * 100 + 10101);
  SetText(txt_ListNoticeLabel, text.empty() ? Words(group, 10000) : text);
}

void QuestSelectTop::UpdateChapterInfo(const std::string& title, bool doLeft, bool doRight) {
  Show(go_SelectStoryCursor, !title.empty());
  SetText(txt_QuestStoryTitle, title);
  Show(go_LeftButton, doLeft);
  Show(go_RightButton, doRight);
}

void QuestSelectTop::SetActiveGrowSubTab(bool isOpen) {
  Appear(go_GrowSubTabTop, isOpen,
         {TweenGroup::Find(&Object(), "OpenGrowTab"), TweenGroup::Find(&Object(), "CloseGrowTab")}, {});
}

// What the tab tells besides.
void QuestSelectTop::ChangePanel() {
  const engine::Ref<engine::SceneObject> panel = &swt_ContentsInfoTop->Object();
  Fade(panel, false, {this, [this, panel, unbusy = BusyUntilCalled()] {
                        unbusy();
                        swt_ContentsInfoTop->SetCurrentIndex(int(category_) + 1);
                        Fade(panel, true);
                      }});
}

void QuestSelectTop::ShowStars(const MissionStarGauge::Book& book, bool isImmediately) {
  gauge_.Show({.count = txt_AcquiredStarNum,
               .gauge = cmp_AcquiredStarGauge,
               .stars = rt_SubGoalRewards,
               .star = GetTemplate("QuestStoryChapterSelectMissionStar")},
              book, isImmediately, missionStarGaugeAnimTime);
}

// What lies behind

void QuestSelectTop::LoadBackGround(const BackGroundSettings::BgDataName& data) {
  if (!BackGroundManager::isValid()) return;
  BackGroundManager::instance()->LoadImage(OutGameSettings::Current().bgFadeTime,
                                           data.isUseTemplate ? data.template_name : data.texture_name);
}

void QuestSelectTop::SetBgImage(int32_t imageId, bool isHard) {
  bgImageId_ = imageId;
  isBgHard_ = isHard;
  if (imageId < 1) return currentCategoryController()->LoadBackGround();
  if (!BackGroundManager::isValid()) return;
  const BackGroundSettings& settings = OutGameSettings::Current().bgSettings;
  const std::string& base = (isHard ? settings.bg_quest_hard : settings.bg_quest_base).texture_name;
  const engine::Callback<void()> show(this, [imageId] {
    BackGroundManager::instance()->LoadImage(OutGameSettings::Current().bgFadeTime,
                                             LoadSupportUtility::GetQuestBackGroundAssetPath(imageId), true);
  });
  const uint32_t change = levelChange_;
  LoadSupportUtility::LoadTexture(loader(), LoadSupportUtility::GetBackGroundAssetPath(base), false,
                                  {this, [this, change, show](engine::Texture* texture, engine::Texture*) {
                                     if (change != levelChange_) return; // another chapter or tab has come
                                     BackGroundManager::instance()->SetNextDefaultImage(texture);
                                     show();
                                   }});
}
