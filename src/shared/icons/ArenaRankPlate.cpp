/*
 * Turns a place in the arena into a plate's label and text, with 0 for a place that isn't told.
 */
#include "shared/icons/ArenaRankPlate.h"

#include "data/tables/TextTables.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "game/arena/ArenaManager.h"
#include "records/data/Users.h"
#include "shared/icons/RankLabel.h"
#include "ui/Widgets.h"

void ArenaRankPlate::Show(int32_t rank, const std::vector<engine::Ref<engine::Sprite>>& rankingLabels) const {
  SetText(text, TextOf(rank));
  ShowRankLabel(image, rankingLabels, rank);
}

int32_t ArenaRankPlate::RankOf(const rocache::ReadOnlyArenaUser& user) {
  constexpr int32_t lastKnownRank = 20000;
  // Without an entry, 20000 is still returned as it is, while 20001 becomes 0, which TextOf writes
  // as "-".
  return ArenaManager::instance()->isEntry() || user.arena_rank <= lastKnownRank ? user.arena_rank : 0;
}

std::string ArenaRankPlate::TextOf(int32_t rank) {
  return rank > 0 ? Words("arena", 1, rank) : "-";
}
