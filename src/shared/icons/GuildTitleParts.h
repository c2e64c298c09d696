#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "assets/files/AssetPath.h"
#include "engine/base/Ref.h"
#include "engine/math/Color.h"
#include "engine/objects/Component.h"
#include "ui/WidgetClasses.h"

// What a guild's title consists of. Each part shows one thing at a time, or nothing.

class GuildTitleIconParts : public engine::Component {
 public:
  engine::Ref<SplitAlphaImage> img_Icon;
  engine::Ref<SplitAlphaImage> img_GuildIcon;
  engine::Ref<engine::Text> txt_NumberTitleText;

  void DeactivateAll();
  void ToggleActiveGuildIcon();
  void ToggleActiveNumberTitleText(const std::string& text);

  COMPONENT_CLASS(GuildTitleIconParts, Component)
};

// Its words, with more or less room beside them.
class GuildTitleLabelParts : public engine::Component {
 public:
  engine::Ref<TextEx> txt_Label8;
  engine::Ref<MultiShift> cmp_Label8;
  engine::Ref<TextEx> txt_Label10;
  engine::Ref<MultiShift> cmp_Label10;
  engine::Ref<TextEx> txt_Label12;
  engine::Ref<MultiShift> cmp_Label12;
  engine::Ref<engine::SceneObject> go_TournamentImage;
  engine::Ref<TextEx> txt_RankingLabel;
  engine::Ref<MultiShift> cmp_RankingLabel;

  void DeactivateAll();
  void ToggleActiveLabel8(const std::string& text) { ToggleActiveLabel(txt_Label8, text); }
  void ToggleActiveLabel12(const std::string& text) { ToggleActiveLabel(txt_Label12, text); }
  void ToggleActiveRankingLabel(const std::string& text) { ToggleActiveLabel(txt_RankingLabel, text); }
  void ToggleActiveTournamentImage();
  void SetTextOutLine(const engine::Color& color);

  COMPONENT_CLASS(GuildTitleLabelParts, Component)

 private:
  void ToggleActiveLabel(const engine::Ref<TextEx>& label, const std::string& text);
};

// The place in a ranking that it was given for.
class GuildTitleRankParts : public engine::Component {
 public:
  struct TopRank {
    engine::Ref<engine::SceneObject> go_Top;
    engine::Ref<engine::SceneObject> go_TopIcon;
    engine::Ref<engine::Text> txt_TopRank;
    DESCRIBED_IN_SOURCE(TopRank)
  };

  engine::Ref<engine::SceneObject> go_LowRank;
  engine::Ref<engine::SceneObject> go_PositionText;
  engine::Ref<engine::Text> txt_RankText;
  engine::Ref<SplitAlphaImage> img_RankIcon;
  TopRank topRank;
  std::vector<engine::Ref<engine::Sprite>> rankTexture; // of the first places

  void DeactivateAll();
  void LoadRankIcon(int32_t rank);         // a picture from the assets
  void ToggleActiveRankIcon(int32_t rank); // one of its own; without one the number
  void ToggleActiveRankText(const std::string& text);
  void ToggleActiveTopRank(const std::string& text);

  COMPONENT_CLASS(GuildTitleRankParts, Component)
};

// The event that it was given for.
class GuildTitleEventRankingParts : public engine::Component {
 public:
  engine::Ref<SplitAlphaImage> img_EventRankingRank;
  engine::Ref<SplitAlphaImage> img_EventBannerImage;
  std::vector<engine::Ref<engine::Sprite>> rankingRankTexture;

  void DeactivateAll();
  void ToggleActiveEventBanner(int32_t event_topid); // where there is one
  void ToggleActiveEventRank(int32_t pmc_rank);

  COMPONENT_CLASS(GuildTitleEventRankingParts, Component)

 private:
  AssetPath loadBannerPath_;
};
