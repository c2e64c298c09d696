#pragma once

#include <string>

#include "engine/describe/Description.h"
#include "engine/objects/Component.h"
#include "ui/WidgetClasses.h"

namespace engine {
struct PointerEventData;
}

enum class ButtonSoundType : int32_t {
  None, // the sound of that name
  Normal,
  Cancel,
  Important,
  Menu,
  Page,
  Title,
  Select,
  OpenWindow,
  Rune,
};
ENUM_NAMES(ButtonSoundType, None, Normal, Cancel, Important, Menu, Page, Title, Select, OpenWindow, Rune)

// Gives the button or toggle on its object another sound than buttons have; toggles have none without it.
class ButtonSE : public engine::Component {
 public:
  using ButtonSEType = ButtonSoundType;

  ButtonSEType type = ButtonSEType::Normal;
  std::string soundname;

  void OnClick() const;
  static void PlayDefaultSE();

  // What start-up connects to the clicks of all buttons and toggles. A toggle goes on with its click.
  static void OnClickEventSent(ButtonEx& button);
  static bool OnPointerClick(ToggleEx& toggle, engine::PointerEventData& pointer);

  COMPONENT(ButtonSE, Component, type, soundname)
};
