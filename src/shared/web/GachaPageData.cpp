/*
 * Turns what the managers know of a gacha into the texts that its pages show. GachaReplace takes
 * the name and the dates from the listed gacha. GachaDetail walks the plays, steps and lots of the
 * detail that the manager holds, and makes one entry for each lot. For that a PlayInfoCalc is fed
 * all rarities of the lot, then works out the shares, and its result is moved into the page.
 */
#include "shared/web/GachaPageData.h"

#include <algorithm>
#include <tuple>

#include "cards/CardManager.h"
#include "data/tables/TextTables.h"
#include "data/time/ScheduleSimpleEx.h"
#include "game/gacha/GachaManager.h"

namespace {

// The result points into the manager's list, so use it at once and don't keep it.
const proto::GachaInfo* FindGacha(int32_t gachaid) {
  if (!GachaManager::isValid()) return nullptr;
  for (const auto& gacha : GachaManager::instance()->gachaInfos) {
    if (gacha->gacha_base.gachaid == gachaid) return gacha.get();
  }
  return nullptr;
}

// Which of the step's draws the lot holds, after so many before it.
std::string LotTitle(const std::string& gachaName, const proto::GachaDetailPlayStepInfo& step, int32_t total,
                     int32_t lotNum, int32_t before) {
  // The texts come in pairs, paid and free: 1 and 2 for a step with a single lot, 3 and 4 for a
  // range of draws, 5 and 6 for one draw. With lots of 9 and 1, the first is titled as draws 1 to
  // 9 of 10, the second as draw 10 of 10.
  constexpr std::string_view group = "gacha_detail_page_lot_title";
  const int other = step.is_pay == 1 ? 0 : 1; // what is free has the next text each
  if (step.play_lots.size() == 1) return Words(group, 1 + other, gachaName, lotNum);
  if (lotNum == 1) return Words(group, 5 + other, gachaName, total, before + 1);
  return Words(group, 3 + other, gachaName, total, before + 1, before + lotNum);
}

} // namespace

GachaReplace GachaReplace::build(int32_t gachaid) {
  const proto::GachaInfo* gacha = FindGacha(gachaid);
  if (!gacha) return {};
  const std::string format = Words("gacha_detail_page_schedule", 1);
  return {.name = gacha->gacha_base.name,
          .start_date = ScheduleSimpleEx::ToStartString(gacha->schedule, "{0}", format),
          .end_date = ScheduleSimpleEx::ToEndString(gacha->schedule, "{0}", format)};
}

std::string GachaDetail::GetGachaRateConvertString(int64_t rate) {
  // A rate of 150000 gives "1.50000%".
  return engine::Format("{0:0.00000}%", double(rate) / 100000);
}

GachaDetail GachaDetail::build(int32_t gachaid) {
  GachaDetail page;
  if (!GachaManager::isValid() || !GachaManager::instance()->detail) return page;
  // The id finds no more than the name here. The plays are those of the detail that the manager
  // holds, so that must already belong to the same gacha.
  const proto::GachaInfo* gacha = FindGacha(gachaid);
  const std::string name = gacha ? gacha->gacha_base.name : "";
  for (const auto& play : GachaManager::instance()->detail->plays) {
    for (const auto& step : play.play_steps) page.AddStep(name, step, play.play_steps.size() > 1);
  }
  return page;
}

void GachaDetail::AddStep(const std::string& gachaName, const proto::GachaDetailPlayStepInfo& step,
                          bool isOneOfSeveral) {
  int32_t total = 0, before = 0;
  // Summed up beforehand, since the title of the first lot may already name the total.
  for (const auto& lot : step.play_lots) total += lot.lot_num;
  for (const auto& lot : step.play_lots) {
    const std::string title = LotTitle(gachaName, step, total, lot.lot_num, before);
    PlayInfoCalc calc(isOneOfSeveral ? Words("gacha_detail_page_step_title", 1, step.step, title) : title);
    for (const auto& rarity : lot.play_rarities) {
      calc.init_gacha_rarity_info(rarity);
      calc.init_item_list(rarity);
    }
    calc.build_rarity_rate_list();
    plays.push_back(std::move(calc.play_info));
    before += lot.lot_num;
  }
}

void PlayInfoCalc::init_gacha_rarity_info(const proto::GachaDetailPlayRarityInfo& rarity) {
  const cache::GachaRarity& row = rarity.gacha_rarity;
  auto info = std::ranges::find(gacha_rarity_infos, int8_t(row.rarity), &GachaRarityInfo::rarity);
  // Several rows may share a rarity; they add up in one entry.
  if (info == gacha_rarity_infos.end()) {
    info = gacha_rarity_infos.insert(info, GachaRarityInfo{.rarity = int8_t(row.rarity)});
  }
  // Counts rewards of other types too, so the shares of battle and assist cards needn't reach 100%
  // together.
  rate_total += row.rate;
  if (row.reward_type == RewardType::BattleCard) info->battle += row.rate;
  if (row.reward_type == RewardType::AssistCard) info->assist += row.rate;
}

void PlayInfoCalc::init_item_list(const proto::GachaDetailPlayRarityInfo& rarity) {
  for (const proto::GachaLineupInfo& lineup : rarity.lineups) {
    std::shared_ptr<ICardInfo> card;
    const bool isKnown = CardManager::isValid() && CardManager::instance()->GetCard(lineup.reward.id, card);
    // What can't be drawn, or has no card to show, is left out of the list. Its rarity's rate
    // still counts in the shares.
    if (lineup.rate == 0 || !isKnown) continue;
    const ICardData& data = *card->data();
    play_info.cards.push_back({.has = card->isHave(),
                               .rarity = int8_t(data.rarity),
                               .type = int8_t(lineup.reward.type == RewardType::BattleCard ? 1 : 2),
                               .element = int8_t(data.element),
                               .name = Words("card_name", 1, data.name, data.secondName),
                               .is_new = lineup.is_new,
                               .is_pickup = lineup.is_pickup,
                               .rate = GachaDetail::GetGachaRateConvertString(lineup.rate),
                               .id = lineup.reward.id});
  }
  // Highest rarity first, then battle cards before others, new ones before old, and lower ids
  // first. Each call sorts the whole list again, so the order holds across rarities.
  std::ranges::stable_sort(play_info.cards, {}, [](const GachaDetail::CardInfo& card) {
    return std::tuple(-card.rarity, card.type, -card.is_new, card.id);
  });
}

void PlayInfoCalc::build_rarity_rate_list() {
  // 100% in the units of GetGachaRateConvertString. A rate of 3 in a total of 100 becomes 300000,
  // shown as "3.00000%".
  constexpr int64_t whole = 10'000'000;
  // Multiplies before it divides, or the whole division would lose nearly everything. It needs the
  // final rate_total, so all rarities must have been added.
  const auto share = [this](int64_t rate) { return rate_total == 0 ? 0 : rate * whole / rate_total; };
  using Detail = GachaDetail;
  for (const GachaRarityInfo& info : gacha_rarity_infos) {
    const int64_t battle = share(info.battle), assist = share(info.assist);
    play_info.rarities.push_back({.rarity = info.rarity,
                                  .battle = Detail::GetGachaRateConvertString(battle),
                                  .assist = Detail::GetGachaRateConvertString(assist),
                                  .total = Detail::GetGachaRateConvertString(battle + assist)});
  }
}
