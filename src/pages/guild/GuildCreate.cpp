#include "pages/guild/GuildCreate.h"

#include "data/tables/TextTables.h"
#include "data/time/ScheduleSimpleEx.h"
#include "engine/ui/graphics/Text.h"
#include "game/guild/GuildManager.h"
#include "game/recapture/RecaptureBattleManager.h"
#include "game/session/GameManager.h"
#include "pages/guild/GuildFormElements.h"
#include "pages/guild/GuildStarts.h"
#include "pages/guild/GuildTextEdit.h"
#include "pages/guild/WrittenText.h"
#include "records/methods/Guilds.h"
#include "records/player/Events.h"
#include "ui/navigation/PageActions.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(GuildCreateConfirmationInfo, txt_GuildNameConfirm, txt_CommentConfirm, txt_PolicyConfirm,
                 txt_TimeConfirm, txt_TermsConfirm, txt_AutoExpulsionConfirm, txt_IsSearchConfirm,
                 txt_IsEntryInstantConfirm)
COMPONENT_FIELDS(GuildCreate, cmp_Display, btn_OkButton, txt_PlaceHolder, tgl_Search, tgl_EntryInstant, cmp_Policy,
                 cmp_Time, cmp_Terms, cmp_AutoExpulsion, cmp_Name, cmp_Comment, cmp_Confirmation)

void GuildCreateConfirmationInfo::SetupElementParam(const proto::CreateGuildSendData& guild) {
  SetWritten(txt_GuildNameConfirm, WithoutBreaks(guild.name));
  SetWritten(txt_CommentConfirm, WithoutBreaks(guild.comment));
  SetText(txt_PolicyConfirm, Words("guild_policy", int32_t(guild.style)));
  SetText(txt_TimeConfirm, Words("guild_activetime", int32_t(guild.activity_time)));
  SetText(txt_TermsConfirm, Words("guild_jointerms", int32_t(guild.request_type)));
  SetText(txt_AutoExpulsionConfirm, Words("guild_exileauto", int32_t(guild.exile_auto_type)));
  SetText(txt_IsSearchConfirm, Words("guild_issearch", guild.is_search));
  SetText(txt_IsEntryInstantConfirm, Words("guild_isentryinstant", guild.is_allow_instant));
}

engine::Task<> GuildCreate::OnInitialize(PageEvent& ev) {
  cmp_Policy->SetDropdownText("guild_policy", int32_t(GuildStyle::Freedom), int32_t(GuildStyle::Mute));
  cmp_Time->SetDropdownText("guild_activetime", int32_t(GuildActivityTimeType::Freedom),
                            int32_t(GuildActivityTimeType::Midnight));
  cmp_Terms->SetDropdownText("guild_jointerms", int32_t(GuildRequestType::Freedom),
                             int32_t(GuildRequestType::NeedPermit));
  cmp_AutoExpulsion->SetDropdownText("guild_exileauto", int32_t(GuildExileAutoType::None),
                                     int32_t(GuildExileAutoType::DaysLong));
  cmp_AutoExpulsion->Select(int32_t(GuildExileAutoType::DaysMiddle));
  SetText(txt_PlaceHolder, Words("guild_comment", 1));
  cmp_Name->SetupInputFieldLabel("");
  cmp_Comment->SetupInputFieldLabel(Words("guild_comment", 1));
  tgl_Search->SetActiveSwitcherIndex(1);
  tgl_EntryInstant->SetActiveSwitcherIndex(1);
  cmp_Display->SetCurrentIndex(0);
  CheckString();
  return GuildEntryPage::OnInitialize(ev);
}

engine::Task<> GuildCreate::OnReturn(PageEvent& ev) {
  const std::string text = GuildText::Of(ev).text;
  if (!text.empty() && ev.page == "GuildNameEdit") cmp_Name->SetupInputFieldLabel(text);
  if (!text.empty() && ev.page == "GuildCommentEdit") cmp_Comment->SetupInputFieldLabel(text);
  CheckString();
  return GuildEntryPage::OnReturn(ev);
}

void GuildCreate::CheckString() {
  ZunUIUtility::SetUsable(btn_OkButton.Get(), guildNameLength.Fits(cmp_Name->editText()) &&
                                                  guildCommentLength.Fits(cmp_Comment->editText()));
}

proto::CreateGuildSendData GuildCreate::Chosen() const {
  return {.name = cmp_Name->editText(),
          .style = GuildStyle(cmp_Policy->selectElementID()),
          .activity_time = GuildActivityTimeType(cmp_Time->selectElementID()),
          .request_type = GuildRequestType(cmp_Terms->selectElementID()),
          .exile_auto_type = GuildExileAutoType(cmp_AutoExpulsion->selectElementID()),
          .is_allow_instant = tgl_EntryInstant->activeSwitcherIndex() != 0,
          .is_search = tgl_Search->activeSwitcherIndex() != 0,
          .comment = cmp_Comment->editText()};
}

bool GuildCreate::OnEvent(PageEvent& ev) {
  static const PageActions<GuildCreate> actions{
      {"EditName", &GuildCreate::Edit},           {"EditComment", &GuildCreate::Edit},
      {"PolicyDropdown", &GuildCreate::Choose},   {"TimeDropdown", &GuildCreate::Choose},
      {"TermsDropdown", &GuildCreate::Choose},    {"AutoExpulsion", &GuildCreate::Choose},
      {"SearchToggle", &GuildCreate::Toggle},     {"EntryInstantToggle", &GuildCreate::Toggle},
      {"[YES]", &GuildCreate::Confirm},           {"[BACK]", &GuildCreate::BackToForm}};
  return actions.Run(*this, ev) || GuildEntryPage::OnEvent(ev);
}

bool GuildCreate::Edit(PageEvent& ev) {
  GuildText{(ev.name == "EditName" ? cmp_Name : cmp_Comment)->editText()}.Write(ev);
  return false;
}

bool GuildCreate::Choose(PageEvent& ev) {
  if (ev.name == "PolicyDropdown") cmp_Policy->DrawDropdown();
  if (ev.name == "TimeDropdown") cmp_Time->DrawDropdown();
  if (ev.name == "TermsDropdown") cmp_Terms->DrawDropdown();
  if (ev.name == "AutoExpulsion") cmp_AutoExpulsion->DrawDropdown();
  return true;
}

bool GuildCreate::Toggle(PageEvent& ev) {
  (ev.name == "SearchToggle" ? tgl_Search : tgl_EntryInstant)->SetActiveSwitcherIndex(ev.id);
  return true;
}

bool GuildCreate::Confirm(PageEvent&) {
  if (cmp_Display->IsOn()) return Send(), true;
  cmp_Confirmation->SetupElementParam(Chosen());
  cmp_Display->SetOn(true);
  return true;
}

bool GuildCreate::BackToForm(PageEvent&) {
  if (!cmp_Display->IsOn()) return false;
  cmp_Display->SetOn(false);
  return true;
}

// However the request ends, the page can be used again and the player may go home.
void GuildCreate::Send() {
  const auto created = [this, busy = HoldBusy(), stays = GameManager::KeepFromHome()] { GoOn(); };
  GuildManager::instance()->SendCreateGuild(Chosen(), {this, created}, &GuildManager::WarningCallback);
}

// To the new guild, or to the event that needed one, if it hasn't ended meanwhile.
void GuildCreate::GoOn() {
  if (changePageName.empty()) return OpenGuildTopAnew();
  if (changePageName == "RecaptureBattleInfoTop") {
    RecaptureBattleManager& recapture = *RecaptureBattleManager::instance();
    recapture.UpdateCache();
    const auto& event = recapture.recaptureBattleCache;
    if (event && !ScheduleSimpleEx::Available(event->main_schedule)) return GuildManager::TellEventIsOver();
  }
  GuildManager::instance()->instantGuildJoinList.clear(); // the new guild may have made them needless
  StartTask(JoinThenGoOn());
}
