/*
 * Plays the steps of a tutorial one after the other, and the explanations of pages and events. A
 * new step arrives through OnModifyUserTutorial, waits in DoPlayTutorial until the screen is free,
 * and has its story started by PlayTutorial. OnScriptEnd then goes on to next_, or blocks input
 * until the server leads on. While skipIndex_ is above zero, SkipFlow leaves the steps before it
 * without their stories. Steps and page explanations keep out of each other's way through
 * isPlayTutorial_ and isPlaySubTutorial_.
 */
#include <algorithm>

#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerDataHooks.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "data/player/ServerConstants.h"
#include "data/tables/StoryTables.h"
#include "data/tables/TextTables.h"
#include "engine/tasks/Answer.h"
#include "game/decks/DeckManager.h"
#include "game/rewards/RewardManager.h"
#include "game/story/StoryManager.h"
#include "game/tutorials/TutorialManager.h"
#include "game/tutorials/TutorialScreens.h"
#include "net/NetworkTmpl.h"
#include "net/social/SocialsvClient.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/Account.h"
#include "records/methods/Cards.h"
#include "records/methods/EventGachas.h"
#include "records/player/Events.h"
#include "records/player/ServerConst.h"
#include "records/player/User.h"
#include "settings/OutGameSettings.h"
#include "ui/navigation/PageManager.h"

// How tutorials play.

using engine::Until;
using Kind = TutorialNextProtoType;

namespace {

bool IsClientOnly(const TutorialStep& step) {
  return step.tutorialNextProtoType == Kind::ClOnly || step.tutorialNextProtoType == Kind::ClOnlyOrSkipWithHome;
}

bool IsQuiet() {
  return PageSystemManager::isValid() && PageManager::instance()->isQuiet() && !TutorialScreens::current->IsPlaying();
}

// The story that the last battle belonged to goes on after it.
bool HasStoryOutro() {
  // Without a story in the manager, the player's record of the last story battle tells which one
  // it was.
  int32_t id = StoryManager::isValid() ? StoryManager::instance()->storyId : 0;
  const auto& player = DiffResultDataManagerGen::Current();
  if (id == 0) {
    id = UserPlayBattleContentInfoListEx::GetContentId(player.user_play_battle_content(), BattleType::Story);
  }
  const auto story = StoryContainer::Find(id);
  return story && story->hasScriptOutro;
}

bool IsBeforeHomeOpen() {
  const bool matters = OutGameSettings::Current().safetySettings.isBlockTutorialOtherPage;
  const PageContextBase& context = *PageManager::instance()->mainContext;
  return matters && (context.FindPage("LoginBonus") || context.FindPage("Ads"));
}

// The login's answers come while the title rests: the page to which they lead comes first.
bool IsAtTitle() {
  const PageHierarchy::Data* top = PageManager::instance()->mainContext->hierarchy.last();
  return top && top->name == "TitleTop";
}

} // namespace

void TutorialManager::OnCreated() {
  ComponentSingleton::OnCreated();
  PlayerDataHooks::Enter<TutorialManager>(this);
}

// The flags alone don't suffice: isPlaySubTutorial_ is already set while an explanation waits for
// a quiet screen. IsPlaying alone would also count stories that belong to no tutorial.
bool TutorialManager::isPlayTutorialAdventure() const {
  return (isPlayTutorial_ || isPlaySubTutorial_) && TutorialScreens::current->IsPlaying();
}

Found<TutorialStep> TutorialManager::FindStep(TutorialType type, int32_t index) {
  if (type == TutorialType::None) return nullptr;
  return TutorialFlowContainerEx::Get(TutorialFlowContainer::instance(), type, index);
}

// Steps

void TutorialManager::OnModifyUserTutorial(const std::shared_ptr<proto::UserTutorialInfo>&,
                                           const std::shared_ptr<proto::UserTutorialInfo>& modify) {
  // While DoSkipGoToDownload runs through the prologue, each answer changes the step;
  // isSkipTutorial keeps those steps from playing.
  if (!isSkipTutorial) StartTask(DoPlayTutorial(modify->play_tutorial_type, modify->play_tutorial_idx));
}

// Everything else that the player is to see first has been seen.
bool TutorialManager::IsTimeToPlay() {
  // IsQuiet has to come first: it checks that the page system exists, and IsAtTitle and
  // IsBeforeHomeOpen use PageManager without asking again.
  return IsQuiet() && !IsAtTitle() && !HasStoryOutro() &&
         !(StoryManager::isValid() && StoryManager::instance()->unlockEffectStoryId > 0) &&
         !(RewardManager::isValid() && RewardManager::instance()->hasRewards()) && !IsBeforeHomeOpen();
}

engine::Task<> TutorialManager::DoPlayTutorial(TutorialType type, int32_t index) {
  // An explanation that waits or plays goes first. Its flag is set before its own wait, so the two
  // can't start together.
  co_await Until([this] { return !isPlaySubTutorial_ && IsTimeToPlay(); });
  constexpr int32_t dispatch = 1; // the room's effect that belongs to this tutorial
  // Here a set lock means that the message about the room has been read on this device. It is set
  // only when the message is closed, so a message that was never closed comes again.
  if (type != TutorialType::OfficeWork || PlayerPrefsWrapper::GetIsRoomEffectLock(dispatch)) {
    co_return PlayTutorial(type, index);
  }
  const auto read = [this, type, index] {
    PlayerPrefsWrapper::SetIsRoomEffectLock(dispatch, true);
    PlayTutorial(type, index);
  };
  PageManager::instance()->OpenSystemMessage(Words("room_dispatch", 13), {this, read});
}

void TutorialManager::PlayTutorial(TutorialType type, int32_t index) {
  const PageManager& pages = *PageManager::instance();
  // The arrival of a step is what the input block was waiting for, so the block goes before
  // anything else is decided, even if no step follows.
  StopWaiting();
  auto step = FindStep(type, index);
  const bool isHome = pages.mainContext->FindPage("HomeTop");
  // At home, steps of this kind are passed over until one of another kind comes or the flow ends.
  // If 5 and 6 are such steps, index 5 becomes 7. Steps below skipIndex_ are left to SkipFlow.
  while (step && index >= skipIndex_ && step->tutorialNextProtoType == Kind::ClOnlyOrSkipWithHome && isHome) {
    index = step->next_tutorial_idx;
    step = FindStep(type, index);
  }
  if (!step) {
    isComeback = false;
    return;
  }
  // With skipIndex_ 8, steps 5 to 7 go to SkipFlow each time they arrive here. The first step from
  // 8 on ends the skipping and plays.
  if (index < skipIndex_) return SkipFlow(type, index);
  skipIndex_ = 0;
  // A skit is still open: the step is kept in next_, where PlayNext finds it when a script ends.
  if (pages.skitContext && pages.skitContext->hierarchy.count() > 0) {
    next_ = {type, index};
    return;
  }

  isPlayTutorial_ = true;
  now_ = {type, index};
  next_ = {};
  // How the flow goes on is settled before the script starts, because OnScriptEnd relies on it.
  // After a client-only step the next one is known here. After the others the server must name it,
  // and input will be blocked meanwhile; a change of the user name is not waited for. The last
  // step of a flow sets neither.
  if (FindStep(type, step->next_tutorial_idx)) {
    if (IsClientOnly(*step)) {
      next_ = {type, step->next_tutorial_idx};
    } else if (step->tutorialNextProtoType != Kind::ChangeUserName) {
      waitsForServer_ = true;
      // What the server refuses never leads to the next step: the player must be able to try again.
      refusals_ =
          SocialsvProtoGen::onWarningRecvCall.Connect({this, [this](int64_t, const std::string&) { StopWaiting(); }});
    }
  }
  TutorialScreens::current->PlayTutorialAdventure(step->script, {}, {this, &TutorialManager::OnScriptEnd});
}

// Flag, block and connection end together. A block left behind would keep the player from doing
// anything, and a connection left behind would react to refusals that have nothing to do with the
// step.
void TutorialManager::StopWaiting() {
  waitsForServer_ = false;
  inputBlock_.GiveBack();
  refusals_.Disconnect();
}

// Whether the story succeeded doesn't matter: the flow goes on either way.
void TutorialManager::OnScriptEnd(bool) {
  isPlayTutorial_ = false;
  // Skip was called during the story. A client-only step has its successor in next_, and
  // PlayTutorial sees there that it is to be skipped; for the others SkipFlow makes the request,
  // and needs now_ for it.
  if (skipIndex_ > 0) {
    StopWaiting();
    if (!PlayNext()) SkipFlow(now_.type, now_.index);
    return;
  }
  now_ = {};
  // Only when nothing follows here and the server is awaited. StopWaiting gives the block back, at
  // the next step or at a refusal.
  if (!PlayNext() && waitsForServer_) inputBlock_ = PageManager::instance()->HoldBlocker();
}

bool TutorialManager::PlayNext() {
  if (!next_) return false;
  // next_ stays set for now; PlayTutorial clears it when it starts the story.
  StartTask(DoPlayTutorial(next_.type, next_.index));
  return true;
}

// Only the server leads on: what it refuses is told and, once that is read, asked for again.
template <class Request>
void TutorialManager::LeaveStep(const Done& on_end) {
  // The message's callback sends the same request again, so on_end runs only after an accepted
  // one, however many refusals come before.
  const Done again(this, [this, on_end] { LeaveStep<Request>(on_end); });
  const auto refused = [again](int64_t, const std::string& text) {
    PageManager::instance()->OpenSystemMessage(text, again);
  };
  SocialsvProtoGen::Send(Request(), {this, [on_end](std::shared_ptr<typename Request::Reply>) { on_end(); }},
                         {this, refused});
}

void TutorialManager::NextTutorial() {
  LeaveStep<proto::NextTutorialSendData>({});
}

// Skipping: each step is left in its own way, without its story.

void TutorialManager::Skip() {
  // Only notes how far to skip; OnScriptEnd acts on it when the story ends. When no step plays,
  // now_ finds none and nothing changes. With skip_next_tutorial_idx 8 at step 5, the next story
  // is that of step 8 or a later one.
  if (const auto step = FindStep(now_.type, now_.index)) skipIndex_ = step->skip_next_tutorial_idx;
}

void TutorialManager::SkipFlow(TutorialType type, int32_t index) {
  const auto step = FindStep(type, index);
  if (!step) return;
  // PlayTutorial and this method call each other along client-only steps until skipIndex_ is
  // reached, the flow ends or a step needs the server.
  if (IsClientOnly(*step)) return PlayTutorial(type, step->next_tutorial_idx);
  if (step->tutorialNextProtoType == Kind::NextTutorial) NextTutorial();
  if (step->tutorialNextProtoType == Kind::UpdateDeck) UpdateDeck();
}

void TutorialManager::SkipGoToDownloadTutorial() {
  if (TutorialFlowContainer::instance()) StartTask(DoSkipGoToDownload());
}

engine::Task<> TutorialManager::DoSkipGoToDownload() {
  const int32_t end = OutGameSettings::Current().tutorial.indexSkipTutorial;
  const engine::ScopedValue skipping(isSkipTutorial, true);
  for (int32_t index = now_.index; index < end; index++) {
    // The flag must fall before the last request is sent, because its answer brings the step that
    // is to play. From index 3 with end 7, the answers to 3, 4 and 5 stay silent and the one to 6
    // plays.
    if (index == end - 1) isSkipTutorial = false; // from here on the steps play again
    const auto step = FindStep(TutorialType::Prologue, index);
    if (!step) co_return;
    // The server takes no part in these steps, so there is nothing to send. A step that needs more
    // than NextTutorial ends the skipping in the next line.
    if (step->tutorialNextProtoType == Kind::ClOnly) continue;
    if (step->tutorialNextProtoType != Kind::NextTutorial) co_return;

    const engine::Answer<bool> isOver;
    LeaveStep<proto::NextTutorialSendData>({this, isOver.Closer()});
    // One request at a time: the next is sent only when this one has been accepted, since
    // LeaveStep repeats it after a refusal.
    co_await isOver;
  }
}

// The deck that the skipped step would have led to: the cards that every player begins with.
void TutorialManager::UpdateDeck() {
  const auto& player = DiffResultDataManagerGen::Current();
  const auto* constants = ServerConstants();
  if (!constants || player.user_deck().Count() == 0) return;
  // Turns a card's id into the unique id of the first such card that the player owns; 0 means
  // none, and is also what an empty slot holds.
  const auto battleCard = [&player](int32_t cardid) -> int64_t {
    const auto& cards = player.user_battle_card();
    const auto card = std::ranges::find_if(cards, [cardid](const auto& card) { return card->battle_cardid == cardid; });
    return card != cards.end() ? (*card)->battle_card_uniqid : 0;
  };
  const auto assistCard = [&player](int32_t cardid) -> int64_t {
    const auto& cards = player.user_assist_card();
    const auto card = std::ranges::find_if(cards, [cardid](const auto& card) { return card->assist_cardid == cardid; });
    return card != cards.end() ? (*card)->assist_card_uniqid : 0;
  };
  const int64_t first = battleCard(constants->create_user_have_battle_cardid1);
  const int64_t assist = assistCard(constants->create_user_have_assist_cardid1);
  // The deck needs its first battle card and the assist card. The second battle card may be
  // missing: its slot then gets 0.
  if (first == 0 || assist == 0) return;

  if (DeckManager::isValid()) DeckManager::instance()->ResetEditFlag();
  cache::CardDeckCache cards{.slots = std::vector<cache::CardDeckSlot>(4)};
  cards.slots[0].battle_card_uniqid = first;
  cards.slots[0].assist_card_uniqids = {assist, 0};
  cards.slots[1].battle_card_uniqid = battleCard(constants->create_user_have_battle_cardid2);
  // The player's first deck lends its type, id and name; only the cards are replaced.
  const proto::UserDeckInfo& model = *player.user_deck()[0];
  proto::UserDeckInfo deck{.deck_type = model.deck_type, .deckid = model.deckid, .name = model.name};
  deck.decks = {std::move(cards)};
  constexpr int16_t firstDeck = 101;
  SocialsvProtoGen::Send(proto::UpdateDeckSendData{
      .deck_type = DeckType::Common, .select_deckid = firstDeck, .user_deck_info_list = {deck}});
}

// The download

void TutorialManager::DownloadTutorial(const Done& on_end) {
  // Cleared before the download begins, so it stays cleared even if the download fails.
  PlayerPrefsWrapper::SetIsFirstTutorial(false);
  // on_end runs first and in both cases, also when the download failed. EndDownload goes back to
  // the loader as a task.
  TutorialScreens::current->CheckAndLoadInTutorial({this, [this, on_end](bool is_next, bool) {
                                                      on_end();
                                                      return EndDownload(is_next);
                                                    }});
}

engine::Task<> TutorialManager::EndDownload(bool is_next) {
  if (!is_next) {
    PageManager::instance()->systemContext->Change("SystemReset");
    co_return;
  }
  LeaveStep<proto::DownloadTutorialSendData>({});
  // Keeps the loader's task running while the network is busy. If the connection is gone, the wait
  // ends too.
  co_await Until([] { return !NetworkTmpl::isValidSoc() || !NetworkTmpl::isoc()->isBusy(); });
}

// Explanations of pages

bool TutorialManager::CheckSubTutorial(std::string_view page_name, int32_t param, const Done& cb) {
  const auto all = SubTutorialContainer::instance();
  if (DiffResultDataManagerGen::isValid() && all) {
    const auto row = std::ranges::find_if(all->items, [&](const SubTutorialRow& row) {
      // A row with param below 1 fits every visit; one with param 3 fits only 3.
      // FIRST_VIEW_SUB_TUTORIAL_PARAM is -1 and so finds only rows of the first sort. The first
      // row that fits decides: if it has been seen, no later one is tried.
      return row.page == page_name && (row.param < 1 || row.param == param);
    });
    if (row != all->items.end() && !IsCompleteSubTutorial(row->key)) {
      PlaySubTutorial(row->key, true, cb);
      return true;
    }
  }
  cb();
  return false;
}

void TutorialManager::PlaySubTutorial(int32_t id, bool is_first, const Done& cb) {
  // Nothing is noted as seen here, which is why the page can be explained later.
  if (isPlayTutorial_ || isPlaySubTutorial_) return cb(); // the next visit explains the page
  StartTask(DoPlaySubTutorial(id, is_first, cb));
}

engine::Task<> TutorialManager::DoPlaySubTutorial(int32_t id, bool is_first, Done cb) {
  // Listeners are told before the flag is set and then dropped, so each hears of one explanation
  // only.
  onPlaySubTutorial.Emit();
  onPlaySubTutorial.DisconnectAll();
  // Set before the wait, so that further explanations are turned away and steps hold back during
  // it.
  isPlaySubTutorial_ = true;
  co_await Until(IsQuiet);
  const auto row = SubTutorialContainer::Find(id);
  if (!row) {
    // Without this, DoPlayTutorial would wait forever and every later explanation would be turned
    // away.
    isPlaySubTutorial_ = false;
    co_return cb();
  }
  // Input is blocked from here until the story has started. The callback keeps its own copy of the
  // hold, as this task ends before then.
  engine::Hold block = PageManager::instance()->HoldBlocker();
  TutorialScreens::current->PlayTutorialAdventure(row->script, {this, [block]() mutable { block.GiveBack(); }},
                                                  {this, [this, id, is_first, cb](bool is_success) {
                                                     if (is_first && is_success) {
                                                       // Noted before the server is told, so that
                                                       // IsCompleteSubTutorial is true at once. A replay or
                                                       // a failed story notes nothing, so a failed first
                                                       // explanation can come again.
                                                       seenPages_.insert(id);
                                                       StartTask(DoCompleteSubTutorial(id, cb));
                                                     } else {
                                                       cb();
                                                     }
                                                     isPlaySubTutorial_ = false;
                                                   }});
}

engine::Task<> TutorialManager::DoCompleteSubTutorial(int32_t id, Done cb) {
  // By the next frame isPlaySubTutorial_ has been cleared, so an explanation that cb asks for
  // isn't turned away on its account.
  co_await engine::NextFrame();
  if (!PageSystemManager::isValid()) co_return;
  co_await Until([] { return !PageManager::instance()->isBusyTotal(); });
  // The callback runs whether the server accepts or refuses, so the page goes on; seenPages_
  // remembers the explanation in either case.
  SocialsvProtoGen::SendQuietly(proto::CompleteSubTutorialSendData{id},
                                {this, [cb](std::shared_ptr<proto::CompleteSubTutorialReceiveData>) { cb(); }},
                                {this, [cb](int64_t, const std::string&) { cb(); }});
}

// Explanations of events

void TutorialManager::PlayEventTopTutorial(int32_t eventID, bool isRePlay, const Done& s_cb, const Seen& e_cb,
                                           const Refused& w_cb) {
  const auto event = DiffResultDataManagerGen::Current().event_top_cache().Find(eventID);
  if (!event) return e_cb(false);
  PlayEventTopTutorial(*event, isRePlay, s_cb, e_cb, w_cb);
}

void TutorialManager::PlayEventTopTutorial(const proto::EventTopCacheInfo& event, bool isRePlay, const Done& s_cb,
                                           const Seen& e_cb, const Refused& w_cb) {
  // With nothing to play, e_cb hears false and s_cb doesn't run.
  if (event.sub_tutorials.empty()) return e_cb(false);
  PlayEventTopTutorialAdventure(event.sub_tutorials.front(), isRePlay, s_cb, e_cb, w_cb);
}

void TutorialManager::PlayEventTopTutorialAdventure(const cache::EventSubTutorialCache& info, bool isRePlay,
                                                    const Done& s_cb, const Seen& e_cb, const Refused& w_cb) {
  const bool isPlayed = IsPlayedEventSubTutorial(info.eventid);
  if (isPlayed && !isRePlay) return e_cb(false);
  // isPlayed is taken before the story and kept, so a replay isn't reported to the server again.
  // The id is copied because info may be gone by the end of the story.
  const auto end = [this, isPlayed, id = info.eventid, e_cb, w_cb](bool) {
    if (!isPlayed) {
      seenEvents_.insert(id);
      SendCompleteEventSubTutorial(id, {}, w_cb);
    }
    // Doesn't wait for the server: a refusal reaches w_cb separately, and the event still counts
    // as seen through seenEvents_.
    e_cb(true);
  };
  TutorialScreens::current->PlayAdventure(info.scriptid, s_cb, {this, end});
}

void TutorialManager::SendCompleteEventSubTutorial(
    int32_t event_id,
    const engine::Callback<void(std::shared_ptr<proto::CompleteEventSubTutorialReceiveData>)>& success_cb,
    const Refused& warning_cb) {
  SocialsvProtoGen::SendQuietly(proto::CompleteEventSubTutorialSendData{event_id}, success_cb, warning_cb);
}
