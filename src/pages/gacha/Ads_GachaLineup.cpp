/*
 * Ends a promotion group: it fades to white, clears the page, changes the music, and then either
 * holds one closing picture or runs the group's cards as a slideshow. The slideshow splits the
 * cards into rows of at most three, and the layers take turns, each fading in over the one before.
 * A layer stays transparent until the loads of its row are done. Columns are sized by the number
 * of active images, so images are switched on before they are fitted.
 */
#include <algorithm>

#include "assets/load/AssetLoader.h"
#include "engine/device/Clock.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/RectTransform.h"
#include "pages/gacha/Ads_Gacha.h"
#include "pages/gacha/Ads_GachaCardData.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/SplitAlphaRawImage.h"

// The end of a promotion: a closing picture, or all its cards side by side.

namespace {

constexpr float layerFade = 0.2f;
constexpr float layerTime = 2;
constexpr size_t mostInRow = 3;

// The middle of a picture, in the shape of the place that it is to fill.
engine::Rect MiddlePart(const engine::Vector2& picture, const engine::Vector2& place) {
  // How much wider the place is than the picture, by proportion. A square picture in a place of
  // 500 x 1000 gives 0.5, so the middle half of its width is used: (0.25, 0, 0.5, 1). In a place
  // of 1000 x 500 it gives 2, and the middle half of its height is used.
  const float shape = (place.x / place.y) / (picture.x / picture.y);
  const engine::Vector2 part = shape < 1 ? engine::Vector2(shape, 1) : engine::Vector2(1, 1 / shape);
  return {(1 - part.x) * 0.5f, (1 - part.y) * 0.5f, part.x, part.y};
}

void ShowMiddle(SplitAlphaRawImage& column) {
  const engine::Texture* picture = column.GetTexture();
  if (picture) column.SetUvRect(MiddlePart(picture->Size(), column.Rectangle().Size()));
}

} // namespace

std::vector<size_t> Ads_Gacha::SplitLineup(size_t count) {
  std::vector<size_t> rows;
  for (size_t rest = count; rest > 0; rest -= rows.back()) {
    // No card is left alone after a full row: 4 becomes 2 + 2, and 7 becomes 3 + 2 + 2. A row of
    // one comes only from a count of one.
    rows.push_back(rest == mostInRow + 1 ? mostInRow - 1 : std::min(rest, mostInRow));
  }
  return rows;
}

void Ads_Gacha::LoadGachaImage(const engine::Ref<ImageEx>& image, int32_t id) {
  if (!image || id < 1) return;
  LoadSupportUtility::LoadSprite(*loader_, *image, LoadSupportUtility::GetGachaAssetPath(id));
}

engine::Task<> Ads_Gacha::DoClosing(Group group) {
  if (group.isSingle()) co_return; // it stays
  co_await FadeTo(engine::Color::White, layerFade);
  Clear();
  ChangeBGM(group.closingMusic);
  if (group.lastImage == 0) {
    Show(go_AstCardData);
    LoadGachaImage(img_AstCardDataGachaImage, group.gachaImage);
    co_return co_await DoLineup(group.cards);
  }
  LoadSupportUtility::LoadSprite(*loader_, *img_FullImage, LoadSupportUtility::GetGachaAssetPath(group.lastImage));
  // The screen is still white here, so the picture is complete before it is uncovered.
  co_await loader_->Wait();
  Show(img_FullImage);
  Hide(cmp_BtlCardData);
  Show(go_BtlCardData);
  LoadGachaImage(img_BtlCardDataGachaImage, group.gachaImage);
  Reveal(layerFade);
  co_await DoWait(lastWait);
}

// Where they are more than fit side by side they take turns, until a tap comes after all were seen.
engine::Task<> Ads_Gacha::DoLineup(std::vector<Card> cards) {
  // The turn is taken modulo the number of layers, which must not be zero.
  if (layers.empty()) co_return;
  const std::vector<size_t> rows = SplitLineup(cards.size());
  bool wasShown = false;
  // turn goes on counting when row starts over. With 3 rows and 2 layers, the second round begins
  // on the other layer, so a row never replaces the picture that is still seen.
  for (size_t row = 0, first = 0, turn = 0;; row++, turn++) {
    if (row == rows.size() || (wasShown && isSkip_)) {
      // A single row is shown once and stays. With more rows, a tap during the first round takes
      // effect only at its end, and later before the next row.
      if (rows.size() == 1 || isSkip_) co_return;
      wasShown = true;
      row = first = 0;
    }
    ImageLayer& layer = layers[turn % layers.size()];
    const auto begin = cards.begin() + ptrdiff_t(first);
    ShowLayer(layer, {begin, begin + ptrdiff_t(rows[row])});
    first += rows[row];
    co_await loader_->Wait();
    if (turn == 0) Reveal(layerFade);
    // The first row starts opaque, because Reveal uncovers the whole page; later rows fade in from
    // 0.
    co_await DoFade(layer.canvasGroup, turn == 0 ? 1 : 0);
    co_await DoWait(layerTime);
  }
}

engine::Task<> Ads_Gacha::DoFade(engine::Ref<engine::CanvasGroup> group, float alpha) {
  for (; group; alpha += engine::Clock::Current().FrameTime() / layerFade) {
    group->SetAlpha(std::min(alpha, 1.0f));
    if (alpha >= 1) co_return;
    co_await engine::NextFrame();
  }
}

// Before the one that is seen.
void Ads_Gacha::ShowLayer(ImageLayer& layer, const std::vector<Card>& cards) {
  if (!layer.canvasGroup) return;
  // Transparent before it is switched on, or the old pictures would flash up while the new ones
  // load.
  layer.canvasGroup->SetAlpha(0);
  Show(layer.canvasGroup);
  const auto placeOf = [](const ImageLayer& one) { return one.canvasGroup->Object().Parent(); };
  size_t front = 0;
  for (const ImageLayer& other : layers) {
    // The highest place held by the layers themselves, not by all their siblings.
    if (other.canvasGroup) front = std::max(front, placeOf(other)->SiblingIndex());
  }
  placeOf(layer)->SetSiblingIndex(front);
  for (size_t i = 0; i < layer.images.size(); i++) {
    Show(layer.images[i], i < cards.size());
    if (i < cards.size() && layer.images[i]) ShowColumn(*layer.images[i], cards[i]);
  }
  // Lines stand between columns: 3 cards need 2 of them.
  for (size_t i = 0; i < layer.lines.size(); i++) Show(layer.lines[i], i + 1 < cards.size());
  FitColumns(layer);
}

// As high as the screen; together they fill its width.
void Ads_Gacha::FitColumns(const ImageLayer& layer) const {
  const auto isShown = [](const auto& column) { return column && column->Object().IsActiveSelf(); };
  const auto count = float(std::ranges::count_if(layer.images, isShown));
  if (count == 0) return;
  // On a screen 1920 wide, 3 columns are 640 each, with middles at -640, 0 and 640 and lines at
  // -320 and 320. The places follow from i, so the shown images must be the first ones of the
  // layer.
  const engine::Vector2 screen = Get<engine::RectTransform>()->Size(), size(screen.x / count, screen.y);
  for (size_t i = 0; i < layer.images.size(); i++) {
    if (!isShown(layer.images[i])) continue;
    auto* place = layer.images[i]->Get<engine::RectTransform>();
    place->SetSizeDelta(size);
    place->SetAnchoredPosition({size.x * (float(i) - (count - 1) * 0.5f), 0});
    ShowMiddle(*layer.images[i]);
  }
  for (size_t i = 0; i < layer.lines.size(); i++) {
    if (!layer.lines[i]) continue;
    auto* line = layer.lines[i]->Get<engine::RectTransform>();
    line->SetAnchoredPosition({size.x * (float(i + 1) - count * 0.5f), line->AnchoredPosition().y});
  }
}

void Ads_Gacha::ShowColumn(SplitAlphaRawImage& column, const Card& card) {
  // FitColumns may come before the picture does, and then ShowMiddle has no size to work with; the
  // callback lets it crop the picture later.
  LoadSupportUtility::LoadCardCutinWithAlpha(*loader_, column, card.detail.GetImageID(), false, false,
                                             {&column, [&column] { ShowMiddle(column); }});

  // A column gets its panel once: the clone is put below it, where the next call finds it.
  auto* panel = column.Object().GetBelow<Ads_GachaCardData>(true);
  if (!panel) panel = engine::SceneObject::Clone(cmp_AstCardData->Object(), &column.Object()).Get<Ads_GachaCardData>();
  Show(engine::Ref<engine::Component>(panel));
  ShowCardData(card, panel);
}
