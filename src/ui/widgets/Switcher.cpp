/*
 * Keeps the index of the current look and applies its data to the graphic, button and objects.
 * With a group, turning on or off goes through the group, which calls back with use_group false to
 * make the change.
 */
#include "ui/widgets/Switcher.h"

#include "engine/draw/Sprite.h"
#include "engine/ui/graphics/Image.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/SwitcherGroup.h"

DESCRIPTION_OF(Switcher::Data, sprite, color, interactable, activateObject)
COMPONENT_FIELDS(Switcher, graphic, button, group, datas, (currentIndex_, "m_CurrentIndex"))

void Switcher::SetCurrentIndex(int index, bool use_group, bool force) {
  if (!force && index == currentIndex_) return;
  if (use_group && group) {
    if (index == 1) return group->SetActiveSwitcher(this);
    if (index == 0 && group->activeSwitcher() == this) return group->SetActiveSwitcherIndex(-1);
  }
  currentIndex_ = index;
  // While disabled it just stores the index; OnObjectEnabled shows it later.
  if (IsEnabled()) UpdateSwitching();
}

void Switcher::UpdateSwitching() {
  // An index outside datas shows no look and turns all their objects off.
  for (int i = 0; i < int(datas.size()); i++) {
    const Data& data = datas[i];
    if (i == currentIndex_) Show(data);
    if (data.activateObject) data.activateObject->SetActive(i == currentIndex_);
  }
}

void Switcher::Show(const Data& data) {
  if (graphic) {
    if (auto* image = graphic->As<engine::Image>()) image->SetSprite(data.sprite.Get());
    graphic->SetColor(data.color);
  }
  if (button) button->SetInteractable(data.interactable);
}
