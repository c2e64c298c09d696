/*
 * Picks a ranking plate by place.
 */
#include "shared/icons/RankLabel.h"

#include "engine/draw/Sprite.h"
#include "engine/ui/graphics/Image.h"
#include "ui/Widgets.h"

void ShowRankLabel(const engine::Ref<engine::Image>& image, const std::vector<engine::Ref<engine::Sprite>>& labels,
                   int32_t rank) {
  constexpr size_t others = 3;
  // Ranks 1 to 3 give indexes 0 to 2; 4, 0 and negative ranks give 3.
  const size_t label = rank >= 1 && size_t(rank) <= others ? size_t(rank) - 1 : others;
  if (label < labels.size()) SetSprite(image, labels[label]);
}
