#pragma once

#include <string>

#include "engine/base/Ref.h"
#include "records/data/Common.h"
#include "ui/WidgetClasses.h"

class Icon;

// What several pages of the shops show.
namespace ShopViews {

// What is for sale, and how much of it at once. Held down, the icon tells more.
void ShowReward(const engine::Ref<Icon>& icon, const cache::RewardSimple& reward);
// The same small and alone, beside how many there are.
void ShowSign(const engine::Ref<Icon>& icon, cache::RewardSimple reward);
void ShowMoney(const engine::Ref<ImageEx>& image, RewardType money, int32_t param = 0);

// The points for other wares in the limited shop: what there is, and what stays after so many updates.
void ShowPoints(const engine::Ref<engine::RectTransform>& now, const engine::Ref<engine::RectTransform>& after,
                int32_t updates);
// How many updates are left after so many: "0/2".
std::string UpdatesText(int32_t updates = 0);

} // namespace ShopViews
