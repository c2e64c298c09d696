/*
 * Shows one card on the timeline and plays the motions with which its icon comes, goes and slides.
 * Initialize has to come before Setup, which stores the card and then fills in pictures, texts and
 * scale, reading loaders and limits through the battle. Motions are tween groups looked up by name
 * through go_Anim; slide and alpha get their start and end values just before they play. The
 * timeline polls IsPlayingLineupAnim to know when it may go on.
 */
#include "battle/screen/InGameTimelineIcon.h"

#include "battle/screen/BattleMotions.h"
#include "battle/screen/InGameAssetLoaders.h"
#include "battle/screen/InGameLinkResources.h"
#include "battle/state/InGameCardEx.h"
#include "battle/state/InGameManager.h"
#include "battle/state/InGamePlayer.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "ui/Widgets.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/text/TextEx.h"
#include "ui/widgets/LongDownableButton.h"

COMPONENT_FIELDS(InGameTimelineIcon, go_Backgrounds, img_Select, img_CharaImage, img_CharaImage2, txt_SubName,
                 img_ElementIcon, img_Frame, img_Gradation, btn_Self, go_Warning, cmp_AlphaCanvasGroup, go_Anim,
                 scaleNormal, scaleTeammate, go_LimitAction, txt_LimitActionCount, limitActionColorThreshold,
                 txt_LimitActionColorTexts, limitActionColors)

void InGameTimelineIcon::Initialize(InGameManager& battle) {
  manager_ = &battle;
}

void InGameTimelineIcon::Setup(InGameCard& card) {
  card_ = &card;
  UpdatePictures();
  UpdateSubName();
  btn_Self->clickEventID = btn_Self->longDownEventID = card.objid();
  SetSelected(false);
  UpdateWarning();
  Object().SetLocalScale(engine::Vector3(Scale()));
  UpdateLimitAction();
}

// Looks

void InGameTimelineIcon::LoadFace() {
  const InGameCardImageLoadData card = card_->imageLoadData();
  // Hidden until it is needed, or the fallback of an earlier card could stay on.
  Hide(img_CharaImage2);
  const auto arrived = [this, card, show = InGameAssetLoaders::Of(*manager_).Into(img_CharaImage)](
                           engine::Sprite* face, engine::Texture* alpha) {
    show(face, alpha);
    // Without a face, the smaller timeline picture is loaded into the second image. The load data
    // is captured by value because this runs when the first load has ended.
    if (face || !manager_) return;
    InGameAssetLoaders& loaders = InGameAssetLoaders::Of(*manager_);
    loaders.LoadCardTimelineIcon(card, loaders.Into(img_CharaImage2));
  };
  InGameAssetLoaders::Of(*manager_).LoadCardFaceIcon(card, {this, arrived});
}

void InGameTimelineIcon::UpdatePictures() {
  LoadFace();
  const bool isOwn = card_->player.isSelf();
  // Child 0 is for the player's own cards, child 1 for the others; a missing go_Backgrounds ends
  // the loop at once.
  for (size_t i = 0; go_Backgrounds && i < go_Backgrounds->ChildCount(); i++) {
    go_Backgrounds->Child(i).SetActive(i == (isOwn ? 0 : 1));
  }
  const auto resources = InGameLinkResources::instance();
  if (!resources) return;
  engine::Sprite* element = resources->sprites.ToIcon(card_->cardItem.element);
  img_ElementIcon->SetSpriteData({element, resources->sprites.elementIconAlpha});
  Show(img_ElementIcon, element != nullptr);
  const auto frame = resources->ingameAtlas.GetTimelineFrameConfig(card_->player);
  if (frame.frame) img_Frame->SetSpriteData({frame.frame, resources->ingameAtlas.ingame_a});
  img_Gradation->SetColor(frame.gradationColor);
}

void InGameTimelineIcon::SetSelected(bool isSelected) {
  Show(img_Select, isSelected);
  TweenGroup* flash = Motion("SelectFlash");
  if (!flash) return;
  if (isSelected) {
    BattleMotions::Play(flash);
  } else {
    flash->ResetTweens();
  }
}

void InGameTimelineIcon::UpdateSubName() {
  SetText(txt_SubName, card_ && card_->isWorking() ? card_->serial() : "");
}

void InGameTimelineIcon::UpdateWarning() {
  Show(go_Warning, card_ && card_->isEnemy() && InGameCardEx::IsChargedSpUse(*card_));
}

void InGameTimelineIcon::UpdateLimitAction() {
  const auto& [type, count] = manager_->playerGame->limitAction;
  Show(go_LimitAction, type != InGame::LimitActionType::None);
  SetNumber(txt_LimitActionCount, count);
  // The first threshold that is reached wins, so they have to be listed from high to low. With 5,
  // 3, 0 and a count of 4, 5 fails and 3 holds, which gives the colour at index 1. A count below
  // all of them leaves the colour as it was.
  for (size_t i = 0; i < std::min(limitActionColorThreshold.size(), limitActionColors.size()); i++) {
    if (count < limitActionColorThreshold[i]) continue;
    for (const auto& text : txt_LimitActionColorTexts) {
      if (text) text->SetColor(limitActionColors[i]);
    }
    return;
  }
}

float InGameTimelineIcon::Scale() const {
  return card_ && card_->player.isTeammate() ? scaleTeammate : scaleNormal;
}

float InGameTimelineIcon::GetWidth() {
  const auto* place = Get<engine::RectTransform>();
  // Measured once, scale included, and kept: a size of 120 at scale 0.5 gives 60 from then on.
  // Until a RectTransform is found the result is -1.
  if (width_ < 0 && place) width_ = place->Size().x * Scale();
  return width_;
}

// Motions

TweenGroup* InGameTimelineIcon::Motion(std::string_view name) const {
  return BattleMotions::Find(go_Anim.Get(), name);
}

void InGameTimelineIcon::PlayFadeAnim(bool isEntering, bool isAtOnce) {
  TweenGroup* motion = Motion(isEntering ? "Enter" : "Remove");
  // The opposite motion is stopped first; otherwise both could run together, and
  // IsPlayingLineupAnim would count the old one too.
  BattleMotions::Stop(Motion(isEntering ? "Remove" : "Enter"));
  isAtOnce ? BattleMotions::PlayToEnd(motion) : BattleMotions::Play(motion);
}

void InGameTimelineIcon::PlaySlideAnim(const engine::Vector2& place, bool isHead) {
  TweenGroup* slide = Motion("Slide");
  if (!slide || slide->tweenArray.empty()) return Object().SetLocalPosition({place, 0});
  TweenAction& way = slide->tweenArray[0];
  way.targetObject = &Object();
  // Starts from where the icon is now, so a slide that was cut short goes on without a jump.
  way.from = Object().LocalPosition();
  way.to = engine::Vector3(place, 0);
  if (slide->tweenArray.size() > 1) slide->tweenArray[1].to = isHead ? 0 : 1;
  BattleMotions::Play(slide);
}

void InGameTimelineIcon::PlaySetAlpha(float alpha) {
  TweenGroup* fade = Motion("Alpha");
  if (!fade || fade->tweenArray.empty()) return;
  fade->tweenArray[0].targetObject = &cmp_AlphaCanvasGroup->Object();
  fade->tweenArray[0].from = cmp_AlphaCanvasGroup->Alpha();
  fade->tweenArray[0].to = alpha;
  BattleMotions::Play(fade);
}

// The Alpha motion is left out, so the timeline doesn't wait for it.
bool InGameTimelineIcon::IsPlayingLineupAnim() const {
  return BattleMotions::IsPlaying(Motion("Enter")) || BattleMotions::IsPlaying(Motion("Remove")) ||
         BattleMotions::IsPlaying(Motion("Slide"));
}
