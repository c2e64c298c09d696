#include "battle/net/InGameActionsvClient.h"
#include "battle/net/InGameMultiHandler.h"
#include "battle/net/MatchingManager.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameMediator.h"
#include "data/tables/BattleTables.h"
#include "data/tables/CardTables.h"
#include "data/tables/SkillTables.h"
#include "engine/files/Files.h"
#include "game/home/UserManager.h"
#include "game/rewards/RewardManager.h"
#include "game/story/StoryManager.h"
#include "net/NetworkTmpl.h"
#include "net/action/ActionsvClient.h"
#include "net/action/messages/ActionsvMessages.h"
#include "records/methods/Arena.h"
#include "records/methods/Competitions.h"
#include "records/methods/Rooms.h"
#include "records/methods/Story.h"
#include "records/player/Battles.h"
#include "records/player/Story.h"
#include "records/player/User.h"
#include "tests/data/tables/TableMaker.h"
#include "tests/servers/LocalServersTest.h"

using GameGen = ActionsvGameMsgPackGen;
using CardGen = ActionsvCardMsgPackGen;

using testing::HasSubstr;
using testing::StartsWith;

namespace {

std::string Source(const std::string& table) {
  return engine::ReadFile("content/tables/" + table + ".csv").value();
}

// The game's own battles, from the booking of the room to the rewards, without a picture.
struct ServedBattleTest : LocalServersTest {
  static constexpr int32_t FirstStory = 100010101;

  ServedBattleTest() {
    log.Allow("there is no model");
    log.Allow("AssetLoadManager: used, but there is none");
    PlayAsNewUser();
    Add<UserManager>().userinfo = Mine().user();
    Add<StoryManager>().storyId = FirstStory;
  }

  template <class T>
  static T& Add() {
    return engine::SceneObject::Create("Manager").Add<T>();
  }

  // The battle goes on until this holds.
  testing::AssertionResult Gets(const std::function<bool()>& condition) {
    for (int i = 0; i < 20000; i++) {
      if (playsByItself && Actor()) AskForAuto();
      if (condition()) return testing::AssertionSuccess();
      clock.Pass(1.0 / 30);
      engine::WebRequest::Rest(0);
      world.Frame();
    }
    return testing::AssertionFailure() << "it never came to this";
  }

  void SetOut(int32_t storyid) {
    rewards.Clear();
    StoryManager::instance()->storyId = storyid;
    ASSERT_EQ(Send(proto::StartStorySendData{storyid, 101, 1}), "success{}");
    matching.CreateRoom(WorkerType::Story, {.storyid = storyid}, {});
    ASSERT_TRUE(Gets([] { return InGameMediator::isValid() && InGameMediator::manager()->entities->self(); }));
  }
  void Start(int32_t storyid = FirstStory) {
    SetOut(storyid);
    ASSERT_TRUE(Gets([] { return Actor() != nullptr; }));
  }
  // What the servers remember of all players, while they are off.
  void ChangePlayers(const std::string& from, const std::string& to) {
    servers.reset();
    std::string state = engine::ReadFile(options.state).value();
    for (size_t at = 0; (at = state.find(from, at)) != state.npos; at += to.size()) state.replace(at, from.size(), to);
    engine::WriteFile(options.state, state);
    Restart();
  }
  // Somebody else, with the session; both have grown.
  std::pair<int32_t, std::string> AddStrongPlayer() {
    AuthCode::Delete();
    PlayAsNewUser("another device");
    const std::pair added(Mine().user()->userid, Network::isoc()->sessKey());
    ChangePlayers("\"card_grow_rank\": 1,", "\"card_grow_rank\": 12,");
    return added;
  }
  // Goes on as the player of this session.
  void Use(const std::string& session) { Network::isoc()->ChangeHost(session, servers->Where().social); }

  // The own card that may choose, now or ahead of its turn; null while none may.
  static InGameCard* Actor(InGame::SkillSelectState when = InGame::SkillSelectState::CanSelect) {
    const InGamePlayer* self = InGameMediator::isValid() ? InGameMediator::manager()->entities->self() : nullptr;
    InGameCard* card = self ? self->selectCard : nullptr;
    return card && card->GetSkillSelectState() == when && !card->isRequestingUseSkill ? card : nullptr;
  }
  static void Attack() { Attack(*Actor()); }
  static void Attack(InGameCard& card) {
    card.skillOrder.command = GameCardSelectSkill::Attack;
    ASSERT_TRUE(card.skillOrder.SetupSkillTarget());
    card.UseSkill();
  }
  // The server chooses for the card that may act now.
  static void AskForAuto() {
    InGamePlayerGame& game = *InGameMediator::manager()->playerGame;
    if (game.isRequestingChangeAutoMode) return;
    GameGen::ChangeAutoMode mode;
    mode.is_auto = 1;
    mode.assist = mode.special = GameAutoModeSkill::Save;
    game.ChangeAutoMode(mode);
  }
  void PlayByItself() { playsByItself = true; }
  void KillClientAndComeBack() {
    InGameMediator::Destroy();
    world.Frame();
    const auto connected = LogIn();
    ASSERT_TRUE(connected);
    EXPECT_EQ(connected->is_comeback_battle, 1);
    Sync();
    const auto comeBack = [this](std::shared_ptr<proto::ComebackBattleReceiveData> reply) {
      ASSERT_EQ(reply->comeback_res.size(), 1u);
      matching.ComebackRoom(WorkerType::Story, reply->comeback_res[0], {}, {});
    };
    SocialsvProtoGen::Send(proto::ComebackBattleSendData(), {network, comeBack});
  }
  // The result is there, and the social server has heard of it.
  testing::AssertionResult Ends(GameResult result) {
    const auto isOver = [] { return Mine().user_battle() && Mine().user_battle()->play_state == BattleState::None; };
    if (const auto gets = Gets(isOver); !gets) return gets;
    const GameResult own = InGameMediator::manager()->entities->self()->result();
    playsByItself = false;
    InGameMediator::Destroy();
    world.Frame();
    if (own == result) return testing::AssertionSuccess();
    return testing::AssertionFailure() << "the result is " << int(own);
  }

  TableMaker<BattleCardContainer> cards{"battlecard", Source("battlecard")};
  TableMaker<AssistCardContainer> assists{"assistcard", Source("assistcard")};
  TableMaker<SkillContainer> skills{"skill", Source("skill")};
  TableMaker<SkillTensionContainer> tensions{"skilltension", Source("skilltension")};
  TableMaker<BattleWaveContainer> waves{"battlewave", Source("battlewave")};
  MatchingManager& matching = Add<MatchingManager>();
  RewardManager& rewards = Add<RewardManager>();
  bool playsByItself = false; // until the battle ends
};

} // namespace

TEST_F(ServedBattleTest, WinsByItselfAndTakesTheRewards) {
  Start();
  EXPECT_EQ(Mine().user_battle()->play_state, BattleState::Play);
  EXPECT_FALSE(InGameMediator::manager()->playerGame->csvSkillCustomFuncSv().empty());
  PlayByItself();
  ASSERT_TRUE(Ends(GameResult::Win));
  EXPECT_GE(rewards.GetBtlRewards().size(), 4u);
  EXPECT_FALSE(rewards.GetOnceRewards().empty());
  EXPECT_EQ(Send(proto::ReceiveStoryOnceRewardSendData()), "success{}");
  const auto story = [](int32_t id) { return Mine().user_story().Find(id); };
  EXPECT_EQ(story(FirstStory)->state, StoryState::OnceRewardReceived);
  EXPECT_EQ(story(FirstStory + 1)->state, StoryState::Open);

  Start();
  PlayByItself();
  ASSERT_TRUE(Ends(GameResult::Win));
  EXPECT_TRUE(rewards.GetOnceRewards().empty()) << "they come once";
}

TEST_F(ServedBattleTest, TheServerChoosesForOneCardEachTimeItIsAsked) {
  Start();
  const InGamePlayer& self = *InGameMediator::manager()->entities->self();
  const InGameCard* first = Actor();
  AskForAuto();
  ASSERT_TRUE(Gets([&] { return self.latestActionCard == first && Actor(); }));
  const InGameCard* next = Actor();
  const double asked = clock.RealTime();
  ASSERT_TRUE(Gets([&] { return clock.RealTime() > asked + 10; }));
  EXPECT_EQ(Actor(), next) << "it waits for its player";
}

TEST_F(ServedBattleTest, LosesAgainstWhoIsTooStrong) {
  constexpr int32_t boss = 100010204;
  ChangePlayers("\"storyid\": " + std::to_string(FirstStory), "\"storyid\": " + std::to_string(boss));
  Use(Network::isoc()->sessKey());

  SetOut(boss); // who may fell all before one of them has a turn
  PlayByItself();
  ASSERT_TRUE(Ends(GameResult::Lose));
  EXPECT_TRUE(rewards.GetBtlRewards().empty());
  EXPECT_EQ(Mine().user_play_battle_content()[0]->state, PlayBattleContentState::None);
}

// The arena's battles are fought while nobody looks, and can be watched afterwards.
TEST_F(ServedBattleTest, WatchesTheBattleThatTheServerFought) {
  const proto::BackstageActionsvRoomSendData fight{WorkerType::Arena};
  EXPECT_THAT(Send(fight), HasSubstr("warning -1 ")) << "against whom?";
  EXPECT_THAT(Send(proto::StartBattleArenaSendData{0, 101}), HasSubstr("warning -10120005 ")) << "against nobody";
  std::shared_ptr<proto::GetArenaTargetUserListReceiveData> list;
  SocialsvProtoGen::Send(
      proto::GetArenaTargetUserListSendData(),
      {network, [&](std::shared_ptr<proto::GetArenaTargetUserListReceiveData> reply) { list = reply; }});
  ASSERT_TRUE(Gets([&] { return list != nullptr; }));
  const int32_t opponent = list->users.at(0).battle_user.userid;
  ASSERT_THAT(Send(proto::LockArenaTargetUserSendData{opponent}), HasSubstr("success"));
  ASSERT_EQ(Send(proto::StartBattleArenaSendData{opponent, 101}), "success{}");
  ASSERT_EQ(Send(fight), "success{}");
  const auto state = [] { return MatchingManager::GetUserBattleBstgInfo(WorkerType::Arena)->play_state; };
  const proto::BackstageCheckResultActionsvRoomSendData check{WorkerType::Arena};
  EXPECT_EQ(Send(check), "success{}");
  EXPECT_EQ(state(), BattleState::Play) << "not yet";
  EXPECT_THAT(Send(proto::EndBattleArenaSendData()), HasSubstr("warning -1 "));
  clock.Pass(6);
  EXPECT_EQ(Send(check), "success{}");
  EXPECT_EQ(state(), BattleState::None);
  EXPECT_EQ(Mine().user_arena().Find(ArenaType::Normal)->play_state, PlayArenaState::BattleEnd);

  std::shared_ptr<proto::ArenaBattleHistoryInfo> history;
  SocialsvProtoGen::Send(proto::EndBattleArenaSendData(),
                         {network, [&](std::shared_ptr<proto::EndBattleArenaReceiveData> reply) {
                            ASSERT_EQ(reply->history.size(), 1u);
                            history = std::make_shared<proto::ArenaBattleHistoryInfo>(reply->history[0]);
                          }});
  ASSERT_TRUE(Gets([&] { return history != nullptr; }));
  EXPECT_EQ(history->vs_user.buser.userid, opponent);
  EXPECT_FALSE(history->my_user.buser.player.decks.at(0).cards.empty());

  std::string outcome;
  const auto watch = [&](int32_t game) {
    outcome.clear();
    matching.GetReplayActionsvRoom(
        WorkerType::Arena, history, game, {network, [&](bool isSuccess) { outcome = isSuccess ? "plays" : "none"; }},
        {network, [&](int64_t code, const std::string&) { outcome = std::to_string(code); }});
    EXPECT_TRUE(Gets([&] { return !outcome.empty(); }));
    return outcome;
  };
  EXPECT_EQ(watch(2), "-10050007") << "there was one game";
  ASSERT_EQ(watch(1), "plays");
  ASSERT_TRUE(Gets([] {
    const InGameManager* battle = InGameMediator::manager();
    return battle && battle->playerGame && battle->playerGame->gameState == GameState::End;
  }));
  EXPECT_FALSE(InGameMediator::manager()->playerGame->csvSkillCustomFuncSv().empty());
  const InGameEntities& entities = *InGameMediator::manager()->entities;
  EXPECT_EQ(entities.self()->result(), history->game_result);
  EXPECT_FALSE(entities.opponent()->IsEnemyNpc());
  EXPECT_NE(entities.opponent()->result(), history->game_result);
}

TEST_F(ServedBattleTest, RoomsAreOnlyForThoseWhoPlay) {
  const proto::CreateActionsvRoomSendData book{.worker_type = WorkerType::Story, .is_rematch = {}};
  EXPECT_THAT(Send(book), HasSubstr("warning -1 "));
  EXPECT_THAT(Send(proto::StartStorySendData{FirstStory + 1, 101, 1}), HasSubstr("warning -10110001"));
  EXPECT_THAT(Send(proto::ReserveActionsvRoomSendData{99, ""}), HasSubstr("warning -10050000"));
  Start();
  EXPECT_EQ(Mine().user_limited_point().Find(LimitedPointType::Stamina, 0)->point, 45);
  EXPECT_THAT(Send(book), HasSubstr("warning -10050004")) << "the battle goes on there";
  EXPECT_THAT(Send(proto::FinishActionsvRoomSendData()), HasSubstr("warning -1 ")) << "it isn't over";
  EXPECT_EQ(Send(proto::CancelComebackBattleSendData()), "success{}");
  EXPECT_EQ(Mine().user_play_battle_content()[0]->state, PlayBattleContentState::None);
  EXPECT_EQ(Send(proto::FinishActionsvRoomSendData()), "success{}");
}

TEST_F(ServedBattleTest, WhoAsksAgainForTheWayIntoTheRoomComesIn) {
  const auto asksAgain = [this] {
    ASSERT_TRUE(Gets([this] { return bool(screens.answer); }));
    clock.Pass(60); // they think about it
    std::exchange(screens.answer, {})(true);
    ASSERT_TRUE(Gets([] { return Actor() != nullptr; }));
    InGameMediator::manager()->playerGame->GiveUp();
    ASSERT_TRUE(Ends(GameResult::Retire));
  };
  Order(R"({"faults":[{"at":"CreateActionsvRoom","silent":true}]})");
  ASSERT_EQ(Send(proto::StartStorySendData{FirstStory, 101, 1}), "success{}");
  matching.CreateRoom(WorkerType::Story, {.storyid = FirstStory}, {});
  asksAgain();
  Order(R"({"faults":[{"at":"MatchingActionsvRoom","silent":true}]})");
  ASSERT_EQ(Send(proto::StartCoopSendData{1000101, 101}), "success{}");
  matching.MatchingRoom(WorkerType::Coop, {});
  asksAgain();
}

TEST_F(ServedBattleTest, GivesUp) {
  Start();
  Attack();
  ASSERT_TRUE(Gets([] { return Actor(); }));
  InGameMediator::manager()->playerGame->GiveUp();
  ASSERT_TRUE(Ends(GameResult::Retire));
  EXPECT_TRUE(rewards.GetBtlRewards().empty());
  Start(); // nothing is left of it
}

TEST_F(ServedBattleTest, GoesOnAfterTheLineWasLost) {
  Start();
  const std::string useSkill = std::to_string(CardGen::UseSkill::INDEX);
  // Before the action, in the middle of what the server says of it, after it, and with bytes that mean nothing.
  for (const char* fault : {"lost", "half", "hangup", "garbage"}) {
    SCOPED_TRACE(fault);
    Order(R"({"faults":[{"at":")" + useSkill + R"(",")" + fault + R"(":true}]})");
    const proto::RoomSvForkResponse& room = InGameMediator::manager()->actionsvClient->roomSv;
    const std::string token = room.auth_token;
    Attack();
    ASSERT_TRUE(Gets([&] { return room.auth_token != token && Actor(); }));
  }
  // Again and again, before the client hears that it is back.
  Order(R"({"faults":[{"at":")" + std::to_string(ActionsvUserMsgPackGen::Join2::INDEX) +
        R"(","hangup":true,"times":3}]})");
  const std::string token = InGameMediator::manager()->actionsvClient->roomSv.auth_token;
  Network::iact()->CatchException(std::runtime_error("lost"));
  ASSERT_TRUE(Gets([&] { return InGameMediator::manager()->actionsvClient->roomSv.auth_token != token && Actor(); }));
  PlayByItself();
  ASSERT_TRUE(Ends(GameResult::Win));
  EXPECT_FALSE(rewards.GetBtlRewards().empty());
}

TEST_F(ServedBattleTest, TheEndCountsOnceWhenTheLineWasLostBeforeIt) {
  Start();
  PlayByItself();
  ASSERT_TRUE(Gets([] { return Network::iact()->Hub().Find(GameGen::Finish::INDEX) != nullptr; }));
  const proto::RoomSvForkResponse& room = InGameMediator::manager()->actionsvClient->roomSv;
  const std::string token = room.auth_token;
  Network::iact()->CatchException(std::runtime_error("lost")); // the last blow is still to be shown
  ASSERT_TRUE(Gets([&] { return room.auth_token != token; }));
  const double joined = clock.RealTime();
  ASSERT_TRUE(Gets([&] { return clock.RealTime() > joined + 5; })); // it hears of the end once more
  ASSERT_TRUE(Ends(GameResult::Win));
  EXPECT_FALSE(rewards.GetBtlRewards().empty());
}

TEST_F(ServedBattleTest, GoesOnAfterTheClientWasKilled) {
  Start();
  Attack();
  ASSERT_TRUE(Gets([] { return Actor(); }));
  KillClientAndComeBack();
  ASSERT_TRUE(Gets([] { return Actor(); }));
  Attack();
  ASSERT_TRUE(Gets([] { return Actor(); }));
  PlayByItself();
  ASSERT_TRUE(Ends(GameResult::Win));
  EXPECT_EQ(LogIn()->is_comeback_battle, 0);
}

TEST_F(ServedBattleTest, WhoComesBackIsToldOfTheBossAndTheMissions) {
  constexpr int32_t boss = 100010106;
  ChangePlayers("\"storyid\": " + std::to_string(FirstStory), "\"storyid\": " + std::to_string(boss));
  ChangePlayers("\"card_grow_rank\": 1,", "\"card_grow_rank\": 12,");
  Use(Network::isoc()->sessKey());
  Start(boss);
  const auto seesBoss = [] {
    return InGameMediator::isValid() && InGameMediator::manager()->entities->GetBoss() != nullptr;
  };
  ASSERT_TRUE(Gets([&] {
    if (Actor()) Attack(); // auto play might leave an order behind that fells the boss
    return seesBoss();
  }));
  KillClientAndComeBack(); // before the wave has begun
  ASSERT_TRUE(Gets([] { return Actor(); }));
  EXPECT_TRUE(seesBoss());
  EXPECT_NE(InGameMediator::manager()->entities->self()->battleOffer()->offerSkillid, 0);
}

TEST_F(ServedBattleTest, WhoWasKilledWhileOthersWereAwaitedIsFree) {
  ASSERT_EQ(Send(proto::StartCoopSendData{1000101, 101}), "success{}");
  matching.CreateRoom(WorkerType::Coop, {}, {});
  ASSERT_TRUE(Gets([] { return InGameMediator::isValid() && InGameMediator::manager()->entities->self(); }));
  InGameMediator::Destroy();
  world.Frame();

  EXPECT_EQ(LogIn()->is_comeback_battle, 0);
  Sync();
  EXPECT_EQ(Mine().user_battle()->play_state, BattleState::None);
  Start(); // elsewhere
}

TEST_F(ServedBattleTest, WhoComesBackTooLateStillTakesTheResult) {
  ChangePlayers("\"card_grow_rank\": 1,", "\"card_grow_rank\": 12,"); // who see the last wave
  Use(Network::isoc()->sessKey());
  ASSERT_EQ(Send(proto::StartCoopSendData{1000101, 101}), "success{}");
  matching.MatchingRoom(WorkerType::Coop, {});
  PlayByItself();
  ASSERT_TRUE(Gets([] {
    const InGamePlayerGame* game = InGameMediator::isValid() ? InGameMediator::manager()->playerGame.get() : nullptr;
    return game && game->waveMax > 0 && game->waveNow == game->waveMax && Actor();
  }));
  playsByItself = false;
  InGameMediator::Destroy();
  world.Frame();

  EXPECT_EQ(LogIn()->is_comeback_battle, 1);
  Sync();
  const double asked = clock.RealTime(); // whether they want to go back, while their company fights on
  ASSERT_TRUE(Gets([&] { return clock.RealTime() > asked + 400; }));
  EXPECT_EQ(Send(proto::ComebackBattleSendData()), "success{}");
  EXPECT_EQ(Mine().user_battle()->play_state, BattleState::WaitBattleEnd);
  EXPECT_EQ(Send(proto::FinishActionsvRoomSendData()), "success{}");
  EXPECT_EQ(Mine().user_battle()->play_state, BattleState::None);
}

TEST_F(ServedBattleTest, TheHostNeedNotWaitForCompany) {
  ASSERT_EQ(Send(proto::StartCoopSendData{1000101, 101}), "success{}");
  matching.MatchingRoom(WorkerType::Coop, {});
  const auto multi = []() -> InGameMultiHandler* {
    return InGameMediator::isValid() ? InGameMediator::manager()->actionsvClient->ownMultiHandler.get() : nullptr;
  };
  ASSERT_TRUE(Gets([&] { return multi() != nullptr; }));
  bool isPossible = false;
  multi()->SetOnRecvForceStartPropriety({&matching, [&](bool is) { isPossible = is; }});
  ASSERT_TRUE(Gets([&] { return isPossible; }));
  const double asked = clock.RealTime();
  multi()->SendPermitMatching(true, {});
  multi()->SendForceStart();
  ASSERT_TRUE(Gets([] { return InGameMediator::manager()->playerGame->gameState == GameState::Start; }));
  EXPECT_TRUE(multi()->isPermitMatching);
  EXPECT_LT(clock.RealTime() - asked, 5);
}

namespace {

// Another player's client, with no more than the protocol: it says that all was shown, and attacks when it may.
class OtherClient {
 public:
  OtherClient(int32_t userid, const proto::RoomSvForkResponse& room)
      : userid_(userid), socket_(Pelmo::HostLookup(room.host, room.port).Addresses().front()) {
    join_.userid = userid;
    join_.roomid = room.roomid;
    join_.auth_token = room.auth_token;
  }

  bool isInRoom = false;
  bool isOver = false;
  int attacks = 0;
  std::map<int32_t, int32_t> plans; // by card: the skill that it is about to use

  // As somebody else, on the same line.
  void JoinToo(int32_t userid, const proto::RoomSvForkResponse& room) {
    join_.userid = userid;
    join_.roomid = room.roomid;
    join_.auth_token = room.auth_token;
    Send(PacketOwnerType::User, userid, join_);
  }

  void Leave() { Send(PacketOwnerType::User, userid_, ActionsvUserMsgPackGen::Leave()); }

  void Step() {
    if (!socket_.IsConnected()) return;
    if (!std::exchange(hasJoined_, true)) Send(PacketOwnerType::User, userid_, join_);
    std::string part(1 << 16, '\0');
    while (size_t count = socket_.Receive(part)) received_.append(part, 0, count);
    while (true) {
      Pelmo::MessageFrames::Step step = frames_.Unpack(received_, true);
      if (step.outcome != Pelmo::MessageFrames::Step::Message) return;
      received_.erase(0, step.length);
      Answer(step.header, *step.data);
    }
  }

 private:
  template <class T>
  void Send(PacketOwnerType type, int32_t id, const T& data) {
    socket_.Send(frames_.Pack({T::INDEX, type, id}, data));
  }
  void Finish(GameState state) {
    GameGen::FinishGameState finish;
    finish.game_state = state;
    Send(PacketOwnerType::Game, 1, finish);
  }
  void Answer(const Pelmo::PacketHeader& header, const Pelmo::IPacketData& data) {
    if (header.index == ActionsvUserMsgPackGen::JoinRes2::INDEX) {
      isInRoom = true;
      Finish(GameState::Match);
    }
    if (header.index == GameGen::StartGameState::INDEX) {
      const GameState state = static_cast<const GameGen::StartGameState&>(data).game_state;
      if (state == GameState::Start) Finish(state);
    }
    if (header.index == GameGen::NextWave::INDEX) {
      GameGen::FinishGameStageState finish;
      finish.stage_state = GameStageState::Wave;
      Send(PacketOwnerType::Game, 1, finish);
    }
    if (header.index == ActionsvPlayerMsgPackGen::Pop::INDEX) {
      const auto& player = static_cast<const ActionsvPlayerMsgPackGen::Pop&>(data).player;
      if (player.userid == userid_) {
        for (const auto& card : player.cards) cards_.push_back(card.objid);
      }
    }
    if (header.index == CardGen::PredictSkill::INDEX) {
      plans[header.owner_id] = static_cast<const CardGen::PredictSkill&>(data).skillid;
    }
    const bool isOwn = std::ranges::count(cards_, header.owner_id) > 0;
    if (header.index == CardGen::ActionCanSelectSkillTarget::INDEX && isOwn) {
      const auto& choice = static_cast<const CardGen::ActionCanSelectSkillTarget&>(data);
      target_ = choice.skill_targets[0].selects[0].objs[0].objid;
    }
    const bool isChosen = header.index == CardGen::ActionSelectTime::INDEX && isOwn;
    if (isChosen && static_cast<const CardGen::ActionSelectTime&>(data).select_end_time != 0) {
      CardGen::UseSkill attack;
      attack.targets = {{SkillTargetType::Object, {target_}, {}}};
      Send(PacketOwnerType::Object, header.owner_id, attack);
      attacks++;
    }
    isOver |= header.index == GameGen::Finish::INDEX;
  }

  int32_t userid_;
  Pelmo::TcpSocket socket_;
  Pelmo::MessageFrames frames_{AllActionsvMessages()};
  ActionsvUserMsgPackGen::Join2 join_;
  bool hasJoined_ = false;
  std::string received_;
  std::vector<int32_t> cards_;
  int32_t target_ = 0;
};

// A battle that this client fights together with another one.
struct TwoPlayersTest : ServedBattleTest {
  static constexpr int32_t quest = 1000101;

  void MeetAnother() {
    const std::string own = Network::isoc()->sessKey();
    const std::shared_ptr<proto::UserInfo> user = Mine().user();
    const auto [otherId, others] = AddStrongPlayer();

    Use(others);
    ASSERT_EQ(Send(proto::StartCoopSendData{quest, 101}), "success{}");
    SocialsvProtoGen::Send(proto::MatchingActionsvRoomSendData{WorkerType::Coop},
                           {network, [&, id = otherId](std::shared_ptr<proto::MatchingActionsvRoomReceiveData> reply) {
                              other = std::make_unique<OtherClient>(id, reply->res);
                            }});
    ASSERT_TRUE(Gets([&] { return other != nullptr; }));

    Use(own);
    UserManager::instance()->userinfo = user;
    ASSERT_EQ(Send(proto::StartCoopSendData{quest, 101}), "success{}");
    matching.MatchingRoom(WorkerType::Coop, {});
  }
  static bool IsPlayed() { return Mine().user_battle() && Mine().user_battle()->play_state == BattleState::None; }

  std::unique_ptr<OtherClient> other; // null once it has left
};

} // namespace

TEST_F(TwoPlayersTest, OneMayLeaveAndTheOtherFightsOn) {
  MeetAnother();
  const auto fights = [this] {
    if (other) other->Step();
    if (Actor()) Attack();
  };
  ASSERT_TRUE(Gets([&] {
    fights();
    return other->attacks > 0;
  }));
  other.reset();
  ASSERT_TRUE(Gets([&] {
    fights();
    return IsPlayed();
  }));
  EXPECT_NE(InGameMediator::manager()->entities->self()->result(), GameResult::None);
}

TEST_F(TwoPlayersTest, BothFightOneRealTimeBattle) {
  MeetAnother();
  int attacks = 0;
  ASSERT_TRUE(Gets([&] {
    other->Step();
    if (Actor()) Attack(), attacks++;
    return other->isOver && IsPlayed();
  }));
  EXPECT_GT(attacks, 0);
  EXPECT_GT(other->attacks, 0);
  const InGameEntities& entities = *InGameMediator::manager()->entities;
  EXPECT_TRUE(InGameMediator::manager()->isRealTime());
  EXPECT_EQ(entities.players.Count(), 4) << "with company, and the enemies";
  const GameResult result = entities.self()->result();
  EXPECT_NE(result, GameResult::None);

  // The list of quests pays it out, once.
  const auto histories = [&] {
    std::optional<std::vector<proto::CoopHistoryInfo>> waiting;
    SocialsvProtoGen::Send(proto::GetCoopListSendData(),
                           {network, [&](std::shared_ptr<proto::GetCoopListReceiveData> reply) {
                              EXPECT_EQ(reply->coops.at(0).coopid, quest);
                              waiting = reply->histories;
                            }});
    EXPECT_TRUE(Gets([&] { return waiting.has_value(); }));
    return *waiting;
  };
  const auto waiting = histories();
  ASSERT_EQ(waiting.size(), 1u);
  EXPECT_EQ(waiting[0].coopid, quest);
  EXPECT_EQ(waiting[0].game_result, result);
  std::shared_ptr<proto::ReceiveCoopRewardListReceiveData> rewarded;
  SocialsvProtoGen::Send(
      proto::ReceiveCoopRewardListSendData{{waiting[0].history_time}},
      {network, [&](std::shared_ptr<proto::ReceiveCoopRewardListReceiveData> reply) { rewarded = reply; }});
  ASSERT_TRUE(Gets([&] { return rewarded != nullptr; }));
  ASSERT_EQ(rewarded->receive_histories.size(), 1u);
  EXPECT_EQ(rewarded->receive_histories[0].members.size(), 3u);
  EXPECT_EQ(rewarded->receive_histories[0].reward.battle_rewards.empty(), result != GameResult::Win);
  EXPECT_TRUE(histories().empty());
}

TEST_F(TwoPlayersTest, WhoWaitsChoosesAheadAndAllSeeIt) {
  MeetAnother();
  InGameCard* next = nullptr;
  ASSERT_TRUE(Gets([&] {
    other->Step();
    if (Actor()) Attack();
    return (next = Actor(InGame::SkillSelectState::Predict)) != nullptr;
  }));
  Attack(*next);
  EXPECT_TRUE(next->isReservedSkillMulti());
  const int32_t attack = InGameSkillOrder::GetSkillIdFromCommand(next, GameCardSelectSkill::Attack);
  EXPECT_TRUE(Gets([&] {
    other->Step();
    return other->plans[next->objid()] == attack;
  }));
  const InGameCard* enemy = InGameMediator::manager()->entities->opponent()->party().Front();
  EXPECT_GT(other->plans[enemy->objid()], 0) << "enemies' plans are seen, too";

  const auto seesTeammatesPlan = [] {
    return std::ranges::any_of(InGameMediator::manager()->entities->cards.datas, [](const InGameCard* card) {
      return card->player.isTeammate() && card->predictSkillIconIdCache != 0;
    });
  };
  ASSERT_TRUE(Gets([&] {
    other->Step();
    return Actor() && seesTeammatesPlan();
  }));
  const proto::RoomSvForkResponse& room = InGameMediator::manager()->actionsvClient->roomSv;
  const std::string token = room.auth_token;
  Network::iact()->CatchException(std::runtime_error("lost"));
  ASSERT_TRUE(Gets([&] { return room.auth_token != token && Actor(); }));
  const double back = clock.RealTime();
  ASSERT_TRUE(Gets([&] { return clock.RealTime() > back + 1; }));
  EXPECT_TRUE(seesTeammatesPlan()) << "still the same turn";
}

TEST_F(ServedBattleTest, WhoGoesOnOnAnotherDeviceIsToldSoHere) {
  Start();
  std::vector<proto::RoomSvForkResponse> way;
  SocialsvProtoGen::Send(
      proto::ComebackBattleSendData(),
      {network, [&](std::shared_ptr<proto::ComebackBattleReceiveData> reply) { way = reply->comeback_res; }});
  ASSERT_TRUE(Gets([&] { return !way.empty(); }));
  OtherClient elsewhere(Mine().user()->userid, way[0]);
  ASSERT_TRUE(Gets([&] {
    elsewhere.Step();
    return !screens.messages.empty();
  })) << "this client waits for a battle that nobody shows it";
  const double told = clock.RealTime();
  ASSERT_TRUE(Gets([&] { return clock.RealTime() > told + 10; }));
  EXPECT_TRUE(elsewhere.isInRoom);
  EXPECT_EQ(screens.messages.size(), 1u);
}

// What is told to a room whose members' lines have gone reaches nobody.
TEST_F(ServedBattleTest, OneLineMayJoinTwice) {
  const auto book = [this] {
    EXPECT_EQ(Send(proto::StartCoopSendData{1000101, 101}), "success{}");
    std::optional<proto::RoomSvForkResponse> room;
    SocialsvProtoGen::Send(
        proto::MatchingActionsvRoomSendData{WorkerType::Coop},
        {network, [&](std::shared_ptr<proto::MatchingActionsvRoomReceiveData> reply) { room = reply->res; }});
    EXPECT_TRUE(Gets([&] { return room.has_value(); }));
    return *room;
  };
  const int32_t first = Mine().user()->userid;
  const proto::RoomSvForkResponse firstRoom = book();
  AuthCode::Delete();
  PlayAsNewUser("another device");
  const int32_t second = Mine().user()->userid;
  const proto::RoomSvForkResponse secondRoom = book();
  ASSERT_EQ(firstRoom.roomid, secondRoom.roomid);

  auto line = std::make_unique<OtherClient>(first, firstRoom);
  const auto waits = [&](double seconds) {
    const double begin = clock.RealTime();
    return Gets([&] {
      if (line) line->Step();
      return clock.RealTime() > begin + seconds;
    });
  };
  ASSERT_TRUE(waits(1));
  line->JoinToo(second, secondRoom);
  ASSERT_TRUE(waits(1));
  line.reset();
  ASSERT_TRUE(waits(15));
  OtherClient back(second, secondRoom);
  ASSERT_TRUE(Gets([&] {
    back.Step();
    return back.attacks > 0;
  })) << "the battle begins with who is there";
}

// A room of one's own: a friend finds it by its number, thinks better of it, comes again, is lost, comes once more, and
// then it begins.
TEST_F(ServedBattleTest, AFriendLeavesTheRoomAndComesAgain) {
  constexpr int32_t quest = 1000101;
  const std::string own = Network::isoc()->sessKey();
  const std::shared_ptr<proto::UserInfo> user = Mine().user();
  const auto [friendId, others] = AddStrongPlayer();

  Use(own);
  UserManager::instance()->userinfo = user;
  ASSERT_EQ(Send(proto::StartCoopSendData{quest, 101}), "success{}");
  matching.CreateRoom(WorkerType::Coop, {}, {});
  const auto players = [] {
    return InGameMediator::isValid() ? int(InGameMediator::manager()->entities->players.Count()) : 0;
  };
  ASSERT_TRUE(Gets([&] { return players() == 2; })) << "the host and the enemies";
  const int32_t number = InGameMediator::manager()->actionsvClient->roomSv.number;

  Use(others);
  std::unique_ptr<OtherClient> other;
  const auto enter = [&](bool isOpenedMeanwhile = false) {
    other = nullptr;
    EXPECT_EQ(Send(proto::StartCoopSendData{quest, 101}), "success{}");
    std::vector<proto::CoopRoomInfo> rooms;
    SocialsvProtoGen::Send(
        proto::SearchCoopRoomSendData{number},
        {network, [&](std::shared_ptr<proto::SearchCoopRoomReceiveData> found) { rooms = found->rooms; }});
    EXPECT_TRUE(Gets([&] { return rooms.size() == 1; }));
    InGameMultiHandler& host = *InGameMediator::manager()->actionsvClient->ownMultiHandler;
    if (isOpenedMeanwhile) host.SendPermitMatching(true, {});
    EXPECT_TRUE(Gets([&] { return host.isPermitMatching == isOpenedMeanwhile; }));
    SocialsvProtoGen::Send(proto::ReserveActionsvRoomSendData{rooms.at(0).roomid, rooms.at(0).passwd},
                           {network, [&, id = friendId](std::shared_ptr<proto::ReserveActionsvRoomReceiveData> reply) {
                              other = std::make_unique<OtherClient>(id, reply->res);
                            }});
    return Gets([&] {
      if (other) other->Step();
      return other && other->isInRoom && players() == 3;
    });
  };
  ASSERT_TRUE(enter());
  other->Leave();
  ASSERT_TRUE(Gets([&] { return players() == 2; }));
  ASSERT_EQ(Send(proto::FinishActionsvRoomSendData()), "success{}");
  ASSERT_TRUE(enter());
  other = nullptr; // killed, without a word
  ASSERT_TRUE(Gets([&] { return players() == 2; })) << "nobody waits for who is gone";
  ASSERT_EQ(Send(proto::FinishActionsvRoomSendData()), "success{}");
  ASSERT_TRUE(enter(true));

  Use(own);
  InGameMediator::manager()->actionsvClient->ownMultiHandler->SendForceStart();
  EXPECT_TRUE(Gets([&] {
    other->Step();
    if (Actor()) Attack();
    return other->isOver && Mine().user_battle() && Mine().user_battle()->play_state == BattleState::None;
  }));
  EXPECT_GT(other->attacks, 0) << "the friend fights too";

  Use(others); // who would like to fight once more
  ASSERT_EQ(Send(proto::FinishActionsvRoomSendData()), "success{}");
  ASSERT_EQ(Send(proto::StartCoopSendData{quest, 101}), "success{}");
  const proto::SearchCoopRoomSendData search{number};
  int64_t refusal = 0;
  SocialsvProtoGen::Send(search, {}, {network, [&](int64_t code, const std::string&) { refusal = code; }});
  const auto asked = std::chrono::steady_clock::now();
  for (int i = 0; i < 2000 && refusal == 0; i++) { // the servers hold it back in real time; the game's stands still
    engine::WebRequest::Rest(0.01);
    world.Frame();
  }
  EXPECT_EQ(refusal, -10050000) << "the host still looks at the result";
  EXPECT_GT(std::chrono::steady_clock::now() - asked, std::chrono::seconds(5)) << "and has time to decide";
  InGameMediator::Destroy();
  const double gone = clock.RealTime();
  ASSERT_TRUE(Gets([&] { return clock.RealTime() > gone + 7; }));
  EXPECT_THAT(Send(search), StartsWith("warning -1050010 ")) << "no other room will come";
}

namespace {

struct CompanionsTest : ServedBattleTest {
  static int Players() {
    return InGameMediator::isValid() ? int(InGameMediator::manager()->entities->players.Count()) : 0;
  }
  int32_t Enter(bool isRematch) {
    EXPECT_EQ(Send(proto::StartCoopSendData{1000101, 101}), "success{}");
    matching.CreateRoom(WorkerType::Coop, {.isRematch = isRematch}, {});
    EXPECT_TRUE(Gets([] { return Players() > 0; }));
    return InGameMediator::manager()->actionsvClient->roomSv.number;
  }
  void SetOutTogether() {
    InGameMultiHandler& room = *InGameMediator::manager()->actionsvClient->ownMultiHandler;
    room.SendPermitMatching(true, {});
    ASSERT_TRUE(Gets([] { return Players() == 3; })) << "the host, the enemies, and who was sent";
    room.SendForceStart();
    ASSERT_TRUE(Gets([] { return Actor(); }));
  }
  static void Order(const std::string& command) {
    auto* order = ActionsvMsgPackGen::AdminCmd::Get();
    order->str = command;
    NetworkTmpl::iact()->Handler.SendPacket(order);
  }
  static void SetHp(const InGamePlayer& player, int hp) {
    for (const InGameCard* card : player.cards) {
      Order("/hp " + std::to_string(card->objid()) + " " + std::to_string(hp));
    }
  }
};

} // namespace

TEST_F(CompanionsTest, ComeBackForAnotherBattle) {
  const int32_t number = Enter(false);
  SetOutTogether();
  InGameMediator::manager()->playerGame->GiveUp();
  ASSERT_TRUE(Ends(GameResult::Retire));

  EXPECT_EQ(Enter(true), number) << "friends look for it there";
  EXPECT_TRUE(Gets([] { return Players() == 4; })) << "both who had fought along";
}

TEST_F(CompanionsTest, WinForWhoHasFallenAndGoesAhead) {
  Enter(false);
  SetOutTogether();
  const InGameEntities& entities = *InGameMediator::manager()->entities;
  InGamePlayer& self = *entities.self();
  ASSERT_TRUE(Gets([&] {
    if (!Actor()) return self.isDead();
    for (const char* side : {"0", "1"}) Order(std::string("/full ") + side);
    SetHp(self, 1);
    Attack();
    return false;
  }));
  Order("/buff_mode 0 muteki on");
  SetHp(*entities.opponent(), 1);
  InGameMediator::manager()->playerGame->GiveUp();
  ASSERT_TRUE(Ends(GameResult::Retire));

  std::vector<proto::CoopHistoryInfo> waiting;
  SocialsvProtoGen::Send(
      proto::GetCoopListSendData(),
      {network, [&](std::shared_ptr<proto::GetCoopListReceiveData> reply) { waiting = reply->histories; }});
  ASSERT_TRUE(Gets([&] { return !waiting.empty(); }));
  EXPECT_EQ(waiting[0].game_result, GameResult::Win);
}
