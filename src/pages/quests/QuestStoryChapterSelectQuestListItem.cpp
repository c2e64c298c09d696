/*
 * Fills one row of a stage list from the story's table row and the player's record of it, which
 * may be null. Both public ways in end in the same Setup, which settles the badge before the lock,
 * since the lock decides whether the badge shows. Rows are reused, so what the last stage left
 * behind, its running tasks included, has to be replaced or stopped. StoryManager's
 * unlockEffectStoryId keeps a newly opened stage looking locked until DoUnlockEffect has played.
 */
#include "pages/quests/QuestStoryChapterSelectQuestListItem.h"

#include <array>

#include "cards/CardManager.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerFinders.h"
#include "data/tables/BattleTables.h"
#include "data/tables/ItemTables.h"
#include "data/tables/OpenConditionText.h"
#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "data/tables/TextTables.h"
#include "engine/text/Format.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/graphics/Text.h"
#include "game/items/ItemManager.h"
#include "game/quests/QuestUtility.h"
#include "game/session/MaintenanceManager.h"
#include "game/story/StoryManager.h"
#include "game/story/StoryUtility.h"
#include "records/player/Battles.h"
#include "records/player/Story.h"
#include "shared/icons/ItemIcon.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/tweens/TweenGroup.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/Switcher.h"

COMPONENT_FIELDS(QuestStoryChapterSelectQuestListItem, txt_Chapter, txt_Title, go_StarList, go_Stamina, txt_StaminaNum,
                 go_StaminaLabel, go_BossTicketIcon, go_ChallengeNum, txt_ChallengeNumNum, btn_Button, go_Overlay,
                 go_LockIcon, txt_LockText, go_CommonIcon, img_Character, go_DropLimitBreakItemTop,
                 cmp_DropLimitBreakItem, twn_UnlockTween, swt_Badge, textColorType)

namespace {

bool HasKeptEnemies(int32_t story_id) {
  // A record with an empty list counts as none.
  const auto kept = DiffResultDataManagerGen::Current().user_battle_keep_enemy().Find(BattleType::Story, story_id);
  return kept && !kept->keep_enemies.empty();
}

bool IsWaitingForEffect(int32_t story_id) {
  const StoryManager& stories = *StoryManager::instance();
  // The selected stage never waits: with both ids at 7, stage 7 shows open at once, and ShowLock
  // drops the mark.
  return story_id == stories.unlockEffectStoryId && story_id != stories.selectStoryId();
}

// Without that group it is over in the next frame.
engine::Task<> PlayGroup(engine::Ref<engine::SceneObject> object, std::string name) {
  const engine::Ref<TweenGroup> group = TweenGroup::Find(object.Get(), name);
  if (group) group->PlayTweens();
  // At least one frame passes even without a group. The endless loops that call this would
  // otherwise never give control back.
  do {
    co_await engine::NextFrame();
  } while (group && group->isUnderWay());
}

} // namespace

// Filling

void QuestStoryChapterSelectQuestListItem::Setup(const Info& info) {
  // The record must exist here, as it names the story; a story missing from the table leaves the
  // row as it was.
  if (const auto story = StoryContainer::Find(info->storyid)) Setup(*story, info);
}

void QuestStoryChapterSelectQuestListItem::SetupTowerQuest(const Detail::TowerSmallItem& floor) {
  // Unlike above, the record may be null here: the floor then shows no stars and stays locked.
  if (floor.storyItem) Setup(*floor.storyItem, floor.storyInfo);
}

void QuestStoryChapterSelectQuestListItem::Setup(const StoryRow& story, const Info& info) {
  const StoryType type = StoryId::GetStoryType(story.key);
  SetText(txt_Title, story.main);
  // An event's bosses of all levels stand in one list, where two would have the same number.
  const bool isNumbered = StoryId::GetWorkerType(story.key) != WorkerType::EventBoss;
  SetText(txt_Chapter, isNumbered ? QuestUtility::GetQuestChapterName(story.key) : "");
  Show(txt_Chapter, type != StoryType::Grow && type != StoryType::TowerQuest);
  ShowCost(story);
  ShowStars(story, info ? info->subgoal_flag : 0);
  ShowPlaysLeft(story);
  // The last match wins, so Complete covers Clear, and Challenge covers them all. Challenge needs
  // no record of the story, only enemies kept from an earlier battle.
  badgeType_ = BadgeType::None;
  if (info && UserStoryInfoEx::IsNew(*info)) badgeType_ = BadgeType::New;
  if (info && UserStoryInfoEx::IsClear(*info)) badgeType_ = BadgeType::Clear;
  if (info && UserStoryInfoEx::IsComplete(*info)) badgeType_ = BadgeType::Complete;
  if (story.bossType != BossType::None && HasKeptEnemies(story.key)) badgeType_ = BadgeType::Challenge;
  SetButton(story);
  ShowLock(story, info);
  ShowPlace(story);
  ShowLimitBreakItems(story);
}

void QuestStoryChapterSelectQuestListItem::ShowCost(const StoryRow& story) {
  const StoryType type = StoryId::GetStoryType(story.key);
  const bool isShown =
      type != StoryType::Grow && type != StoryType::TowerQuest && StoryContainerItemEx::HasBattle(story);
  Show(go_Stamina, isShown);
  if (!isShown) return;
  const bool isBoss = story.bossType != BossType::None;
  Show(go_BossTicketIcon, isBoss);
  Show(go_StaminaLabel, !isBoss);
  // A ticket number is padded to three places, so 5 becomes two blanks and a 5.
  SetText(txt_StaminaNum, isBoss ? engine::Format("{0,3}", StoryManager::GetUseBossTicketNum(story.key, story.bossType))
                                 : std::to_string(StoryUtility::GetUseStamina(story)));
  // Colour 1 marks a reduced stamina cost; bosses, which cost tickets, stay with 0. A palette too
  // short for the index leaves the colour alone.
  const size_t color = !isBoss && StoryUtility::IsCutStaminaRate(story) ? 1 : 0;
  if (color < textColorType.size()) txt_StaminaNum->SetColor(textColorType[color]);
}

// Each has an object for a star that the player lacks, and one for a star that they have.
void QuestStoryChapterSelectQuestListItem::ShowStars(const StoryRow& story, int32_t subgoal_flag) {
  Show(go_StarList, StoryContainerItemEx::HasBattle(story));
  const std::array ids{story.subgoalid1, story.subgoalid2, story.subgoalid3};
  // The prefab may have fewer stars than the three subgoals, or more; those beyond either number
  // are not touched.
  for (size_t i = 0; go_StarList && i < std::min(ids.size(), go_StarList->ChildCount()); i++) {
    engine::SceneObject& star = go_StarList->Child(i);
    star.SetActive(BattleSubgoalContainer::Find(ids[i]));
    // The shift binds before the mask, so bit i belongs to star i: flags of 5 light the first and
    // third, and the second shows its Off object.
    const bool isOn = subgoal_flag & 1 << i;
    Show(star.FindChild("On"), isOn);
    Show(star.FindChild("Off"), !isOn);
  }
}

void QuestStoryChapterSelectQuestListItem::ShowPlaysLeft(const StoryRow& story) {
  const bool isVeryHard = story.bossType == BossType::VeryHard;
  const bool isLimited = isVeryHard || StoryId::IsStoryHard(story.key) || StoryId::IsEventHard(story.key);
  Show(go_ChallengeNum, isLimited);
  if (!isLimited) return;
  // Hard stages of the story and of events both ask for StoryHardModePlay; only VeryHard bosses
  // have their own limit.
  const auto [left, most] = StoryManager::GetStoryPlayCount(
      isVeryHard ? LimitedPointType::EventBossVeryHardModePlay : LimitedPointType::StoryHardModePlay, story.key);
  // With none left the second wording is used: 0 of 3 takes 2, 1 of 3 takes 1.
  SetText(txt_ChallengeNumNum, Words("story_count", left < 1 ? 2 : 1, left, most));
}

void QuestStoryChapterSelectQuestListItem::SetButton(const StoryRow& story) {
  // This looks at the story that the manager holds, not at the row's. While that is a main story,
  // even a stage with a battle leads to ToAdventure.
  const bool isTold = StoryId::GetStoryType(StoryManager::instance()->storyId) == StoryType::MainStory;
  btn_Button->clickEventName = StoryContainerItemEx::HasBattle(story) && !isTold ? "ToDeckSelect" : "ToAdventure";
  btn_Button->clickEventID = story.key;
}

int32_t QuestStoryChapterSelectQuestListItem::GetButtonClickEventID() const {
  return btn_Button->clickEventID;
}

// The place of its chapter, until who waits there has come. Both may have belonged to another story.
void QuestStoryChapterSelectQuestListItem::ShowPlace(const StoryRow& story) {
  std::shared_ptr<ICardInfo> card;
  const bool isSomebody = story.imageid > 0 && CardManager::instance()->GetCard(story.imageid, card);
  LoadSupportUtility::ShowNothing(img_Character.Get());
  const int32_t place = QuestUtility::GetBookImageId(StoryId::BookId(story.key));
  // The place is set before the character is asked for, because the character's callback clears
  // it. The other way round, the place could come back over the character.
  ShowRowPicture(go_CommonIcon, LoadSupportUtility::GetQuestThumbnailAssetPath(place));
  if (!isSomebody) return;
  ShowPicture(img_Character, LoadSupportUtility::GetCardAlphaImageAssetPath(story.imageid),
              {this, [this] { LoadSupportUtility::ShowNothing(go_CommonIcon.Get()); }});
}

void QuestStoryChapterSelectQuestListItem::ShowLimitBreakItems(const StoryRow& story) {
  std::vector<int32_t> cards;
  if (const auto item = ItemLookupContainer::Find(ItemManager::GetLimitBreakItemID())) {
    for (const ItemLookup& place : item->container.items) {
      if (place.contentType == ContentType::StoryMainQuest && place.contentid == story.key) {
        cards.push_back(place.param1);
      }
    }
  }
  // The old task and its fade must end first, or two tasks would change the same icon.
  dropTask_.Stop();
  if (TweenGroup* fade = TweenGroup::Find(go_DropLimitBreakItemTop.Get(), "Fade")) fade->StopTweens();
  Show(go_DropLimitBreakItemTop, !cards.empty());
  if (!cards.empty()) dropTask_ = StartTask(DoShowLimitBreakItems(std::move(cards)));
}

// The list is taken by value, so the task has its own copy after the caller returns.
engine::Task<> QuestStoryChapterSelectQuestListItem::DoShowLimitBreakItems(std::vector<int32_t> cards) {
  // A fade stopped halfway by the last stage may have left the icon partly transparent.
  if (auto* alpha = go_DropLimitBreakItemTop->Get<engine::CanvasGroup>()) alpha->SetAlpha(1);
  // The index wraps before it reaches the size, so three cards go 0, 1, 2, 0 until the task is
  // stopped. A single card is shown once, without fading.
  for (size_t i = 0; i < cards.size(); i = (i + 1) % cards.size()) {
    cmp_DropLimitBreakItem->LoadImage(ItemManager::GetLimitBreakItemID(), RewardType::Item, cards[i]);
    if (cards.size() == 1) co_return;
    co_await PlayGroup(go_DropLimitBreakItemTop, "Fade");
  }
}

// Locked stages

void QuestStoryChapterSelectQuestListItem::ShowLock(const StoryRow& story, const Info& info) {
  StoryManager& stories = *StoryManager::instance();
  const bool isWaiting = IsWaitingForEffect(story.key);
  // No record means locked, and so does an open stage whose effect is still to come.
  const bool isOpen = info && UserStoryInfoEx::IsOpen(*info) && !isWaiting;
  if (isOpen && story.key == stories.unlockEffectStoryId)
    stories.unlockEffectStoryId = 0; // the player is there already
  btn_Button->SetInteractable(isOpen);
  Show(go_Overlay, !isOpen);
  Show(go_LockIcon, !isOpen);
  ShowBadge(isOpen);

  // The task indexes lockTexts_ by its size, so it has to stop before the list is emptied.
  lockTask_.Stop();
  lockTexts_.clear();
  const auto condition = OpenConditionTextContainerEx::Get(OpenConditionTextContainer::instance(),
                                                           OpenConditionTextType::Story, story.key);
  if (!isOpen && condition) {
    const std::array texts{condition->openConditionText1, condition->openConditionText2, condition->openConditionText3};
    // With a record, its flags pick the conditions: 6 gives the second and third. Without one, or
    // while the effect is awaited, every text that isn't empty is listed.
    const bool isChosen = info && !isWaiting;
    for (size_t i = 0; i < texts.size(); i++) {
      if (isChosen ? info->lock_index_flags & 1 << i : !texts[i].empty()) lockTexts_.push_back(texts[i]);
    }
  }
  const bool isClosed =
      MaintenanceManager::isValid() &&
      MaintenanceManager::instance()->IsSelectContentUnderMaintenance(StoryId::GetContentType(story.key));
  // Maintenance covers even an open stage and hides the conditions, but the button keeps the state
  // set above.
  if (isClosed) Show(go_Overlay);
  Show(txt_LockText, !isClosed);
  // With several texts the second stands first, since the task begins its count at the first: two
  // texts go second, first, second.
  SetText(txt_LockText, lockTexts_.empty() ? "" : lockTexts_[lockTexts_.size() > 1 ? 1 : 0]);
  if (lockTexts_.size() > 1) lockTask_ = StartTask(DoShowLockTexts());
}

// Shown again, its conditions go on taking turns.
void QuestStoryChapterSelectQuestListItem::OnObjectEnabled() {
  // The handle is checked so that a row whose task still runs doesn't get another.
  if (lockTexts_.size() > 1 && !lockTask_) lockTask_ = StartTask(DoShowLockTexts());
}

engine::Task<> QuestStoryChapterSelectQuestListItem::DoShowLockTexts() {
  constexpr double seconds = 3.5;
  // This ends only by being stopped. Both callers start it with at least two texts, so the
  // remainder is never taken by zero.
  for (size_t i = 0;; i++) {
    co_await engine::Seconds(seconds);
    for (const std::string motion : {"FadeOut", "FadeIn"}) {
      // The text changes between the two motions, while it is faded out.
      if (motion == "FadeIn") SetText(txt_LockText, lockTexts_[i % lockTexts_.size()]);
      co_await PlayGroup(&txt_LockText->Object(), motion);
    }
  }
}

void QuestStoryChapterSelectQuestListItem::ShowBadge(bool isOpen) {
  const bool isShown = isOpen && badgeType_ != BadgeType::None;
  Show(swt_Badge, isShown);
  // The badge's value is the switcher's index, so the switcher's children must follow the order of
  // BadgeType.
  if (isShown) swt_Badge->SetCurrentIndex(int(badgeType_));
}

void QuestStoryChapterSelectQuestListItem::DoUnlockEffect(const engine::Callback<void()>& cb) {
  const engine::Callback<void()> end(this, [this, cb] {
    // The mark goes first, so that a refill of this row no longer finds it waiting. The badge that
    // Setup chose was held back by the lock and appears now; cb comes last, when the row is open.
    StoryManager::instance()->unlockEffectStoryId = 0;
    btn_Button->SetInteractable(true);
    Hide(go_Overlay);
    ShowBadge(true);
    cb();
  });
  // The overlay is hidden before the group returns to its start, and the row opens only when the
  // motion is over.
  twn_UnlockTween->PlayTweens({this, [this, end] {
                                 end();
                                 twn_UnlockTween->ResetTweens(); // for the next stage in this row
                               }});
}
