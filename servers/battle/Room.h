#pragma once

#include <algorithm>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "Battle.h"
#include "records/SvErr.h"
#include "records/data/Battle.h"

namespace servers {

// Where a member of a room hears of the battle. Ends with the connection.
class RoomLine {
 public:
  virtual void Send(const Pelmo::PacketHeader& header, const Pelmo::IPacketData& data) = 0;
  virtual void End() {} // another client has taken the place

 protected:
  ~RoomLine() = default;
};

// A room on the action server: its members' lines and the battle that they fight. It brings the members from one state
// of the battle to the next, takes their orders, gives those that nobody gives in time, and tells whoever comes back
// where the battle stands.
class Room final : BattleMessages::Sink {
 public:
  using GameGen = ActionsvGameMsgPackGen;
  using UserGen = ActionsvUserMsgPackGen;
  using Player = ActionsvPlayerMsgPackGen::Player;

  // What is told to one alone goes to its line.
  struct Member final : BattleMessages::Sink {
    int32_t userid = 0;
    std::string bookingToken;        // of the social server; whoever comes with it knows nothing of the battle
    std::vector<std::string> tokens; // of its client's joins, from the last one on that it has surely heard of
    RoomLine* line = nullptr;        // null while they are away,
    double awaySince = 0;            // since then
    bool isListening = false;        // they have been told where the battle stands
    bool isNewEntry = false;         // their client has nothing of the battle yet
    GameState finished{};            // what it has shown
    bool isWaveShown = false;
    bool isAuto = false; // the server chooses their next order
    GameGen::ChangeAutoMode autoMode;
    int32_t plannedCard = 0; // for which the player has chosen ahead
    Order plan;
    bool hasTakenResult = false; // then the room is nothing to them any more
    bool awaitsOutcome = false;  // but hears how the others did

    // What their client knows of the room, as long as they wait there.
    struct Told {
      std::vector<int32_t> players; // objids
      bool isOpen = false;          // to all
      std::optional<bool> mayStart; // nothing for who has no say in it
      bool isSentAway = false;
    };
    Told told;

    void TakeMessage(const Pelmo::PacketHeader& header, Pelmo::PacketDataPtr data) override;
  };

  Room(int64_t id, WorkerType type, int32_t contentid, Chance& chance);
  Room(const Room&) = delete;

  const int64_t id;
  int32_t Number() const { return number_; } // that friends tell each other
  const WorkerType type;
  const int32_t contentid;
  std::string passwd;    // who knows it may come too; without one anybody may
  int64_t clock = 0;     // seconds by which the players' time is ahead of this machine's
  bool isHosted = false; // the first member says when it begins
  Battle battle;
  size_t memberMax = 1;                      // so many players fight;
  std::vector<std::vector<Fighter>> company; // who takes the places that nobody takes in time brings one of these
  std::vector<GameGen::BattleRegulationConditionInfo> conditions; // that the player has set
  std::vector<Player> neighbours;                                 // who brings it

  const std::vector<std::unique_ptr<Member>>& Members() const { return members_; }
  Member& Add(const Player& player, std::vector<Fighter> party);
  Member* FindMember(int32_t userid) const;
  bool IsOpen() const { return !members_.empty() && HasPlace(); }
  bool IsGathering() const { return state_ == GameState::Match && memberMax > 1; } // nobody fights yet
  bool IsFighting(int32_t userid) const { return FindMember(userid) && battle.ResultOf(userid) == GameResult::None; }
  // Somebody of the house who waits here for help, and stays.
  void LetWait(const Player& player);
  // Whoever of the neighbours would bring the same party as the first one comes last.
  void MixParties();
  bool HasHostOfTheHouse() const { return staying_ > 0; }
  // After a battle of several its members may go on together: who of the house was there comes again by itself, and the
  // others find the room by its number.
  bool CanMeetAgain() const;
  void MeetAgain(const Room& former);
  bool HasHostLeft() const; // so that nobody opens the next room
  // Whoever goes while the others still wait for the battle is no member any more.
  void GiveUp(Member& member);

  // Null when nobody here has such a token.
  Member* Join(const UserGen::Join2& data, RoomLine& line);
  // The line has gone. The battle waits, or goes on without its user.
  void Lose(Member& member, const RoomLine& line);
  void Receive(Member& member, const Pelmo::PacketHeader& header, const Pelmo::IPacketData& data);
  // For what happens by itself.
  void Step();

 private:
  void TakeMessage(const Pelmo::PacketHeader& header, Pelmo::PacketDataPtr data) override;

  bool IsRealTime() const;
  int32_t GameTime(double time) const;
  BattleMessages::Settings Settings() const;
  void TellSettings(BattleMessages messages) const;
  void TellPlayer(const Side& side, BattleMessages messages, bool isBack = false) const;
  bool HasPlace() const { return state_ == GameState::Match && !broken_ && members_.size() + guests_ < memberMax; }
  // What has changed in the room, before its battle, since the member heard of it last.
  void TellRoom(Member& member) const;
  void TellRoom() const;
  // Once everybody has shown what there was to show.
  void Proceed();
  bool HaveAll(const std::function<bool(const Member& member)>& condition) const;
  bool IsPlayedFor(const Member& member) const;
  bool IsDeserted() const;
  void Dismiss(int32_t userid);
  void Break(SvErr reason);
  void MoveGuests();
  void InviteGuest();
  void Welcome(const Player& player, std::vector<Fighter> party);
  void RemovePlayer(int32_t userid);
  void InviteCompany();
  void Begin();
  void OpenStage();
  void BringWave();
  void GoOn();
  void OfferOrder(BattleMessages messages);
  void ExpectOrder();
  void ShowAhead();
  void OfferAhead(Member& member);
  void TellReserved(Member& member) const;
  void TellCompanyPlans(BattleMessages messages) const;
  static void TellPlan(BattleMessages messages, const Fighter& fighter, const Order& order);
  Order OrderNow() const;
  void CarryOut(const Order& order);
  void OnReserveSkill(Member& member, int32_t objid, const ActionsvCardMsgPackGen::UseReserveSkill& data);
  void OnPredictAutoMode(Member& member, const GameGen::PredictChangeAutoMode& data);
  void OnUseSkill(Member& member, int32_t objid, const ActionsvCardMsgPackGen::UseSkill& data);
  void OnChangeAutoMode(Member& member, const GameGen::ChangeAutoMode& data);
  bool IsHost(const Member& member) const { return &member == members_.front().get(); }
  void OnPermitMatching(Member& member);
  void OnSkip(Member& member);
  void PlayOut();
  void OnComebackReady(Member& member);
  void Finish();
  void TellRematchLimit(Member& member) const;

  Chance& chance_;
  std::vector<std::unique_ptr<Member>> members_;
  GameState state_ = GameState::Match;
  GameStageState stage_ = GameStageState::Init;
  bool isForced_ = false;       // nobody waits for further members
  std::optional<SvErr> broken_; // why all members are sent away
  std::vector<int32_t> gone_;   // objids of players who were there
  int32_t number_;
  size_t guests_ = 0;    // of the house
  size_t staying_ = 0;   // so many of them don't go
  size_t returning_ = 0; // so many of them are on their way
  bool hasGuestGone_ = false;
  double nextGuest_;     // then one comes, or goes
  bool isMuted_ = false; // the rest is reckoned without being shown
  double began_;
  double shownAt_ = 0; // by then clients have shown all that they were told; 0 once they have
  double ended_ = 0;
  double orderUntil_ = 0; // then the server chooses; 0 for never
  int32_t selectEnd_ = 0; // the same in game time, as the player sees it
};

} // namespace servers
