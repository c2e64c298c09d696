#include <algorithm>

#include "battle/stage/GachaDirectionSp.h"
#include "core/collections/ItemAt.h"
#include "engine/device/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "pages/gacha/GachaDirectionManager.h"
#include "stage/effect/EffectCtrl.h"
#include "ui/Widgets.h"
#include "ui/effects/UIDirectionFX.h"

// The presentation of a draw from the moment when the register is open: all letters land, then each card comes.

using engine::Clock;
using engine::NextFrame;
using engine::RectTransform;
using engine::Vector2;
using gacah_direction_settings::RarityIndex;
using gacah_direction_settings::RarityupType;

namespace {

float Share(float timer, float time) {
  return time > 0 ? std::clamp(timer / time, 0.0f, 1.0f) : 1;
}

void SetScale(RectTransform& file, float scale) {
  file.Object().SetLocalScale({scale, scale, 1});
}

} // namespace

// They land

engine::Task<> GachaDirectionManager::DoPlaceFiles() {
  skip_ = false; // the letters are seen
  Show(listener_->GetSkip());
  StartFadeIn(fade2);
  Show(filesBGObj);
  if (RectTransform* root = listener_->GetFilesRoot()) root->Object().SetActive(true);
  const engine::TaskHandle whole = StartTask(DoFilesAnim());

  const std::vector<Vector2> places = PlacesOf(settings.rewardDetails.size(), filesCut.filePlaceDistance);
  engine::TaskHandle last;
  for (size_t i = 0; i < places.size() && !skip_; i++) {
    const Detail& detail = settings.rewardDetails[i];
    last = StartTask(DoPlaceFile(detail.firstRarityIndex(), detail.IsFestival(), places[i]));
    co_await DoWait(filesCut.filePlaceTimeSpan);
  }
  co_await engine::Until([this, last, whole] { return skip_ || (!last.IsRunning() && !whole.IsRunning()); });

  co_await DoFadeOut(fade3);
  Hide(commonBGObj);
  Hide(filesBGObj);
  for (const Part& landing : std::exchange(landings_, {})) {
    if (landing) engine::Destroy(landing.Get());
  }
  for (size_t i = 0; i < files_.size(); i++) HideFile(i);
}

// Up to five in a row, more in two; the second row of an odd number stands between the letters of the first.
std::vector<Vector2> GachaDirectionManager::PlacesOf(size_t count, const Vector2& distance) {
  constexpr size_t mostInRow = 5;
  const bool isTwoRows = count > mostInRow;
  const size_t inRow = isTwoRows ? (count + 1) / 2 : count;
  std::vector<Vector2> places;
  for (size_t i = 0; i < count; i++) {
    const size_t row = i / inRow;
    const float shift = row > 0 && count % 2 == 1 ? 0.5f : 0;
    places.push_back(distance *
                     Vector2(float(i % inRow) - float(inRow - 1) * 0.5f + shift, isTwoRows ? 0.5f - float(row) : 0));
  }
  return places;
}

engine::Task<> GachaDirectionManager::DoFilesAnim() {
  const engine::Ref<RectTransform> root = listener_->GetFilesRoot();
  for (float timer = 0; root && !skip_ && timer < filesCut.filesAnimTime;) {
    timer += Clock::Current().FrameTime();
    const float share = filesCut.filesAnimCurve.Evaluate(Share(timer, filesCut.filesAnimTime));
    SetScale(*root, std::lerp(filesCut.filesAnimStartScale, filesCut.filesAnimEndScale, share));
    co_await NextFrame();
  }
}

engine::Task<> GachaDirectionManager::DoPlaceFile(RarityIndex rarity, bool is_festival, Vector2 pos) {
  const engine::Ref<RectTransform> file = CreateFile(rarity, is_festival);
  files_.push_back(file);
  const Vector2 start =
      filesCut.filePlaceAnimStartPosScale * Vector2(pos.x, pos.y == 0 ? filesCut.filePlaceDistance.y * 0.5f : pos.y);
  for (float timer = 0; file && !skip_ && timer < filesCut.filePlaceAnimTime;) {
    timer += Clock::Current().FrameTime();
    const float share = filesCut.filePlaceAnimCurve.Evaluate(Share(timer, filesCut.filePlaceAnimTime));
    file->SetAnchoredPosition(start + (pos - start) * share);
    SetScale(*file, std::lerp(filesCut.filePlaceAnimStartScale, 1.0f, share));
    co_await NextFrame();
  }
  const Part effect = ItemAt(fileLandObjs, rarity);
  if (skip_ || !file || !effect) co_return;
  landings_.push_back(&engine::SceneObject::Clone(*effect, &file->Object()));
  landings_.back()->SetLocalPosition({0, 0, 0});
  ShowEffect(landings_.back());
}

// Letters of the top rarity look different when they come from a festival.
RectTransform* GachaDirectionManager::CreateFile(RarityIndex rarity, bool is_festival) {
  constexpr size_t festival_file_index = 3;
  const auto& templates = listener_->GetFiles();
  const size_t look = is_festival && rarity == RarityIndex::Sr ? festival_file_index : size_t(rarity);
  const engine::Ref<RectTransform> root = listener_->GetFilesRoot();
  if (!root || look >= templates.size() || !templates[look]) return nullptr;
  engine::SceneObject& file = engine::SceneObject::Clone(templates[look]->Object(), &root->Object());
  file.SetActive(true);
  return file.Get<RectTransform>();
}

RectTransform* GachaDirectionManager::FileAt(size_t index) const {
  return index < files_.size() ? files_[index].Get() : nullptr;
}

void GachaDirectionManager::HideFile(size_t index) {
  if (RectTransform* file = FileAt(index)) file->Object().SetActive(false);
}

// One card

engine::Task<> GachaDirectionManager::DoCard(size_t index) {
  const Detail detail = settings.rewardDetails[index];
  HideRarityups();
  if (!skip_) {
    if (RectTransform* file = FileAt(index)) file->Object().SetActive(true);
    Show(ItemAt(fileBGObjs, detail.firstRarityIndex()));
  }
  StartFadeIn(fade3);
  co_await DoZoomFile(index);
  const RarityIndex shown = co_await DoRarityups(index);

  const bool isTop = shown == RarityIndex::Sr;
  const bool hasSerif = isTop && (detail.isNew() || !skip_);
  if (hasSerif || !skip_) co_await DoFadeOut(hasSerif ? fades_.fade4 : fades_.fade5);
  HideRarityups();
  HideFile(index);
  for (const Part& night : fileBGObjs) Hide(night);
  if (hasSerif) co_await DoSerif(detail);
  listener_->EndSerif();
  if (!skip_) co_await DoProfile(detail, isTop);

  EnableSkip(true);
  if (index + 1 < settings.rewardDetails.size()) SkipUpTo(settings.rewardDetails[index + 1]);
  listener_->EndProfile();
}

// Who has skipped goes on doing so after a card that had to be seen.
void GachaDirectionManager::SkipUpTo(const Detail& next) {
  const engine::SceneObject* button = listener_->GetSkip();
  if (next.IsFestival() && next.isNew()) {
    skip_ = false;
  } else if (button && !button->IsActiveSelf()) {
    Skip();
  }
}

void GachaDirectionManager::EnableSkip(bool isEnabled) const {
  const engine::SceneObject* button = listener_->GetSkip();
  if (auto* canvas = button ? engine::Canvas::Above(*button) : nullptr) canvas->SetEnabled(isEnabled);
}

engine::Task<> GachaDirectionManager::DoZoomFile(size_t index) {
  for (float timer = 0; !skip_ && FileAt(index) && timer < fileCut.time;) {
    timer += Clock::Current().FrameTime();
    const float share = Share(timer, fileCut.time);
    RectTransform& file = *FileAt(index);
    file.SetAnchoredPosition(fileCut.startPos + (fileCut.endPos - fileCut.startPos) * fileCut.posCurve.Evaluate(share));
    file.Object().SetLocalEulerAngles(
        {0, 0, std::lerp(fileCut.startRot, fileCut.endRot, fileCut.rotCurve.Evaluate(share))});
    SetScale(file, std::lerp(fileCut.startScale, fileCut.endScale, fileCut.scaleCurve.Evaluate(share)));
    co_await NextFrame();
  }
}

// Its letter turns into a better one

engine::Task<RarityIndex> GachaDirectionManager::DoRarityups(size_t index) {
  const Detail detail = settings.rewardDetails[index];
  const RarityupType type = detail.rarityup();
  if (type == RarityupType::N_R || type == RarityupType::N_R_Sr) co_await DoRarityup(index, RarityIndex::R, false);
  if (type == RarityupType::N_R_Sr) co_await DoWait(rarityupCut.wait_N_R_Sr);
  if (type == RarityupType::R_Sr || type == RarityupType::N_R_Sr) {
    co_await DoRarityup(index, RarityIndex::Sr, detail.IsFestival());
  }
  co_return detail.GetDataRarityIndex();
}

engine::Task<> GachaDirectionManager::DoRarityup(size_t index, RarityIndex next_rarity, bool is_festival) {
  if (skip_) co_return;
  const engine::Ref<EffectCtrl> behind = ShowEffect(ItemAt(fileRarityupBGObjs, next_rarity));
  const engine::Ref<EffectCtrl> onPage = ShowEffect(ItemAt(fileRarityupUIObjs, next_rarity), true);
  if (!FileAt(index)) co_return;
  const engine::Ref<RectTransform> before = FileAt(index);
  const engine::Vector3 scale = before->Object().LocalScale();
  float changeTime = rarityupFileChangeTime;
  if (next_rarity == RarityIndex::Sr) {
    changeTime = rarityupFileChangeTimeSR;
    before->Object().GetOrAdd<UIDirectionFX>();
    before->Object().GetOrAdd<engine::Animator>().SetController(rarityupCut.animCtrlSR.Get());
  }
  for (float timer = 0; !skip_ && before && timer < changeTime; timer += Clock::Current().FrameTime()) {
    const float share = rarityupCut.fileScaleCurve.Evaluate(Share(timer, rarityupCut.fileScaleTime));
    before->Object().SetLocalScale(scale * std::lerp(1.0f, rarityupCut.fileTargetScale, std::clamp(share, 0.0f, 1.0f)));
    co_await NextFrame();
  }

  RectTransform* after = CreateFile(next_rarity, is_festival);
  if (!before || !after) co_return;
  after->SetAnchoredPosition(before->AnchoredPosition());
  after->Object().SetLocalRotation(before->Object().LocalRotation());
  after->Object().SetLocalScale(scale);
  engine::Destroy(&before->Object());
  files_[index] = after;
  co_await DoWaitEnd(behind);
  co_await DoWaitEnd(onPage);
}

void GachaDirectionManager::HideRarityups() const {
  for (const Parts* effects : {&fileRarityupBGObjs, &fileRarityupUIObjs}) {
    for (const Part& effect : *effects) Hide(effect);
  }
}

// Who comes

engine::Task<> GachaDirectionManager::DoSerif(Detail detail) {
  const bool hasSpecial = GachaDirectionSp::CreateFor(detail.cardId(), *this);
  co_await listener_->StartSerif(detail);
  skip_ = false; // somebody new of the top rarity is always seen
  EnableSkip(false);
  co_await NextFrame();
  co_await DoFadeIn(fades_.fade4);
  listener_->SetShortcutTapWait();
  co_await DoWait(serifTime_, true);
  co_await engine::Until([this] { return skip_ || !listener_->IsWaitSerif(); });
  if (hasSpecial) {
    co_await DoSpecial();
  } else if (!skip_) {
    co_await DoFadeOut(fades_.fade5, !listener_->IsShortcutTapWait());
  }
}

// And shows the special skill.
engine::Task<> GachaDirectionManager::DoSpecial() {
  const auto gacha = [] { return GachaDirectionSp::instance(); };
  co_await engine::Until([this, gacha] { return skip_ || !gacha() || !gacha()->isLoading(); });
  co_await DoFadeOut(fades_.fadeSp);
  listener_->EndSerif();
  if (!skip_ && gacha()) {
    gacha()->Play();
    co_await DoFadeIn(fades_.fadeSp);
    listener_->SetShortcutTapWait();
    co_await engine::Until(
        [this, gacha] { return skip_ || !listener_->IsShortcutTapWait() || !gacha() || !gacha()->isPlaying(); });
    co_await DoFadeOut(fades_.fadeSpEnd, !listener_->IsShortcutTapWait());
  }
  GachaDirectionSp::Delete();
}

engine::Task<> GachaDirectionManager::DoProfile(Detail detail, bool isTop) {
  co_await listener_->StartProfile(detail);
  co_await NextFrame();
  co_await DoFadeIn(isTop ? fades_.fadeSpEnd : fades_.fade5);
  listener_->SetShortcutTapWait();
  co_await engine::Until([this] { return skip_ || !listener_->IsWaitProfile(); });
  EnableSkip(true);
  tapWait = !isTop || listener_->IsShortcutTapWait(); // who has tapped through it goes on
  co_await engine::Until([this] { return skip_ || !tapWait; });
  co_await DoFadeOut(fade3);
}
