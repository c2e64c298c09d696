/*
 * Sets up a guild's title from its id and one number. Setup hides the old parts, finds the title's
 * row, fills the number into its words and lets the id's category decide the rest: ShowPlate picks
 * background and outline, then one branch spreads words, place and event over the part components.
 * The ranking branches read the place from the stored parameter, so it is stored before they run.
 */
#include "shared/icons/GuildTitleIcon.h"

#include "data/tables/GuildTables.h"
#include "engine/draw/Sprite.h"
#include "engine/text/Replace.h"
#include "game/guild/GuildTitleId.h"
#include "settings/OutGameSettings.h"
#include "shared/icons/GuildTitleParts.h"
#include "ui/Widgets.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/widgets/Switcher.h"

COMPONENT_FIELDS(GuildTitleIcon, go_IconNew, img_BG, swt_RarityFrame, go_RarityFrame, bgTexture, bgTextureEvent,
                 bgTextureEventRanking, outLineColor, outLineColorEvent, cmp_IconParts, cmpLabelParts, cmp_RankParts,
                 cmp_EventRankingParts)

namespace {

const GuildSettings& GuildLimits() {
  return OutGameSettings::Current().guildSettings;
}

bool IsWithin(int32_t place, int32_t last) {
  // Places count from 1 and the last one is included; 0 is within no limit.
  return place >= 1 && place <= last;
}

} // namespace

bool GuildTitleIcon::isNew() const {
  return go_IconNew->IsActiveSelf();
}

void GuildTitleIcon::SetIsNew(bool isNew) {
  Show(go_IconNew, isNew);
}

void GuildTitleIcon::Setup(int32_t id, int32_t param) {
  using enum GuildTitleCategory;
  // Rows are reused and the branches below show only what they need, so whatever they leave out
  // must already be hidden.
  cmp_IconParts->DeactivateAll();
  cmpLabelParts->DeactivateAll();
  cmp_RankParts->DeactivateAll();
  cmp_EventRankingParts->DeactivateAll();
  Hide(go_RarityFrame);
  guildTitleId_ = id;
  guildTitleParam_ = param;
  const auto row = GuildTitleContainer::Find(id);
  // An id without a row is still remembered, but its parts stay hidden.
  if (!row) return;
  // With a parameter of 3, each "[PARAM]" in the title turns into 3.
  const std::string words = engine::Replace(row->title, "[PARAM]", std::to_string(param));
  const GuildTitleCategory category = GuildTitleId::Category(id);
  ShowPlate(category, int32_t(GuildTitleId::RarityType(id)));
  switch (category) {
    case General:
    case Event:
      return cmpLabelParts->ToggleActiveLabel12(words);
    case EventGuildBattleRanking:
      return ShowBattleRanking(words);
    case EventGuildBattleLeague:
      return ShowLeague(words);
    case EventRanking:
      return ShowEventRanking(*row, words);
    case EventBanner:
      cmpLabelParts->ToggleActiveRankingLabel(words);
      return cmp_EventRankingParts->ToggleActiveEventBanner(row->iconid);
    default:
      return;
  }
}

void GuildTitleIcon::ShowPlate(GuildTitleCategory category, int32_t rarity) {
  using enum GuildTitleCategory;
  // This relies on the order of the enum: the categories with a plate lie from General to
  // EventBanner.
  if (category < General || category > EventBanner) return;
  const bool isGeneral = category == General;
  const Sprites& plates = isGeneral                                             ? bgTexture
                          : category == EventRanking || category == EventBanner ? bgTextureEventRanking
                                                                                : bgTextureEvent;
  const auto& colors = isGeneral ? outLineColor : outLineColorEvent;
  // Rarity counts from 1, so 3 reads index 2. Rarity 0 wraps round to a huge index, which both
  // size checks below turn away. General titles share the first plate but still take their outline
  // by rarity.
  const auto at = size_t(rarity - 1), plate = isGeneral ? 0 : at;
  if (plate < plates.size()) SetSprite(img_BG, plates[plate]);
  if (at < colors.size()) cmpLabelParts->SetTextOutLine(colors[at]);
}

void GuildTitleIcon::ShowBattleRanking(const std::string& words) {
  const int32_t place = guildTitleParam_;
  cmp_IconParts->ToggleActiveGuildIcon();
  // With limits of, say, 100 for display and 10 for pictures, place 7 gets a picture, 50 a number,
  // and 200 just the words in the other label.
  if (!IsWithin(place, GuildLimits().guildTitleRankingDisplayMax)) return cmpLabelParts->ToggleActiveLabel12(words);
  cmpLabelParts->ToggleActiveLabel8(words);
  if (IsWithin(place, GuildLimits().guildTitleRankingImageMax)) return cmp_RankParts->LoadRankIcon(place);
  cmp_RankParts->ToggleActiveRankText(std::to_string(place));
}

void GuildTitleIcon::ShowLeague(const std::string& words) {
  const int32_t place = guildTitleParam_;
  // Here the words go to the icon part, because the label part shows the tournament image in their
  // stead.
  cmp_IconParts->ToggleActiveNumberTitleText(words);
  cmpLabelParts->ToggleActiveTournamentImage();
  if (IsWithin(place, GuildLimits().guildTitleTournamentRankingImageMax)) return cmp_RankParts->LoadRankIcon(place);
  cmp_RankParts->ToggleActiveTopRank(std::to_string(place));
}

void GuildTitleIcon::ShowEventRanking(const GuildTitleRow& row, const std::string& words) {
  const int32_t place = guildTitleParam_;
  Show(go_RarityFrame);
  // The frames start at rarity 2, so rarity 4 picks index 2.
  const int32_t frame = int32_t(GuildTitleId::RarityType(row.key)) - 2;
  if (frame >= 0) swt_RarityFrame->SetCurrentIndex(frame);
  cmpLabelParts->ToggleActiveRankingLabel(words);
  // A place beyond both limits shows no rank at all.
  if (IsWithin(place, GuildLimits().guildTitleEventRankingImageMax)) {
    cmp_RankParts->ToggleActiveRankIcon(place);
  } else if (IsWithin(place, GuildLimits().guildTitleEventRankingDisplayMax)) {
    cmp_RankParts->ToggleActiveRankText(std::to_string(place));
  }
  cmp_EventRankingParts->ToggleActiveEventBanner(row.iconid);
  cmp_EventRankingParts->ToggleActiveEventRank(row.pmc_rank);
}
