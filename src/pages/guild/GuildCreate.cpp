/*
 * Leads from the form of a new guild over its confirmation to the request, and then on to the page
 * that the player came for. The same [YES] serves both steps: cmp_Display tells which one is seen,
 * and so whether Confirm shows the choices or sends them. The choices stay in the form and are
 * read from it each time. Once the guild exists, GoOn decides by the page name kept since
 * OnInitialize.
 */
#include "pages/guild/GuildCreate.h"

#include "data/tables/TextTables.h"
#include "data/time/ScheduleSimpleEx.h"
#include "engine/ui/graphics/Text.h"
#include "game/guild/GuildManager.h"
#include "game/recapture/RecaptureBattleManager.h"
#include "pages/guild/GuildFormElements.h"
#include "pages/guild/GuildJoinSelect.h"
#include "pages/guild/GuildStarts.h"
#include "records/methods/Guilds.h"
#include "records/player/Events.h"
#include "ui/navigation/PageActions.h"
#include "ui/text/WrittenText.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(GuildCreateConfirmationInfo, txt_GuildNameConfirm, txt_CommentConfirm, txt_PolicyConfirm,
                 txt_TimeConfirm, txt_TermsConfirm, txt_AutoExpulsionConfirm, txt_IsSearchConfirm,
                 txt_IsEntryInstantConfirm)
COMPONENT_FIELDS(GuildCreate, cmp_Display, btn_OkButton, txt_PlaceHolder, cmp_Confirmation)

void GuildCreateConfirmationInfo::SetupElementParam(const proto::CreateGuildSendData& guild) {
  SetWritten(txt_GuildNameConfirm, WithoutBreaks(guild.name));
  SetWritten(txt_CommentConfirm, WithoutBreaks(guild.comment));
  // The value of each choice serves as the number of its text, so the text groups must be numbered
  // as the enums are.
  SetText(txt_PolicyConfirm, Words("guild_policy", int32_t(guild.style)));
  SetText(txt_TimeConfirm, Words("guild_activetime", int32_t(guild.activity_time)));
  SetText(txt_TermsConfirm, Words("guild_jointerms", int32_t(guild.request_type)));
  SetText(txt_AutoExpulsionConfirm, Words("guild_exileauto", int32_t(guild.exile_auto_type)));
  SetText(txt_IsSearchConfirm, Words("guild_issearch", guild.is_search));
  SetText(txt_IsEntryInstantConfirm, Words("guild_isentryinstant", guild.is_allow_instant));
}

engine::Task<> GuildCreate::OnInitialize(PageEvent& ev) {
  changePageName_ = ev.Take<GuildJoinStart>().page;
  // Must come before the selection below: a dropdown falls back to its first entry for an id that
  // it doesn't have yet.
  SetupChoices();
  cmp_AutoExpulsion->Select(int32_t(GuildExileAutoType::DaysMiddle));
  SetText(txt_PlaceHolder, Words("guild_comment", 1));
  cmp_Name->SetupInputFieldLabel("");
  cmp_Comment->SetupInputFieldLabel(Words("guild_comment", 1));
  tgl_Search->SetActiveSwitcherIndex(1);
  tgl_EntryInstant->SetActiveSwitcherIndex(1);
  cmp_Display->SetCurrentIndex(0);
  CheckString();
  return GuildFormPage::OnInitialize(ev);
}

void GuildCreate::CheckString() {
  ZunUIUtility::SetUsable(btn_OkButton.Get(), IsComplete());
}

bool GuildCreate::OnEvent(PageEvent& ev) {
  static const PageActions<GuildCreate> actions{{"[YES]", &GuildCreate::Confirm}, {"[BACK]", &GuildCreate::BackToForm}};
  // On the form itself BackToForm answers false, so [BACK] is passed on to the base page.
  return actions.Run(*this, ev) || GuildFormPage::OnEvent(ev);
}

void GuildCreate::Confirm() {
  if (cmp_Display->IsOn()) return Send();
  cmp_Confirmation->SetupElementParam(Chosen());
  cmp_Display->SetOn(true);
}

bool GuildCreate::BackToForm(PageEvent&) {
  if (!cmp_Display->IsOn()) return false;
  cmp_Display->SetOn(false);
  return true;
}

// However the request ends, the page can be used again and the player may go home.
void GuildCreate::Send() {
  // The callback itself holds the busy state, so that it lasts as long as the callback does,
  // whether or not it is called.
  const auto created = [this, busy = HoldBusy()] { GoOn(); };
  GuildManager::instance()->SendCreateGuild(Chosen(), {this, created}, &GuildManager::WarningCallback);
}

// To the new guild, or to the event that needed one, if it hasn't ended meanwhile.
void GuildCreate::GoOn() {
  if (changePageName_.empty()) return OpenGuildTopAnew();
  if (changePageName_ == "RecaptureBattleInfoTop") {
    RecaptureBattleManager& recapture = *RecaptureBattleManager::instance();
    // The schedule is judged by the cached event, so the cache is renewed first. Without a cached
    // event the player still goes on to the page.
    recapture.UpdateCache();
    const auto& event = recapture.recaptureBattleCache;
    if (event && !ScheduleSimpleEx::Available(event->main_schedule)) return GuildManager::TellEventIsOver();
  }
  GuildManager::instance()->instantGuildJoinList.clear(); // the new guild may have made them needless
  StartTask(JoinGuildThenOpen(changePageName_));
}
