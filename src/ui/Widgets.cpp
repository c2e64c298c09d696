/*
 * Changes widgets on behalf of pages, which may lack some of them. Where an object carries a
 * helper component, such as AwaitedPicture or TextProhibition, the change goes through it or is
 * told to it as well, so pages needn't know which kind they have. Showing a component comes down
 * to showing its object.
 */
#include "ui/Widgets.h"

#include "engine/draw/Sprite.h"
#include "engine/objects/SceneObject.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/widgets/Selectable.h"
#include "ui/images/AwaitedPicture.h"
#include "ui/text/TextProhibition.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/tweens/TweenGroup.h"

void Show(const engine::Ref<engine::SceneObject>& object, bool isShown) {
  if (!object) return;
  object->SetActive(isShown);
  // The picture keeps a flag of its own, which has to agree with the object's state.
  if (auto* picture = object->Get<AwaitedPicture>()) picture->isHidden = !isShown;
}

void Show(const engine::Ref<engine::Component>& widget, bool isShown) {
  if (widget) Show(engine::Ref<engine::SceneObject>(&widget->Object()), isShown);
}

void SetText(const engine::Ref<engine::Text>& text, const std::string& words) {
  if (!text) return;
  // Words go either through TextProhibition or straight to the text; writing both would overwrite
  // what the helper has set.
  if (auto* lines = text->Get<TextProhibition>()) return lines->SetText(words);
  text->SetText(words);
}

void SetNumber(const engine::Ref<engine::Text>& text, int64_t number, int32_t digits) {
  if (text) ZunUIUtility::SetNumText(*text, number, digits);
}

void SetColor(const engine::Ref<engine::Text>& text, const std::vector<engine::Color>& colors, bool isSecond) {
  // The flag is the index: false takes colour 0, true colour 1. A list of fewer than two leaves
  // the colour as it is.
  if (text && colors.size() > 1) text->SetColor(colors[isSecond]);
}

void SetSprite(const engine::Ref<engine::Image>& image, const engine::Ref<engine::Sprite>& sprite) {
  if (!image) return;
  image->SetSprite(sprite.Get());
  if (auto* picture = image->Get<AwaitedPicture>()) picture->name.clear(); // what is on its way comes too late
}

void SetUsable(const engine::Ref<engine::Selectable>& button, bool isUsable) {
  ZunUIUtility::SetUsable(button.Get(), isUsable);
}

// The cover is the opposite of the button: it shows while the button can't be pressed. Each is
// checked by itself, so either may be left out.
void SetUsable(const engine::Ref<engine::Selectable>& button, const engine::Ref<engine::SceneObject>& cover,
               bool isUsable) {
  if (button) button->SetInteractable(isUsable);
  Show(cover, !isUsable);
}

void PlayTweenGroup(const engine::Ref<engine::SceneObject>& object, std::string_view name,
                    const engine::Callback<void()>& onComplete) {
  // When no group has that name, onComplete isn't called, so a caller can't count on it to go on.
  if (TweenGroup* group = TweenGroup::Find(object.Get(), name)) group->PlayTweens(onComplete);
}
