/*
 * Checks whether a quest may be played with the current deck, starts it, shows a story scene if
 * there is one, and enters the battle. StartQuest runs the checks and may ask about a low bonus;
 * StartStory is the coroutine that does the rest. StartBattle and EnterBattle also serve the
 * duels, and PlaySortieVoice the cooperative start.
 */
#include "battle/net/StoryBattles.h"
#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "data/tables/TextTables.h"
#include "engine/tasks/Answer.h"
#include "game/decks/DeckManager.h"
#include "game/events/CharacterBonusManager.h"
#include "game/home/UserManager.h"
#include "game/quests/QuestUtility.h"
#include "game/session/GameManager.h"
#include "game/story/StoryManager.h"
#include "game/story/StoryUtility.h"
#include "pages/decks/DeckQuestTop.h"
#include "records/methods/Story.h"
#include "shared/story/AdventureTop.h"
#include "shared/story/StoryPlay.h"
#include "sound/SoundManagerEx.h"
#include "sound/SoundSettings.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/UIManager.h"

// The way from the deck into the battle of a quest or a story.

void DeckQuestTop::StartQuest() {
  // The checks show their own messages and the first failure ends the chain, so the player is told
  // one reason at a time.
  if (!CheckDeck() || !HasPlaysAndStamina() || !IsEventOpen()) return;
  const engine::Callback<void(bool)> start(this, [this](bool isYes) {
    if (isYes) StartTask(StartStory());
  });
  // Without a low bonus the same callback is called directly, as if the player had agreed.
  if (!IsBonusTooLow()) return start(true);
  PageManager::instance()->OpenSystemYesNo(Words("deck_event_warning", 2), start, Words("deck_event_warning", 1));
}

bool DeckQuestTop::HasPlaysAndStamina() {
  const int32_t story = StoryManager::instance()->selectStoryId();
  const StoryType type = StoryId::GetStoryType(story);
  // Hard main quests and hard event stories have a limited number of plays; other stories skip the
  // count below.
  const bool isLimited = StoryUtility::IsHard(story) && (type == StoryType::MainQuest || type == StoryType::Event);
  const auto tell = [](const std::string& why) {
    PageManager::instance()->OpenSystemMessageBelt(why);
    return false;
  };
  if (isLimited && StoryManager::GetStoryPlayCount(LimitedPointType::StoryHardModePlay, story).first < 1) {
    return tell(Words("story_detail_caution", 3));
  }
  const UserManager& player = *UserManager::instance();
  // The tower draws on a stamina of its own. Too little of it gives just a message, whereas
  // ordinary stamina comes with an offer to refill it.
  if (StoryId::IsTower(story)) {
    if (player.towerQuestStamina() < usePoint_) {
      return tell(Words("story_detail", 20, Words("ticketselect_useitem_name", 4)));
    }
  } else if (player.stamina() < usePoint_) {
    const engine::Callback<void(bool)> heal(this, [this](bool isYes) {
      if (isYes) PostEvent("ToStaminaHeal");
    });
    PageManager::instance()->OpenSystemYesNo(Words("staminaheal_confirm", 3), heal, Words("staminaheal_confirm", 1),
                                             Words("staminaheal_confirm", 2));
    // False even if the player agrees to refill: the dialog is still open at this point, and the
    // quest has to be started again afterwards.
    return false;
  }
  // Growth stories are counted per book, so the stories of one book share their remaining plays.
  if (type == StoryType::Grow && StoryManager::GetStoryGrowRemainPlayCount(StoryId::BookId(story)) < 1) {
    return tell(Words("story_detail_caution", 3));
  }
  return true;
}

// While only its pages are open, it can't be played any more.
bool DeckQuestTop::IsEventOpen() {
  const int32_t story = StoryManager::instance()->selectStoryId();
  if (!StoryId::IsEvent(story)) return true;
  const auto [main, publish] = QuestUtility::CheckContentSchedule(ContentType::EventQuest, StoryId::LargeId(story));
  // The publishing period is tested first; if it is over, the main period isn't tested and its
  // "[BACK]" callback isn't used.
  return QuestUtility::IsAvailablePublishSchedule(publish, {}, true) &&
         QuestUtility::IsAvailableMainSchedule(main, {}, true, true, {this, [this] { PostEvent("[BACK]"); }});
}

// A boss that can be skipped is skipped with the best bonus so far: a lower one is hardly meant.
bool DeckQuestTop::IsBonusTooLow() const {
  const auto& detail = StoryManager::instance()->storyDetailData;
  const CharacterBonusManager& bonuses = *CharacterBonusManager::instance();
  if (workerType != WorkerType::EventBoss || !bonuses.IsBonus() || !detail || detail->is_skip == 0) return false;
  // No earlier result counts as 0, so a first attempt raises no question.
  const int32_t best = detail->event_boss_detail.empty() ? 0 : detail->event_boss_detail[0].past_max_chr_bonus;
  constexpr int32_t perCent = 10; // of values per mille
  // Both sides are cut to whole per cent before they are compared. With a best of 129, a deck
  // bonus of 125 gives 12 < 12 and passes, while 119 gives 11 < 12 and asks.
  return bonuses.GetDeckBonus(EventRewardBonusType::EventBossEventPointPer) / perCent < best / perCent;
}

engine::Task<> DeckQuestTop::StartStory() {
  StoryManager& stories = *StoryManager::instance();
  const engine::Hold stays = GameManager::KeepFromHome();
  engine::Hold busy = HoldBusy();
  // Cleared before each start, so that a skip from an earlier quest doesn't carry over.
  stories.isSkip = false;
  const StoryPlay::Start start{
      .storyId = stories.selectStoryId(), .deckId = DeckManager::instance()->selectDeckID(), .refusal = 1};
  // A refused start ends here, before any scene or battle.
  if (!co_await StoryPlay::Begin(*this, start)) co_return;
  // An id of 0 means that no scene is played before the battle.
  if (const int32_t script = stories.PlayScriptId()) {
    const engine::Answer<bool> told;
    AdventureTop::PlayAdventure(script, {}, {this, told.Taker()});
    busy.GiveBack(); // whoever reads isn't kept waiting
    co_await told;
    // Taken again as soon as the scene is over, so the player can't use the deck page in the
    // moment before the battle.
    busy = HoldBusy();
    UIManager::instance()->FadeOut(false); // the battle comes next, not the team again
  }
  StartBattle();
}

void DeckQuestTop::StartBattle() {
  PlaySortieVoice();
  EnterBattle();
}

void DeckQuestTop::EnterBattle() {
  StoryBattles::Enter(*this, workerType, StoryManager::instance()->storyId,
                      {this, [] {
                         StoryManager::instance()->ClearPlayStory();
                         // Undoes the fade that StartStory leaves behind after a scene. The test
                         // is needed because the other paths come here without one.
                         if (UIManager::instance()->isFadeOut()) UIManager::instance()->FadeIn();
                       }});
}

void DeckQuestTop::PlaySortieVoice() const {
  SoundManagerEx& sounds = *SoundManagerEx::instance();
  const SoundSettings& settings = SoundSettings::Current();
  if (!IsCoop()) { // those who wait for others keep their music
    sounds.ChangeBGM(0);
    sounds.PlayShotBGM(settings.SE.quest_start);
  }
  sounds.PlayVoiceCharaProfile(settings.charaVoiceId.systemQuestStart);
}
