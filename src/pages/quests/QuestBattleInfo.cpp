/*
 * Fetches the details of the chosen quest and fills the page with its enemies, rewards, goals,
 * rules, costs and neighbours. OnPretreat takes the QuestDetail and asks the server about a stage,
 * while a co-op quest is read from CoopManager. LoadStory's answer fills storyInfo_, storyDetail_,
 * cost_ and skipCount_, and UpdateDisplay draws from them. ShowCost can run again without a new
 * request, and with ShowSkips it picks the events that the play and skip buttons send. For a co-op
 * quest storyDetail_ is not loaded, so story data has to stay behind an isCoop() check.
 */
#include "pages/quests/QuestBattleInfo.h"

#include <algorithm>

#include "data/EnumExtensions.h"
#include "data/player/PlayerFinders.h"
#include "data/player/ServerConstants.h"
#include "data/tables/BattleTables.h"
#include "data/tables/RegulationTables.h"
#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/guild/GuildManager.h"
#include "game/quests/CoopManager.h"
#include "game/quests/OfferUtility.h"
#include "game/quests/QuestUtility.h"
#include "game/session/GameManager.h"
#include "game/story/PlayerStories.h"
#include "pages/quests/QuestBattleInfoRows.h"
#include "records/methods/Story.h"
#include "records/player/ServerConst.h"
#include "records/player/Story.h"
#include "shared/icons/WidgetPictures.h"
#include "shared/quests/QuestLists.h"
#include "shared/quests/QuestRuneAutoDisassemblyInfo.h"
#include "ui/Widgets.h"
#include "ui/images/CommonAtlasIcons.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/RawImageEx.h"
#include "ui/lists/DynamicList.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/Switcher.h"

COMPONENT_FIELDS(QuestBattleInfo, txt_Chapter, txt_Title, txt_NeedPower, txt_NeedPowerLabel, txt_VeryHard,
                 txt_BossBonus, txt_AreaName, img_AreaIcon, img_Place, lst_EnemyList, lst_ItemList, go_PlayValueContent,
                 go_NonePlayValu, go_CEOOrderContent, lst_OfferList, txt_CEOOrderEmptyLabel, swt_StaminaBase,
                 swt_SkipBase, cmp_NormalQuestStamina, cmp_NormalQuestChallenge, cmp_GrowQuestChallenge,
                 cmp_EventBossTicket, cmp_EventHardBossTicket, cmp_EventHardBossChallenge, txt_BossChallenge,
                 cmp_TowerQuestStamina, cmp_NormalQuestSkipStamina, cmp_NormalQuestSkipChallenge,
                 cmp_GrowQuestSkipChallenge, cmp_EventBossSkipTicket, go_SkipLayouts, go_SkipDisable,
                 go_NotUseSkipMessage, go_NotUseTowerSkipMessage, cmp_QuestRuneAutoDisassemblyInfo, txt_TicketNum,
                 txt_TicketUseButton, btn_TicketUseButton, go_TicketUseButtonDisable, btn_TicketPlusButton,
                 btn_TicketMinusButton, btn_StaminaUseButton, btn_Cancel, btn_CloseButton, btn_ClearRanking,
                 go_Regulation, txt_Regulation, btn_Prev, btn_Next)

namespace {

std::string DetailWords(int32_t id) {
  return Words("story_detail", id);
}

} // namespace

// The co-op check comes first, so the selected stage is not looked up while a co-op quest is
// shown.
bool QuestBattleInfo::isBoss() const {
  return !isCoop() && story().bossType != BossType::None;
}

// Follows StoryManager's selection instead of a copy kept here, so the row can change between two
// calls. The selected id must have a row in StoryContainer, since the result is dereferenced
// directly.
const StoryRow& QuestBattleInfo::story() const {
  return *StoryContainer::Find(StoryManager::instance()->selectStoryId());
}

// Gives 0 while there are no constants, which ShowSkips then takes as a limit already reached.
int32_t QuestBattleInfo::SkipMax() {
  const auto* constants = ServerConstants();
  return constants ? constants->story_skip_use_max : 0;
}

// Its life

engine::Task<> QuestBattleInfo::OnPretreat(PageEvent& ev) {
  StoryManager& stories = *StoryManager::instance();
  // This has to come before the rest, since isCoop() reads the workerType of detail_.
  detail_ = ev.Take<QuestDetail>();
  int32_t story_id = stories.selectStoryId();
  isFromResult_ = ev.page == "InGameBattleResult" && ev.name == "ToNextStage";
  // After a result the stage that follows stories.storyId is opened. When GetNextStoryId gives 0,
  // the selected stage stays.
  if (isFromResult_) {
    if (const int32_t next = StoryManager::GetNextStoryId(stories.storyId)) story_id = next;
  }
  Show(btn_StaminaUseButton, !detail_.isLook);
  Show(btn_Cancel, !detail_.isLook);
  Show(btn_CloseButton, detail_.isLook);
  Show(cmp_QuestRuneAutoDisassemblyInfo, isCoop() && !detail_.isLook);
  if (isCoop()) cmp_QuestRuneAutoDisassemblyInfo->Init();
  if (!isCoop()) LoadStory(story_id);
  return {};
}

// The page stays busy until the server has answered, and shows what it did when that refuses.
void QuestBattleInfo::LoadStory(int32_t story_id) {
  // The busy captures look unused, but their lifetime is what keeps the page busy.
  StoryManager::instance()->GetStoryDetailReceiveData(
      story_id,
      {this,
       [this, story_id, busy = HoldBusy()](const proto::GetStoryDetailReceiveData& detail) {
         // The selection must change before ResetCost, which reads story() and would otherwise
         // work out the costs of the old stage. It changes only on success, so a refusal leaves
         // the old selection standing.
         StoryManager::instance()->ChooseStory(story_id);
         storyInfo_ = StoryManager::GetStory(story_id);
         storyDetail_ = std::make_shared<proto::GetStoryDetailReceiveData>(detail);
         ResetCost();
         // When this condition fails the answer is only stored, and OnInitialize draws it if it
         // runs afterwards.
         if (hierarchyData && initEvent()) UpdateDisplay();
       }},
      {this, [this, busy = HoldBusy()](int64_t code, const std::string& text) { OnDetailRefused(code, text); }});
}

// Needs the new selection and storyDetail_ in place. A stage that can't be skipped still gets a
// count of 1, because ShowSkips works out its numbers from skipCount_ either way.
void QuestBattleInfo::ResetCost() {
  cost_ = QuestPlayCost::Of(story());
  skipCount_ = storyDetail_->is_skip != 0 ? cost_.FirstSkipCount(SkipMax()) : 1;
}

void QuestBattleInfo::OnDetailRefused(int64_t code, const std::string& text) {
  constexpr int64_t isClosed = -10110001;
  // After the general warning the page closes only if no details were ever loaded. A failed reload
  // after a skip therefore leaves the earlier details on view.
  if (code != isClosed) {
    return CommonWarningCallback(code, text, {this, [this] {
                                                if (!storyDetail_) PostEvent("[CLOSE]");
                                              }});
  }
  // A closed stage leads home even when earlier details are on view.
  PageManager::instance()->OpenSystemMessage(Words("story_detail_reserve_error", int32_t(code)),
                                             [] { GameManager::instance()->HomeReturn(); });
}

engine::Task<> QuestBattleInfo::OnInitialize(PageEvent&) {
  // For a co-op quest this does the first drawing, as OnPretreat requests nothing. For a stage
  // whose answer is still on its way it returns at once, and LoadStory draws later.
  UpdateDisplay();
  return {};
}

void QuestBattleInfo::OnPageStart() {
  StartTask(Notice());
}

engine::Task<> QuestBattleInfo::OnReturn(PageEvent& ev) {
  // The stage is requested again, not just redrawn, and ResetCost then picks a new skip count too.
  if (ev.page == "TicketResult" && storyDetail_ && !isCoop()) {
    isRaidTold_ = false; // skips find raids, too
    LoadStory(story().key);
  }
  // Only the costs are redrawn here. ShowCost reads cost_ anew, while the skip count the player
  // has chosen stays.
  if (ev.page == "MoneyShortcut" && (isCoop() || storyDetail_)) ShowCost();
  return {};
}

// What is seen

void QuestBattleInfo::UpdateDisplay() {
  const auto coop = CoopManager::currentCoopInfo();
  // The helpers below read storyDetail_ without checking it, so this guard has to stay ahead of
  // them.
  if (isCoop() ? !coop : !storyDetail_) return;
  // An empty is_new counts as not the first time, and the rewards given once are then left out of
  // the list.
  const bool isFirstTime = coop && !coop->is_new.empty() && coop->is_new.front() == 1;
  const bool keepsWounds = isBoss() && !StoryId::IsTower(story().key); // those of events
  QuestLists::ShowEnemies(lst_EnemyList, this, isCoop() ? coop->enemies : storyDetail_->enemies, keepsWounds);
  const std::vector<cache::RewardSimple> none;
  QuestLists::ShowRewards(
      lst_ItemList,
      isCoop() ? (isFirstTime ? coop->reward.once_rewards : none) : (storyInfo_ ? storyInfo_->rewards : none),
      isCoop() ? coop->reward.battle_rewards : storyDetail_->drop_rewards);
  // Must be filled before ShowOffers, which takes both the list and its empty label from offers_.
  offers_ = OfferUtility::GetOfferDescriptions(isCoop() ? coop->offer_detail : storyDetail_->offer_detail);
  ShowTitle();
  ShowPlace();
  ShowGoals();
  ShowOffers();
  ShowRegulation();
  ShowCost();
  ShowArrows();
}

void QuestBattleInfo::ShowTitle() {
  int32_t power = 0;
  if (isCoop()) {
    const auto row = CoopContainer::Find(CoopManager::coopId());
    power = CoopContainerItemEx::GetNeedPower(row, 0);
    SetText(txt_Chapter, "");
    SetText(txt_Title, row ? row->name : "");
  } else {
    power = storyDetail_->recommend_power;
    // The chapter name needs a middle id and a small id that is no multiple of 80: small id 81
    // leaves 1 and is numbered, 80 leaves 0 and is not. Event bosses go without one in any case.
    const bool isNumbered = StoryId::MiddleId(story().key) > 0 && StoryId::SmallId(story().key) % 80 > 0 &&
                            StoryId::GetWorkerType(story().key) != WorkerType::EventBoss;
    SetText(txt_Chapter, isNumbered ? QuestUtility::GetQuestChapterName(story().key) : "");
    SetText(txt_Title, story().main);
  }
  SetText(txt_NeedPowerLabel, DetailWords(isCoop() ? 11 : 14) + "：");
  SetText(txt_NeedPower, power < 1 ? DetailWords(13) : std::to_string(power));
  Show(txt_BossBonus, isBoss());
  // Co-op quests leave here as well, before storyDetail_ is read.
  if (!isBoss()) return;
  const auto& details = storyDetail_->event_boss_detail;
  const int32_t perMille = details.empty() ? 0 : details[0].past_max_chr_bonus;
  // The bonus comes in tenths of a percent and the rest is cut off: 125 is shown as "+12%", and 9
  // as "+0%".
  SetText(txt_BossBonus, "+" + std::to_string(perMille / 10) + "%");
}

void QuestBattleInfo::ShowPlace() {
  const FavoritePlace place =
      isCoop() ? CoopContainerItemEx::GetPlace(CoopContainer::Find(CoopManager::coopId()), FavoritePlace::None)
               : StoryContainerItemEx::GetPlace(story(), FavoritePlace::None);
  SetText(txt_AreaName, Words("story_detail", 23, EnumExtensions::ToNameString(place)));
  LoadSupportUtility::LoadFavoritePlace(*img_AreaIcon, place);
  Show(img_Place, place != FavoritePlace::None); // else the picture below it stays
  if (place == FavoritePlace::None) return;
  ShowPicture(img_Place, LoadSupportUtility::GetRecaptureBattleStegePlaceBGPath(place));
}

// Co-op quests have none, nor have the hardest bosses.
void QuestBattleInfo::ShowGoals() {
  const bool hasGoals =
      !isCoop() && !cost_.isVeryHard && (story().subgoalid1 > 0 || story().subgoalid2 > 0 || story().subgoalid3 > 0);
  Show(go_PlayValueContent, hasGoals);
  // A co-op quest hides both panels; the one for "no goals" belongs to stages only.
  Show(go_NonePlayValu, !isCoop() && !hasGoals);
  if (!hasGoals) return;
  const std::array ids{story().subgoalid1, story().subgoalid2, story().subgoalid3};
  const auto rows = go_PlayValueContent->GetAllBelow<QuestGoalRow>(true);
  // Goal, flag bit and reward share the index i. The loop ends at the shorter of the ids and the
  // rows, so a layout with fewer rows just shows fewer goals.
  for (size_t i = 0; i < std::min(ids.size(), rows.size()); i++) {
    const auto& rewards = storyDetail_->subgoal_rewards;
    // The shift binds tighter than the &, so a flag of 5 marks the first and third goals as
    // reached. Without storyInfo_ none is.
    const bool isReached = storyInfo_ && storyInfo_->subgoal_flag & 1 << i;
    rows[i]->Show(ids[i], isReached, i < rewards.size() ? rewards[i] : cache::RewardSimple());
  }
}

void QuestBattleInfo::ShowOffers() {
  Show(txt_CEOOrderEmptyLabel, offers_.empty());
  QuestLists::ShowOffers(lst_OfferList, this, offers_);
}

void QuestBattleInfo::ShowRegulation() {
  const bool isTower = !isCoop() && StoryId::IsTower(story().key);
  // Only a tower stage looks up a battle by its own key; everything else asks with 0. A missing
  // battle becomes regulation 0, and without a row for it the panel is hidden.
  const auto battle =
      BattleContentContainerEx::Get(BattleContentContainer::instance(), BattleType::Story, isTower ? story().key : 0);
  const auto rules = BattleRegulationContainer::Find(battle ? battle->regulationid : 0);
  Show(go_Regulation, bool(rules));
  SetText(txt_Regulation, rules ? rules->description : "");
}

// The quests beside it

int32_t QuestBattleInfo::NeighbourStory(bool isNext) const {
  // Keeps the closest id beyond this one, so the list may come in any order. From 102, with 101,
  // 105, 104 and 181 open and having battles, the next is 104 and the previous 101.
  const int32_t id = story().key;
  int32_t nearest = 0;
  for (const auto& other : PlayerStories::Of(StoryId::GetStoryType(id), StoryId::LargeId(id), StoryId::MiddleId(id))) {
    const int32_t at = other->storyid;
    const bool isBeyond = isNext ? at > id : at < id;
    const bool isNearer = nearest == 0 || (isNext ? at < nearest : at > nearest);
    // The last two digits split a chapter into two levels: 0 to 79 give 0, and 80 to 99 give 1. So
    // 105 does not lead on to 181.
    const bool isSameLevel = isBoss() || at % 100 / 80 == id % 100 / 80; // bosses have one list
    const auto row = StoryContainer::Find(at);
    // A stage that is locked or has no battle is passed over, and the search goes on behind it.
    if (isBeyond && isNearer && isSameLevel && UserStoryInfoEx::IsOpen(*other) && row &&
        StoryContainerItemEx::HasBattle(*row)) {
      nearest = at;
    }
  }
  return nearest;
}

std::shared_ptr<proto::CoopInfo> QuestBattleInfo::NeighbourCoop(bool isNext) const {
  const auto& list = CoopManager::instance()->recvCoopInfoList;
  const auto now = std::ranges::find(list, CoopManager::coopId(), &proto::CoopInfo::coopid);
  // A reserved quest has no neighbours, nor has one that is no longer in the received list.
  if (CoopManager::chosen().mode == BattleJoinType::Reserve || now == list.end()) return nullptr;
  // Checking the ends here keeps now[1] and now[-1] inside the list.
  if (isNext ? now + 1 == list.end() : now == list.begin()) return nullptr;
  return std::make_shared<proto::CoopInfo>(isNext ? now[1] : now[-1]);
}

void QuestBattleInfo::ShowArrows() {
  const bool isAlone = detail_.isLook || detail_.isItemRoute || isFromResult_;
  const auto has = [this](bool isNext) { return isCoop() ? bool(NeighbourCoop(isNext)) : NeighbourStory(isNext) != 0; };
  // With isAlone set, the search for neighbours is not run at all.
  Show(btn_Prev, !isAlone && has(false));
  Show(btn_Next, !isAlone && has(true));
}

// What it takes

void QuestBattleInfo::ShowCost() {
  // The values are handed to the two switchers as indexes, so their order has to match the layouts
  // there.
  enum Base { Normal, Grow, Coop, BossNormal, BossHard, Tower };
  enum SkipBase { SkipStamina, SkipPlays, SkipTickets };
  using Type = QuestPlayCost::StaminaType;
  Show(btn_ClearRanking, !isCoop() && StoryId::IsTower(story().key));
  ZunUIUtility::ShowButtonDisable(btn_ClearRanking.Get(), !GuildManager::isGuildJoined());
  Show(txt_VeryHard, !isCoop() && story().bossType == BossType::VeryHard);
  // Leaves before cost_ and storyDetail_ are read, since neither is filled for a co-op quest.
  if (isCoop()) {
    swt_StaminaBase->SetCurrentIndex(Coop);
    Hide(go_SkipLayouts);
    btn_StaminaUseButton->clickEventName = "Play";
    return;
  }
  // Read again because OnReturn comes here without ResetCost, and what the player holds may have
  // changed.
  cost_ = QuestPlayCost::Of(story());
  const int32_t after = cost_.After(1), left = cost_.playsLeft.value_or(0);
  for (const auto& line : {cmp_NormalQuestStamina, cmp_GrowQuestChallenge, cmp_EventBossTicket, cmp_EventHardBossTicket,
                           cmp_TowerQuestStamina})
    line->Show(cost_.hold, after);
  Show(cmp_NormalQuestChallenge, cost_.playsLeft.has_value());
  // The last play is shown as going from 1 to the dash, not to 0: 3 left gives 3 and 2, but 1 left
  // gives 1 and -1. The hard boss line below does reach 0, and shows the dash only when nothing is
  // left.
  cmp_NormalQuestChallenge->Show(left, left > 1 ? left - 1 : -1);
  cmp_EventHardBossChallenge->Show(left, left - 1);
  for (const auto& text : txt_BossChallenge) SetText(text, Words("event_boss_ticket", 1, cost_.use));
  // The stamina type decides before the boss check, so a tower stage keeps the tower layout even
  // with a boss in it.
  const int base = cost_.type == Type::Grow    ? Grow
                   : cost_.type == Type::Tower ? Tower
                   : !isBoss()                 ? Normal
                   : cost_.isVeryHard          ? BossHard
                                               : BossNormal;
  swt_StaminaBase->SetCurrentIndex(base);
  // Towers have no skip layout of their own: without a boss they fall to the stamina one.
  swt_SkipBase->SetCurrentIndex(base == Grow ? SkipPlays : isBoss() ? SkipTickets : SkipStamina);
  btn_StaminaUseButton->clickEventName = cost_.ButtonEvent();
  ZunUIUtility::ShowButtonDisable(btn_StaminaUseButton.Get(), cost_.IsUsedUp()); // a touch tells why
  ShowSkips();
}

bool QuestBattleInfo::CanSkip() const {
  // Both must hold: the server allows skipping this stage, and the player can pay for the whole
  // chosen count.
  return storyDetail_->is_skip != 0 && cost_.CanPlay(skipCount_);
}

// Without all stars the buttons stay: they tell what is missing.
void QuestBattleInfo::ShowSkips() {
  const bool isAllowed = storyDetail_->is_skip != 0;
  Show(go_SkipLayouts, !detail_.isLook && cost_.CanBeSkipped());
  Show(go_SkipDisable, !isAllowed);
  Show(go_NotUseSkipMessage, cost_.isVeryHard);
  Show(go_NotUseTowerSkipMessage, cost_.type == QuestPlayCost::StaminaType::Tower);
  // The same sums as in ShowCost, but for the whole count: 5 plays left and a count of 2 give 5
  // and 3.
  const int32_t after = cost_.After(skipCount_), left = cost_.playsLeft.value_or(0);
  for (const auto& line : {cmp_NormalQuestSkipStamina, cmp_GrowQuestSkipChallenge, cmp_EventBossSkipTicket})
    line->Show(cost_.hold, after);
  Show(cmp_NormalQuestSkipChallenge, cost_.playsLeft.has_value());
  cmp_NormalQuestSkipChallenge->Show(left, left - skipCount_);
  SetText(txt_TicketNum, "×" + std::to_string(skipCount_));
  SetText(txt_TicketUseButton, Words("story_detail", 22, skipCount_));
  // Once skipping is allowed, the button is switched off at a count of 1.
  SetUsable(btn_TicketMinusButton, !isAllowed || skipCount_ > 1);
  // The limit is reached by number or by means: at a count of 3 with a maximum of 10, it is still
  // the most if CanPlay(4) fails.
  const bool isMost = skipCount_ >= SkipMax() || !cost_.CanPlay(skipCount_ + 1);
  ZunUIUtility::ShowButtonDisable(btn_TicketPlusButton.Get(), isAllowed && isMost); // a touch tells the limit
  // The button sends a different event when skipping is impossible, so a touch still gets an
  // answer.
  btn_TicketUseButton->clickEventName = CanSkip() ? "Ticket" : "NotUseTicket";
  Show(go_TicketUseButtonDisable, !CanSkip());
}
