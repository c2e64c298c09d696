/*
 * Runs a play of a story from the request that starts it to the point where it is closed, and
 * answers what can be asked about the story the player has chosen. StartStory or the two-argument
 * GetStory sets storyId; PlayScriptId and PlayScriptScene read it together with isBattleWin to
 * pick the script, and CancelStory or EndStory resets both through ClearPlayStory. The chosen
 * story lives apart from this, in toPlay_, so choosing another one leaves the running play alone.
 * Requests to the server answer through callbacks, and the prologue gets made-up data in place of
 * some of them.
 */
#include "game/story/StoryManager.h"

#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerDataHooks.h"
#include "data/player/PlayerFinders.h"
#include "data/player/ServerConstants.h"
#include "data/tables/CardTables.h"
#include "data/tables/CharaTables.h"
#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "data/tables/TextTables.h"
#include "engine/base/Log.h"
#include "game/rewards/RewardManager.h"
#include "game/story/PlayerStories.h"
#include "game/story/StoryUtility.h"
#include "game/tutorials/TutorialManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/SvErr.h"
#include "records/data/EventTops.h"
#include "records/methods/Story.h"
#include "records/player/Battles.h"
#include "records/player/Cards.h"
#include "records/player/ServerConst.h"
#include "settings/OutGameSettings.h"
#include "ui/navigation/PageManager.h"

void StoryManager::OnCreated() {
  PlayerDataHooks::Enter<StoryManager>(this);
  ComponentSingleton::OnCreated();
}

// A play

void StoryManager::StartStory(int32_t story_id, int32_t deck_id, bool has_battle, const Done& cb,
                              const Refused& warning) {
  // Set before the server answers, so the id is already in place when cb runs; a refusal takes it
  // back below.
  storyId = story_id;
  prevStorySubGoalFlag = 0;
  // EnumerateCpRankUp walks prevCPDic, so entries left from the last play would be reported as
  // rank-ups of this one.
  prevCPDic.Clear();
  prevBattleExpDic.Clear();
  prevAssistExpDic.Clear();
  const Refused refused = OrMaintenance(warning);
  SocialsvProtoGen::Send(
      proto::StartStorySendData{.storyid = story_id, .select_deckid = deck_id, .has_battle_cl = has_battle},
      {this, [cb](std::shared_ptr<proto::StartStoryReceiveData>) { cb(); }},
      {this, [this, refused](int64_t code, const std::string& text) {
         // The state is reset before refused is called and outside of it, so it is also reset when
         // OrMaintenance opens its page and the caller's warning never runs.
         ClearPlayStory();
         isShowSideStory = false;
         refused(code, text);
       }});
}

// A refusal leaves storyId and isBattleWin as they were and only reports false, so the play can go
// on.
void StoryManager::CancelStory(const engine::Callback<void(bool isCancelled)>& cb) {
  SocialsvProtoGen::Send(proto::CancelStorySendData(),
                         {this,
                          [this, cb](std::shared_ptr<proto::CancelStoryReceiveData>) {
                            ClearPlayStory();
                            cb(true);
                          }},
                         {this, [cb](int64_t, const std::string&) { cb(false); }});
}

// Goes by the play that the player data records, not by storyId. Without one, cb runs at once and
// nothing is reset.
void StoryManager::EndStory(const Done& cb) {
  const auto& player = DiffResultDataManagerGen::Current();
  int32_t id = 0;
  PlayStoryState state{};
  const bool isPlaying =
      UserPlayBattleContentInfoListEx::TryGetStoryIdUserPlayStoryState(player.user_play_battle_content(), id, state);
  if (!isPlaying) return cb();
  // Holds its own copy of cb, because the server's answer may call it after EndStory has returned.
  const auto end = [this, cb] {
    ClearPlayStory();
    cb();
  };
  // Only this state has a reward to fetch; a play in another state ends here without a request.
  if (state != PlayStoryState::WaitReceiveOnceReward) return end();
  SocialsvProtoGen::Send(proto::ReceiveStoryOnceRewardSendData(),
                         {this,
                          [end](std::shared_ptr<proto::ReceiveStoryOnceRewardReceiveData> reply) {
                            // Added before end(), so that whatever cb opens already finds the
                            // reward.
                            RewardManager::instance()->AddReward(reply->once_rewards);
                            end();
                          }},
                         // The server still keeps the reward: the title asks for it again.
                         {this, [end](int64_t code, const std::string&) {
                            engine::LogWarning("story", "its reward was refused: " + std::to_string(code));
                            end();
                          }});
}

// Leaves prevCPDic and the other earlier values alone: results can still be compared after the
// play has ended, until the next StartStory clears them.
void StoryManager::ClearPlayStory() {
  storyId = 0;
  isBattleWin = false;
}

Refused StoryManager::OrMaintenance(const Refused& warning) {
  return {this, [warning](int64_t code, const std::string& text) {
            if (code != static_cast<int64_t>(SvErr::MaintenanceContentWarn)) return warning(code, text);
            PageManager::instance()->OpenSystemTopMaintenanceContent({}, true);
          }};
}

StoryManager::Story StoryManager::GetStory(int32_t story_id) {
  if (story_id == 0) return nullptr;
  // During the prologue any id but 0 gives a fresh open story without rewards, whatever the
  // player's own list holds.
  if (!TutorialManager::isPrologue()) return PlayerStories::Find(story_id);
  return std::make_shared<proto::UserStoryInfo>(
      proto::UserStoryInfo{.storyid = story_id, .state = StoryState::Open, .rewards = {}});
}

// With state None, or a story the player hasn't got, it returns null before storyId and
// isBattleWin are touched.
StoryManager::Story StoryManager::GetStory(int32_t story_id, PlayStoryState state) {
  const Story story = state != PlayStoryState::None ? GetStory(story_id) : nullptr;
  if (!story) return nullptr;
  storyId = story_id;
  const auto battle = DiffResultDataManagerGen::Current().user_battle();
  // A battle that only waits for its end counts as won, so PlayScriptId goes on with the outro.
  // Without a battle record this is false and the intro comes.
  isBattleWin = battle && battle->play_state == BattleState::WaitBattleEnd;
  return story;
}

void StoryManager::UpdateStoryBattleFlag(int32_t story_id) {
  const StoryType type = StoryId::GetStoryType(story_id);
  isStoryBattle = type == StoryType::Side || type == StoryType::Chara || type == StoryType::MainStory ||
                  type == StoryType::SideAnime;
}

bool StoryManager::HasBattle(int32_t story_id) {
  const auto row = StoryContainer::Find(story_id);
  return row && StoryContainerItemEx::HasBattle(*row);
}

int32_t StoryManager::PlayScriptId() const {
  const auto row = StoryContainer::Find(storyId);
  // Skipping drops only the scripts of stories with a battle; a story that is nothing but its
  // script still plays it.
  if (!row || (isSkip && StoryContainerItemEx::HasBattle(*row))) return 0;
  return (isBattleWin ? row->hasScriptOutro : row->hasScriptIntro) ? storyId : 0;
}

int32_t StoryManager::PlayScriptScene(int32_t wave) const {
  if (!StoryContainer::Find(storyId)) return 0;
  // The wave goes first: wave 2 gives 2 even after a win, while wave 0 gives 5 after a win and 1
  // before it.
  return wave > 0 ? wave : isBattleWin ? 5 : 1;
}

std::pair<int32_t, int32_t> StoryManager::GetRanks(int32_t charaid, int32_t cp_before) {
  const int32_t before = CharaRankContainerEx::GetRankFromCp(CharaRankContainer::instance(), cp_before);
  const auto chara = UserCharaInfoEx::GetCharaInfo(charaid);
  // A character that isn't found gets the same rank twice, so EnumerateCpRankUp passes over it.
  return {before, chara ? chara->chara_rank : before};
}

// The chosen story

bool StoryManager::isHard() const {
  return selectStoryId() >= 1 && StoryUtility::IsHard(selectStoryId());
}

bool StoryManager::IsSelectCompetiton() const {
  return workerType() == WorkerType::EventCompetition || workerType() == WorkerType::TrainingCompetition;
}

void StoryManager::GetStoryDetailReceiveData(
    int32_t story_id, const engine::Callback<void(const proto::GetStoryDetailReceiveData& detail)>& cb,
    const Refused& warning) {
  if (TutorialManager::isPrologue()) {
    storyDetailData = PrologueDetail();
    // Here cb runs before the method returns, unlike an answer from the server, so callers must be
    // ready for both.
    return cb(*storyDetailData);
  }
  SocialsvProtoGen::Send(proto::GetStoryDetailSendData{.storyid = story_id},
                         {this,
                          [this, cb](std::shared_ptr<proto::GetStoryDetailReceiveData> detail) {
                            // Stored first, so that cb and the pages it opens can read it from the
                            // member. A refusal keeps the earlier detail.
                            storyDetailData = detail;
                            cb(*detail);
                          }},
                         OrMaintenance(warning));
}

// The server knows no battles before the first one at home.
std::shared_ptr<proto::GetStoryDetailReceiveData> StoryManager::PrologueDetail() {
  const TutorialSetting& tutorial = OutGameSettings::Current().tutorial;
  auto detail = std::make_shared<proto::GetStoryDetailReceiveData>();
  detail->recommend_power = tutorial.totalPower;
  for (const int32_t cardid : tutorial.Enemies) {
    // The entry is added before the card is looked up, so an unknown card still takes its place:
    // three ids with one unknown give three enemies, one of them with default values.
    proto::EnemyInfo& enemy = detail->enemies.emplace_back();
    const auto card = BattleCardContainer::Find(cardid);
    if (!card) continue;
    enemy.imageid = card->imageid;
    enemy.element = card->element;
  }
  return detail;
}

void StoryManager::ShowStoryStop(const Done& cb) {
  // Each call sets the flag, even one that shows nothing, so a message needs it to be set to false
  // anew.
  const bool wasTold = std::exchange(prevStoryClear, true);
  const auto book = StoryBookContainer::Find(StoryId::BookId(selectStoryId()));
  const StoryType type = StoryId::GetStoryType(selectStoryId());
  const bool isTold = type == StoryType::MainQuest || type == StoryType::Side || type == StoryType::Chara;
  // The book is checked for null before EndFlag is read, and the walk through the stories comes
  // last. The main quest must be cleared for the whole chapter, the other types for the book
  // alone. In each case cb is either called here or handed to the message.
  if (wasTold || !isTold || isHard() || !book || book->EndFlag == 1 ||
      !IsAllClearStory(selectStoryId(), type == StoryType::MainQuest)) {
    return cb();
  }
  OpenComingSoonMessage(type, book->title, cb);
}

void StoryManager::OpenComingSoonMessage(StoryType type, const std::string& title, const Done& cb) {
  PageManager::instance()->OpenSystemMessage(
      Words("story_caming_soon", 2, Words("story_type_name", type) + " " + title), cb);
}

void StoryManager::OpenCommingSoonBeltMessage(const engine::Callback<void(PageEvent& ev)>& cb) {
  PageManager::instance()->OpenSystemMessageBelt(Words("story_caming_soon", 3), cb);
}

// What is left

StoryManager::PlayCount StoryManager::GetStoryGrowPlayCount(int32_t story_bookid) {
  return GetPlayCount(LimitedPointType::StoryBookGrowPlay, story_bookid, false);
}

StoryManager::PlayCount StoryManager::GetStoryPlayCount(LimitedPointType type, int32_t story_id) {
  return GetPlayCount(type, story_id, StoryId::IsEvent(story_id));
}

StoryManager::PlayCount StoryManager::GetPlayCount(LimitedPointType type, int32_t id, bool is_event) {
  // Starts as {0, 0}; first takes what is left and second the most.
  PlayCount count;
  UserLimitedPointInfoListEx::GetPointAndPointMax(DiffResultDataManagerGen::Current().user_limited_point(), type, id,
                                                  true, count.first, count.second, is_event);
  return count;
}

int32_t StoryManager::GetUseBossTicketNum(int32_t story_id, BossType boss_type) {
  const auto ticket = StoryId::GetTicketCache(story_id, boss_type);
  // A ticket number of 0 is a valid answer and is returned as it is; only a negative one, such as
  // -1, falls through to the usual number for this boss type. Without server constants the result
  // is 0.
  if (ticket && ticket->boss_ticket_num >= 0) return ticket->boss_ticket_num;
  const auto* constants = ServerConstants();
  return constants ? StoryUtility::GetUsualBossTicketNum(*constants, boss_type) : 0;
}
