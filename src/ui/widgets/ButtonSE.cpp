/*
 * Turns a click into the name of a sound and plays it. The two static handlers look for a ButtonSE
 * on what was clicked: a button without one plays the Normal sound, a toggle without one stays
 * silent.
 */
#include "ui/widgets/ButtonSE.h"

#include "sound/SoundManagerEx.h"
#include "sound/SoundSettings.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/ToggleEx.h"

namespace {

std::string NameOf(ButtonSE::ButtonSEType type) {
  using enum ButtonSE::ButtonSEType;
  const SoundSettings::SEList& sounds = SoundSettings::Current().SE;
  switch (type) {
    case Normal:
      return sounds.buttonTap;
    case Cancel:
      return sounds.buttonCancel;
    case Important:
      return sounds.buttonImportant;
    case Menu:
      return sounds.buttonMenu;
    case Page:
      return sounds.buttonPage;
    case Title:
      return sounds.title;
    case Select:
      return sounds.buttonSelect;
    case OpenWindow:
      return sounds.openWindow;
    case Rune:
      return sounds.buttonRune;
    // None and unlisted values give an empty name, which Play skips.
    default:
      return {};
  }
}

void Play(const std::string& name) {
  if (!name.empty() && SoundManagerEx::isValid()) SoundManagerEx::instance()->PlaySE(name);
}

} // namespace

void ButtonSE::OnClick() const {
  Play(type == ButtonSEType::None ? soundname : NameOf(type));
}

void ButtonSE::PlayDefaultSE() {
  Play(NameOf(ButtonSEType::Normal));
}

void ButtonSE::OnClickEventSent(ButtonEx& button) {
  const auto* own = button.Get<ButtonSE>();
  own ? own->OnClick() : PlayDefaultSE();
}

// Returning true lets ToggleEx go on with its click, even when the toggle isn't interactable and
// so makes no sound here.
bool ButtonSE::OnPointerClick(ToggleEx& toggle, engine::PointerEventData&) {
  const auto* own = toggle.IsInteractable() ? toggle.Get<ButtonSE>() : nullptr;
  if (own) own->OnClick();
  return true;
}
