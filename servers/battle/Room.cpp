#include "Room.h"

#include <algorithm>

#include "battle/state/InGameLogic.h"
#include "engine/device/Clock.h"
#include "net/action/messages/ActionsvMsgPackGen.h"
#include "net/action/messages/ActionsvMultiMsgPackGen.h"
#include "records/SvErr.h"
#include "servers/State.h"

namespace servers {
namespace {

using CardGen = ActionsvCardMsgPackGen;
using MultiGen = ActionsvMultiMsgPackGen;
using GameGen = ActionsvGameMsgPackGen;
using PlayerGen = ActionsvPlayerMsgPackGen;

constexpr int32_t refused = int32_t(SvErr::Generic);
constexpr int32_t selectSeconds = 20; // in battles of several, where others wait;
constexpr int32_t missedTurns = 2;    // who misses so many is played for
constexpr int32_t choosesAhead = 1;   // from this version of the rules on
constexpr double proxySeconds = 1.5;  // before it acts for somebody without a player
constexpr double companySeconds = 10; // so long the others may come,
constexpr double guestSeconds = 4;    // and then somebody of the house does
constexpr double hostSeconds = 300;   // so long a host may wait
constexpr double awaySeconds = 30;    // and the others for somebody whose line was lost
constexpr double lostSeconds = 300;   // and where nobody waits; then a battle goes on without them
constexpr double rematchSeconds = 60; // after the end they may agree on another battle
constexpr double nextRoomSeconds = 6; // which the host books without a line to the former one
constexpr double lookSeconds = 12;    // in which each of the others looks for it once
constexpr int32_t MultiId = 3;        // the owner of what concerns the room before its battle

double Now() {
  return engine::Clock::Current().RealTime();
}

// How long clients show what the server reckons at once; rather too long than too short.
double SecondsToShow(const Pelmo::IPacketData& data) {
  switch (data.Index()) {
    case GameGen::StartOfferMission::INDEX:
      return 3;
    case CardGen::ActionSkill::INDEX:
      return 4;
    case CardGen::ActionSpecial2::INDEX:
      return 6;
    case GameGen::ActionOffer::INDEX:
      return 8;
    default:
      return 0;
  }
}

} // namespace

void Room::TakeMessage(const Pelmo::PacketHeader& header, Pelmo::PacketDataPtr data) {
  if (!isMuted_) shownAt_ = std::max(shownAt_, Now()) + SecondsToShow(*data);
  for (const auto& member : members_) {
    if (!isMuted_ && member->line && member->isListening) member->line->Send(header, *data);
  }
}

void Room::Member::TakeMessage(const Pelmo::PacketHeader& header, Pelmo::PacketDataPtr data) {
  if (line) line->Send(header, *data);
}

Room::Room(int64_t id, WorkerType type, int32_t contentid, Chance& chance)
    : id(id),
      type(type),
      contentid(contentid),
      battle(chance, *this),
      chance_(chance),
      number_(100000 + int32_t(id * 7919 % 900000)),
      nextGuest_(Now() + guestSeconds),
      began_(Now()) {}

bool Room::IsRealTime() const {
  return InGameLogic::IsWorkerTypeRealTimeBattle(type);
}

int32_t Room::GameTime(double time) const {
  return int32_t(time - began_) + 1;
}

BattleMessages::Settings Room::Settings() const {
  return {.spGaugeUse = Battle::SpGaugeUse,
          .actionSelectTimeMsec = selectSeconds * 1000,
          .skillCustomFuncs = Introduce(battle.changeKinds),
          .conditions = conditions,
          .gameTime = GameTime(Now()),
          .waveMax = battle.WaveMax(),
          .waveNow = battle.WaveNow(),
          .limitTime = {}};
}

void Room::TellSettings(BattleMessages messages) const {
  messages.TellSettings(Settings());
  battle.TellTurnsLeft(messages);
  battle.TellTotalDamage(messages);
  if (!IsRealTime()) return;
  messages.TellGame<GameGen::SettingLogicVersion>([](auto& data) { data.version = choosesAhead; });
  messages.TellGame<GameGen::SettingGameActionSelectTimeOverCount>(
      [](auto& data) { data.timeover_count = missedTurns; });
}

Room::Member* Room::FindMember(int32_t userid) const {
  const auto found = std::ranges::find(members_, userid, [](const auto& member) { return member->userid; });
  return found != members_.end() ? found->get() : nullptr;
}

void Room::TellPlayer(const Side& side, BattleMessages messages, bool isBack) const {
  const auto fill = [&](auto& data) { data.player = battle.RecordOf(side); };
  isBack ? messages.TellObject<PlayerGen::Repop>(side.objid, fill)
         : messages.TellObject<PlayerGen::Pop>(side.objid, fill);
}

Room::Member& Room::Add(const Player& player, std::vector<Fighter> party) {
  Member& member = *members_.emplace_back(std::make_unique<Member>());
  member.userid = player.userid;
  member.awaySince = Now();
  Welcome(player, std::move(party));
  return member;
}

void Room::Welcome(const Player& player, std::vector<Fighter> party) {
  auto& record = battle.Add(GameSide::A, player.userid, player.name, std::move(party), player.rank).record;
  if (player.profile_cardid != 0) record.profile_cardid = player.profile_cardid;
  record.select_user_titles = player.select_user_titles;
  TellRoom();
}

Room::Member* Room::Join(const UserGen::Join2& data, RoomLine& line) {
  Member* member = FindMember(data.userid);
  if (!member || data.auth_token.empty()) return nullptr;
  const bool isNewEntry = data.auth_token == member->bookingToken;
  const auto known = std::ranges::find(member->tokens, data.auth_token);
  if (!isNewEntry && known == member->tokens.end()) return nullptr;
  member->isNewEntry = isNewEntry;
  member->finished = GameState::Init; // the client tells it again
  member->isWaveShown = false;
  member->told = {};
  if (!isNewEntry) member->told.players = gone_; // it may have missed that they went
  member->tokens.erase(member->tokens.begin(), isNewEntry ? member->tokens.end() : known);
  member->tokens.push_back(State::NewKey());
  RoomLine* former = std::exchange(member->line, &line);
  // Perhaps on another device: the one before must not wait for a battle that goes on here.
  if (isNewEntry && former && former != &line) former->End();
  const bool isUnderWay = state_ != GameState::Match;
  member->isListening = !isUnderWay;
  BattleMessages(*member).Tell<UserGen::JoinRes2>(PacketOwnerType::User, member->userid, [&](auto& res) {
    res.gameid = BattleMessages::GameId;
    res.auth_token = member->tokens.back();
    res.comeback_ready = isUnderWay;
  });
  TellRoom(*member);
  return member;
}

void Room::TellRoom() const {
  for (const auto& member : members_) TellRoom(*member);
}

void Room::TellRoom(Member& member) const {
  if (!member.line) return;
  BattleMessages one(member);
  Member::Told& told = member.told;
  for (const int32_t objid : gone_) {
    if (std::erase(told.players, objid) > 0) one.TellObject<PlayerGen::Out>(objid);
  }
  if (state_ != GameState::Match) return; // the battle tells who is there
  for (const Side& side : battle.Sides()) {
    if (std::ranges::count(told.players, side.objid) > 0) continue;
    told.players.push_back(side.objid);
    TellPlayer(side, one);
  }
  // The host needn't wait for further members, unless nobody else is there and nobody was let in.
  std::optional<bool> mayStart;
  if (IsHost(member) && HasPlace()) mayStart = passwd.empty() || members_.size() + guests_ > 1;
  const bool isNewHost = mayStart && !told.mayStart; // whose client has no button for it until the room is open
  const bool isForAll = memberMax > 1 && passwd.empty();
  if (isForAll && (isNewHost || !told.isOpen)) {
    one.Tell<MultiGen::EnablePermitMatching>(PacketOwnerType::Game, MultiId);
    told.isOpen = true;
  }
  if (mayStart && mayStart != told.mayStart) {
    *mayStart ? one.Tell<MultiGen::EnableForceStart>(PacketOwnerType::Game, MultiId)
              : one.Tell<MultiGen::DisableForceStart>(PacketOwnerType::Game, MultiId);
    told.mayStart = mayStart;
  }
  if (broken_ && !std::exchange(told.isSentAway, true)) {
    one.Tell<UserGen::ForceLeave>(PacketOwnerType::User, member.userid,
                                  [this](auto& data) { data.res.code = int32_t(*broken_); });
  }
}

void Room::Lose(Member& member, const RoomLine& line) {
  if (member.line != &line) return; // they have come back already
  member.line = nullptr;
  member.awaySince = Now();
  member.isListening = false;
  Proceed();
}

void Room::Receive(Member& member, const Pelmo::PacketHeader& header, const Pelmo::IPacketData& data) {
  const auto is = [&]<class T>(const T*& as) {
    as = data.Index() == T::INDEX ? static_cast<const T*>(&data) : nullptr;
    return as != nullptr;
  };
  const GameGen::FinishGameState* gameState;
  const GameGen::FinishGameStageState* stageState;
  const GameGen::ChangeAutoMode* autoMode;
  const GameGen::PredictChangeAutoMode* nextAutoMode;
  const CardGen::UseSkill* skill;
  const CardGen::UseReserveSkill* nextSkill;
  const UserGen::Stamp* stamp;
  const ActionsvMsgPackGen::AdminCmd* command;
  if (is(gameState)) {
    BattleMessages(member).TellGame<GameGen::FinishGameStateRes>();
    member.finished = gameState->game_state;
    Proceed();
  } else if (is(stageState)) {
    BattleMessages(member).TellGame<GameGen::FinishGameStageStateRes>();
    member.isWaveShown |= stageState->stage_state == GameStageState::Wave;
    Proceed();
  } else if (is(skill)) {
    OnUseSkill(member, header.owner_id, *skill);
  } else if (is(autoMode)) {
    OnChangeAutoMode(member, *autoMode);
  } else if (is(nextSkill)) {
    OnReserveSkill(member, header.owner_id, *nextSkill);
  } else if (is(nextAutoMode)) {
    OnPredictAutoMode(member, *nextAutoMode);
  } else if (data.Index() == MultiGen::ForceStart::INDEX) {
    isForced_ |= IsHost(member);
    Proceed();
  } else if (data.Index() == MultiGen::PermitMatching::INDEX) {
    if (IsHost(member)) OnPermitMatching(member);
  } else if (data.Index() == GameGen::Giveup::INDEX) {
    const bool isAllowed = IsFighting(member.userid);
    BattleMessages(member).TellGame<GameGen::GiveupRes>([&](auto& res) { res.res.code = isAllowed ? 0 : refused; });
    if (isAllowed) GiveUp(member);
  } else if (data.Index() == GameGen::SkipGame::INDEX) {
    OnSkip(member);
  } else if (data.Index() == UserGen::ComebackReady::INDEX) {
    OnComebackReady(member);
  } else if (data.Index() == PlayerGen::FinishComeback::INDEX) {
    BattleMessages(member).TellObject<PlayerGen::FinishComebackRes>(header.owner_id);
  } else if (data.Index() == UserGen::Leave::INDEX) {
    const bool hasBegun = state_ == GameState::Start || state_ == GameState::Stage; // then the player stays
    BattleMessages(member).Tell<UserGen::LeaveRes>(PacketOwnerType::User, member.userid, [=](auto& res) {
      res.res.code = hasBegun ? int32_t(SvErr::ActionsvRoomLeaveStarted) : 0;
    });
    if (!hasBegun) GiveUp(member);
  } else if (is(command)) {
    ActionsvMsgPackGen::AdminCmdRes res;
    if (state_ != GameState::Stage || !battle.Obey(command->str)) res.res = {refused, "can't do " + command->str};
    if (member.line) member.line->Send({res.Index(), header.owner_type, header.owner_id}, res);
  } else if (is(stamp)) {
    for (const auto& other : members_) {
      if (other.get() != &member && other->line) {
        other->line->Send({UserGen::Stamp::INDEX, PacketOwnerType::User, member.userid}, *stamp);
      }
    }
  }
}

// Of those who are there. In a battle nobody waits long for a client that the player has put aside.
bool Room::HaveAll(const std::function<bool(const Member& member)>& condition) const {
  const bool isLate = state_ != GameState::Match && Now() >= shownAt_ + awaySeconds;
  const auto isReady = [&](const auto& member) { return member->line && condition(*member); };
  if (isLate && std::ranges::any_of(members_, isReady)) return true;
  return std::ranges::all_of(members_, [&](const auto& member) { return !member->line || isReady(member); });
}

void Room::Proceed() {
  if (std::ranges::none_of(members_, [](const auto& member) { return member->line != nullptr; })) return;
  const bool isStateShown = HaveAll([this](const Member& member) { return member.finished == state_; });
  if (state_ == GameState::Match) {
    const bool isLate = !isHosted && Now() >= began_ + companySeconds;
    const bool isComplete = members_.size() + guests_ == memberMax || isForced_ || isLate;
    if (isComplete && isStateShown && !broken_) Begin();
  } else if (state_ == GameState::Start) {
    if (isStateShown) OpenStage();
  } else if (state_ == GameState::Stage && stage_ == GameStageState::Wave) {
    if (!HaveAll([](const Member& member) { return member.isWaveShown; })) return;
    stage_ = GameStageState::Start;
    BattleMessages all(*this);
    all.OpenStage();
    if (battle.WaveNow() == 1) battle.offer.Tell(all);
    GoOn();
  }
}

// Anybody may be sent here from now on.
void Room::OnPermitMatching(Member& member) {
  passwd.clear();
  BattleMessages(member).Tell<MultiGen::PermitMatchingRes>(PacketOwnerType::Game, MultiId);
  TellRoom();
}

// One place stays free for a real player. At most one guest thinks better of it, and then somebody else comes.
void Room::MoveGuests() {
  if (company.empty() || Now() < nextGuest_) return;
  nextGuest_ = Now() + guestSeconds;
  if (returning_ > 0) {
    returning_--;
    if (members_.size() + guests_ < memberMax) InviteGuest();
  } else if (!passwd.empty()) {
    return;
  } else if (guests_ > staying_ && !hasGuestGone_) {
    if (!chance_.Happens(1, 4)) return;
    hasGuestGone_ = true;
    const auto guest = neighbours.begin() + ptrdiff_t(--guests_ % neighbours.size());
    RemovePlayer(guest->userid);
    std::rotate(guest, guest + 1, neighbours.end());
  } else if (members_.size() + guests_ + 1 < memberMax) {
    InviteGuest();
  }
}

void Room::LetWait(const Player& player) {
  std::erase_if(neighbours, [&player](const Player& one) { return one.userid == player.userid; });
  neighbours.insert(neighbours.begin(), player);
  MixParties();
  staying_ = 1;
  InviteGuest();
}

void Room::MixParties() {
  const int32_t first = neighbours.front().userid;
  std::stable_partition(neighbours.begin() + 1, neighbours.end(),
                        [&](const Player& one) { return (one.userid - first) % int32_t(company.size()) != 0; });
}

// Somebody of the house, who greets. Whoever comes again brings the same party.
void Room::InviteGuest() {
  constexpr int32_t greeting = 1;
  const Player& guest = neighbours[guests_++ % neighbours.size()];
  std::vector<Fighter> party = company[size_t(std::abs(guest.userid) - 1) % company.size()];
  std::ranges::rotate(party, party.begin() + ptrdiff_t(guests_ % party.size())); // somebody else leads it
  Welcome(guest, std::move(party));
  BattleMessages(*this).Tell<UserGen::Stamp>(PacketOwnerType::User, guest.userid,
                                             [](auto& stamp) { stamp.stampids = {greeting}; });
}

void Room::InviteCompany() {
  while (members_.size() + guests_ < memberMax) InviteGuest();
}

void Room::Begin() {
  InviteCompany();
  state_ = GameState::Start;
  began_ = Now();
  BattleMessages all(*this);
  TellSettings(all);
  all.StartGameState(state_);
}

void Room::OpenStage() {
  state_ = GameState::Stage;
  BattleMessages all(*this);
  all.StartGameState(state_);
  all.StartStageState(GameStageState::Init);
  BringWave();
  battle.UseStartSkills();
}

void Room::BringWave() {
  stage_ = GameStageState::Wave;
  for (const auto& member : members_) {
    member->isWaveShown = false;
    member->plannedCard = 0; // clients ask anew
  }
  battle.BringWave();
}

void Room::GoOn() {
  switch (battle.GoOn()) {
    case Battle::Waits::ForOrder:
      ExpectOrder();
      OfferOrder(BattleMessages(*this));
      if (IsRealTime()) ShowAhead();
      return;
    case Battle::Waits::ForWave:
      return BringWave();
    case Battle::Waits::ForNobody:
      return Finish();
  }
}

// Nobody waits turn after turn for somebody who doesn't come back.
bool Room::IsPlayedFor(const Member& member) const {
  return !member.line && Now() >= member.awaySince + awaySeconds &&
         std::ranges::any_of(members_, [](const auto& one) { return one->line != nullptr; });
}

// How long the player may take.
void Room::ExpectOrder() {
  const int32_t userid = battle.Actor()->userid;
  const Member* player = IsFighting(userid) ? FindMember(userid) : nullptr;
  if (player && IsPlayedFor(*player)) player = nullptr;
  const bool isTimed = player && !player->isAuto && IsRealTime();
  if (!player) {
    orderUntil_ = Now() + proxySeconds;
  } else if (player->isAuto) {
    orderUntil_ = Now();
  } else {
    orderUntil_ = isTimed ? std::max(Now(), shownAt_) + selectSeconds : 0;
  }
  selectEnd_ = isTimed ? GameTime(orderUntil_) : 0;
}

void Room::OnChangeAutoMode(Member& member, const GameGen::ChangeAutoMode& data) {
  member.isAuto = data.is_auto != 0;
  engine::typeOf<GameGen::ChangeAutoMode>.Copy(&member.autoMode, &data);
  BattleMessages(member).TellGame<GameGen::ChangeAutoModeRes>([&](auto& res) { res.is_auto = data.is_auto; });
  const bool isTheirTurn = battle.Actor() && battle.Actor()->userid == member.userid;
  if (state_ != GameState::Stage || !isTheirTurn) return;
  shownAt_ = 0; // clients ask once they have come to it
  ExpectOrder();
  if (!member.isAuto) OfferOrder(BattleMessages(*this));
}

// A battle of one waits for its player.
bool Room::IsDeserted() const {
  return IsRealTime() && (state_ == GameState::Start || state_ == GameState::Stage) &&
         std::ranges::all_of(
             members_, [](const auto& member) { return !member->line && Now() >= member->awaySince + lostSeconds; });
}

void Room::Step() {
  if (state_ == GameState::Match) {
    if (broken_ && Now() >= nextGuest_) { // clients whose room was still opening have missed it
      nextGuest_ = Now() + guestSeconds;
      for (const auto& member : members_) member->told.isSentAway = false;
      TellRoom();
    }
    if (isHosted && !broken_ && Now() >= began_ + hostSeconds) Break(SvErr::ActionsvForceLeaveStartLimitTimeOver);
    // The answer that leads here may have been lost: somebody alone asks for it again.
    const bool isAwaited = std::ranges::any_of(members_, [](const auto& member) { return member->line != nullptr; });
    const double patience = isAwaited ? awaySeconds : lostSeconds;
    const auto lost = std::ranges::find_if(
        members_, [patience](const auto& member) { return !member->line && Now() >= member->awaySince + patience; });
    if (lost != members_.end()) Dismiss((*lost)->userid);
    if (members_.empty()) return;
    if (!broken_) MoveGuests();
    Proceed();
  }
  if (IsDeserted()) return PlayOut();
  if (state_ == GameState::Start || stage_ == GameStageState::Wave) Proceed();
  if (state_ != GameState::Stage || stage_ != GameStageState::Start || orderUntil_ == 0 || Now() < orderUntil_) return;
  if (selectEnd_ != 0) BattleMessages(*this).TellObject<CardGen::ActionSelectTimeOver>(battle.Actor()->Objid());
  CarryOut(OrderNow());
}

// In a battle of several the others go on, with the server in the place of who has left.
void Room::GiveUp(Member& member) {
  if (!IsFighting(member.userid)) return;
  if (IsGathering()) return Dismiss(member.userid);
  battle.GiveUp(member.userid);
  if (std::ranges::none_of(members_, [this](const auto& one) { return IsFighting(one->userid); })) {
    const auto isSettled = [this](const auto& one) { return battle.OutcomeFor(one->userid) != GameResult::None; };
    if (std::ranges::all_of(members_, isSettled)) battle.Abandon(); // else the others may still win for them
    return PlayOut();
  }
  BattleMessages one(member);
  battle.TellResults(one);
  TellRematchLimit(member);
  one.Finish();
  member.line = nullptr;
  member.isListening = false;
  if (battle.Actor() && battle.Actor()->userid == member.userid) ExpectOrder();
  Proceed();
}

// A room that only its host's friends may enter ends with the host. One that is open to all goes on without, and begins
// by itself.
void Room::Dismiss(int32_t userid) {
  const bool wasHost = IsHost(*FindMember(userid));
  std::erase_if(members_, [&](const auto& member) { return member->userid == userid; });
  RemovePlayer(userid);
  if (members_.empty() || !wasHost || broken_) return;
  if (!passwd.empty()) return Break(SvErr::ActionsvForceLeaveHostBreak);
  if (std::exchange(isHosted, false)) began_ = Now();
}

void Room::RemovePlayer(int32_t userid) {
  const auto side = std::ranges::find(battle.Sides(), userid, [](const Side& one) { return one.record.userid; });
  gone_.push_back(side->objid);
  battle.Remove(userid);
  TellRoom();
}

void Room::Break(SvErr reason) {
  broken_ = reason;
  nextGuest_ = Now() + guestSeconds;
  TellRoom();
}

void Room::OnSkip(Member& member) {
  const bool isAllowed = members_.size() == 1 && state_ == GameState::Stage;
  BattleMessages(member).TellGame<GameGen::SkipGameRes>([&](auto& res) { res.res.code = isAllowed ? 0 : refused; });
  if (isAllowed) PlayOut();
}

// The rest, without showing it.
void Room::PlayOut() {
  constexpr int most = 1000; // of turns; parties that only heal would fight for ever
  isMuted_ = true;
  int turns = 0;
  for (Battle::Waits waits; (waits = battle.GoOn()) != Battle::Waits::ForNobody;) {
    if (waits == Battle::Waits::ForWave) {
      battle.BringWave();
    } else {
      turns++ < most ? battle.CarryOut(battle.Advise(Battle::UsualMode())) : battle.Abandon();
    }
  }
  isMuted_ = false;
  Finish();
}

void Room::OnComebackReady(Member& member) {
  if (member.isListening) return;
  member.isListening = true;
  BattleMessages one(member);
  one.Tell<UserGen::ComebackReadyRes>(PacketOwnerType::User, member.userid);
  TellSettings(one);
  for (const Side& side : battle.Sides()) TellPlayer(side, one, !member.isNewEntry);
  battle.TellBoss(one);
  one.TellGame<GameGen::BeginComeback>();
  one.TellGame<GameGen::ComebackState>([&](auto& data) {
    data.game_state = state_;
    data.stage_state = stage_;
  });
  one.TellGame<GameGen::ComebackIsAutoMode>([&](auto& data) { data.is_auto = member.isAuto; });
  const bool isFirstWaveComing = stage_ == GameStageState::Wave && battle.WaveNow() == 1; // all hear of it after that
  if (state_ == GameState::Stage && !isFirstWaveComing) battle.offer.Tell(one);
  TellReserved(member);
  one.TellGame<GameGen::EndComeback>();
  if (state_ == GameState::End) {
    battle.TellResults(one);
    TellRematchLimit(member);
    return one.Finish();
  }
  if (state_ != GameState::Stage || stage_ != GameStageState::Start || !battle.Actor()) return;
  OfferOrder(one);
  battle.TellPlans(one);
  if (!IsRealTime()) return;
  OfferAhead(member);
  TellCompanyPlans(one);
  for (const auto& other : members_) {
    if (const Fighter* card = battle.Find(other->plannedCard)) TellPlan(one, *card, other->plan);
  }
}

bool Room::CanMeetAgain() const {
  return memberMax > 1 && state_ == GameState::End && Now() < ended_ + rematchSeconds;
}

// Where nobody of the house is on the way, the places wait for those who look for the room.
void Room::MeetAgain(const Room& former) {
  number_ = former.number_;
  const bool isSameHost = guests_ > 0 && neighbours[0].userid == former.neighbours[0].userid;
  if (guests_ == 0 || isSameHost) neighbours = former.neighbours; // as they came there
  returning_ = former.guests_ - std::min(guests_, former.guests_);
  if (returning_ == 0) nextGuest_ = began_ + lookSeconds;
}

bool Room::HasHostLeft() const {
  const Member& host = *members_.front();
  return !isHosted || (!host.line && Now() >= host.awaySince + nextRoomSeconds);
}

void Room::Finish() {
  state_ = GameState::End;
  ended_ = Now();
  BattleMessages all(*this);
  battle.TellResults(all);
  for (const auto& member : members_) {
    if (member->isListening) TellRematchLimit(*member);
  }
  all.Finish();
}

// For whoever has given up it is over at once.
void Room::TellRematchLimit(Member& member) const {
  if (memberMax < 2) return;
  const double left = battle.ResultOf(member.userid) == GameResult::Retire ? 0 : ended_ + rematchSeconds - Now();
  BattleMessages(member).Tell<MultiGen::RematchLimitTime>(PacketOwnerType::Game, MultiId, [&](auto& data) {
    data.rematch_limit_time = uint32_t(engine::Clock::Current().UnixTime() + double(clock) + left);
  });
}

} // namespace servers
