#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Ref.h"
#include "ui/WidgetClasses.h"

// The plate of a place in a ranking: the first three have their own, the fourth picture is for all others.
void ShowRankLabel(const engine::Ref<engine::Image>& image, const std::vector<engine::Ref<engine::Sprite>>& labels,
                   int32_t rank);
