// Co-op quests: their list, and the rewards of games that were played. Rooms.cpp has the rooms.
#include "data/tables/BattleTables.h"
#include "game/quests/CoopManager.h"
#include "records/SvErr.h"
#include "records/methods/Competitions.h"
#include "servers/battle/Room.h"
#include "servers/battle/Rooms.h"
#include "servers/rules/Decks.h"
#include "servers/rules/Plays.h"
#include "servers/rules/Previews.h"
#include "servers/rules/Victories.h"

namespace servers {
namespace {

template <class To, class From>
std::vector<To> Rewards(const std::vector<From>& given) {
  std::vector<To> rewards;
  for (const From& one : given) {
    rewards.push_back({.type = one.type,
                       .id = one.id,
                       .num = one.num,
                       .param1 = one.param1,
                       .rarity = one.rarity,
                       .view_type = one.view_type});
  }
  return rewards;
}

proto::CoopInfo CoopOf(const SocialTurn& turn, int32_t coopid) {
  const BattlePreview battle = PreviewOf(turn, BattleType::Coop, coopid);
  const bool isNew = !HasWonBefore(turn, BattleType::Coop, coopid);
  proto::CoopInfo coop{.coopid = coopid,
                       .need_power = battle.need_power,
                       .enemies = battle.enemies,
                       .reward = {},
                       .offer_detail = battle.offers,
                       .is_new = {int8_t(isNew)},
                       .is_lock = {}};
  const VictorySamples samples = SamplesOf(turn, BattleType::Coop, coopid);
  coop.reward.battle_rewards = samples.each;
  if (isNew) coop.reward.once_rewards = samples.first;
  return coop;
}

// Rooms that still take somebody in.
std::vector<proto::CoopRoomInfo> OpenRooms(const SocialTurn& turn,
                                           const std::function<bool(const Room& room)>& isWanted) {
  std::vector<proto::CoopRoomInfo> rooms;
  for (const std::shared_ptr<Room>& room : turn.common.rooms.All()) {
    if (room->type != WorkerType::Coop || !room->IsOpen() || !isWanted(*room)) continue;
    proto::CoopRoomInfo& info = rooms.emplace_back();
    info.roomid = room->id;
    info.passwd = room->passwd;
    info.coop = CoopOf(turn, room->contentid);
    const int32_t host = room->Members().front()->userid;
    const auto& sides = room->battle.Sides();
    const auto side = std::ranges::find(sides, host, [](const Side& one) { return one.record.userid; });
    info.host_member.userid = host;
    if (side == sides.end()) continue;
    info.host_member.user.name = side->record.name;
    info.host_member.user.rank = side->record.rank;
    info.host_member.user.profile_cardid = side->record.profile_cardid;
    for (const auto& card : side->record.cards) info.host_member.deck_power += card.power;
  }
  return rooms;
}

proto::GetCoopListReceiveData GetCoopList(SocialTurn& turn, const proto::GetCoopListSendData&) {
  proto::GetCoopListReceiveData reply;
  for (const CoopRow& row : turn.Table<CoopContainer>().items) {
    const bool isOffered = CoopManager::ParseCoopId(row.key).type == CoopType::Normal;
    if (isOffered && HasBattle(turn, BattleType::Coop, row.key)) reply.coops.push_back(CoopOf(turn, row.key));
  }
  for (const CoopGame& game : turn.player->coop_games) reply.histories.push_back(game.history);
  reply.exists_coop_rescue = {int8_t(!OpenRooms(turn, [](const Room& room) { return room.passwd.empty(); }).empty())};
  return reply;
}

proto::SearchCoopRoomReceiveData SearchCoopRoom(SocialTurn& turn, const proto::SearchCoopRoomSendData& request) {
  proto::SearchCoopRoomReceiveData reply{
      OpenRooms(turn, [&](const Room& room) { return room.Number() == request.room_number; })};
  if (reply.rooms.empty()) Refuse(SvErr::RoomNotFoundWarn);
  return reply;
}

proto::GetCoopRescueRoomListReceiveData GetCoopRescueRoomList(SocialTurn& turn,
                                                              const proto::GetCoopRescueRoomListSendData&) {
  return {OpenRooms(turn, [](const Room& room) { return room.passwd.empty(); })};
}

proto::StartCoopReceiveData StartCoop(SocialTurn& turn, const proto::StartCoopSendData& request) {
  if (!HasBattle(turn, BattleType::Coop, request.coopid)) Refuse(SvErr::Generic, "その協力バトルはありません。");
  ChooseDeck(turn, DeckType::Common, request.select_deckid);
  BeginPlay(turn, BattleType::Coop, request.coopid);
  return {};
}

proto::EndCoopReceiveData EndCoop(SocialTurn& turn, const proto::EndCoopSendData&) {
  EndPlay(turn, BattleType::Coop);
  return {};
}

// Each game is paid out once.
proto::ReceiveCoopRewardListReceiveData ReceiveCoopRewardList(SocialTurn& turn,
                                                              const proto::ReceiveCoopRewardListSendData& request) {
  proto::ReceiveCoopRewardListReceiveData reply;
  for (const int32_t time : request.history_times) {
    auto& games = turn.player->coop_games;
    const auto game = std::ranges::find(games, time, [](const CoopGame& one) { return one.history.history_time; });
    if (game == games.end()) continue;
    proto::CoopReceiveHistoryInfo& received = reply.receive_histories.emplace_back();
    received.history_time = time;
    received.members = game->members;
    const proto::CoopHistoryInfo history = game->history;
    games.erase(game);
    if (history.game_result != GameResult::Win) continue;
    const proto::FinishActionsvRoomReceiveData won = RewardVictory(turn, BattleType::Coop, history.coopid, {});
    received.reward.battle_rewards = Rewards<cache::RewardSimple>(won.rewards);
    received.reward.once_rewards = Rewards<cache::RewardSimple>(won.once_rewards);
  }
  return reply;
}

const SocialMethods coops{answers<GetCoopList>, answers<SearchCoopRoom>, answers<GetCoopRescueRoomList>,
                          answers<StartCoop>,   answers<EndCoop>,        answers<ReceiveCoopRewardList>};

} // namespace
} // namespace servers
