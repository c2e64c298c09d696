/*
 * Shows the banner of a campaign or the sprite of a pass effect, together with the time that
 * remains. SetParam just notes the banner and writes the time, so Load has to follow before the
 * picture changes, while LoadQuorinPassIcon sets its sprite at once. OnFrame writes the time anew
 * about once a second.
 */
#include "shared/icons/CampaignIcon.h"

#include "data/player/DiffResultDataManagerGen.h"
#include "data/time/SvTime.h"
#include "data/time/TimeSpanEx.h"
#include "engine/device/Clock.h"
#include "engine/ui/graphics/Text.h"
#include "records/player/Events.h"
#include "settings/OutGameSettings.h"
#include "ui/Widgets.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/tweens/TweenGroup.h"

COMPONENT_FIELDS(CampaignIcon, txt_Remain, go_Remain)

void CampaignIcon::SetParam(int32_t eventTopId) {
  const auto top = DiffResultDataManagerGen::Current().event_top_cache().Find(eventTopId);
  if (top) SetParam(LoadSupportUtility::GetCampaignAssetPath(top->banner_name), top->schedule.end_time);
}

void CampaignIcon::SetParam(const AssetPath& banner, int64_t endTime) {
  banner_ = banner;
  SetEnd(endTime);
}

void CampaignIcon::LoadQuorinPassIcon(PurchaseItemEffectType effect, int64_t endTime) {
  using enum PurchaseItemEffectType;
  const CommonAtlas& atlas = OutGameSettings::Current().linkResources.commonAtlas;
  const auto show = [this](const CommonAtlas::Image& sprite, const CommonAtlas::Transparency& alpha) {
    ForgetIconImage();
    img_IconImage->SetSprite(sprite.Get());
    img_IconImage->SetAlphaTexture(alpha.Get());
    ShowIconImage(true);
  };
  if (effect == AddMaxLimitedPointStoryBookGrowPlay) {
    show(atlas.quorinpass_add_grow_play_count, atlas.quorinpass_add_grow_play_count_a);
  } else if (effect == AddFirstLimitedPointCoopStamina) {
    show(atlas.quorinpass_add_coop_play_count, atlas.quorinpass_add_coop_play_count_a);
  } else if (effect == AddOfficeWorkAddSlot) {
    show(atlas.quorinpass_add_office_work_slot, atlas.quorinpass_add_office_work_slot_a);
  } else if (effect == AddOfficeRoomStamina) {
    show(atlas.quorinpass_add_room_stamina, atlas.quorinpass_add_room_stamina_a);
  }
  // An effect that no branch takes keeps the old picture but still gets the new end.
  SetEnd(endTime);
}

void CampaignIcon::SetEnd(int64_t endTime) {
  endTime_ = endTime;
  ::Show(go_Remain, endTime > 0);
  // Written at once, because OnFrame may wait up to a second before it does so.
  UpdateTime();
}

void CampaignIcon::UpdateTime() {
  // 0 stands for no end. SetEnd has hidden go_Remain then, so the old text can stay in it.
  if (endTime_ == 0) return;
  engine::TimeSpan remain;
  SvTime::RemainReal(endTime_, remain);
  SetText(txt_Remain, TimeSpanEx::RemainText(remain));
}

void CampaignIcon::OnFrame() {
  constexpr double interval = 1;
  if (engine::Clock::Current().RealTime() - shown_ < interval) return;
  shown_ = engine::Clock::Current().RealTime();
  UpdateTime();
}

void CampaignIcon::Fade(std::string_view name, std::string_view opposite, bool isImmediate) {
  // The opposite fade stops first, so that the two don't run at the same time. This happens even
  // when the group to be played isn't found.
  if (TweenGroup* other = TweenGroup::Find(&Object(), opposite)) other->StopTweens();
  TweenGroup* group = TweenGroup::Find(&Object(), name);
  if (!group) return;
  group->ResetTweens();
  group->PlayTweens();
  if (isImmediate) group->FinishImmediate();
}
