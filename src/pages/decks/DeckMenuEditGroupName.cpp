/*
 * Renames one deck group, keeping the input field, the label and the OK button in step with the
 * group that is shown. ShowGroup sets them together, first for the group being edited and again
 * when the selection page returns another. Typing afterwards re-evaluates just the button.
 * SendName ends in the same "[BACK]" event, with or without a request.
 */
#include "pages/decks/DeckMenuEditGroupName.h"

#include "engine/text/Utf.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/widgets/InputField.h"
#include "game/decks/DeckSave.h"
#include "game/tutorials/TutorialManager.h"
#include "ui/Widgets.h"
#include "ui/text/WrittenText.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/NameField.h"

COMPONENT_FIELDS(DeckMenuEditGroupName, txt_GroupName, txt_GroupLabel, btn_OK, go_Disable)

engine::Task<> DeckMenuEditGroupName::OnInitialize(PageEvent&) {
  LimitToName(*txt_GroupName, 10);
  typed_ = txt_GroupName->onValueChanged.Connect({this, &DeckMenuEditGroupName::OnNameChanged});
  ShowGroup(DeckManager::instance()->editDeckGroupIndex());
  return {};
}

engine::Task<> DeckMenuEditGroupName::OnReturn(PageEvent& ev) {
  // A negative id means that the selection was left without a choice; the group and the text typed
  // so far then stay.
  if (ev.page == "DeckMenuEditGroupNameSelect" && ev.id >= 0) ShowGroup(ev.id);
  return {};
}

void DeckMenuEditGroupName::ShowGroup(int32_t index) {
  group_ = index;
  const std::string name = DeckManager::instance()->GetGroupName(index);
  SetWritten(txt_GroupLabel, name);
  txt_GroupName->SetText(name);
  OnNameChanged(name);
}

void DeckMenuEditGroupName::OnNameChanged(const std::string& name) {
  // Counts UTF-16 units, not bytes: an empty name or one unit keeps OK disabled, "ab" has two and
  // enables it.
  SetUsable(btn_OK, go_Disable, engine::ToUtf16(name).size() > 1);
}

bool DeckMenuEditGroupName::OnEvent(PageEvent& ev) {
  if (ev.name == "EditGroupName") {
    SendName();
    return true;
  }
  if (ev.name == "OpenGroupChangeMenu") {
    if (TutorialManager::instance()->CheckContentLock(TutorialType::Coop, true)) return true;
    // The selection page reads this id as its starting choice.
    ev.id = group_;
  }
  return Page::OnEvent(ev);
}

void DeckMenuEditGroupName::SendName() {
  const DeckManager& decks = *DeckManager::instance();
  const std::string& name = txt_GroupName->GetText();
  const engine::Callback<void()> back(this, [this] { PostEvent("[BACK]"); });
  // An unchanged name goes straight back and costs no request.
  name == decks.GetGroupName(group_) ? back() : decks.SendGroupName(group_, name, back, DeckSave::OrTell());
}
