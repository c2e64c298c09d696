/*
 * Switches the pieces that a guild's title is put together from. In the icon, label and rank parts
 * each choice first hides everything and then shows its own pieces, so the last call wins. The
 * event part differs: banner and rank appear side by side, so neither call hides the other, and
 * the caller runs DeactivateAll before filling it anew.
 */
#include "shared/icons/GuildTitleParts.h"

#include "assets/load/AssetLoadManager.h"
#include "core/collections/ItemAt.h"
#include "engine/draw/Sprite.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/MultiShift.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/text/TextEx.h"

COMPONENT_FIELDS(GuildTitleIconParts, img_Icon, img_GuildIcon, txt_NumberTitleText)
COMPONENT_FIELDS(GuildTitleLabelParts, txt_Label8, cmp_Label8, txt_Label10, cmp_Label10, txt_Label12, cmp_Label12,
                 go_TournamentImage, txt_RankingLabel, cmp_RankingLabel)
DESCRIPTION_OF(GuildTitleRankParts::TopRank, go_Top, go_TopIcon, txt_TopRank)
COMPONENT_FIELDS(GuildTitleRankParts, go_LowRank, go_PositionText, txt_RankText, img_RankIcon, topRank, rankTexture)
COMPONENT_FIELDS(GuildTitleEventRankingParts, img_EventRankingRank, img_EventBannerImage, rankingRankTexture)

// The icon

void GuildTitleIconParts::DeactivateAll() {
  Hide(img_Icon);
  Hide(img_GuildIcon);
  Hide(txt_NumberTitleText);
}

void GuildTitleIconParts::ToggleActiveGuildIcon() {
  DeactivateAll();
  Show(img_GuildIcon);
}

void GuildTitleIconParts::ToggleActiveNumberTitleText(const std::string& text) {
  DeactivateAll();
  Show(txt_NumberTitleText);
  SetText(txt_NumberTitleText, text);
}

// The words

void GuildTitleLabelParts::DeactivateAll() {
  for (const auto& label : {txt_Label8, txt_Label10, txt_Label12, txt_RankingLabel}) Hide(label);
  Hide(go_TournamentImage);
}

void GuildTitleLabelParts::ToggleActiveLabel(const engine::Ref<TextEx>& label, const std::string& text) {
  DeactivateAll();
  Show(label);
  SetText(label, text);
}

void GuildTitleLabelParts::ToggleActiveTournamentImage() {
  DeactivateAll();
  Show(go_TournamentImage);
}

// All labels get the color, hidden ones too, so it may be set before the label is chosen, as
// GuildTitleIcon does.
void GuildTitleLabelParts::SetTextOutLine(const engine::Color& color) {
  for (const auto& label : {cmp_Label8, cmp_Label10, cmp_Label12, cmp_RankingLabel})
    label->SetBaseColor(engine::Color32(color));
}

// The place

void GuildTitleRankParts::DeactivateAll() {
  for (const auto& part : {go_LowRank, go_PositionText, topRank.go_Top, topRank.go_TopIcon}) Hide(part);
  Hide(txt_RankText);
  LoadSupportUtility::ShowNothing(img_RankIcon.Get());
  Hide(topRank.txt_TopRank);
}

void GuildTitleRankParts::LoadRankIcon(int32_t rank) {
  DeactivateAll();
  // Picture and number both need this object, which DeactivateAll has just hidden.
  Show(go_PositionText);
  ShowPicture(img_RankIcon, LoadSupportUtility::GetUserTitleRankAssetPath(rank));
}

void GuildTitleRankParts::ToggleActiveRankIcon(int32_t rank) {
  // Rank 1 is index 0. The sprite is looked up before anything is hidden, since the fallback to
  // the number does its own hiding.
  const auto sprite = ItemAt(rankTexture, rank - 1);
  if (!sprite) return ToggleActiveRankText(std::to_string(rank));
  DeactivateAll();
  Show(go_PositionText);
  Show(img_RankIcon);
  SetSprite(img_RankIcon, sprite);
}

void GuildTitleRankParts::ToggleActiveRankText(const std::string& text) {
  DeactivateAll();
  Show(go_PositionText);
  Show(go_LowRank);
  Show(txt_RankText);
  SetText(txt_RankText, text);
}

void GuildTitleRankParts::ToggleActiveTopRank(const std::string& text) {
  DeactivateAll();
  Show(topRank.go_Top);
  Show(topRank.go_TopIcon);
  Show(topRank.txt_TopRank);
  SetText(topRank.txt_TopRank, text);
}

// The event

void GuildTitleEventRankingParts::DeactivateAll() {
  Hide(img_EventRankingRank);
  // The path must be forgotten along with the picture. Otherwise asking for the same banner again
  // would look like a repeat, return early and leave the image empty.
  loadBannerPath_ = {};
  LoadSupportUtility::ShowNothing(img_EventBannerImage.Get());
}

void GuildTitleEventRankingParts::ToggleActiveEventBanner(int32_t event_topid) {
  const AssetPath path = LoadSupportUtility::GetEventTopBigBannerAssetPath(event_topid);
  AsciiString bundle;
  path.ToAssetBundleName(bundle);
  // Not every event has a banner among the bundles; without one the image and the remembered path
  // stay as they are.
  if (!AssetLoadManager::isValid() || !AssetLoadManager::instance()->CheckBundleExist(bundle)) return;
  // The same banner is already shown or on its way, so it isn't requested twice.
  if (loadBannerPath_ == path) return;
  loadBannerPath_ = path;
  ShowPicture(img_EventBannerImage, path);
}

void GuildTitleEventRankingParts::ToggleActiveEventRank(int32_t pmc_rank) {
  // Rank 1 is index 0. A rank without a sprite changes nothing, so the image stays hidden after
  // DeactivateAll.
  const auto sprite = ItemAt(rankingRankTexture, pmc_rank - 1);
  if (!sprite) return;
  Show(img_EventRankingRank);
  SetSprite(img_EventRankingRank, sprite);
}
