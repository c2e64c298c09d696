/*
 * Runs the form that describes a guild, for pages derived from it. Such a page fills the dropdowns
 * with SetupChoices, reads the whole form with Chosen and tests the two texts with IsComplete.
 * Name and comment aren't typed here: Edit hands the present text to another page, and OnReturn
 * puts the new one into the field and then calls CheckString, where a derived page can react.
 */
#include "pages/guild/GuildFormPage.h"

#include "pages/guild/GuildFormElements.h"
#include "pages/guild/GuildTextEdit.h"
#include "records/methods/Guilds.h"
#include "ui/navigation/PageActions.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(GuildFormPage, cmp_Policy, cmp_Time, cmp_Terms, cmp_AutoExpulsion, cmp_Name, cmp_Comment, tgl_Search,
                 tgl_EntryInstant)

void GuildFormPage::SetupChoices() {
  // Chosen casts the selected element IDs straight back to these enums, so the bounds must be the
  // first and last values of the same enum.
  cmp_Policy->SetDropdownText("guild_policy", int32_t(GuildStyle::Freedom), int32_t(GuildStyle::Mute));
  cmp_Time->SetDropdownText("guild_activetime", int32_t(GuildActivityTimeType::Freedom),
                            int32_t(GuildActivityTimeType::Midnight));
  cmp_Terms->SetDropdownText("guild_jointerms", int32_t(GuildRequestType::Freedom),
                             int32_t(GuildRequestType::NeedPermit));
  cmp_AutoExpulsion->SetDropdownText("guild_exileauto", int32_t(GuildExileAutoType::None),
                                     int32_t(GuildExileAutoType::DaysLong));
}

proto::CreateGuildSendData GuildFormPage::Chosen() const {
  // The switchers stand at 0 for no, so an index above 0 reads as yes.
  return {.name = cmp_Name->editText(),
          .style = GuildStyle(cmp_Policy->selectElementID()),
          .activity_time = GuildActivityTimeType(cmp_Time->selectElementID()),
          .request_type = GuildRequestType(cmp_Terms->selectElementID()),
          .exile_auto_type = GuildExileAutoType(cmp_AutoExpulsion->selectElementID()),
          .is_allow_instant = tgl_EntryInstant->activeSwitcherIndex() > 0,
          .is_search = tgl_Search->activeSwitcherIndex() > 0,
          .comment = cmp_Comment->editText()};
}

bool GuildFormPage::IsComplete() const {
  return guildNameLength.Fits(cmp_Name->editText()) && guildCommentLength.Fits(cmp_Comment->editText());
}

engine::Task<> GuildFormPage::OnReturn(PageEvent& ev) {
  const std::string text = ev.Take<GuildText>().text;
  // An empty text leaves the field as it was.
  if (!text.empty() && ev.page == "GuildNameEdit") cmp_Name->SetupInputFieldLabel(text);
  if (!text.empty() && ev.page == "GuildCommentEdit") cmp_Comment->SetupInputFieldLabel(text);
  CheckString();
  return {};
}

bool GuildFormPage::OnEvent(PageEvent& ev) {
  using Self = GuildFormPage;
  // Edit and Toggle tell their two events apart by testing one name and taking anything else for
  // the other, so a new event sent to them needs a test of its own.
  static const PageActions<Self> actions{{"EditName", &Self::Edit},         {"EditComment", &Self::Edit},
                                         {"PolicyDropdown", &Self::Choose}, {"TimeDropdown", &Self::Choose},
                                         {"TermsDropdown", &Self::Choose},  {"AutoExpulsion", &Self::Choose},
                                         {"SearchToggle", &Self::Toggle},   {"EntryInstantToggle", &Self::Toggle}};
  return actions.Run(*this, ev) || Page::OnEvent(ev);
}

// Names and comments are written on pages of their own.
bool GuildFormPage::Edit(PageEvent& ev) {
  ev.Give(GuildText{(ev.name == "EditName" ? cmp_Name : cmp_Comment)->editText()});
  return false;
}

void GuildFormPage::Choose(PageEvent& ev) {
  if (ev.name == "PolicyDropdown") cmp_Policy->DrawDropdown();
  if (ev.name == "TimeDropdown") cmp_Time->DrawDropdown();
  if (ev.name == "TermsDropdown") cmp_Terms->DrawDropdown();
  if (ev.name == "AutoExpulsion") cmp_AutoExpulsion->DrawDropdown();
}

void GuildFormPage::Toggle(PageEvent& ev) {
  (ev.name == "SearchToggle" ? tgl_Search : tgl_EntryInstant)->SetActiveSwitcherIndex(ev.id);
}
