/*
 * Shows the guild's inner comment, and lets those who lead replace it by way of a second page.
 * ToEdit hands text_ to GuildInformationEdit, whose [YES] gives the new text back to OnReturn.
 * Until Apply has sent it and the server has answered, that text is a draft which this page alone
 * shows.
 */
#include "pages/guild/GuildInformation.h"

#include "data/tables/TextTables.h"
#include "engine/text/Utf.h"
#include "engine/ui/graphics/Text.h"
#include "game/guild/GuildManager.h"
#include "pages/guild/GuildTextEdit.h"
#include "records/ConstGen.h"
#include "records/methods/Guilds.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/WrittenText.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/InputFieldEx.h"
#include "ui/widgets/NameField.h"
#include "ui/widgets/Switcher.h"

COMPONENT_FIELDS(GuildInformation, txt_Text, go_Empty, go_EditMode, btn_EditButton, cmp_Buttons)
COMPONENT_FIELDS(GuildInformationEdit, txt_Input, txt_RemainCount, txt_MaxLength, btn_Registration)

engine::Task<> GuildInformation::OnInitialize(PageEvent&) {
  Show(btn_EditButton, GuildManager::Leads(GuildManager::guildPost()));
  UpdateText(GuildManager::instance()->innerComment);
  UpdateEditMode(false);
  return {};
}

engine::Task<> GuildInformation::OnReturn(PageEvent& ev) {
  if (ev.page == "GuildInformationEdit" && ev.isOkOrYes()) UpdateText(ev.Take<GuildText>().text);
  return {};
}

void GuildInformation::UpdateText(const std::string& text) {
  // Kept as it came, besides the label, because ToEdit and Apply both send text_ on.
  text_ = text;
  SetWritten(txt_Text, text);
  Show(go_Empty, IsBlank(text));
}

void GuildInformation::UpdateEditMode(bool isEditing) {
  Show(go_EditMode, isEditing);
  cmp_Buttons->SetOn(isEditing);
}

bool GuildInformation::OnEvent(PageEvent& ev) {
  if (ev.name == "ToEdit") {
    // The post is looked up again at the press, and without the right one the event ends here,
    // before any text is handed over.
    if (!GuildManager::Leads(GuildManager::guildPost())) return true;
    ev.Give(GuildText{text_});
    UpdateEditMode(true);
  }
  if (ev.name == "Apply") Apply();
  return Page::OnEvent(ev);
}

void GuildInformation::Apply() {
  const auto changed = [this](const auto& reply) {
    // The reply's text replaces the draft, so the page shows what the server has kept.
    UpdateText(reply->inner_comment);
    UpdateEditMode(false);
  };
  GuildManager::instance()->SendChangeInnerCommentGuild(text_, {this, changed}, &GuildManager::WarningCallback);
}

// Writing

engine::Task<> GuildInformationEdit::OnInitialize(PageEvent& ev) {
  constexpr int anyLength = 0; // what is too much is shown, not cut off
  LimitToName(*txt_Input, anyLength);
  txt_Input->SetText(ev.Take<GuildText>().text);
  // Connected after the text is set, so the first count comes from the explicit call below.
  changed_ = txt_Input->onValueChanged.Connect({this, [this](const std::string&) { OnValueChanged(); }});
  SetText(txt_MaxLength, Words("guild_information", 1, ConstGen::GuildinnerCommentMin, ConstGen::GuildinnerCommentMax));
  OnValueChanged();
  return {};
}

void GuildInformationEdit::OnValueChanged() {
  // Counted in UTF-16 units: an emoji outside the basic plane takes two. Exactly the maximum still
  // fits, one more switches to text 3.
  const size_t length = engine::Utf16Length(txt_Input->GetText());
  const bool isTooLong = length > ConstGen::GuildinnerCommentMax;
  SetText(txt_RemainCount, Words("guild_information", isTooLong ? 3 : 2, length, ConstGen::GuildinnerCommentMax));
}

bool GuildInformationEdit::OnEvent(PageEvent& ev) {
  if (ev.name != "[YES]") return Page::OnEvent(ev);
  const std::string text = txt_Input->GetText();
  // A text that is too long isn't given back: [YES] stops here and doesn't reach Page::OnEvent.
  if (engine::Utf16Length(text) > ConstGen::GuildinnerCommentMax) {
    PageManager::instance()->OpenSystemMessage(Words("guild_information", 4));
    return true;
  }
  ev.Give(GuildText{text});
  return Page::OnEvent(ev);
}
