/*
 * Sets up a battle between two parties and lets a test play the server's part. Messages made by
 * the Say methods go straight into the client's queue and are handed out as frames pass, while
 * what the client sends travels to an ActionServer that records it. The constructor starts the
 * battle and waits for the client's join; `Begin()` then takes it to the point where the first
 * wave stands. After that a test combines `Offer()`, `SayHit()` and `SayTurn()` and checks the
 * cards or the messages received.
 */
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "battle/net/InGameActionsvClient.h"
#include "battle/screen/InGameTop.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameMediator.h"
#include "data/tables/CardTables.h"
#include "data/tables/SkillTables.h"
#include "game/home/UserManager.h"
#include "net/action/ActionsvClient.h"
#include "net/action/messages/ActionsvMessages.h"
#include "records/player/User.h"
#include "tests/data/tables/TableMaker.h"
#include "tests/net/NetworkTest.h"
#include "tests/net/action/ActionServer.h"

using GameGen = ActionsvGameMsgPackGen;
using PlayerGen = ActionsvPlayerMsgPackGen;
using CardGen = ActionsvCardMsgPackGen;
using UserGen = ActionsvUserMsgPackGen;

// A battle of two parties of two cards each that goes frame by frame. What the test says counts as sent by the server;
// what the client sends goes over a real connection.
struct BattleTest : NetworkTest {
  // The user this client plays as: UserManager holds it, and the own player in Begin carries it
  // too. The enemy player has -1 instead.
  static constexpr int32_t OwnId = 7;
  // Object ids, which address messages to players and cards. They are separate from user ids and
  // from the card ids of the table below.
  static constexpr int32_t OwnPlayer = 100001, Enemy = 100002;
  static constexpr int32_t Hero = 200001, Friend = 200002, Wolf = 200003, Boss = 200004;

  BattleTest() {
    // The server has no loop of its own here; it works one step whenever the world takes input, so
    // waiting for a message needs frames.
    polling_ = world.onInput.Connect({http, [this] { server.Step(); }});
    Add<UserManager>().userinfo = std::make_shared<proto::UserInfo>(proto::UserInfo{.userid = OwnId});
    // Comes last, as the battle needs the user and the tables. The tables are members and so exist
    // before this body runs.
    battle = StartBattle(WorkerType::Story);
  }

  template <class T>
  static T& Add() {
    return engine::SceneObject::Create("Manager").Add<T>();
  }

  InGameManager* StartBattle(WorkerType type) {
    InGameMediator::Create(false, InGame::ReplayType::None);
    InGameMediator::OnSetWorkerType(type);
    const proto::RoomSvForkResponse room{
        .host = "127.0.0.1", .port = uint16_t(server.Port()), .roomid = 5, .auth_token = "first"};
    InGameMediator::ConnectToActionSv(room, [](bool) {});
    // The join proves that the connection stands. The server's list is not cleared here, so the
    // first Sends call does that.
    EXPECT_TRUE(Reaches([&] { return HasSent<UserGen::Join2>(); }));
    return InGameMediator::manager();
  }

  void Frames(int count = 1, double seconds = 1.0 / 30) {
    for (int i = 0; i < count; i++) {
      clock.Pass(seconds);
      world.Frame();
    }
  }

  // The message waits in the queue; the next frame hands it out.
  template <class T>
  const Pelmo::IPacketData* Say(PacketOwnerType owner, int32_t id, const std::function<void(T& data)>& fill = {}) {
    // `fill` runs before the message is queued and before this returns, so it may refer to the
    // caller's locals. The packet takes the data over; the returned pointer is not the caller's to
    // free.
    T* data = T::Get();
    if (fill) fill(*data);
    battle->actionsvClient->hub().RecvPacket(Pelmo::Packet::Create({T::INDEX, owner, id}, Pelmo::PacketDataPtr(data)));
    return data;
  }
  template <class T>
  const Pelmo::IPacketData* SayGame(const std::function<void(T& data)>& fill = {}) {
    return Say<T>(PacketOwnerType::Game, 1, fill);
  }
  template <class T>
  const Pelmo::IPacketData* SayCard(int32_t objid, const std::function<void(T& data)>& fill = {}) {
    // Addresses objects, so players are reached this way too, by OwnPlayer or Enemy.
    return Say<T>(PacketOwnerType::Object, objid, fill);
  }
  void SayState(GameState state) {
    SayGame<GameGen::StartGameState>([=](auto& data) { data.game_state = state; });
  }
  void SayStage(GameStageState state) {
    SayGame<GameGen::StartGameStageState>([=](auto& data) { data.stage_state = state; });
  }
  // Whether anything still waits for something.
  bool IsQuiet() const { return !battle->actionsvClient->hub().LastQueued(); }

  template <class T>
  bool HasSent() const {
    return std::ranges::count(server.received, T::INDEX) > 0;
  }
  // Forgets what was sent before.
  template <class T>
  testing::AssertionResult Sends() {
    const testing::AssertionResult result = Reaches([&] { return HasSent<T>(); });
    // Drops everything received, not just this kind. Without it, the second wait for
    // FinishGameState in Begin would be met by the first message.
    server.received.clear();
    return result;
  }

  // The number sets the turn: card 1 acts at 100 and card 2 at 200. All four skill slots start
  // with the same placeholder entry.
  static CardGen::Card Card(int32_t objid, int32_t cardid, int32_t number, GameCardPlace place) {
    CardGen::Card card{.objid = objid, .cardid = cardid, .number = number, .number_max = 2};
    card.param = {
        .hp_now = 100, .hp_max = 100, .sp_now = 0, .sp_max = 3000, .next_action_time = number * 100, .place = place};
    card.param.skills.resize(4, {0, -1});
    return card;
  }
  static PlayerGen::Player Player(int32_t userid, GameSide side, std::vector<CardGen::Card> cards) {
    PlayerGen::Player player{.userid = userid, .side = side, .cards = std::move(cards), .number = 1};
    player.param.tp_max = 5;
    return player;
  }
  // The client has joined, both players appear, and the first wave stands on the field.
  void Begin() {
    // The token replaces the "first" that the room was booked with.
    Say<UserGen::JoinRes2>(PacketOwnerType::User, OwnId, [](auto& data) { data.auth_token = "second"; });
    SayCard<PlayerGen::Pop>(OwnPlayer, [](auto& data) {
      data.player =
          Player(OwnId, GameSide::A, {Card(Hero, 1, 1, GameCardPlace::Hand), Card(Friend, 2, 2, GameCardPlace::Hand)});
    });
    // The enemy's cards start in the stack and reach the field with the wave further down.
    SayCard<PlayerGen::Pop>(Enemy, [](auto& data) {
      data.player =
          Player(-1, GameSide::B, {Card(Wolf, 3, 1, GameCardPlace::Stack), Card(Boss, 3, 2, GameCardPlace::Stack)});
    });
    // The client must report each stage done before the server goes on, so the waits stand between
    // the messages that depend on them.
    EXPECT_TRUE(Sends<GameGen::FinishGameState>());
    SayGame<GameGen::SettingGameSpGauge>([](auto& data) { data.gauge_use = 1000; });
    SayGame<GameGen::UpdateWaveCountMax>([](auto& data) { data.wave_count_max = 1; });
    SayState(GameState::Start);
    EXPECT_TRUE(Sends<GameGen::FinishGameState>());
    SayState(GameState::Stage);
    SayStage(GameStageState::Wave);
    SayGame<GameGen::UpdateWaveCountNow>([](auto& data) { data.wave_count_now = 1; });
    for (int32_t objid : {Wolf, Boss}) {
      SayCard<CardGen::Update>(objid, [&](auto& data) {
        data.param = Card(objid, 3, objid == Wolf ? 1 : 2, GameCardPlace::Hand).param;
        // Puts the enemies between the own cards: Hero acts at 100, Wolf at 150, Friend at 200 and
        // Boss at 250.
        data.param.next_action_time += 50;
      });
    }
    SayCard<CardGen::EnemyEntry>(Boss, [](auto& data) { data.boss_idx = 1; });
    SayGame<GameGen::NextWave>();
    EXPECT_TRUE(Sends<GameGen::FinishGameStageState>());
    SayStage(GameStageState::Setup);
    SayStage(GameStageState::Start);
    Frames(2);
    // Nothing may be left in the queue, or the test's own messages would wait behind it.
    EXPECT_TRUE(IsQuiet());
  }
  // The card may choose, any command against either enemy.
  void Offer(int32_t objid) {
    // The possible targets are sent before the card is told that it may choose, so they are known
    // when the choice opens.
    SayCard<CardGen::ActionCanSelectSkillTarget>(objid, [](auto& data) {
      for (int32_t command = 0; command < 4; command++) data.skill_targets.push_back(AgainstEnemies(command));
      data.tension_skill_targets.push_back(AgainstEnemies(3));
    });
    SayCard<CardGen::ActionCanSelect>(objid);
    SayCard<CardGen::ActionSelectTime>(objid);
    Frames();
  }
  // The player picks one of the rival's two cards; both are offered for any command.
  static CommonMsgPackGen::SkillTargetInfo AgainstEnemies(int32_t command) {
    return {.skill_idx = command,
            .selects = {{SkillTargetType::Object,
                         SkillTargetSide::Rival,
                         SkillTargetSelectType::Choose,
                         {{Wolf, 0}, {Boss, 0}},
                         {}}}};
  }
  void SayHit(int32_t objid, int32_t hp, const std::function<void(CardGen::ActionDefence& data)>& fill = {}) {
    // The new hit points go ahead of the blow that caused them.
    SayCard<CardGen::UpdateHp>(objid, [=](auto& data) { data.hp_now = hp, data.hp_max = 100; });
    SayCard<CardGen::ActionDefence>(objid, [&](auto& data) {
      data.atker_objid = Hero;
      // Runs after the attacker is set to Hero, so a test can name another one.
      if (fill) fill(data);
    });
  }
  // A turn of the card that hits as the test says.
  void SayTurn(int32_t objid, const std::function<void()>& hits) {
    // The message type is deduced from the second argument, whose value is not used. That is why
    // the null pointers below are enough.
    const auto play = [this]<class Message>(GamePlayState state, Message*) {
      SayGame<Message>([=](auto& data) { data.play_state = state; });
    };
    GameGen::StartGamePlayState* start = nullptr;
    GameGen::EndGamePlayState* end = nullptr;
    SayCard<CardGen::ActionStart>(objid);
    play(GamePlayState::Skill, start);
    SayGame<GameGen::BeginAction>();
    SayCard<CardGen::ActionSkill>(objid, [](auto& data) { data.skillid = 11, data.target_objids = {Wolf}; });
    // Whatever the test says here is queued between BeginAction and EndAction and so belongs to
    // this action. No frame passes in this method, so the whole turn waits until the test runs
    // some.
    hits();
    SayGame<GameGen::EndAction>();
    play(GamePlayState::Skill, end);
    play(GamePlayState::After, start);
    play(GamePlayState::After, end);
  }
  InGameCard& CardOf(int32_t objid) { return *battle->entities->GetCardFromObjid(objid); }
  InGamePlayerGame& Game() { return *battle->playerGame; }

  // Hero is card 1, Friend card 2, and Wolf and Boss share card 3. The skill ids refer to the
  // skill table below.
  TableMaker<BattleCardContainer> cards{"battlecard",
                                        R"(key,charaid,modelid,attackSkillid,skillid1,skillTensionType,skillTensionName
1,1,-1,11,12,Special,hot
2,2,-1,11,13,None,
3,3,-1,11,12,None,
)"};
  TableMaker<SkillContainer> skills{"skill", R"(key,name,type,spGauge,skill_motion
11,Strike,Normal,0,ATTACK
12,Storm,Special,1000,SKILL_SP01
13,Mend,Special,1000,SKILL_BUFF
)"};
  // Hero's "hot" points to this row. It uses 3 tension points, which fits into the tp_max of 5
  // that Player sets.
  TableMaker<SkillTensionContainer> tensions{"skilltension", "key,useTp\nhot,3\n"};
  ActionServer server{AllActionsvMessages()};
  InGameManager* battle;

 private:
  // Declared last, so the connection is cut before the server it steps is destroyed.
  engine::Connection polling_;
};
