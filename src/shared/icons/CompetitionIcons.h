#pragma once

#include <cstdint>
#include <string>

#include "engine/base/Ref.h"
#include "records/enums/Arena.h"
#include "records/enums/Battle.h"
#include "records/enums/Cards.h"
#include "ui/WidgetClasses.h"

struct CompetitionCondition;

// What screens of competitions, and the result of a battle there, show of ranks and conditions.
namespace CompetitionUtility {

// The letter of a rank, which others that are scored alike show, too; they know it by its name. Hidden for none.
void LoadRankImage(AssetLoader& loader, ImageEx& image, int32_t rank);
void LoadRankImage(AssetLoader& loader, ImageEx& image, const std::string& name);
inline void LoadRankImage(AssetLoader& loader, ImageEx& image, CompetitionScoreRank rank) {
  LoadRankImage(loader, image, int32_t(rank));
}

// Most values are per mille and told in per cent.
std::string ConditionValueText(BattleRegulationConditionType type, int32_t value);
// Its effect and its icon.
void ShowCondition(const engine::Ref<TextEx>& label, const engine::Ref<ImageEx>& image, AssetLoader& loader,
                   const CompetitionCondition& condition);

} // namespace CompetitionUtility
