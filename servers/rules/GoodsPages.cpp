/*
 * Turns the odds of a gacha and the contents of a store lineup into pieces of HTML and puts them
 * where a page has its marks. FillGoods makes a turn for a blank player, then asks AboutGacha or
 * AboutGoods only when their mark is there. AboutGacha walks through plays, steps and lots and
 * lets Describe write the chances of each lot; both paths get the words for a reward from NameOf.
 */
#include "GoodsPages.h"

#include <map>
#include <set>

#include "data/tables/CardTables.h"
#include "data/tables/CharaTables.h"
#include "data/tables/ItemTables.h"
#include "data/tables/TextTables.h"
#include "engine/text/Strings.h"
#include "records/methods/Shops.h"
#include "servers/rules/Draws.h"
#include "servers/rules/Gachas.h"

namespace servers {
namespace {

std::string Element(const std::string& tag, const std::string& inside) {
  return "<" + tag + ">" + inside + "</" + tag + ">\n";
}

// Names

std::string Text(const SocialTurn& turn, std::string_view group, int32_t id, const auto&... arguments) {
  return StringContainerEx::Format(&turn.Table<StringContainer>(), group, id, arguments...);
}

template <class Cards>
std::string CardName(const SocialTurn& turn, int32_t id) {
  // A card's name needs two rows, its own and that of its character. When either is missing the
  // name is empty.
  const auto card = turn.Table<Cards>().Get(id);
  const auto person = card ? turn.Table<CharaContainer>().Get(card->charaid) : Found<CharaRow>();
  return person ? Text(turn, "card_name", 1, person->name, card->second_name) : "";
}

std::string NameOf(const SocialTurn& turn, const cache::RewardSimple& reward) {
  if (reward.type == RewardType::BattleCard) return CardName<BattleCardContainer>(turn, reward.id);
  if (reward.type == RewardType::AssistCard) return CardName<AssistCardContainer>(turn, reward.id);
  // Ids of other types don't belong to the item table, so they ask for 0 instead of hitting the
  // row of some unrelated item. Without a row the name of the reward type stands in.
  const auto item = turn.Table<ItemContainer>().Get(reward.type == RewardType::Item ? reward.id : 0);
  const std::string name = item ? item->name : Text(turn, "reward_type", int32_t(reward.type));
  return engine::Format("{0}　×{1:N0}", name, reward.num);
}

// Gachas

std::string Share(int64_t rate) {
  // Rates count in ten-millionths: 250'000 becomes 0.025 and is shown as 2.5%.
  constexpr double whole = 10'000'000;
  return engine::Format("{0:0.###%}", double(rate) / whole);
}

struct Chances {
  std::string ofRarities, ofEach;
};

// Of a box how many are in it.
Chances Describe(const SocialTurn& turn, const Odds& odds, bool isBox) {
  // Sorted from the highest rarity down. A new entry starts with a rate of 0 and no names, so
  // several groups of one rarity add up under one heading.
  std::map<Rarity, std::pair<int64_t, std::string>, std::greater<>> rarities;
  for (const proto::GachaDetailPlayRarityInfo& group : odds) {
    auto& [rate, names] = rarities[group.gacha_rarity.rarity];
    rate += group.gacha_rarity.rate;
    for (const proto::GachaLineupInfo& one : group.lineups) {
      const std::string chance = isBox ? engine::Format("{0}個", one.box_remain_num) : Share(one.rate);
      names += Element("li", NameOf(turn, one.reward) + "　" + chance + (one.is_pickup ? "　ピックアップ" : ""));
    }
  }
  std::string shares, lists;
  for (const auto& [rarity, all] : rarities) {
    const std::string title = engine::ToUpper(engine::EnumName(rarity)) + "　" + Share(all.first);
    shares += (shares.empty() ? "" : "　／　") + title;
    lists += Element("h3", title) + Element("ul", all.second);
  }
  shares = Element("p", shares);
  // With a single rarity the heading of its list already says all that the summary would, so the
  // summary is left out.
  return {shares, (rarities.size() > 1 ? shares : "") + lists};
}

// What several draws have in common is told once. Gachas for gems have a tab of their own for who can come.
std::string AboutGacha(SocialTurn& turn, int32_t id, std::string_view tab) {
  const auto gacha = FindRunningGacha(turn, id);
  if (!gacha) return Element("p", "このガチャは、いま引けません。");
  // Any tab that isn't empty gives the full lists, as does a gacha that isn't paid with gems.
  const bool isBrief = tab.empty() && gacha->gacha_base.def_pay_type == GachaPayType::PayPoint;
  const bool isBox = !gacha->box_info.empty(); // what is gone from the player's own one isn't known here
  const std::string eachDraw = isBox ? "箱がいっぱいのときの確率" : "1回ごとの確率";
  std::string text = Element("h2", gacha->gacha_base.name);
  // Holds the step title together with the odds, so the same odds under another play, say one draw
  // and ten draws, appear once.
  std::set<std::string> told;
  for (const proto::GachaDetailPlayInfo& play : OddsOf(turn, *gacha)) {
    for (const proto::GachaDetailPlayStepInfo& step : play.play_steps) {
      const std::string title = play.play_steps.size() > 1 ? engine::Format("ステップ{0}　", step.step) : "";
      int32_t last = 0;
      for (const proto::GachaDetailPlayLotInfo& lot : step.play_lots) {
        // Taken before the addition, so it is true for each lot after the first. With lots of 9
        // and 1 the first has the general heading and the second, where last is 10, names the 10th
        // draw.
        const bool isLast = last > 0;
        last += lot.lot_num;
        const Chances chances = Describe(turn, lot.play_rarities, isBox);
        const std::string odds = isBrief ? chances.ofRarities : chances.ofEach;
        // Comes after last was raised, so a lot that is passed over still counts for the number of
        // the next one.
        if (!told.insert(title + odds).second) continue;
        text += Element("h2", title + (isLast ? engine::Format("{0}回めの確率", last) : eachDraw)) + odds;
      }
    }
  }
  return text + (isBrief ? Element("p", R"(<a href="?tab=odds">登場カードと、それぞれの確率</a>)") : "");
}

// Goods of the store

std::string AboutGoods(const SocialTurn& turn, int32_t id) {
  // A copy that lives until the return, because lineup points into it.
  const auto store = turn.common.content.Read<proto::GetPurchaseShopLineupReceiveData>("store").lineups;
  const auto lineup = std::ranges::find(store, id, &proto::PurchaseShopLineupOneInfo::id);
  if (lineup == store.end()) return Element("p", "この品物は、いま売っていません。");
  std::string goods;
  const auto add = [&](const cache::RewardSimple& reward, const std::string& kind = "") {
    // Products without paid or without free gems have 0 there, and such a line would only confuse.
    if (reward.num > 0) goods += Element("li", kind + NameOf(turn, reward));
  };
  for (const proto::PurchaseProductInfo& product : lineup->purchase_product) {
    // Both kinds go by the same type so that NameOf gives them the same word; only the word in
    // front tells paid from free.
    add({.type = RewardType::PaypointFree, .num = product.product_type_num}, "有償の");
    add({.type = RewardType::PaypointFree, .num = product.free_product_type_num}, "無償の");
    for (const cache::RewardSimple& reward : product.rewards) add(reward);
  }
  for (const proto::PaypointProductInfo& product : lineup->paypoint_product) {
    for (const cache::RewardSimple& reward : product.rewards) add(reward);
  }
  return Element("h2", lineup->name) + Element("ul", goods);
}

} // namespace

std::string FillGoods(std::string page, Common& common, int32_t id, std::string_view tab) {
  // Must outlive the turn, which keeps only a pointer to it.
  Player anybody; // who has drawn nothing yet
  SocialTurn turn(common);
  turn.player = &anybody;
  // Replaces the first mark only. The text comes from a function, so a page without the mark costs
  // no search for a gacha or for goods, and the id is read as whichever of them the page asks for.
  const auto fill = [&page](std::string_view place, const auto& tell) {
    const size_t start = page.find(place);
    if (start != page.npos) page.replace(start, place.size(), tell());
  };
  fill("{gacha}", [&] { return AboutGacha(turn, id, tab); });
  fill("{goods}", [&] { return AboutGoods(turn, id); });
  return page;
}

} // namespace servers
