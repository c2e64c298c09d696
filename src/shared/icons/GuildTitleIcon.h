#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/math/Color.h"
#include "engine/objects/Component.h"
#include "ui/WidgetClasses.h"

class GuildTitleEventRankingParts;
class GuildTitleIconParts;
class GuildTitleLabelParts;
class GuildTitleRankParts;
enum class GuildTitleCategory : int32_t;
struct GuildTitleRow;

// A title of a guild on its plate. Rows of lists set it up again and again.
class GuildTitleIcon : public engine::Component {
 public:
  using Sprites = std::vector<engine::Ref<engine::Sprite>>;

  engine::Ref<engine::SceneObject> go_IconNew;
  engine::Ref<SplitAlphaImage> img_BG;
  engine::Ref<Switcher> swt_RarityFrame;
  engine::Ref<engine::SceneObject> go_RarityFrame;
  // By rarity, but for the first plate. What is beyond their ends stays as it was.
  Sprites bgTexture;
  Sprites bgTextureEvent;
  Sprites bgTextureEventRanking;
  std::vector<engine::Color> outLineColor;
  std::vector<engine::Color> outLineColorEvent;
  engine::Ref<GuildTitleIconParts> cmp_IconParts;
  engine::Ref<GuildTitleLabelParts> cmpLabelParts;
  engine::Ref<GuildTitleRankParts> cmp_RankParts;
  engine::Ref<GuildTitleEventRankingParts> cmp_EventRankingParts;

  // The parameter is the number in its words, or the place in a ranking.
  void Setup(int32_t id, int32_t param);
  int32_t guildTitleId() const { return guildTitleId_; }
  int32_t guildTitleParam() const { return guildTitleParam_; }
  bool isNew() const;
  void SetIsNew(bool isNew);

  COMPONENT_CLASS(GuildTitleIcon, Component)

 private:
  void ShowPlate(GuildTitleCategory category, int32_t rarity);
  void ShowBattleRanking(const std::string& words);
  void ShowLeague(const std::string& words);
  void ShowEventRanking(const GuildTitleRow& row, const std::string& words);

  int32_t guildTitleId_ = 0;
  int32_t guildTitleParam_ = 0;
};
