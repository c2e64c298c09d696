/*
 * Lets the player set how auto play behaves, with buttons that step through the values of saved
 * options. The table in Buttons ties an event name to its description and to the option's getter
 * and setter, so OnEvent and UpdateButtons need no case for each button. Two motions are
 * independent: PlaySlideMenu opens and closes the list, PlayToggleButton fades the whole menu as
 * auto play goes on and off.
 */
#include "battle/screen/InGameAutoMenu.h"

#include <algorithm>

#include "battle/screen/BattleMotions.h"
#include "battle/screen/InGameTop.h"
#include "battle/state/InGameExtension.h"
#include "battle/state/InGameManager.h"
#include "data/tables/TextTables.h"
#include "engine/ui/CanvasGroup.h"
#include "settings/GlobalSettings.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageEvent.h"
#include "ui/text/TextEx.h"
#include "ui/widgets/ButtonEx.h"

DESCRIPTION_OF(InGameAutoMenu::ButtonDesc, values, nameKey, txt_Name)
COMPONENT_FIELDS(InGameAutoMenu, cvs_Group, targetDesc, assistDesc, specialDesc, tensionNormalDesc, tensionSpecialDesc,
                 go_TensionLock, btn_ToggleButton)

namespace {

GlobalSettings::Option& Options() {
  return GlobalSettings::instance()->option;
}

template <auto field>
int32_t Read() {
  return int32_t(Options().*field);
}
template <auto field>
void Write(int32_t value) {
  auto& option = Options().*field;
  // The table handles every option as int32_t; the cast goes back to the type that the field has.
  option = std::remove_reference_t<decltype(option)>(value);
}

} // namespace

const std::vector<InGameAutoMenu::Button>& InGameAutoMenu::Buttons() {
  using Option = GlobalSettings::Option;
  using Menu = InGameAutoMenu;
  static const std::vector<Button> buttons{
      {"AutoMenuTarget", &Menu::targetDesc, Read<&Option::ingameQuorinAutoTarget>,
       Write<&Option::ingameQuorinAutoTarget>},
      {"AutoMenuAssist", &Menu::assistDesc, Read<&Option::ingameQuorinAutoSuperSkill>,
       Write<&Option::ingameQuorinAutoSuperSkill>},
      {"AutoMenuSpecial", &Menu::specialDesc, Read<&Option::ingameQuorinAutoSpecialSkill>,
       Write<&Option::ingameQuorinAutoSpecialSkill>},
      {"AutoMenuTensionNormal", &Menu::tensionNormalDesc, Read<&Option::ingameQuorinAutoTensionNormalSkill>,
       Write<&Option::ingameQuorinAutoTensionNormalSkill>},
      {"AutoMenuTensionSpecial", &Menu::tensionSpecialDesc, Read<&Option::ingameQuorinAutoTensionSpecialSkill>,
       Write<&Option::ingameQuorinAutoTensionSpecialSkill>}};
  return buttons;
}

void InGameAutoMenu::Initialize(InGameManager& battle) {
  manager_ = &battle;
  PlayToggleButton(false, true);
  Show(go_TensionLock, !InGameExtension::IsUnlockTension());
  PlaySlideMenu(true);
  Hide(cvs_Group);
}

// Steps round the list: with 0, 1, 2 the value 1 gives 2, and 2 gives 0. A value that isn't
// listed, say 5, starts again at the front, and an empty list changes nothing.
int32_t InGameAutoMenu::NextValue(const std::vector<int32_t>& values, int32_t value) {
  if (values.empty()) return value;
  const auto found = std::ranges::find(values, value);
  return found == values.end() || found + 1 == values.end() ? values.front() : found[1];
}

bool InGameAutoMenu::OnEvent(PageEvent& ev) {
  if (ev.name == "AutoMenuToggle") {
    isOpenedMenu_ = !isOpenedMenu_;
    PlaySlideMenu(false);
    return true;
  }
  const auto button = std::ranges::find(Buttons(), ev.name, &Button::event);
  // An event that isn't in the table is reported as not handled.
  if (button == Buttons().end()) return false;
  button->set(NextValue((this->*button->desc).values, button->get()));
  GlobalSettings::instance()->SaveOption();
  UpdateButtons();
  return true;
}

void InGameAutoMenu::UpdateButtons() {
  for (const Button& button : Buttons()) {
    const ButtonDesc& desc = this->*button.desc;
    const int32_t value = button.get();
    // A stored value may be missing from the list; its text is then empty until a press moves it
    // to the first choice.
    const bool isChoice = std::ranges::find(desc.values, value) != desc.values.end();
    SetText(desc.txt_Name, isChoice ? Words(desc.nameKey, value) : "");
  }
}

void InGameAutoMenu::PlaySlideMenu(bool isAtOnce) {
  UpdateButtons();
  // The slide under way is stopped first, or the opposite one would move the same menu against it.
  BattleMotions::Stop(slide_);
  slide_ = BattleMotions::Find(&Object(), isOpenedMenu_ ? "SlideIn" : "SlideOut");
  isAtOnce ? BattleMotions::PlayToEnd(slide_) : BattleMotions::Play(slide_);
}

void InGameAutoMenu::PlayToggleButton(bool isVisible, bool isAtOnce) {
  // Touches follow the new state at once, without waiting for the fade.
  cvs_Group->SetBlocksRaycasts(isVisible);
  TweenGroup* fade = BattleMotions::Find(&Object(), "ToggleVisible");
  if (!fade || fade->tweenArray.empty()) return;
  const auto* shown = Get<engine::CanvasGroup>();
  TweenAction& tween = fade->tweenArray[0];
  // Starts from the present alpha: a fade turned round at 0.4 goes on from 0.4 instead of jumping.
  tween.from = shown ? shown->Alpha() : 1;
  tween.to = isVisible ? 1 : 0;
  isAtOnce ? BattleMotions::PlayToEnd(fade) : BattleMotions::Play(fade);
}

void InGameAutoMenu::OnUpdateAuto() {
  const bool isAuto = manager_ && manager_->pageTop && manager_->pageTop->isAuto();
  const bool isShown = cvs_Group->Object().IsActiveSelf();
  // Until auto play is first turned on, the menu stays hidden. Once it has been shown, turning
  // auto off still gets past this line, so that it can fade out. A replay never shows it.
  if (!manager_ || manager_->isReplay() || (!isAuto && !isShown)) return;
  Show(cvs_Group);
  PlayToggleButton(isAuto, false);
  // isOpenedMenu_ outlasts the fade, so a list left open slides in again when auto play returns.
  if (isAuto && isOpenedMenu_) PlaySlideMenu(false);
}
