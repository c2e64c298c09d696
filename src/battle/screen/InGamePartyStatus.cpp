/*
 * Draws the state of one card on the battle screen: face, gauges, element mark, warning and death.
 * Initialize has to run first, since it stores the page through which the battle is reached, and
 * then one of the Setup methods binds the card. From then on the Update methods read the card's
 * values again and pass them to the widgets. When a boss has a header, that is a second object of
 * this class, and the public Update methods hand each call to it before they do their own work. On
 * death one motion drives a colour that OnFrame spreads to all collected graphics.
 */
#include "battle/screen/InGamePartyStatus.h"

#include <algorithm>

#include "battle/screen/BattleMotions.h"
#include "battle/screen/BattleView.h"
#include "battle/screen/InGameAssetLoaders.h"
#include "battle/screen/InGameBattleStatusInformation.h"
#include "battle/screen/InGameGaugeAnim.h"
#include "battle/screen/InGameLinkResources.h"
#include "battle/screen/InGameOverlay.h"
#include "battle/screen/InGamePredictSkill.h"
#include "battle/screen/InGameStatusIcons.h"
#include "battle/screen/InGameTop.h"
#include "battle/stage/InGameCardStageObjects.h"
#include "battle/state/InGameActionsvPackGenExtension.h"
#include "battle/state/InGameCardEx.h"
#include "battle/state/InGameExtension.h"
#include "battle/state/InGameLogic.h"
#include "battle/state/InGameManager.h"
#include "battle/state/InGamePlayer.h"
#include "stage/settings/InGameSettings.h"
#include "ui/Widgets.h"
#include "ui/images/MultiShift.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/text/TextEx.h"
#include "ui/widgets/LongDownableButton.h"

COMPONENT_FIELDS(InGamePartyStatus, btn_Button, go_Bg, img_HP, img_HPGauge, img_HPGaugePreview, cmp_HpGaugeAnim,
                 go_SPGauges, img_SPGauges, txt_SPLvNum, go_SPStock, go_Break, img_BreakGauge, go_BreakGaugeOverlay,
                 cmp_BreakGaugeAnim, img_Select, go_SelectFlash, img_CharaImage, img_CharaImageAdd, img_AttributeIcon,
                 img_AttrComp, txt_AttrComp, cmp_StatusIcons, txt_SubName, go_Warning, go_Boss, go_Action, go_Actions,
                 cmp_PredictSkill, img_Frame, go_SPModal, go_InfinityHp, txt_TotalDamage)

using engine::Ref;

namespace {

// The motion takes over the whole change when it can play, and then the gauges listed here aren't
// touched. Otherwise each gauge that exists jumps straight to the rate.
void SetGauge(const Ref<InGameGaugeAnim>& motion, std::initializer_list<Ref<SplitAlphaImage>> gauges, float rate) {
  if (motion && motion->canPlay()) return motion->Play(rate);
  for (const Ref<SplitAlphaImage>& gauge : gauges) {
    if (gauge) gauge->SetFillAmount(rate);
  }
}

// Shown when there is one.
void ShowSprite(const Ref<SplitAlphaImage>& image, engine::Sprite* sprite, engine::Texture* alpha) {
  if (!image) return;
  image->SetSpriteData({sprite, alpha});
  image->Object().SetActive(sprite != nullptr);
}

} // namespace

// Needs page_, so nothing that calls this may run before Initialize.
InGameManager& InGamePartyStatus::Battle() const {
  return *page_->manager;
}

InGameStatusIcons* InGamePartyStatus::statusIcons() const {
  const Ref<InGameStatusIcons> shared = header_ ? header_->cmp_StatusIcons : nullptr;
  return shared ? shared.Get() : cmp_StatusIcons.Get();
}

// Setting it up

void InGamePartyStatus::Initialize(InGameTop& page) {
  page_ = &page;
  // Initialize also serves for using a status again, so the link to a former header is cut before
  // anything is passed on to it.
  header_ = nullptr;
  graphics_.clear();
  // The list is made once, here. Graphics added below this object later would keep their colour
  // when UpdateTints fades the rest.
  for (engine::MeshGraphic* graphic : Object().GetAllBelow<engine::MeshGraphic>(true)) graphics_.push_back(graphic);
  spGauge_.Initialize(go_SPGauges, img_SPGauges, go_SPStock);
  Hide(go_Break);
  Hide(go_BreakGaugeOverlay);
  cmp_PredictSkill->Initialize(Battle());
  OnChangedActive(false);
  // PlayDead turns the button off, so a status that is used again needs this.
  SetUsable(btn_Button, true);
  BattleMotions::Play(BattleMotions::Find(&Object(), "Init"));
  Hide(go_Warning);
}

// UpdateBase sets followsModel_ and the active state from the card. Callers that want other values
// have to set them after this returns.
void InGamePartyStatus::Setup(InGameCard& card) {
  card_ = &card;
  UpdateBase();
  UpdateHp();
  UpdateSp();
  UpdateBreak();
  UpdateSkillSelect(nullptr);
  UpdateModalName();
  UpdateInfinityHp();
}

void InGamePartyStatus::SetupWithBossHeader(InGameCard& card, InGamePartyStatus& header) {
  header.Initialize(*page_); // it may have shown the end of another boss
  header.Setup(card);
  // Has to follow header.Setup, whose UpdateBase turns this on for cards that aren't on the friend
  // side. A header stays at its own place instead of following the model.
  header.followsModel_ = false;
  header.Object().SetActive(true);
  // Set before the own Setup, so that the updates in there reach the header as well and
  // UpdateBreakGauge leaves the gauge to it.
  header_ = &header;
  Setup(card);
  engine::SceneObject& button = btn_Button->Object();
  // Everything below the button goes first, and then the few parts that a boss keeps above its
  // head come back.
  for (size_t i = 0; i < button.ChildCount(); i++) button.Child(i).SetActive(false);
  Show(img_AttributeIcon);
  Show(go_Boss);
  Show(go_Bg);
}

void InGamePartyStatus::SetupWithTargetSelect(InGameCard& card, const InGameCard& attacker, bool isPlayer) {
  // Setup clears the element mark by passing null to UpdateSkillSelect, so the comparison with the
  // attacker has to come after it. Cards of the friend side get no mark.
  Setup(card);
  UpdateSubName();
  followsModel_ = false;
  if (!card.player.isFriendSide()) UpdateSkillSelect(&attacker);
  Show(img_HP, !isPlayer);
}

void InGamePartyStatus::SetDepthTestMaterial(engine::Material* image, engine::Material* font) {
  // From now on SetPlace asks the page for a depth as well, which the new materials need to be
  // sorted against the scene.
  hasDepthTest_ = true;
  for (ImageEx* widget : Object().GetAllBelow<ImageEx>(true)) widget->SetMaterial(image);
  for (TextEx* widget : Object().GetAllBelow<TextEx>(true)) widget->SetMaterial(font);
}

void InGamePartyStatus::UpdateBase() {
  // A click and a long press both report the id of the card, so the receiver can tell which card
  // was meant.
  btn_Button->clickEventID = btn_Button->longDownEventID = card_->objid();
  if (const auto resources = InGameLinkResources::instance()) {
    ShowSprite(img_AttributeIcon, resources->sprites.ToIcon(card_->cardItem.element),
               resources->sprites.elementIconAlpha.Get());
  }
  img_Frame->SetColor(card_->player.GetPlayerColor());

  InGameAssetLoaders& loaders = InGameAssetLoaders::Of(Battle());
  loaders.LoadCardFaceIcon(card_->imageLoadData(), loaders.Into(img_CharaImage));
  Hide(img_CharaImageAdd); // the warning shows it
  const Ref<SplitAlphaImage> added = img_CharaImageAdd;
  if (added) {
    // The callback sets the picture and leaves the active state alone. A load that ends late
    // therefore doesn't show the image before UpdateWarning does. It holds its own reference to
    // the image, not to this status.
    loaders.LoadCardFaceIcon(card_->imageLoadData(), {added.Get(), [added](engine::Sprite* sprite, engine::Texture* a) {
                                                        added->SetSpriteData({sprite, a});
                                                      }});
  }
  followsModel_ = !card_->player.isFriendSide();
  Object().SetActive(!card_->needsSkipLoadModel());
}

void InGamePartyStatus::UpdateModalName() {
  if (Battle().isSimulator()) go_SPModal->SetName(InGameCardEx::ToModalName(card(), "InGameStatusSPModal"));
}

void InGamePartyStatus::UpdateInfinityHp() {
  if (header_) header_->UpdateInfinityHp();
  const bool isInfinite = InGameExtension::IsBossHpInfinity(Battle());
  Show(go_InfinityHp, isInfinite);
  Show(txt_TotalDamage, isInfinite);
  // Fills in the number at once, as the next change of the total may be a while away.
  if (Battle().playerGame) UpdateTotalDamage(Battle().playerGame->totalDamage);
}

// Gauges

float InGamePartyStatus::ToRateImageFillAmount(const engine::Component& image, float rate) {
  constexpr float leastWidth = 3;
  const auto* place = image.Get<engine::RectTransform>();
  const float width = place ? place->Size().x : 0;
  if (rate <= 0) return 0;
  return width > 0 ? std::max(rate, std::min(leastWidth / width, 1.0f)) : rate;
}

void InGamePartyStatus::UpdateHp() {
  if (header_) header_->UpdateHp();
  if (!card_) return;
  const float rate = InGameActionsvPackGenExtension::GetHpRate(card_->param());
  SetGauge(cmp_HpGaugeAnim, {img_HPGauge, img_HPGaugePreview}, ToRateImageFillAmount(*img_HPGauge, rate));
}

void InGamePartyStatus::UpdateSp() {
  if (header_) header_->UpdateSp();
  if (!card_) return;
  UpdateSpGauge();
  UpdateWarning();
  InGameBattleStatusInformation::OnUpdateCard(*card_);
}

void InGamePartyStatus::UpdateSpGauge() {
  const float rate = InGameCardEx::GetSpRateUse(*card_);
  const int32_t use = card_->spGaugeUse();
  SetNumber(txt_SPLvNum, InGameCardEx::GetSpPercent(*card_));
  // The last value is how many times the cost fits into the maximum: sp_max 300 with a use of 100
  // gives 3. A use of 0 or less gives 0 and avoids the division.
  spGauge_.Show(Battle(), rate, use > 0 ? float(card_->param().sp_max) / float(use) : 0);
}

void InGamePartyStatus::UpdateWarning() {
  if (!card_ || go_Boss->IsActiveSelf()) return;
  const InGameCard::CardParam& param = card_->param();
  // A card without a break gauge has bg_max 0 and doesn't count as broken, although its bg_now may
  // be 0 too.
  const bool isBroken = param.bg_max > 0 && param.bg_now == 0;
  const bool isOn = InGameCardEx::IsChargedSpUse(*card_) && !card_->player.isFriendSide() && !isBroken;
  // Has to be read before Show changes it. The motions start only when the warning goes from off
  // to on, so further SP updates don't restart them.
  const bool wasOn = go_Warning->IsActiveSelf();
  Show(go_Warning, isOn);
  Show(img_CharaImageAdd, isOn);
  if (!isOn || wasOn) return;
  BattleMotions::Play(BattleMotions::Find(go_Warning.Get(), "Start"));
  BattleMotions::Play(BattleMotions::Find(&img_CharaImageAdd->Object(), "Loop"));
}

void InGamePartyStatus::UpdateBreak() {
  if (header_) header_->UpdateBreak();
  UpdateBreakGauge();
}

void InGamePartyStatus::UpdateBreakGauge() {
  if (!card_ || header_) return; // the header shows it
  // Without a break gauge nothing is shown here, and go_Break stays hidden as Initialize left it.
  if (card_->bossIdx == InGame::BossIndex::None || card_->param().bg_max == 0) return;
  const float rate = InGameActionsvPackGenExtension::GetBreakRate(card_->param());
  SetGauge(cmp_BreakGaugeAnim, {img_BreakGauge}, ToRateImageFillAmount(*img_BreakGauge, rate));
  Show(go_Break);
  Show(go_BreakGaugeOverlay, card_->param().bg_now == 0); // the blow or the recovery may have been missed
}

void InGamePartyStatus::PlayBreakDown(bool isBroken) {
  // Unlike the Update methods, this hands the event over entirely. Otherwise the overlay and the
  // stage effect would play twice, once for each status.
  if (header_) return header_->PlayBreakDown(isBroken);
  if (!card_) return;
  Show(go_BreakGaugeOverlay, isBroken);
  if (InGameOverlay* overlay = PartOf(Battle(), &InGameTop::cmp_Overlay)) overlay->PlayBossBreak(isBroken);
  if (card_->stageObjects) card_->stageObjects->PlayFeelConditionEffect(!isBroken);
  // The warning depends on whether the gauge is broken, so it is worked out again after both the
  // break and the recovery.
  UpdateWarning();
  if (isBroken) return;
  TweenGroup* flash = BattleMotions::Find(&img_BreakGauge->Object(), "Flash");
  // The first two tweens are written to below, so a flash with fewer is skipped.
  if (!flash || flash->tweenArray.size() < 2) return;
  // The flash starts from the gauge's present colour and returns to it. During a flash that colour
  // is a passing one, and taking it then would leave the gauge tinted for good.
  if (!BattleMotions::IsPlaying(flash))
    flash->tweenArray[0].from = flash->tweenArray[1].to = img_BreakGauge->GetColor();
  BattleMotions::Play(flash);
}

// Marks

void InGamePartyStatus::UpdateSkillSelect(const InGameCard* attacker) {
  if (header_) header_->UpdateSkillSelect(attacker);
  const auto resources = InGameLinkResources::instance();
  if (!card_ || !resources) return;
  // Above 0 the attacker has the better element, below 0 the worse one, and 0 stands for neither
  // or for no attacker.
  const int comparison = attacker ? InGameLogic::CompElement(attacker->cardItem.element, card_->cardItem.element) : 0;
  engine::Sprite* mark = resources->ingameAtlas.ToAttrComp(comparison);
  ShowSprite(img_AttrComp, mark, resources->ingameAtlas.ingame_a.Get());
  // Words step in when there is a result but no picture. A comparison of 1 without a sprite hides
  // the image and writes "WEAK", -1 writes "RESIST", and 0 leaves the text empty.
  const bool isTold = comparison != 0 && !mark;
  txt_AttrComp->SetText(!isTold ? "" : comparison > 0 ? "WEAK" : "RESIST");
  const auto& settings = InGameSettings::Current().ui;
  if (auto* shift = txt_AttrComp->Get<MultiShift>(); shift && isTold) {
    shift->SetBaseColor(engine::Color32(comparison > 0 ? settings.colorWeak : settings.colorResist));
  }
}

void InGamePartyStatus::UpdateStatusIcons() {
  if (header_) header_->UpdateStatusIcons();
  if (!card_) return;
  cmp_StatusIcons->UpdateIcon(card());
  InGameBattleStatusInformation::OnUpdateCard(*card_);
}

void InGamePartyStatus::UpdateSubName() {
  if (header_) header_->UpdateSubName();
  SetText(txt_SubName, card_ && card_->isWorking() ? card_->serial() : "");
}

void InGamePartyStatus::UpdateTotalDamage(int64_t total) {
  if (header_) header_->UpdateTotalDamage(total);
  SetNumber(txt_TotalDamage, total);
}

void InGamePartyStatus::SetSelected(bool isSelected) {
  if (header_) header_->SetSelected(isSelected);
  Show(img_Select, isSelected);
  Show(go_SelectFlash, isSelected);
}

void InGamePartyStatus::OnChangedActive(bool isActive) {
  Show(go_Action, isActive);
  for (const auto& mark : go_Actions) Show(mark, isActive);
}

void InGamePartyStatus::OnChangePredictSkill(int32_t iconid) {
  if (header_) header_->OnChangePredictSkill(iconid);
  // For 0 it isn't hidden here, because the old icon still has to leave by the motion that Setup
  // starts.
  if (iconid > 0) Show(cmp_PredictSkill);
  cmp_PredictSkill->Setup(iconid);
}

void InGamePartyStatus::OnInitializedAfterWithBossHeader() {
  if (card_ && card_->bossIdx == InGame::BossIndex::Boss) card_->OnComebackPredictSkillBossHeader();
}

// Its end

void InGamePartyStatus::PlayDead(bool isAtOnce) {
  if (header_) header_->PlayDead(isAtOnce);
  const Ref<TweenGroup> dead = BattleMotions::Find(&Object(), "Dead");
  if (dead && !dead->isPlaying()) {
    // Stopped first, so that the two motions don't work on the same parts at once.
    BattleMotions::Stop(BattleMotions::Find(&Object(), "Init"));
    BattleMotions::Play(dead);
  }
  if (dead && isAtOnce) dead->FinishImmediate();
  SetUsable(btn_Button, false);
  UpdateTints();
}

// The target of the first tween of "Dead" leads: its present colour becomes the tint of all the
// collected graphics. If that target is no graphic, the tints stay as they are.
void InGamePartyStatus::UpdateTints() {
  const TweenGroup* dead = BattleMotions::Find(&Object(), "Dead");
  if (!dead || dead->tweenArray.empty()) return;
  auto* leader = dynamic_cast<engine::Graphic*>(const_cast<TweenAction&>(dead->tweenArray[0]).Target());
  if (!leader) return;
  for (const Ref<engine::MeshGraphic>& graphic : graphics_) {
    if (graphic) graphic->SetTint(leader->GetColor());
  }
}

void InGamePartyStatus::OnFrame() {
  // The colour changes with each frame of the motion, so it has to be copied again every frame.
  if (card_ && card_->isDead()) UpdateTints();
}

bool InGamePartyStatus::TryGetPlaceOfModel(engine::Vector2& place, float& distance) const {
  const engine::SceneObject* slot = Object().Parent();
  const auto* panel = slot ? slot->Get<engine::RectTransform>() : nullptr;
  // The place is measured in the parent's rectangle, where SetPlace puts it too. The card has to
  // be checked before its model is used for the distance.
  if (!followsModel_ || !card_ || !panel || !BattleView::TryGetPlaceAbove(*card_, *panel, place)) return false;
  distance = BattleView::PlaceOf(card_->characterObject()->_position(), *panel).z;
  return true;
}

bool InGamePartyStatus::MovesAside(float lackingHeight) {
  constexpr float spare = 12;
  // Two thresholds keep it from flickering. It moves aside once more than 0 is lacking, and
  // returns only when at least 12 is to spare: at -5 it stays aside, at -12 it goes back. Without
  // a header it doesn't move aside.
  isAside_ = header_ && lackingHeight > (isAside_ ? -spare : 0);
  return isAside_;
}

void InGamePartyStatus::SetPlace(const engine::Vector2& place) {
  engine::Vector3 seen;
  // The depth matters only with the depth test materials. Without them, or when the page finds no
  // position, z is 0.
  if (!hasDepthTest_ || !page_->TryGetEnemyStatusLocalPosition(*card_, seen)) seen.z = 0;
  Object().SetLocalPosition({place, seen.z});
}
