/*
 * Shows an enemy by its face and element, or by a symbol when its image id is 0. Show is the full
 * path: it stores the enemy through Set, which first clears what the last one left, then loads the
 * picture and adds the boss mark and the gauge. The smaller methods switch single pieces and read
 * the stored enemy, so Set has to come before them.
 */
#include "shared/icons/EnemyIcon.h"

#include "assets/load/AssetLoader.h"
#include "records/data/Battle.h"
#include "ui/images/CommonAtlasIcons.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/text/TextEx.h"

COMPONENT_FIELDS(EnemyIcon, img_Element, img_EnemySymbolIcon, txt_EnemyType, go_BossType, go_Gauge, go_HpGauge, hpGauge)

void EnemyIcon::OnCreated() {
  if (!enemyInfo_) Initialize(); // a row may have been filled before it was first shown
}

void EnemyIcon::Initialize() {
  enemyInfo_ = nullptr;
  Clear();
}

void EnemyIcon::Set(const Enemy& enemy) {
  Initialize();
  enemyInfo_ = enemy;
  if (!enemy || enemy->imageid == 0) ForgetIconImage();
}

bool EnemyIcon::isBoss() const {
  return enemyInfo_ && enemyInfo_->is_boss > 0;
}

void EnemyIcon::Show(const Enemy& enemy, bool showHp) {
  Set(enemy);
  if (!enemy) return;
  if (enemy->imageid != 0) {
    // Load clears the icon on its way, the element included, so the element can only be shown
    // after it.
    Load(nullptr);
    ShowElement(true);
  } else {
    ShowEnemySymbol(true);
  }
  ShowEnemyType(isBoss());
  ShowHpGauge(showHp);
  if (!showHp) return;
  // Only the first kept entry counts. Without one, 1 of 1 draws a full gauge.
  const bool isKept = !enemy->keep.empty();
  const int64_t max = isKept ? enemy->keep.front().maxhp : 1;
  const int64_t hp = isKept ? enemy->keep.front().bprm.nowhp : 1;
  // Negative points stand for an untouched enemy: -1 with a maximum of 500 is drawn as 500 of 500.
  SetHpGauge(hp < 0 ? max : hp, max);
}

// The gauge is not touched here; whoever empties the icon has to hide it separately.
void EnemyIcon::Clear() {
  ShowIconImage(false);
  ShowElement(false);
  ShowEnemySymbol(false);
  ShowEnemyType(false);
}

void EnemyIcon::ShowElement(bool isShow) {
  if (isShow && enemyInfo_) LoadSupportUtility::LoadElementIcon(*img_Element, enemyInfo_->element);
  ShowObject(img_Element.Get(), isShow);
}

void EnemyIcon::ShowEnemySymbol(bool isShow) {
  ShowObject(img_EnemySymbolIcon.Get(), isShow);
  if (!isShow) return;
  LoadSupportUtility::LoadSpriteFromAtlas(loader(), "quest", "UnknownIcon01", true,
                                          {this, [this](engine::Sprite* sprite, engine::Texture* alpha) {
                                             img_EnemySymbolIcon->SetSprite(sprite);
                                             img_EnemySymbolIcon->SetAlphaTexture(alpha);
                                           }});
}

void EnemyIcon::ShowEnemyType(bool isShow) {
  ShowObject(go_BossType, isShow && isBoss());
}

void EnemyIcon::Load(const Done& on_complete) {
  ShowEnemySymbol(false);
  Load(enemyInfo_ ? enemyInfo_->imageid : 0, on_complete);
}

void EnemyIcon::Load(int32_t imageId, const Done& on_complete) {
  Clear();
  if (imageId < 1) return on_complete();
  LoadIconImage(LoadSupportUtility::GetCardIconImageAssetPath(imageId), on_complete);
}

void EnemyIcon::ShowHpGauge(bool isShow) {
  ShowGauge(isShow);
  ShowObject(go_HpGauge, isShow);
}

void EnemyIcon::SetHpGauge(int64_t hp, int64_t max) {
  // A maximum of 0 gives an empty gauge instead of a division by zero.
  if (hpGauge) hpGauge->SetFillAmount(max > 0 ? static_cast<float>(hp) / static_cast<float>(max) : 0);
}
