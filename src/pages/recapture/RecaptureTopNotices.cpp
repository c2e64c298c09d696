/*
 * Asks the server how the recapture battle stands and then plays what has become new. Refresh
 * sends its requests one after the other, gathers the news in news_ and redraws the page. Notice
 * goes through news_ afterwards, clears each flag and waits for its piece to end, so it has to run
 * after a Refresh that succeeded. Callbacks from requests and dialogs become Answers that the
 * tasks wait for, which keeps the whole sequence in plain order.
 */
#include <utility>

#include "core/objects/TemplateLinker.h"
#include "data/tables/TextTables.h"
#include "engine/tasks/Answer.h"
#include "game/decks/DeckManager.h"
#include "game/events/CharacterBonusManager.h"
#include "game/recapture/RecaptureBattleManager.h"
#include "game/rewards/RewardManager.h"
#include "game/session/GameManager.h"
#include "game/tutorials/TutorialManager.h"
#include "pages/recapture/RecaptureBattleBossAppearance.h"
#include "pages/recapture/RecaptureBattleDone.h"
#include "pages/recapture/RecaptureBattleTop.h"
#include "records/SvErr.h"
#include "records/methods/RecaptureBattle.h"
#include "records/player/Events.h"
#include "shared/dialogs/DungeonStageClear.h"
#include "shared/dialogs/EventScreens.h"
#include "shared/menus/MenuBars.h"
#include "sound/SoundManagerEx.h"
#include "sound/SoundSettings.h"
#include "ui/Widgets.h"
#include "ui/images/RawImageEx.h"
#include "ui/movies/PageFilm.h"
#include "ui/navigation/PageManager.h"

// What the server tells of the recapture battle, and how the player hears what is new.

using engine::Answer;

// Makes one awaited reply out of two callbacks. On failure isGiven keeps its default and code and
// text tell why, so callers only have to test isGiven.
engine::Task<RecaptureBattleTop::Reply> RecaptureBattleTop::Ask(Sending send) {
  const Answer<Reply> reply;
  (Recapture().*send)(
      {this, [take = reply.Taker()] { take({.isGiven = true}); }},
      {this, [take = reply.Taker()](int64_t code, const std::string& text) { take({.code = code, .text = text}); }});
  co_return co_await reply;
}

// False when there is nothing to show: the player is being told, and led home.
engine::Task<bool> RecaptureBattleTop::Refresh(bool is_pretreat) {
  // Both holds last until the task ends, whichever way it returns.
  const engine::Hold stays = GameManager::KeepFromHome(), busy = HoldBusy();
  Reply reply = co_await Ask(&RecaptureBattleManager::SendGetEventRecaptureBattleTop);
  // An answer that brings no top data is turned into a failure with a text of its own, so the code
  // below can rely on topData.
  if (reply.isGiven && !Recapture().topData) reply = {.text = Words("event_deadline_caution", 3)};
  if (reply.isGiven) reply = co_await Ask(&RecaptureBattleManager::SendGetEventRecaptureBattleRanking);
  // The log is only asked for while the battle is open; the ranking is asked for either way.
  if (reply.isGiven && Recapture().isOpen()) {
    reply = co_await Ask(&RecaptureBattleManager::SendGetEventRecaptureBattleLogAll);
    // The end of the schedule is the one failure of the log that still counts and leads to Fail.
    // Any other is shown as a warning, or passed over in silence during is_pretreat.
    const bool isOnlyLog = !reply.isGiven && SvErr(reply.code) != SvErr::EventScheduleEndWarn;
    if (isOnlyLog) { // the map is there without it
      if (!is_pretreat) CommonWarningCallback(reply.code, reply.text);
      reply.isGiven = true;
    } else if (reply.isGiven && !is_pretreat) {
      ShowBelt("recapture_battle", 4);
    }
  }
  if (!reply.isGiven) {
    Fail(reply, is_pretreat);
    co_return false;
  }
  DeckManager::instance()->InitDeck(RecaptureBattleManager::deckType);
  DeckManager::instance()->InitEditDeck(DeckManager::DeckSaveIDType::None, true); // whose cards a place counts
  if (CharacterBonusManager::isValid()) {
    CharacterBonusManager::instance()->UpdateBonus(Recapture().recaptureBattleCache->event_topid);
  }
  RecaptureBattleManager& recapture = Recapture();
  // The whole set is replaced, so news left from an earlier refresh doesn't linger, and a flag
  // that isn't named here falls back to its default. The flags are read before endData is dropped
  // below.
  news_ = {.isRecapture = recapture.isRecapture(),
           .isReward = recapture.isReward(),
           .isRewardBonus = recapture.isRewardBonus(),
           .isRateRankUp = recapture.isRateRankUp(),
           .isDrinkRankUp = recapture.isRateRankUp(),
           .isDifficultyNotice = recapture.isOpenDifficultyNotice(),
           .isOpenLastBoss = recapture.isOpenLastBoss(),
           .isReceiveStamina = recapture.isRecvStamina,
           .isResetDeckUsed = recapture.isOpen() && recapture.isResetDeckUsed()};
  recapture.endData = nullptr; // that battle is news once
  UpdateDisplay();
  co_return true;
}

// A page that fails while it opens never shows.
void RecaptureBattleTop::Fail(const Reply& reply, bool is_pretreat) {
  // From here on OnFrame returns at once, and the map no longer follows the player's fingers.
  isError_ = true;
  for (size_t i = 0; is_pretreat && i < Object().ChildCount(); i++) Object().Child(i).SetActive(false);
  EventScreens::Leave(*this, reply.code, reply.text);
}

bool RecaptureBattleTop::IsNewHere() const {
  const auto& event = Recapture().recaptureBattleCache;
  // Without event data, or once the battle is closed, nobody counts as new and the tutorial is
  // left out.
  return event && Recapture().isOpen() && !TutorialManager::IsPlayedEventTopIDSubTutorial(event->event_topid);
}

// When the page has opened: the event is explained to who is new here.
engine::Task<> RecaptureBattleTop::Begin() {
  // The film comes before the tutorial and the tutorial before the news; each is waited for, so
  // they never overlap.
  if (cover_) co_await ShowFilm();
  if (IsNewHere()) {
    const auto event = Recapture().recaptureBattleCache;
    const Answer<bool> explained;
    TutorialManager::instance()->PlayEventTopTutorial(*event, false, {}, {this, explained.Taker()}, {});
    co_await explained;
  }
  co_await Notice();
}

engine::Task<> RecaptureBattleTop::ShowFilm() {
  // The bars come back when this method ends, after the film and the change of music.
  const engine::Hold barsHidden = HideMenuBars();
  const auto changeMusic = [](int32_t id) {
    if (SoundManagerEx::isValid()) SoundManagerEx::instance()->ChangeBGM(id, 1, 1);
  };
  changeMusic(-1);
  co_await PageFilm::Play(img_Movie, movieName, std::move(cover_));
  changeMusic(SoundSettings::Current().BGM.recaptureBattle);
}

engine::Task<> RecaptureBattleTop::RefreshAgain() {
  // After a failed refresh Fail has already taken over, so no news is played.
  if (co_await Refresh(false)) co_await Notice();
}

// One after the other, in this order. What nobody has told stays for the next time.
engine::Task<> RecaptureBattleTop::Notice() {
  struct Piece {
    bool News::*isNew;
    engine::Task<> (RecaptureBattleTop::*show)();
  };
  // The order of the rows is the order of telling. It also lets a piece call off a later one by
  // clearing its flag, as ShowResetDecks does.
  static constexpr Piece pieces[] = {{&News::isRecapture, &RecaptureBattleTop::ShowRecapture},
                                     {&News::isReward, &RecaptureBattleTop::ShowReward},
                                     {&News::isRewardBonus, &RecaptureBattleTop::ShowRewardBonus},
                                     {&News::isRateRankUp, &RecaptureBattleTop::ShowRateRank},
                                     {&News::isDrinkRankUp, &RecaptureBattleTop::ShowDrinkRank},
                                     {&News::isDifficultyNotice, &RecaptureBattleTop::ShowDifficulty},
                                     {&News::isOpenLastBoss, &RecaptureBattleTop::ShowLastBoss},
                                     {&News::isReceiveStamina, &RecaptureBattleTop::ShowStamina},
                                     {&News::isResetDeckUsed, &RecaptureBattleTop::ShowResetDecks},
                                     {&News::isAllDeckUsed, &RecaptureBattleTop::ShowAllDecksUsed}};
  engine::Hold stays = GameManager::KeepFromHome();
  const Answer<bool> isRead;
  // Rewards that the manager still holds come before the pieces, whatever news_ says.
  RewardManager::instance()->ShowReward(Words("arena_result", 2), {this, isRead.Closer()});
  co_await isRead;
  for (const Piece& piece : pieces) {
    // The flag is cleared before its piece plays, so a second run of Notice doesn't tell it again.
    if (std::exchange(news_.*piece.isNew, false)) co_await (this->*piece.show)();
  }
  stays.GiveBack();
}

engine::Task<> RecaptureBattleTop::ShowRecapture() {
  const engine::SceneObject* original = GetTemplate("RecaptureBattleDone");
  // Without the template the piece is skipped, and Notice goes on to the next.
  if (!original) co_return;
  const engine::Hold busy = HoldBusy();
  const engine::Ref<engine::SceneObject> copy = &engine::SceneObject::Clone(*original, &Object());
  copy->SetActive(true);
  if (auto* done = copy->Get<RecaptureBattleDone>()) co_await done->Play();
  // The copy may have gone while its motion was awaited, so the reference is tested again.
  if (copy) engine::Destroy(copy.Get());
}

engine::Task<> RecaptureBattleTop::ShowReward() {
  if (auto* box = ShowLinked<DungeonStageClear>(lnk_StageClear)) {
    // The hold ends with this block, before the reward is opened. Where there is no box, the
    // reward opens at once.
    const engine::Hold busy = HoldBusy();
    const Answer<bool> isOpened;
    box->Play(Rarity::N, {this, isOpened.Closer()});
    co_await isOpened;
    Hide(engine::Ref<engine::Component>(box));
  }
  RecaptureBattleManager::OpenReward();
  co_await EventScreens::AboveClosed(*this);
}

engine::Task<> RecaptureBattleTop::ShowRewardBonus() {
  RecaptureBattleManager::OpenRewardBonus();
  co_await EventScreens::AboveClosed(*this);
}

engine::Task<> RecaptureBattleTop::ShowRateRank() {
  Recapture().OpenRateNotice();
  co_await EventScreens::AboveClosed(*this);
}

engine::Task<> RecaptureBattleTop::ShowDrinkRank() {
  RecaptureBattleManager::OpenDrinkNotice();
  co_await EventScreens::AboveClosed(*this);
}

// Each notice takes its place off the list.
engine::Task<> RecaptureBattleTop::ShowDifficulty() {
  // The count is taken once, because the list shrinks with each notice. With three places, an
  // index counted up against the current size would stop after two.
  for (size_t left = Recapture().difficultyNoticeLocationList.size(); left > 0; left--) {
    RecaptureBattleManager::OpenDifficultyNotice();
    co_await EventScreens::AboveClosed(*this);
  }
}

engine::Task<> RecaptureBattleTop::ShowLastBoss() {
  const auto place = Recapture().GetLastBoss();
  if (!place) co_return;
  // The choice has to be made first, as Focus finds the marker by this number.
  Recapture().selectStageNo = place->location_base.number;
  // This only starts the movement; OnFrame carries it on while the cut-in plays.
  Focus(false);
  if (mode_ == MODE::STAGE_INFO) UpdateUI(); // its panel leads to the chosen place
  if (lastBossCutin) co_await lastBossCutin->Play(place);
}

engine::Task<> RecaptureBattleTop::ShowStamina() {
  // Refresh reads this flag from the manager, so it is cleared there too, or the next refresh
  // would bring the same message again.
  Recapture().isRecvStamina = false;
  const Answer<bool> read;
  PageManager::instance()->OpenSystemMessage(Words("guild_visit_stamina", 2), {this, read.Closer()},
                                             Words("guild_visit_stamina", 1));
  co_await read;
}

engine::Task<> RecaptureBattleTop::ShowResetDecks() {
  // Notice comes to this flag later in its table, so clearing it here leaves out the notice about
  // used teams.
  news_.isAllDeckUsed = false;
  const Answer<bool> read;
  PageManager::instance()->OpenSystemBattleTeamResetNotice(Words("guildbattle_resetcount", 1),
                                                           Words("guildbattle_resetcount", 5), {this, read.Closer()},
                                                           Words("guildbattle_resetcount", 2));
  co_await read;
}

engine::Task<> RecaptureBattleTop::ShowAllDecksUsed() {
  // Nothing is waited for here: the event is posted and the task ends. It is a task only to fit
  // the table in Notice.
  PostEvent("ToTeamNotice");
  co_return;
}
