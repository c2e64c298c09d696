/*
 * Turns competition data into pictures and words: a rank into its image, a condition into a
 * sentence with an icon. ShowCondition finds the row for the condition's type and puts the number
 * from ConditionValueText into that row's effect_value. A rank name or a row that isn't found
 * shows nothing.
 */
#include "shared/icons/CompetitionIcons.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "data/tables/RegulationTables.h"
#include "engine/text/Format.h"
#include "game/arena/CompetitionUtility.h"
#include "settings/OutGameSettings.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"
#include "ui/text/TextEx.h"

namespace CompetitionUtility {

void LoadRankImage(AssetLoader& loader, ImageEx& image, int32_t rank) {
  // The number is padded to two digits: rank 3 asks for auction_rank_03.
  LoadSupportUtility::LoadSpriteFromAtlas(loader, image, "auction", engine::Format("auction_rank_{0:D2}", rank));
}

void LoadRankImage(AssetLoader& loader, ImageEx& image, const std::string& name) {
  const auto& ranks = OutGameSettings::Current().rankImageDataList;
  const auto rank = std::ranges::find(ranks, name, &RankImageData::name);
  if (rank == ranks.end()) return LoadSupportUtility::ShowNothing(&image);
  LoadRankImage(loader, image, rank->rank);
}

std::string ConditionValueText(BattleRegulationConditionType type, int32_t value) {
  const bool isCount = IsChangeAllyChargeTurn(type) || type == BattleRegulationConditionType::DeckCostLimit;
  if (isCount) return std::to_string(value);
  // Other values are tenths, written without their sign: -125 gives 12.5, and -200 gives 20
  // because whole numbers drop the decimal.
  const float share = std::abs(float(value) / 10);
  return share == std::floor(share) ? std::to_string(int32_t(share)) : engine::Format("{0:F1}", share);
}

void ShowCondition(const engine::Ref<TextEx>& label, const engine::Ref<ImageEx>& image, AssetLoader& loader,
                   const CompetitionCondition& condition) {
  const auto row = CompetitionBattleRegulationConditionTypeContainer::Find(int32_t(condition.condType));
  const std::string effect =
      row ? engine::Format(row->effect_value, ConditionValueText(condition.condType, condition.condValue)) : "";
  SetText(label, effect);
  // Without a row the text is empty, and the label is hidden.
  Show(label, !effect.empty());
  if (!image) return;
  // Icon ids start at 1; with a lower one the condition has only its words.
  if (!row || row->iconid < 1) {
    LoadSupportUtility::ShowNothing(image.Get());
  } else {
    const auto path = LoadSupportUtility::CompetionCondIcon(row->iconid, int32_t(condition.condElement));
    LoadSupportUtility::LoadSprite(loader, *image, path);
  }
}

} // namespace CompetitionUtility
