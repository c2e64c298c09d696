// Co-op quests: their list, and the rewards of games that were played. BattleRooms.cpp has the rooms.
#include "servers/rules/Coops.h"

#include "data/tables/BattleTables.h"
#include "data/tables/CoopId.h"
#include "records/SvErr.h"
#include "records/methods/Competitions.h"
#include "records/methods/FloodCoop.h"
#include "records/player/User.h"
#include "servers/battle/Parties.h"
#include "servers/battle/Room.h"
#include "servers/battle/Rooms.h"
#include "servers/rules/Decks.h"
#include "servers/rules/Floods.h"
#include "servers/rules/Goods.h"
#include "servers/rules/Guilds.h"
#include "servers/rules/HomeNews.h"
#include "servers/rules/Opponents.h"
#include "servers/rules/People.h"
#include "servers/rules/Plays.h"
#include "servers/rules/Points.h"
#include "servers/rules/Previews.h"
#include "servers/rules/Tutorials.h"
#include "servers/rules/Victories.h"

namespace servers {
namespace {

// As its own page tells it: a flood takes tickets, and rewards each share in it.
proto::CoopInfo QuestOf(const SocialTurn& turn, int32_t coopid) {
  const bool isFlood = BattleTypeOf(coopid) == BattleType::EventFloodCoop;
  // The large part of the coopid names the flood, and other kinds of quest skip the lookup.
  const auto flood = isFlood ? FindFlood(turn, CoopId::Parse(coopid).large) : std::nullopt;
  const std::vector<proto::CoopInfo> quests = flood ? FloodCoops(turn, *flood) : std::vector<proto::CoopInfo>();
  const auto quest = std::ranges::find(quests, coopid, &proto::CoopInfo::coopid);
  // CoopOf answers for ordinary quests, and also for a flood's quest when the flood or its entry
  // is not found.
  return quest != quests.end() ? *quest : CoopOf(turn, coopid);
}

// Rooms that still take somebody in.
std::vector<proto::CoopRoomInfo> OpenRooms(const SocialTurn& turn, WorkerType type,
                                           const std::function<bool(const Room& room)>& isWanted) {
  std::vector<proto::CoopRoomInfo> rooms;
  for (const std::shared_ptr<Room>& room : turn.common.rooms.All()) {
    // The caller's own test comes last, so it sees open rooms of the right type and need not check
    // for that itself.
    if (room->type != type || !room->IsOpen() || !isWanted(*room)) continue;
    proto::CoopRoomInfo& info = rooms.emplace_back();
    info.roomid = room->id;
    info.passwd = room->passwd;
    info.coop = QuestOf(turn, room->contentid);
    const auto& sides = room->battle.Sides();
    // The first member counts as the host. front() needs at least one member, so a room must not
    // be open while it has nobody in it.
    const auto host =
        std::ranges::find(sides, room->Members().front()->userid, [](const Side& one) { return one.record.userid; });
    // If no side of the battle has the host's userid, host_member keeps its default values and the
    // room is listed all the same.
    if (host != sides.end()) info.host_member = MemberOf(room->battle, *host);
  }
  return rooms;
}

// This describes a room that is not taken from the list of rooms. Its id is worked out from the
// coopid, so the same quest leads to the same call, and SearchRoom can build it again for a
// rematch.
proto::CoopRoomInfo RoomOfTheHouse(const SocialTurn& turn, int32_t coopid) {
  const PersonRow& host = WhoWaits(turn, coopid);
  proto::CoopRoomInfo room;
  room.roomid = Rooms::OfTheHouse(coopid);
  room.coop = QuestOf(turn, coopid);
  room.host_member.user = ProfileOf(turn, host);
  // The key is negated, so a host with key 7 becomes -7 and can't be mistaken for a player with a
  // positive userid.
  room.host_member.userid = -host.key;
  for (const Fighter& fighter : PartyOfCompany(turn, coopid, host.key)) {
    room.host_member.deck_power += PowerOf(turn.Constants(), fighter);
  }
  return room;
}

constexpr const char* stillClosed = "その戦いは、まだ開いていません。";

// Floods are open one after the other.
bool CanHelp(const SocialTurn& turn, int32_t coopid) {
  // Ordinary quests pass without a look at whether they exist, which Start checks through
  // HasBattle. For a flood both the flood and this quest in it must be open.
  if (BattleTypeOf(coopid) == BattleType::Coop) return true;
  const auto flood = FindFlood(turn, CoopId::Parse(coopid).large);
  return flood && IsOpen(turn, *flood, coopid);
}

int32_t OwnPower(const SocialTurn& turn) {
  const auto player = FindOpponent(turn, turn.player->userid, DeckType::Common);
  // A player without a common deck to fight with has power 0. RescueRooms then offers them the
  // first call of the house, and further ones only if these need no power.
  return player ? PowerOf(turn, *player) : 0;
}

// Of the house somebody always calls, and others only where the player is strong enough.
std::vector<proto::CoopRoomInfo> RescueRooms(const SocialTurn& turn, WorkerType type) {
  std::vector<proto::CoopRoomInfo> rooms =
      OpenRooms(turn, type, [&](const Room& room) { return room.passwd.empty() && CanHelp(turn, room.contentid); });
  const CoopType wanted = type == WorkerType::Coop ? CoopType::Normal : CoopType::EventFlood;
  const int32_t power = OwnPower(turn);
  // This limits the calls of the house. Players' rooms are listed before them and don't use up any
  // of the three.
  constexpr size_t most = 3;
  size_t calls = 0;
  for (const CoopRow& row : turn.Table<CoopContainer>().items) {
    if (CoopId::Parse(row.key).type != wanted || !CanHelp(turn, row.key)) continue;
    // The first quest that can be helped skips the power test, so the list isn't empty for a weak
    // player. With power 500 and needs of 900, 400, 800, 300 and 200 in table order, the calls are
    // 900, 400 and 300: 800 is too hard, and 200 comes after the third.
    const bool isTooHard = calls > 0 && PreviewOf(turn, BattleTypeOf(row.key), row.key).need_power > power;
    // The count goes up only for quests that are not too hard, because && stops before calls++ for
    // the others.
    if (!isTooHard && calls++ < most) rooms.push_back(RoomOfTheHouse(turn, row.key));
  }
  return rooms;
}

template <class Reply>
Reply SearchRoom(SocialTurn& turn, WorkerType type, int32_t number) {
  // An open room with this number is the first choice. After it comes the house's room that the
  // player was in before, and last a refusal that depends on whether a rematch is under way.
  Reply reply{OpenRooms(turn, type, [&](const Room& room) { return room.Number() == number; })};
  if (!reply.rooms.empty()) {
    // RescueRooms leaves such a room out silently. Here the player typed its number, so they are
    // told why they can't enter.
    if (!CanHelp(turn, reply.rooms[0].coop.coopid)) Refuse(SvErr::Generic, stillClosed);
    return reply;
  }
  const std::shared_ptr<Room> former = FormerRoom(turn);
  const bool wasThere = former && former->type == type && former->Number() == number;
  // A host of the house is ready for a rematch at once, so its room is built anew from the quest
  // and needs no open room in the list.
  if (wasThere && former->HasHostOfTheHouse()) return {{RoomOfTheHouse(turn, former->contentid)}};
  const auto play = FindPlay(turn, BattleTypeOf(type));
  const bool isRematch = play && play->state == PlayBattleContentState::Start; // else they choose the room first
  // A rematch is lost if the player was not in the room with this number, or if its host has left.
  // Otherwise the host may still open it, and the client is told "not found" so that it asks
  // again.
  const bool isTooLate = isRematch && (!wasThere || former->HasHostLeft());
  if (isRematch && !isTooLate) turn.late = 8; // clients look seven times, and the host has a minute to decide
  // Refuse does not return, which is why the method ends without a reply.
  Refuse(isTooLate ? SvErr::RoomRematchTimeOverWarn : SvErr::RoomNotFoundWarn);
}

void Start(SocialTurn& turn, BattleType type, int32_t coopid, int32_t deckid) {
  if (!HasBattle(turn, type, coopid)) Refuse(SvErr::Generic, "その協力バトルはありません。");
  // The quest is checked first, then the deck is chosen, and the play begins last, so a refusal in
  // either step comes before any play has begun.
  ChooseDeck(turn, DeckType::Common, deckid, type, coopid);
  BeginPlay(turn, type, coopid, TermsOfCoop(coopid));
}

proto::GetCoopListReceiveData GetCoopList(SocialTurn& turn, const proto::GetCoopListSendData&) {
  proto::GetCoopListReceiveData reply;
  for (const CoopRow& row : turn.Table<CoopContainer>().items) {
    const bool isOffered = CoopId::Parse(row.key).type == CoopType::Normal;
    // Quests without a battle are not listed, since Start would refuse them.
    if (isOffered && HasBattle(turn, BattleType::Coop, row.key)) reply.coops.push_back(CoopOf(turn, row.key));
  }
  reply.histories = WaitingCoopGames(turn, BattleType::Coop);
  // The flag is a list with one entry, 1 or 0. It comes from the same RescueRooms that answers
  // GetCoopRescueRoomList, so the two agree on whether there is anything to show.
  reply.exists_coop_rescue = {int8_t(!RescueRooms(turn, WorkerType::Coop).empty())};
  return reply;
}

proto::SearchCoopRoomReceiveData SearchCoopRoom(SocialTurn& turn, const proto::SearchCoopRoomSendData& request) {
  return SearchRoom<proto::SearchCoopRoomReceiveData>(turn, WorkerType::Coop, request.room_number);
}

proto::GetCoopRescueRoomListReceiveData GetCoopRescueRoomList(SocialTurn& turn,
                                                              const proto::GetCoopRescueRoomListSendData&) {
  return {RescueRooms(turn, WorkerType::Coop)};
}

proto::StartCoopReceiveData StartCoop(SocialTurn& turn, const proto::StartCoopSendData& request) {
  Start(turn, BattleType::Coop, request.coopid, request.select_deckid);
  return {};
}

// Who gives up while the room still waits is free for another one.
void LeaveUnfought(SocialTurn& turn) {
  const std::shared_ptr<Room> room = turn.common.rooms.OfUser(turn.player->userid);
  // A room whose battle has begun is kept, so that ending the play doesn't pull the player out of
  // a fight that others are in.
  if (room && room->IsGathering()) turn.common.rooms.Leave(turn.player->userid);
}

proto::EndCoopReceiveData EndCoop(SocialTurn& turn, const proto::EndCoopSendData&) {
  LeaveUnfought(turn);
  EndPlay(turn, BattleType::Coop);
  return {};
}

proto::ReceiveCoopRewardListReceiveData ReceiveCoopRewardList(SocialTurn& turn,
                                                              const proto::ReceiveCoopRewardListSendData& request) {
  proto::ReceiveCoopRewardListReceiveData reply;
  for (const int32_t time : request.history_times) {
    // A time that yields no game is left out of the reply, and the other games are still received.
    if (auto received = ReceiveCoopGame(turn, BattleType::Coop, time)) {
      reply.receive_histories.push_back(std::move(*received));
    }
  }
  // This is read after the loop, when the rewards of the games above have been handed out.
  if (turn.notes) reply.is_present_box = turn.notes->is_reward_present_box;
  return reply;
}

// The same for floods, which take tickets of their event

proto::SearchEventFloodCoopRoomReceiveData SearchEventFloodCoopRoom(
    SocialTurn& turn, const proto::SearchEventFloodCoopRoomSendData& request) {
  return SearchRoom<proto::SearchEventFloodCoopRoomReceiveData>(turn, WorkerType::EventFloodCoop, request.room_number);
}

proto::GetEventFloodCoopRescueRoomListReceiveData GetEventFloodCoopRescueRoomList(
    SocialTurn& turn, const proto::GetEventFloodCoopRescueRoomListSendData&) {
  return {RescueRooms(turn, WorkerType::EventFloodCoop)};
}

// Who has left before anybody fought gets the tickets back.
void EndFlood(SocialTurn& turn) {
  const auto play = FindPlay(turn, BattleType::EventFloodCoop);
  if (!play) return;
  // The room is left before the next test. One that was still gathering is then gone, so a room
  // that OfUser still finds is one that had moved on to its battle.
  LeaveUnfought(turn);
  const bool wasFought =
      play->state == PlayBattleContentState::BattleEnd || turn.common.rooms.OfUser(turn.player->userid);
  EndPlay(turn, BattleType::EventFloodCoop);
  const auto flood = FindFlood(turn, CoopId::Parse(play->battle_contentid).large);
  // Tickets stay spent once there was a fight. They also can't be given back when the flood is not
  // found, as its event_topid says which tickets they are.
  if (wasFought || !flood) return;
  // The price is looked up again and not remembered from the start: a quest that takes 2 tickets
  // gives 2 back, as long as its price has not changed.
  AddMoney(turn, RewardType::MoneyFloodCoopTicket, flood->event_topid,
           QuestOf(turn, play->battle_contentid).use_ticket_num);
}

proto::StartEventFloodCoopReceiveData StartEventFloodCoop(SocialTurn& turn,
                                                          const proto::StartEventFloodCoopSendData& request) {
  const auto flood = FindFlood(turn, CoopId::Parse(request.coopid).large);
  // The end itself is already too late.
  if (!flood || turn.Now() >= flood->end) Refuse(SvErr::EventScheduleEndWarn);
  if (!IsOpen(turn, *flood, request.coopid)) Refuse(SvErr::Generic, stillClosed);
  // This must come before the tickets are spent. A player who used their last ticket on a game
  // nobody fought gets it back here and can pay for the new one with it.
  EndFlood(turn); // one that was broken off
  const int32_t tickets = QuestOf(turn, request.coopid).use_ticket_num;
  // A quest that takes no tickets skips the spending, so no cost of 0 is booked.
  if (tickets > 0) Spend(turn, {{RewardType::MoneyFloodCoopTicket, 0, tickets, flood->event_topid}});
  Start(turn, BattleType::EventFloodCoop, request.coopid, request.select_deckid);
  return {};
}

proto::EndEventFloodCoopReceiveData EndEventFloodCoop(SocialTurn& turn, const proto::EndEventFloodCoopSendData&) {
  EndFlood(turn);
  return {};
}

// Somebody always calls for help. Home tells of it as long as it pays in full.
const HomeNews<proto::GetHomeReceiveData> coopNews([](SocialTurn& turn, proto::GetHomeReceiveData& home) {
  KeepCoopGames(turn);
  // Each kind of stamina must hold a whole unit by itself, as the two are not added up. Were the
  // unit 10, then 6 of one and 6 of the other would not be enough.
  const auto hasStamina = [&turn](LimitedPointType type) { return FindPoint(turn, type, 0).point >= coopStaminaUnit; };
  const bool canHelp = IsPartOpen(turn, TutorialType::Coop) &&
                       (hasStamina(LimitedPointType::CoopStamina) || hasStamina(LimitedPointType::CoopStaminaPurchase));
  // canHelp is tested first, so the rooms are not gathered for a player who wouldn't be told of
  // them.
  home.exists_coop_rescue = {int8_t(canHelp && !RescueRooms(turn, WorkerType::Coop).empty())};
});

// Both kinds of co-op are registered here. GetCoopList has no counterpart for floods in this list.
const SocialMethods coops{answers<GetCoopList>,
                          answers<SearchCoopRoom>,
                          answers<GetCoopRescueRoomList>,
                          answers<StartCoop>,
                          answers<EndCoop>,
                          answers<ReceiveCoopRewardList>,
                          answers<SearchEventFloodCoopRoom>,
                          answers<GetEventFloodCoopRescueRoomList>,
                          answers<StartEventFloodCoop>,
                          answers<EndEventFloodCoop>};

} // namespace
} // namespace servers
