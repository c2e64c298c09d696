// Gachas: what there is to draw, the draws, their odds and history, and what medals are exchanged for.
#include "records/methods/Gacha.h"

#include <algorithm>

#include "data/tables/CardTables.h"
#include "data/tables/GachaPieces.h"
#include "servers/rules/Days.h"
#include "servers/rules/Draws.h"
#include "servers/rules/Events.h"
#include "servers/rules/Gachas.h"
#include "servers/rules/Goods.h"
#include "servers/rules/HomeNews.h"
#include "servers/rules/Missions.h"
#include "servers/rules/Tutorials.h"

namespace servers {
namespace {

using proto::GachaInfo;
using proto::GachaPlayInfo;

// Shows the running gachas with their odds, carries out draws, and exchanges medals. ExecuteGacha
// checks the request against a snapshot of the gacha, then pays, draws, gives bonuses and notes
// the draw, in that order, and reads the gacha again for the reply. What outlasts a request is in
// GachaProgress: the step, the draws of today, what has left the box, medals and trades. Medals
// are booked under the id that PoolOf gives, so gachas with the same pool fill one purse, which
// ExecuteGachaPointTrade empties.
GachaInfo FindGacha(SocialTurn& turn, int32_t gachaid) {
  auto gacha = FindRunningGacha(turn, gachaid);
  if (!gacha) Refuse(SvErr::GachaOutOfPeriodWarn);
  return *std::move(gacha);
}

proto::GetGachaListReceiveData GetGachaList(SocialTurn& turn, const proto::GetGachaListSendData&) {
  return {RunningGachas(turn)};
}

proto::GetGachaDetailReceiveData GetGachaDetail(SocialTurn& turn, const proto::GetGachaDetailSendData& request) {
  return {OddsOf(turn, FindGacha(turn, request.gachaid))};
}

// The draw

void Pay(SocialTurn& turn, const GachaInfo& gacha, const GachaPlayInfo& play,
         const proto::ExecuteGachaSendData& request) {
  using enum GachaPayType;
  const cache::Gacha_Base& base = gacha.gacha_base;
  const auto isMeant = [&request](const cache::GachaPayReplace_Info& way) {
    return way.replace_pay_type == request.gacha_pay_type && way.replace_pay_typeid == request.gacha_pay_typeid;
  };
  // Another way of paying must be listed with the play, type and id both matching, and is not open
  // to plays with is_pay set.
  const auto other = std::ranges::find_if(play.pay_replace_infos, isMeant);
  const bool isUsual = request.gacha_pay_type == base.def_pay_type && request.gacha_pay_typeid == base.def_pay_typeid;
  if (!isUsual && (other == play.pay_replace_infos.end() || play.is_pay > 0)) {
    Refuse(SvErr::GachaLineupUpdatedWarn);
  }
  // other is only read if the payment is not the usual one, and then the test above has made sure
  // that it was found. A price of 300 with an exec_num of 2 costs 600.
  const int32_t price = (isUsual ? play.pay_point_num : other->num) * request.exec_num;
  if (request.gacha_pay_type == Item) {
    Spend(turn, {{RewardType::Item, request.gacha_pay_typeid, price}});
  } else if (request.gacha_pay_type == Money) {
    Spend(turn, {{RewardType::Money, 0, price}});
  } else if (play.is_pay > 0) {
    // Pay types other than Item and Money end in this branch or the next; is_pay decides that only
    // bought points will do.
    PayBoughtPoints(turn, price, base.name);
  } else {
    PayPoints(turn, price, price, base.name);
  }
}

// Whoever has the card already gets pieces of its kind beside the key.
cache::RewardCommon GiveWithPieces(SocialTurn& turn, const cache::RewardSimple& drawn) {
  const bool isCard = drawn.type == RewardType::BattleCard || drawn.type == RewardType::AssistCard;
  // GiveAll answers with an Item in place of a card the player already has. That change of type is
  // how the lines below notice a duplicate.
  const cache::RewardCommon given = GiveAll(turn, {drawn}).at(0);
  if (isCard && given.type == RewardType::Item) {
    // The rarity comes from the table of the card drawn, since the reward given is no longer that
    // card.
    const Rarity rarity = drawn.type == RewardType::BattleCard
                              ? turn.Table<BattleCardContainer>().Get(drawn.id)->rarity
                              : turn.Table<AssistCardContainer>().Get(drawn.id)->rarity;
    AddMoney(turn, GachaPieces::TypeOf(drawn.id), 0, GachaPieces::NumberOf(turn.Constants(), drawn.id, rarity));
  }
  return given;
}

void DrawAll(SocialTurn& turn, const GachaInfo& gacha, const GachaPlayInfo& play, int32_t times,
             proto::ExecuteGachaReceiveData& reply) {
  const int32_t id = gacha.gacha_base.gachaid;
  const bool hasCards = HasCards(turn, id);
  // For cards both sets of odds are worked out once and serve for the whole request; usual and
  // last differ only in the final flag.
  const auto usual = DrawOfCards(turn, id, play.step_now, false), last = DrawOfCards(turn, id, play.step_now, true);
  proto::GachaHistoryInfo history{.gachaid = id, .name = gacha.gacha_base.name, .history_time = {}, .rewards = {}};
  history.history_time = ClockTime(turn).ToText("yyyy-MM-dd HH:mm:ss");
  for (int32_t i = 0; i < play.lot_num * times; i++) {
    // With a lot_num of 10 and 2 times, i runs from 0 to 19 and the promise falls on 9 and 19, as
    // long as drawsWithPromise is not above 10. Each set thus has its own promised draw.
    const bool isLastOfTen = play.lot_num >= drawsWithPromise && i % play.lot_num == play.lot_num - 1;
    GachaProgress& progress = ProgressOf(turn, id);
    // The odds of things are asked for anew on each pass, because from_box grows with every draw
    // from a box and what has just come out must count.
    const GachaDraw& draw = hasCards ? (isLastOfTen ? last : usual) : DrawOfThings(turn, id, progress.from_box);
    const Drawn drawn = Draw(turn, draw.odds);
    if (!gacha.box_info.empty()) {
      // from_box counts by place and grows when needed: with 2 entries and place 4 drawn it gets
      // 5, the new ones starting at 0.
      progress.from_box.resize(std::max(progress.from_box.size(), size_t(drawn.place) + 1));
      progress.from_box[size_t(drawn.place)]++;
    }
    reply.rewards.push_back(GiveWithPieces(turn, drawn.reward));
    reply.min_rarities.push_back(draw.least);
    // The history keeps what was drawn, the reply what was given: a duplicate card is a card here
    // and an Item there.
    history.rewards.push_back({.type = drawn.reward.type, .id = drawn.reward.id, .num = drawn.reward.num});
  }
  constexpr size_t most = 50;
  auto& draws = turn.player->draws;
  // One entry for each request, however many draws it had, with the newest in front; so cutting
  // the end drops the oldest.
  draws.insert(draws.begin(), history);
  if (draws.size() > most) draws.resize(most);
}

void GiveBonuses(SocialTurn& turn, const GachaPlayInfo& play, int32_t index, int32_t times,
                 std::vector<cache::GachaBonus>& bonuses) {
  for (const cache::RewardSimple& bonus : play.bonuses) {
    cache::RewardSimple given = bonus;
    given.num *= times;
    // Give reports by its result whether the bonus could be taken. If not, it goes to the present
    // box, so a draw already paid for does not fail over a bonus.
    const bool fits = Give(turn, given) == SvErr::None;
    if (!fits) SendPresent(turn, given, PresentBoxReason::GachaBonus);
    cache::GachaBonus& told = bonuses.emplace_back();
    told.play_idx = index;
    // The new entry is already counted, hence the minus 1: the first bonus gets idx 0.
    told.idx = int32_t(bonuses.size()) - 1;
    told.reward = {.type = given.type, .id = given.id, .num = given.num, .param1 = given.param1};
    told.bonus.send_type = fits ? GachaBonusSendType::Direct : GachaBonusSendType::PresentBox;
  }
}

void NoteDraw(SocialTurn& turn, const GachaInfo& gacha, const proto::ExecuteGachaSendData& request) {
  const auto index = size_t(request.play_index);
  const GachaPlayInfo& play = gacha.play_infos[index];
  GachaProgress& progress = ProgressOf(turn, gacha.gacha_base.gachaid);
  progress.today.resize(std::max(progress.today.size(), index + 1));
  progress.today[index] += request.exec_num;
  // Goes round from 1 to step_max: with 3 steps, 1 becomes 2, 2 becomes 3 and 3 becomes 1 again.
  // It moves once for each request, whatever exec_num is.
  if (play.step_max > 0) progress.step = progress.step % play.step_max + 1;
  if (!play.gacha_point.empty()) {
    // Medals count by execution, not by card: 10 points and an exec_num of 2 bring 20, whatever
    // lot_num is.
    ProgressOf(turn, PoolOf(gacha)).medals += play.gacha_point[0] * request.exec_num;
  }
  Count(turn, CompleteCountType::GachaExecute, gacha.gacha_base.gachaid, request.exec_num);
  if (HasCards(turn, gacha.gacha_base.gachaid)) { // nobody comes out of a box or a treasure
    // Two executions of 10 cards count as 2 for GachaExecute above, but as 20 for the two counts
    // of cards.
    const int32_t cards = play.lot_num * request.exec_num;
    Count(turn, CompleteCountType::GachaExecuteCount, gacha.gacha_base.gachaid, cards);
    CountInEvents(turn, CompleteCountType::EventTermGachaExecuteCount, cards);
  }
  LeaveTutorialStep(turn, TutorialNextProtoType::ExecuteGacha);
}

// Reads the medals and wares from the gacha of the pool, which may be another than the one drawn
// from. If that one is not running, the list is empty.
std::vector<proto::GachaPointInfo> PointsOf(SocialTurn& turn, const GachaInfo& gacha) {
  const auto pool = FindRunningGacha(turn, PoolOf(gacha));
  return pool ? pool->point_info : std::vector<proto::GachaPointInfo>();
}

proto::ExecuteGachaReceiveData ExecuteGacha(SocialTurn& turn, const proto::ExecuteGachaSendData& request) {
  const GachaInfo gacha = FindGacha(turn, request.gachaid);
  // A negative play_index becomes a huge number in this cast, so the one comparison below refuses
  // it too.
  const auto index = size_t(request.play_index);
  if (index >= gacha.play_infos.size()) Refuse(SvErr::GachaLineupUpdatedWarn);
  const GachaPlayInfo& play = gacha.play_infos[index];
  const int32_t times = request.exec_num;
  // A set_stock_max of 0 means no limit. A box must still hold the whole request: with 15 left, 2
  // times 10 is refused and not cut short.
  const bool isLeft = (play.set_stock_max == 0 || play.set_stock_remain >= times) &&
                      (gacha.box_info.empty() || gacha.box_info[0].remain_num >= play.lot_num * times);
  if (times < 1 || times > play.out_num_max || !isLeft) Refuse(SvErr::GachaLineupUpdatedWarn);

  Pay(turn, gacha, play, request);
  proto::ExecuteGachaReceiveData reply;
  DrawAll(turn, gacha, play, times, reply);
  GiveBonuses(turn, play, request.play_index, times, reply.bonuses);
  NoteDraw(turn, gacha, request);
  // gacha still shows the state before the draw, so the remaining stock, step and box have to come
  // from a fresh look.
  const GachaInfo now = FindGacha(turn, request.gachaid);
  reply.play_info = now.play_infos[index];
  reply.box_info = now.box_info;
  reply.point_info = PointsOf(turn, gacha);
  return reply;
}

proto::ResetGachaBoxReceiveData ResetGachaBox(SocialTurn& turn, const proto::ResetGachaBoxSendData& request) {
  const GachaInfo gacha = FindGacha(turn, request.gachaid);
  if (gacha.box_info.empty() || gacha.box_info[0].is_box_reset == 0) {
    Refuse(SvErr::Generic, "この箱は、まだ入れかえられません。");
  }
  // Forgetting what has come out fills the box again; the reply then needs a new lookup, as gacha
  // still has the old counts.
  ProgressOf(turn, request.gachaid).from_box.clear();
  return {FindGacha(turn, request.gachaid).box_info[0]};
}

// Without an id of all gachas.
proto::GetGachaHistoryReceiveData GetGachaHistory(SocialTurn& turn, const proto::GetGachaHistorySendData& request) {
  proto::GetGachaHistoryReceiveData reply{turn.player->draws};
  std::erase_if(reply.histories, [&request](const proto::GachaHistoryInfo& draw) {
    return request.gachaid != 0 && draw.gachaid != request.gachaid;
  });
  return reply;
}

// Medals

proto::ExecuteGachaPointTradeReceiveData ExecuteGachaPointTrade(SocialTurn& turn,
                                                                const proto::ExecuteGachaPointTradeSendData& request) {
  // The ware is searched by its lineupid through all running gachas and the first match is taken,
  // so these ids must not repeat among them.
  for (const GachaInfo& gacha : RunningGachas(turn)) {
    if (gacha.point_info.empty()) continue;
    const auto& wares = gacha.point_info[0].lineups;
    const auto ware = std::ranges::find(wares, request.lineupid, &proto::GachaPointTradeLineupOneInfo::lineupid);
    if (ware == wares.end()) continue;
    // NoteDraw books medals under the id of the pool, so wares have to belong to the gacha that is
    // the pool, or this purse would be without them.
    GachaProgress& progress = ProgressOf(turn, gacha.gacha_base.gachaid);
    if (ware->remain_num < 1) Refuse(SvErr::Generic, "これはもう交換できません。");
    if (progress.medals < ware->price) Refuse(SvErr::Generic, "メダルが足りません。");
    progress.medals -= ware->price;
    // One entry for each exchange, so a lineupid may appear several times.
    progress.trades.push_back(ware->lineupid);
    const cache::RewardCommon given = GiveWithPieces(turn, Simple(ware->reward));
    return {given, PointsOf(turn, gacha)};
  }
  Refuse(SvErr::GachaOutOfPeriodWarn);
}

const HomeNews<proto::GetHomeReceiveData> freeDraws([](SocialTurn& turn, proto::GetHomeReceiveData& home) {
  const bool hasFreeDraw = std::ranges::any_of(RunningGachas(turn), [](const GachaInfo& gacha) {
    // Looks at set_stock_remain alone: a free play without a stock limit is announced only if it
    // has a remainder above 0.
    return gacha.gacha_base.def_pay_type == GachaPayType::Free &&
           std::ranges::any_of(gacha.play_infos, [](const GachaPlayInfo& play) { return play.set_stock_remain > 0; });
  });
  if (hasFreeDraw) home.executable_normal_gacha = {1};
});

const SocialMethods gachas{answers<GetGachaList>,  answers<GetGachaDetail>,  answers<ExecuteGacha>,
                           answers<ResetGachaBox>, answers<GetGachaHistory>, answers<ExecuteGachaPointTrade>};

} // namespace
} // namespace servers
