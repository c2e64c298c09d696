/*
 * Carries out the script commands about pictures by calling `screen`. Types with a static Read
 * turn the command's text into values, and Do receives them. A Do that returns an empty Task holds
 * nothing up, while one with co_await lasts until a picture is there or a task of the screen is
 * over. The commands share no data of their own, only the pictures that the screen holds, so
 * position and size wait for a sprite that another command has set.
 */
#include "engine/tasks/Answer.h"
#include "game/story/script/IAdventureUIFacade.h"
#include "game/story/script/ScriptCommand.h"
#include "ui/images/AspectRatioFitter.h"
#include "ui/images/SplitAlphaImage.h"

// Pictures that the page shows beside what is told: a free one, tips, an item, a card.

using engine::Task;
using engine::Until;
using engine::Vector2;
using namespace ScriptParameters;

namespace {

using Length = Number<Kind::Float>;

struct SpriteImageCmd final : ScriptCommand<0, Text<>> { // without a path it is hidden
  Task<> Do(std::string assetPath) override {
    screen->SetSpriteImage(AssetPath(assetPath));
    return {};
  }
};
const AdvCommandClass<SpriteImageCmd> spriteImage;

// These wait until the picture has arrived and shows.
struct PlaceSpriteCmd : ScriptCommand<2, Length, Length> {
  // Final, so that the commands derived from this wait in the same way and only say in Place what
  // x and y are for.
  Task<> Do(float x, float y) final {
    // A Ref, as the image may be destroyed during the wait: it then tests false, which ends the
    // wait, and the test afterwards keeps Place from getting a null image. With no image from the
    // start the wait ends at once.
    const engine::Ref<SplitAlphaImage> image = screen->GetSpriteImage();
    co_await Until([&image] { return !image || image->Object().IsActive(); });
    if (image) Place(*image, {x, y});
  }
  virtual void Place(SplitAlphaImage& image, const Vector2& to) = 0;
};
struct SpriteImagePosCmd final : PlaceSpriteCmd {
  void Place(SplitAlphaImage& image, const Vector2& to) override {
    image.Object().SetLocalPosition(engine::Vector3(to, 0));
  }
};
const AdvCommandClass<SpriteImagePosCmd> spriteImagePos;

struct SpriteImageSizeCmd final : PlaceSpriteCmd {
  void Place(SplitAlphaImage& image, const Vector2& to) override {
    image.Rectangle().SetSize(engine::AxisX, to.x);
    image.Rectangle().SetSize(engine::AxisY, to.y);
  }
};
const AdvCommandClass<SpriteImageSizeCmd> spriteImageSize;

struct SpriteImagePriorityCmd final : ScriptCommand<1, Whole<>> {
  Task<> Do(int32_t target) override {
    screen->SetSpriteImageParent(target);
    return {};
  }
};
const AdvCommandClass<SpriteImagePriorityCmd> spriteImagePriority;

struct SpriteImageAspectCmd final : ScriptCommand<1, Truth> { // whether it covers all of its layer
  Task<> Do(bool isEnabled) override {
    SplitAlphaImage* image = screen->GetSpriteImage();
    // Unlike position and size, this does not wait for the picture; without an image it has no
    // effect.
    if (!image) return {};
    image->Object().GetOrAdd<AspectRatioFitter>().SetEnabled(isEnabled);
    // Both anchors in the middle, at (0.5, 0.5), give the image a size of its own again instead of
    // one that follows its parent's.
    if (!isEnabled) image->Rectangle().SetAnchors(Vector2(0.5f), Vector2(0.5f));
    return {};
  }
};
const AdvCommandClass<SpriteImageAspectCmd> spriteImageAspect;

struct TipsId : Parameter<Kind::Tips, int32_t> { // 12 or tips_12
  static bool Read(std::string_view text, int32_t& id) {
    constexpr std::string_view start = "tips_";
    return ReadWhole(text.starts_with(start) ? text.substr(start.size()) : text, id);
  }
};
struct TipsBackground : Parameter<Kind::Bool, bool> {
  // Left empty it means yes, so the background is missing only when the script says so. The
  // assignment also serves as the result true.
  static bool Read(std::string_view text, bool& value) { return text.empty() ? value = true : ReadTruth(text, value); }
};
struct TipsCmd final : ScriptCommand<0, TipsId, TipsBackground> {
  Task<> Do(int32_t tipsId, bool isShowBg) override {
    screen->SetTipsImage(tipsId, isShowBg);
    return {};
  }
};
const AdvCommandClass<TipsCmd> tips;

struct TipsWaitCmd final : ScriptCommand<0, TipsId, TipsBackground> {
  Task<> Do(int32_t tipsId, bool isShowBg) override {
    screen->SetTipsImage(tipsId, isShowBg);
    co_await screen->DoWaitTapImage();
  }
};
const AdvCommandClass<TipsWaitCmd> tipsWait;

struct ImageWaitCmd final : ScriptCommand<0> {
  Task<> Do() override { return screen->DoWaitTapImage(); }
};
const AdvCommandClass<ImageWaitCmd> imageWait;

struct TipsSizeCmd final : ScriptCommand<2, Length, Length> {
  Task<> Do(float width, float height) override {
    screen->SetTipsSize({width, height});
    return {};
  }
};
const AdvCommandClass<TipsSizeCmd> tipsSize;

struct TipsPosCmd final : ScriptCommand<2, Length, Length> {
  Task<> Do(float x, float y) override {
    screen->SetTipsPos({x, y});
    return {};
  }
};
const AdvCommandClass<TipsPosCmd> tipsPos;

struct TipsPriorityCmd final : ScriptCommand<1, Whole<>> {
  Task<> Do(int32_t target) override {
    screen->SetTipsImageParent(target);
    return {};
  }
};
const AdvCommandClass<TipsPriorityCmd> tipsPriority;

struct ItemIconCmd final : ScriptCommand<1, Whole<Kind::Item>> {
  Task<> Do(int32_t itemId) override {
    // The item comes first, since DoViewItem is not told which one to show.
    screen->SetViewItem(itemId);
    co_await screen->DoViewItem();
  }
};
const AdvCommandClass<ItemIconCmd> itemIcon;

// Nine digits; "_02" after them shows its effect, "_e" at the end the picture of the highest limit.
struct CardImage {
  int32_t imageId = 0;
  bool isLimitBreakMax = false;
  bool isShowEffect = false;
};
struct CardImageText : Parameter<Kind::CardFullImage, CardImage> {
  // "100200301_02_e" gives the id 100200301 with both flags set, "100200301_e" sets only
  // isLimitBreakMax.
  static bool Read(std::string_view text, CardImage& value) {
    constexpr size_t digits = 9;
    if (!ReadWhole(text.substr(0, digits), value.imageId)) return false;
    // 0 is accepted without a look at the endings, so the flags stay as they were.
    if (value.imageId == 0) return true;
    // std::min matters for a text shorter than nine characters: substr throws when it starts
    // beyond the end.
    value.isShowEffect = text.substr(std::min(digits, text.size())).starts_with("_02");
    value.isLimitBreakMax = text.ends_with("_e");
    return true;
  }
};
struct CardFullImageCmd final : ScriptCommand<2, CardImageText> {
  Task<> Do(CardImage image) override {
    const engine::Answer<bool> isThere;
    screen->SetCardFullImage(image.imageId, image.isLimitBreakMax, image.isShowEffect, {this, isThere.Closer()});
    co_await isThere;
  }
};
const AdvCommandClass<CardFullImageCmd> cardFullImage;

} // namespace
