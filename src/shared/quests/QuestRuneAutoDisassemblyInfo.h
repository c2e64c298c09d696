#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Callback.h"
#include "engine/objects/SceneObject.h"
#include "net/social/Refused.h"
#include "ui/WidgetClasses.h"

// The runes that are taken apart as soon as a battle gives them, chosen by their rarity where the battle is prepared.
// Its page hands it the event "RuneAutoDisassemblyRarity" and saves the choice before the battle begins.
class QuestRuneAutoDisassemblyInfo : public engine::Component {
 public:
  using Done = engine::Callback<void()>;

  std::vector<engine::Ref<Switcher>> swt_Switchers; // from N on
  engine::Ref<engine::Text> txt_WarningMessage;

  void Init(); // shows what the server knows
  void RuneAutoDisassemblyRarity(int32_t index);
  bool NeedsSendFlag() const;
  // Success at once when nothing has changed.
  void SaveRuneAutoDisassembly(const Done& success, const Refused& warning);

  COMPONENT_CLASS(QuestRuneAutoDisassemblyInfo, Component)

 private:
  void UpdateDisplay();

  int16_t flags_ = 0; // a bit for each rarity, by its number
};
