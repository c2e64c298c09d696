#pragma once

#include <cstdint>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "ui/WidgetClasses.h"

class InGameCard;
class InGameManager;

// A card on the timeline.
class InGameTimelineIcon : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> go_Backgrounds; // the player's own, then all others'
  engine::Ref<SplitAlphaImage> img_Select;
  engine::Ref<SplitAlphaImage> img_CharaImage;
  engine::Ref<SplitAlphaImage> img_CharaImage2; // a smaller picture, for cards without a face
  engine::Ref<TextEx> txt_SubName;
  engine::Ref<SplitAlphaImage> img_ElementIcon;
  engine::Ref<SplitAlphaImage> img_Frame;
  engine::Ref<SplitAlphaImage> img_Gradation;
  engine::Ref<LongDownableButton> btn_Self;
  engine::Ref<engine::SceneObject> go_Warning;
  engine::Ref<engine::CanvasGroup> cmp_AlphaCanvasGroup;
  engine::Ref<engine::SceneObject> go_Anim;
  float scaleNormal = 1;
  float scaleTeammate = 1;
  engine::Ref<engine::SceneObject> go_LimitAction; // how many actions are left, where they are limited
  engine::Ref<TextEx> txt_LimitActionCount;
  std::vector<int32_t> limitActionColorThreshold; // from so many on it has the colour of that place
  std::vector<engine::Ref<engine::Graphic>> txt_LimitActionColorTexts;
  std::vector<engine::Color> limitActionColors;

  void Initialize(InGameManager& battle);
  void Setup(InGameCard& card);
  InGameCard* card() const { return card_.Get(); }

  void SetVisible(bool isVisible) { Object().SetActive(isVisible); }
  void SetSelected(bool isSelected); // as the target of a skill
  void UpdateSubName();
  void UpdateLimitAction();
  void OnUpdateSp() { UpdateWarning(); }
  float GetWidth();

  void PlayFadeAnim(bool isEntering, bool isAtOnce = false);
  void PlaySlideAnim(const engine::Vector2& place, bool isHead); // where it fades: another icon shows the head
  void PlaySetAlpha(float alpha);
  bool IsPlayingLineupAnim() const;

  COMPONENT_CLASS(InGameTimelineIcon, Component)

 private:
  TweenGroup* Motion(std::string_view name) const;
  void LoadFace();
  void UpdatePictures();
  void UpdateWarning();
  float Scale() const;

  engine::Ref<InGameManager> manager_;
  engine::Ref<InGameCard> card_;
  float width_ = -1; // until it is measured
};
