#include "data/tables/RuneTables.h"

namespace {

const TableClass<ItemRuneContainer> itemRunes("itemrune");
const TableClass<ItemRuneRankCostContainer> itemRuneRankCosts("itemrunerankcost");
const TableClass<ItemRuneSetContainer> itemRuneSets("itemruneset");
const TableClass<ItemRuneSubEffectContainer> itemRuneSubEffects("itemrunesubeffect");
const TableClass<ItemRuneSubLotteryContainer> itemRuneSubLotteries("itemrunesublottery");

} // namespace
