#pragma once

#include <cstdint>
#include <vector>

#include "battle/screen/InGameSpGauge.h"
#include "ui/WidgetClasses.h"

class InGameCard;
class InGameGaugeAnim;
class InGameManager;
class InGamePredictSkill;
class InGameStatusIcons;
class InGameTop;

// What the screen shows of a card: its face, gauges and conditions, and the skill that it will use. Those of enemies
// follow their models. A boss has a second one at the top of the screen, which shows most of it.
class InGamePartyStatus : public engine::Component {
 public:
  engine::Ref<LongDownableButton> btn_Button;
  engine::Ref<engine::SceneObject> go_Bg;
  engine::Ref<SplitAlphaImage> img_HP;
  engine::Ref<SplitAlphaImage> img_HPGauge;
  engine::Ref<SplitAlphaImage> img_HPGaugePreview;
  engine::Ref<InGameGaugeAnim> cmp_HpGaugeAnim;
  engine::Ref<engine::SceneObject> go_SPGauges;
  std::vector<engine::Ref<SplitAlphaImage>> img_SPGauges;
  engine::Ref<TextEx> txt_SPLvNum;
  engine::Ref<engine::SceneObject> go_SPStock;
  engine::Ref<engine::SceneObject> go_Break;
  engine::Ref<SplitAlphaImage> img_BreakGauge;
  engine::Ref<engine::SceneObject> go_BreakGaugeOverlay;
  engine::Ref<InGameGaugeAnim> cmp_BreakGaugeAnim;
  engine::Ref<SplitAlphaImage> img_Select;
  engine::Ref<engine::SceneObject> go_SelectFlash;
  engine::Ref<SplitAlphaImage> img_CharaImage;
  engine::Ref<SplitAlphaImage> img_CharaImageAdd;
  engine::Ref<SplitAlphaImage> img_AttributeIcon;
  engine::Ref<SplitAlphaImage> img_AttrComp; // who has the better element,
  engine::Ref<TextEx> txt_AttrComp;          // in words where there is no picture for it
  engine::Ref<InGameStatusIcons> cmp_StatusIcons;
  engine::Ref<TextEx> txt_SubName;
  engine::Ref<engine::SceneObject> go_Warning;
  engine::Ref<engine::SceneObject> go_Boss;
  engine::Ref<engine::SceneObject> go_Action;
  std::vector<engine::Ref<engine::SceneObject>> go_Actions;
  engine::Ref<InGamePredictSkill> cmp_PredictSkill;
  engine::Ref<SplitAlphaImage> img_Frame;
  engine::Ref<engine::SceneObject> go_SPModal;
  engine::Ref<engine::SceneObject> go_InfinityHp;
  engine::Ref<TextEx> txt_TotalDamage;

  void Initialize(InGameTop& page);
  void Setup(InGameCard& card);
  void SetupWithBossHeader(InGameCard& card, InGamePartyStatus& header);
  // As a choice among the targets of a skill: a card, or the player whom it leads.
  void SetupWithTargetSelect(InGameCard& card, const InGameCard& attacker, bool isPlayer);
  void SetDepthTestMaterial(engine::Material* image, engine::Material* font);

  InGameCard* card() const { return card_.Get(); }
  InGameStatusIcons* statusIcons() const; // those of the header, where there is one
  void SetSelected(bool isSelected);      // as the target of a skill

  void OnChangedActive(bool isActive);
  void UpdateHp();
  void UpdateSp();
  void UpdateBreak();
  void UpdateSkillSelect(const InGameCard* attacker); // who has an advantage; null: nobody attacks
  void PlayBreakDownStart() { PlayBreakDown(true); }
  void PlayBreakDownRecovery() { PlayBreakDown(false); }
  void UpdateStatusIcons();
  void UpdateSubName();
  void UpdateTotalDamage(int64_t total);
  void OnDeadPre() { PlayDead(false); }
  void OnDead() { PlayDead(true); }
  void OnChangePredictSkill(int32_t iconid);
  void OnInitializedAfterWithBossHeader();

  // Above the head of its model, and how far away that stands; false when it follows none.
  bool TryGetPlaceOfModel(engine::Vector2& place, float& distance) const;
  void SetPlace(const engine::Vector2& place);
  float HeightAboveHead() const { return header_ ? 34 : 70; } // a boss has only its name there,
  bool MovesAside(float lackingHeight);                       // which doesn't sway as the boss breathes

  void OnFrame() override;

  // Never narrower than it can be seen.
  static float ToRateImageFillAmount(const engine::Component& image, float rate);

  COMPONENT_CLASS(InGamePartyStatus, Component)

 private:
  void UpdateBase();
  void UpdateSpGauge();
  void UpdateWarning();
  void UpdateBreakGauge();
  void UpdateModalName();
  void UpdateInfinityHp();
  void PlayBreakDown(bool isBroken);
  void PlayDead(bool isAtOnce);
  void UpdateTints();
  InGameManager& Battle() const;

  engine::Ref<InGameTop> page_;
  engine::Ref<InGameCard> card_;
  engine::Ref<InGamePartyStatus> header_; // shows the same, first
  InGameSpGauge spGauge_;
  bool followsModel_ = false;
  bool isAside_ = false;
  bool hasDepthTest_ = false;
  std::vector<engine::Ref<engine::MeshGraphic>> graphics_; // all of it fade as one
};
