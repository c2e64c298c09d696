/*
 * Works through what the server still holds open for the player, in a fixed order: a running
 * battle, the end of a finished one, then a story or, without one, an event, and at last the way
 * home or into the prologue. StartComebackInGame enters this chain at its top, OnComebackOutGame
 * behind the running battle. Steps with nothing to do pass on at once, the others send a request
 * whose answer leads on. The player's record is read anew where it is needed. Callbacks made with
 * After keep the page busy until they run.
 */
#include "pages/start/TitleComeback.h"

#include "battle/net/MatchingManager.h"
#include "battle/net/StoryBattles.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "data/player/ServerConstants.h"
#include "data/tables/StoryId.h"
#include "data/tables/TextTables.h"
#include "game/arena/CompetitionManager.h"
#include "game/arena/LimitedPvpManager.h"
#include "game/decks/DeckManager.h"
#include "game/events/RaidManager.h"
#include "game/guild/GuildBattleManager.h"
#include "game/quests/CoopManager.h"
#include "game/recapture/RecaptureBattleManager.h"
#include "game/session/GameManager.h"
#include "game/story/StoryManager.h"
#include "game/tutorials/TutorialManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/Rooms.h"
#include "records/player/Battles.h"
#include "records/player/ServerConst.h"
#include "records/player/Story.h"
#include "ui/navigation/Page.h"
#include "ui/navigation/PageManager.h"

namespace {

std::shared_ptr<proto::UserBattleInfo> BattleRecord() {
  return DiffResultDataManagerGen::Current().user_battle();
}

// False when the player has begun no story, or has ended it.
bool TryGetStory(int32_t& id, PlayStoryState& state) {
  // The order matters: the call on the left fills state, and the right side reads it only if a
  // story was found.
  const auto& player = DiffResultDataManagerGen::Current();
  return UserPlayBattleContentInfoListEx::TryGetStoryIdUserPlayStoryState(player.user_play_battle_content(), id,
                                                                          state) &&
         state != PlayStoryState::None;
}

void SetCompetitionKind(WorkerType type) {
  // Other kinds leave the manager as it is, so callers can pass whatever type the battle has.
  if (!CompetitionManager::isValid()) return;
  if (type == WorkerType::EventCompetition) {
    CompetitionManager::instance()->SetCheckContentType(ContentType::EventCompetition);
  } else if (type == WorkerType::TrainingCompetition) {
    CompetitionManager::instance()->SetCheckContentType(ContentType::TrainingCompetition);
  }
}

} // namespace

// The page may be gone when an answer comes: everything is bound to it.

TitleComeback::Busy TitleComeback::HoldBusy() {
  // Shared, because a std::function copies what it holds: the copies of one callback then own the
  // same hold, and the page isn't kept busy by a forgotten copy once one of them has run.
  return std::make_shared<engine::Hold>(title_.HoldBusy());
}

TitleComeback::Done TitleComeback::After(Busy busy, std::function<void()> then) {
  // The hold goes back before then() runs, since then() may start the next request with a hold of
  // its own.
  return {this, [busy = std::move(busy), then = std::move(then)] {
            busy->GiveBack();
            then();
          }};
}

engine::Callback<void(int64_t, const std::string&)> TitleComeback::WarnThenGoOn() {
  return title_.ShowRefusal({this, &TitleComeback::GoOn});
}

int32_t TitleComeback::comebackInGameCount() {
  return PlayerPrefsWrapper::GetInt(CountKey);
}

void TitleComeback::SetComebackInGameCount(int32_t count) {
  PlayerPrefsWrapper::SetInt(CountKey, count);
  PlayerPrefsWrapper::Save(); // the battle may end the client
}

void TitleComeback::GoOn() {
  // goHome_ is the title's GoHome, handed over when the title page was built.
  if (!TutorialManager::isPrologue()) return goHome_();
  PageManager::instance()->mainContext->Change("Opening");
}

TitleComeback::Done TitleComeback::ThenGoOn() {
  return After(HoldBusy(), [this] { GoOn(); });
}

// A battle that goes on

void TitleComeback::StartComebackInGame() {
  // Without the server's constants the limit is 0, and the player is asked the very first time.
  const auto* constants = ServerConstants();
  const int32_t count = comebackInGameCount(), limit = constants ? constants->actionsv_comeback_battle_count : 0;
  // With a limit of 3, the starts that find 0, 1 and 2 go straight in and store 1, 2 and 3; the
  // next finds 3 and asks. A yes to the question doesn't raise the count, so the question comes
  // each time until the count is set back to 0.
  if (count >= limit) return ConfirmComebackInGame();
  SetComebackInGameCount(count + 1);
  RequestComebackInGame();
}

void TitleComeback::RequestComebackInGame() {
  const auto receive = [this, busy = HoldBusy()](std::shared_ptr<proto::ComebackBattleReceiveData> reply) {
    busy->GiveBack();
    // An empty list means that there is no room to go back to. Of several rooms only the first is
    // used.
    reply->comeback_res.empty() ? OnComebackOutGame() : OnComebackInGame(reply->comeback_res.front());
  };
  // On a refusal receive never runs; its hold ends when the last copy of the lambda is gone.
  SocialsvProtoGen::Send(proto::ComebackBattleSendData(), {this, receive}, WarnThenGoOn());
}

void TitleComeback::ConfirmComebackInGame() {
  std::vector<std::string> lines;
  for (int32_t id = 1; id <= 3; id++) {
    lines.push_back(Words("ingame_comeback_confirm", id));
  }
  // The battle is lost only to who says so: the device's back key is no answer.
  const auto answer = [this](PageEvent& ev) {
    if (ev.name == "[YES]") return RequestComebackInGame();
    if (ev.name != "[NO]") return ConfirmComebackInGame();
    const Done refused = After(HoldBusy(), [this] { OnComebackOutGame(); });
    // The chain goes on only once the server has answered the cancel. On a refusal
    // OnComebackOutGame isn't reached, and the count stays as it is.
    SocialsvProtoGen::Send(proto::CancelComebackBattleSendData(),
                           {this, [refused](std::shared_ptr<proto::CancelComebackBattleReceiveData>) { refused(); }},
                           WarnThenGoOn());
  };
  PageManager::instance()->OpenSystemPage("SystemYesNo", {this, answer}, {.strings = lines});
}

void TitleComeback::OnComebackInGame(const proto::RoomSvForkResponse& room_sv) {
  const auto battle = BattleRecord();
  // Without a record the kind of battle is unknown, and so is the way back into it.
  if (!battle || !MatchingManager::isValid()) return goHome_();
  StoryManager& stories = *StoryManager::instance();
  stories.isSkip = PlayerPrefsWrapper::GetInt("IsSkipStory") > 0;

  WorkerType kind = battle->worker_type;
  switch (kind) {
    case WorkerType::Story:
    case WorkerType::EventBoss: {
      int32_t id = 0;
      PlayStoryState state{};
      // None comes first, so that a story that can't be found ends at the check behind the switch,
      // which goes home. Otherwise the story's id gives the kind, in place of the one in the
      // record.
      kind = WorkerType::None;
      if (!TryGetStory(id, state)) break;
      if (stories.GetStory(id, state)) kind = StoryId::GetWorkerType(id);
      break;
    }
    case WorkerType::Coop:
    case WorkerType::EventFloodCoop:
      CoopManager::instance()->SetComebackInfo(*battle, room_sv.number);
      break;
    case WorkerType::EventCompetition:
    case WorkerType::TrainingCompetition:
      SetCompetitionKind(kind);
      break;
    case WorkerType::RecaptureBattle: // until it is over, the player can't fight anywhere else
      break;
    case WorkerType::EventGuildBattleRaid:
      if (GuildBattleManager::isValid()) GuildBattles().FindEventTopInfoFromBattleInfo();
      break;
    case WorkerType::EventLimitedPvp:
      if (LimitedPvpManager::isValid()) LimitedPvp().SetComebackInfo(battle->battle_contentid);
      break;
    default:
      kind = WorkerType::None; // those are not taken up
  }
  if (kind == WorkerType::None) return goHome_();

  MatchingManager& matching = *MatchingManager::instance();
  // On only for a room that came with a token. The lambda end turns it off again whether the room
  // is joined or not, so it doesn't reach into a later battle.
  matching.isAutoReconnect = !room_sv.comeback_token.empty();
  const auto end = [] { MatchingManager::instance()->isAutoReconnect = false; };
  // Both outcomes share this one hold: whichever comes frees the page.
  const Busy busy = HoldBusy();
  const Done success = After(busy, [end] {
    end();
    PageManager::instance()->IncBeforeChangeBlockerCount(); // the battle takes over
  });
  matching.ComebackRoom(kind, room_sv, {this, [success](const proto::RoomSvForkResponse&) { success(); }},
                        After(busy, end));
}

// What else is open

void TitleComeback::OnComebackOutGame() {
  // No battle is taken up here, so the row of unasked starts is over and the next battle counts
  // from 0.
  SetComebackInGameCount(0);
  EndBattle({this, &TitleComeback::ComebackContent});
}

void TitleComeback::EndBattle(const Done& then) {
  const auto battle = BattleRecord();
  // Stands before the checks, so the competition manager learns the kind even when there is no
  // battle to finish.
  if (battle) SetCompetitionKind(battle->worker_type);
  // Only a battle in WaitBattleEnd has to be finished with the server; in other states the chain
  // goes on at once.
  if (!battle || battle->play_state != BattleState::WaitBattleEnd || !MatchingManager::isValid()) return then();
  const Done finish = After(HoldBusy(), [then] { then(); });
  MatchingManager::instance()->RoomFinish({this, [finish](MatchingManager::Finished) { finish(); }}, WarnThenGoOn());
}

void TitleComeback::ComebackContent() {
  int32_t story = 0;
  PlayStoryState state{};
  // A story goes before the events: when there is one, ComebackEvent isn't asked at all, and the
  // way leads straight to GoOn.
  if (TryGetStory(story, state)) return ComebackStory(story, state, {this, &TitleComeback::GoOn});
  if (!ComebackEvent()) GoOn();
}

void TitleComeback::ComebackStory(int32_t story_id, PlayStoryState state, const Done& then) {
  StoryManager& stories = *StoryManager::instance();
  if (!stories.GetStory(story_id, state)) return then();
  const Done end = After(HoldBusy(), [then] { then(); });
  // A story that only waits for its reward is ended; one in another state is cancelled, and the
  // chain goes on whatever the cancel reports.
  if (state == PlayStoryState::WaitReceiveOnceReward) return stories.EndStory(end);
  stories.CancelStory({this, [end](bool) { end(); }});
}

void TitleComeback::ComebackCompetition(int32_t id) {
  CompetitionManager& competitions = *CompetitionManager::instance();
  const WorkerType kind = CompetitionManager::GetWorkerTypeByCompetitionid(id);
  SetCompetitionKind(kind);
  competitions.selectCompetitionid = id;
  // Start means begun but never entered, so the battle is entered now. ComebackEvent lets only
  // Start and BattleEnd through, so what is left below is a battle whose end must be sent.
  if (UserPlayBattleContentInfoListEx::GetState(BattleType::Competition) == PlayBattleContentState::Start) {
    return EnterBattle(kind, DeckType::Common);
  }
  // Takes a reply of whatever type and ignores it, so one handler fits both requests.
  const auto ended = [goOn = ThenGoOn()](const auto&) { goOn(); };
  kind == WorkerType::TrainingCompetition ? competitions.SendEndBattleTrainingCompeition({this, ended}, WarnThenGoOn())
                                          : competitions.SendEndBattleEventCompeition({this, ended}, WarnThenGoOn());
}

// A battle that the player has begun, but never entered, with the deck that they had chosen for it. Whom the server
// lets into none now, goes home: the title would only lead there again.
void TitleComeback::EnterBattle(WorkerType kind, DeckType deck) {
  DeckManager::instance()->InitDeck(deck);
  StoryBattles::Enter(title_, kind, 0, {this, &TitleComeback::GoOn}, WarnThenGoOn());
}

void TitleComeback::ComebackLimitedPvp(int32_t event_topid) {
  LimitedPvp().SetComebackInfo(event_topid);
  if (UserPlayBattleContentInfoListEx::GetState(BattleType::LimitedPvp) == PlayBattleContentState::Start) {
    return EnterBattle(WorkerType::EventLimitedPvp, DeckType::Common);
  }
  LimitedPvp().EndEventLimitedPvpBattle(ThenGoOn(), WarnThenGoOn());
}

// False when no event has anything open.
bool TitleComeback::ComebackEvent() {
  // The managers are asked in this order: raid, guild battle, recapture, competition, limited pvp.
  // The first with something open takes the way, and those after it aren't asked. In "return
  // call(), true" the call runs first, then true tells that GoOn isn't needed.
  if (RaidManager::isValid()) {
    RaidManager& raids = *RaidManager::instance();
    if (raids.isBattleBefore()) {
      raids.ChooseComebackDeck();
      return StoryBattles::Enter(title_, WorkerType::EventRaid, 0, {this, &TitleComeback::GoOn}, WarnThenGoOn()), true;
    }
    // An ended raid that belongs to no event falls through to the managers below.
    if (raids.isBattleEnd() && raids.isEvent()) {
      const Done show = After(HoldBusy(), [] { PageManager::instance()->mainContext->Change("RaidResult"); });
      return raids.EndBattleEventRaid(show, WarnThenGoOn()), true;
    }
  }
  if (GuildBattleManager::isValid()) {
    GuildBattleManager& guild = *GuildBattleManager::instance();
    if (guild.isBattleBefore()) {
      guild.FindEventTopInfoFromBattleInfo();
      return EnterBattle(WorkerType::EventGuildBattleRaid, DeckType::EventGuildBattleRaid), true;
    }
    // A battle that still counts as running is ended here too: the way back into a running one is
    // StartComebackInGame.
    if (guild.isBattle() || guild.isBattleEnd()) {
      return guild.SendEndBattleEventGuildBattle(ThenGoOn(), WarnThenGoOn(), 1), true;
    }
  }
  if (RecaptureBattleManager::isValid()) {
    RecaptureBattleManager& recapture = *RecaptureBattleManager::instance();
    if (recapture.isBattleBefore()) {
      recapture.UpdateCache();
      return EnterBattle(WorkerType::RecaptureBattle, RecaptureBattleManager::deckType), true;
    }
    if (recapture.isBattle() || recapture.isBattleEnd()) {
      return recapture.SendEndEventRecaptureBattle(ThenGoOn(), WarnThenGoOn(), 1), true;
    }
  }
  // These managers take no other states up.
  const auto isOpen = [](BattleType type, int32_t& id) {
    PlayBattleContentState state{};
    const auto& player = DiffResultDataManagerGen::Current();
    return UserPlayBattleContentInfoListEx::TryGetContentIdAndState(player.user_play_battle_content(), type, id,
                                                                    state) &&
           (state == PlayBattleContentState::Start || state == PlayBattleContentState::BattleEnd);
  };
  // Filled by isOpen, so it means something only after isOpen has returned true.
  int32_t id = 0;
  if (CompetitionManager::isValid() && isOpen(BattleType::Competition, id)) return ComebackCompetition(id), true;
  if (!LimitedPvpManager::isValid() || !isOpen(BattleType::LimitedPvp, id)) return false;
  if (LimitedPvpManager::IsOpenBackGround()) return false; // the event's pages show how that ends
  return ComebackLimitedPvp(id), true;
}
