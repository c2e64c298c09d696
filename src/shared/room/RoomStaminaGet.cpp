/*
 * Fills the result dialog from the objects that RoomStamina passes when it opens the page, and
 * leaves the rest to CommonDialog.
 */
#include "shared/room/RoomStaminaGet.h"

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "records/data/Common.h"
#include "shared/icons/Icon.h"
#include "ui/Widgets.h"

COMPONENT_FIELDS(RoomStaminaGet, cmp_Icon, txt_NormalLabel, txt_NormalNum, go_Pass, txt_PassLabel, txt_PassNum)

engine::Task<> RoomStaminaGet::OnInitialize(PageEvent& ev) {
  // Object 0 is a text, so the amounts begin at 1, in the order normal, pass.
  const int32_t normal = ev.GetObject(1).Get<int32_t>(), pass = ev.GetObject(2).Get<int32_t>();
  cmp_Icon->SetRewardIcon(cache::RewardSimple{.type = RewardType::Stamina, .num = normal + pass});
  SetText(txt_NormalLabel, Words("room_stamina", 3));
  SetNumber(txt_NormalNum, normal);
  Show(go_Pass, pass > 0);
  SetText(txt_PassLabel, Words("room_stamina", 4));
  SetNumber(txt_PassNum, pass);
  return CommonDialog::OnInitialize(ev);
}
