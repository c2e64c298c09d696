/*
 * Announces passive skills on a set of banners that are used again and again. Push gives a skill
 * to a free banner at once or puts it in a queue, and OnFrame hands over the front of the queue
 * when a banner becomes free, so skills appear in the order they came. A banner is busy while it
 * is active and its last motion plays. Initialize has to come before Push, which drops skills
 * until then.
 */
#include "battle/screen/InGamePassiveSkillCutin.h"

#include <algorithm>

#include "battle/screen/BattleMotions.h"
#include "battle/screen/InGameAssetLoaders.h"
#include "battle/state/InGameManager.h"
#include "core/collections/ItemAt.h"
#include "ui/Widgets.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/text/TextEx.h"

COMPONENT_FIELDS(InGamePassiveSkillCutinItem, txt_SkillName, cmp_base, img_CharaImage, go_Anime, t_Title)
COMPONENT_FIELDS(InGamePassiveSkillCutinItem2, txt_SkillName, img_CharaImage, img_AssistImage, go_AssistRoot, go_Anime,
                 img_Bg, t_Base)

namespace {

void LoadFace(InGameAssetLoaders& loaders, InGameCardImageLoadData card, const engine::Ref<SplitAlphaImage>& image) {
  // Hidden first, so that the face of the last skill doesn't show while the new one loads, nor
  // stay when the card isn't valid.
  Hide(image);
  if (card.isValid()) loaders.LoadCardFaceIcon(card, loaders.Into(image));
}

} // namespace

bool InGamePassiveSkillCutinItemBase::isPlaying() const {
  return Object().IsActive() && BattleMotions::IsPlaying(motion_);
}

void InGamePassiveSkillCutinItemBase::PlayMotion(const engine::Ref<engine::SceneObject>& object,
                                                 const std::string& name) {
  motion_ = BattleMotions::Find(object.Get(), name);
  BattleMotions::Play(motion_);
}

void InGamePassiveSkillCutinItem::Initialize(int32_t side) {
  side_ = size_t(side);
  Hide(t_Title);
  // Hides the looks of both sides, as Play shows just the one for side_.
  for (const auto& base : cmp_base) Hide(base);
}

void InGamePassiveSkillCutinItem::Play(const InGamePassiveSkill& skill, InGameAssetLoaders& loaders) {
  SetText(ItemAt(txt_SkillName, side_), skill.skillName);
  Show(ItemAt(cmp_base, side_));
  Show(t_Title);
  LoadFace(loaders, skill.main, ItemAt(img_CharaImage, side_));
  PlayMotion(go_Anime, side_ == 0 ? "Player1" : "Enemy1");
}

void InGamePassiveSkillCutinItem2::Initialize(int32_t /*side*/) {
  // Taken only the first time. Later the banner may still wear the festival look, which would then
  // be kept as the default.
  if (!displayDefault_) {
    displayDefault_ = {img_Bg->GetSprite(), img_Bg->GetColor(), txt_SkillName->outlineColor};
  }
  Hide(t_Base);
}

void InGamePassiveSkillCutinItem2::Play(const InGamePassiveSkill& skill, InGameAssetLoaders& loaders) {
  SetText(txt_SkillName, skill.skillName);
  const auto resources = InGameLinkResources::instance();
  // The look is applied on every play because the banner may have shown the other kind before. A
  // festival skill gets the default one when the resources aren't there.
  if (skill.isFestival && resources) {
    ApplyDisplay(resources->others.passiveCutinDisplayFestival);
  } else if (displayDefault_) {
    ApplyDisplay(*displayDefault_);
  }
  Show(t_Base);
  LoadFace(loaders, skill.main, img_CharaImage);
  Show(go_AssistRoot, skill.sub.isValid());
  LoadFace(loaders, skill.sub, img_AssistImage);
  PlayMotion(go_Anime, "Anim");
}

void InGamePassiveSkillCutinItem2::ApplyDisplay(const DisplayParam& look) {
  img_Bg->SetSprite(look.bgImage.Get());
  img_Bg->SetColor(look.bgColor);
  txt_SkillName->outlineColor = look.textOutlineColor;
  // The outline colour is a plain field, so the text has to be told to rebuild itself.
  txt_SkillName->SetVerticesDirty();
}

void InGamePassiveSkillCutin::Initialize(InGameManager& battle) {
  manager_ = &battle;
  queue_.clear();
  Object().SetActive(false);
  for (const auto& item : cmp_Items) {
    if (item) item->Initialize(side);
  }
}

void InGamePassiveSkillCutin::Push(InGamePassiveSkill skill) {
  if (!manager_) return;
  Object().SetActive(true);
  // While others wait, a new skill goes behind them even if a banner is free. With A and B
  // waiting, C can't overtake them.
  if (!queue_.empty() || !TryPlay(skill)) queue_.push_back(std::move(skill));
}

bool InGamePassiveSkillCutin::TryPlay(const InGamePassiveSkill& skill) {
  // Searches from the last banner to the first and skips empty entries.
  const auto free =
      std::find_if(cmp_Items.rbegin(), cmp_Items.rend(), [](const auto& item) { return item && !item->isPlaying(); });
  if (free == cmp_Items.rend()) return false;
  (*free)->Play(skill, InGameAssetLoaders::Of(*manager_));
  return true;
}

void InGamePassiveSkillCutin::OnFrame() {
  // At most one skill starts per frame, and it leaves the queue only after a banner has taken it.
  if (!queue_.empty() && manager_ && TryPlay(queue_.front())) queue_.pop_front();
}
