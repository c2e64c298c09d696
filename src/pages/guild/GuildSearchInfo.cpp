/*
 * Lets a player without a guild search for one by name and four choices. Init() must come first,
 * as it fills the choices and connects the name field. SetVisible() and UpdateSearchList() both
 * end in Search(), which sends the request and starts a wait at the same time. The answer redraws
 * the list from Guilds(), while the wait and each edit of the name decide the state of the search
 * button.
 */
#include "pages/guild/GuildSearchInfo.h"

#include "data/player/ServerConstants.h"
#include "data/player/UserAccount.h"
#include "data/tables/GuildTables.h"
#include "data/tables/TextTables.h"
#include "engine/text/Utf.h"
#include "engine/ui/graphics/Text.h"
#include "game/guild/GuildManager.h"
#include "pages/guild/GuildFormElements.h"
#include "records/methods/Guilds.h"
#include "records/player/ServerConst.h"
#include "ui/lists/DynamicListEx.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/WrittenText.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/InputFieldEx.h"
#include "ui/widgets/NameField.h"

COMPONENT_FIELDS(GuildSearchInfo, lst_GuildList, go_EmptyMessage, cmp_SearchLevel, cmp_SearchPolicy, cmp_SearchTime,
                 cmp_SearchTerms, cmp_SearchInstant, go_GuildSearch, go_SearchBack, go_ScoutBadge, btn_GuildSearch,
                 txt_SearchGuildName, txt_GuildPoint, go_Disable, btn_GuildCreate, go_DisableCreate, go_Instant)

void GuildSearchInfo::Init() {
  const auto ranks = GuildRankContainer::instance();
  cmp_SearchLevel->SetDropdownText("guild_search_level", 0, ranks ? int32_t(ranks->items.size()) : 0);
  cmp_SearchPolicy->SetDropdownText("guild_policy", 0, int32_t(GuildStyle::Mute));
  cmp_SearchTime->SetDropdownText("guild_activetime", 0, int32_t(GuildActivityTimeType::Midnight));
  cmp_SearchTerms->SetDropdownText("guild_jointerms", 0, int32_t(GuildRequestType::NeedPermit));
  cmp_SearchInstant->SetDropdownText("guild_isentryinstant", 0, 2);
  Hide(go_Instant);
  RefuseEmoji(*txt_SearchGuildName);
  // The connection is kept in a member so that it lasts beyond this method.
  edited_ =
      txt_SearchGuildName->onValueChanged.Connect({this, [this](const std::string&) { OnSearchGuildNameEdit(); }});
  Show(go_Disable, Guilds().IsGuildProhibit(GuildProhibitType::Join));
  const bool isCreateProhibited = Guilds().IsGuildProhibit(GuildProhibitType::Create);
  Show(go_DisableCreate, isCreateProhibited);
  ZunUIUtility::ShowButtonDisable(btn_GuildCreate.Get(), isCreateProhibited);
  // Sets the button for the name as it is now, since no edit has happened yet.
  OnSearchGuildNameEdit();
}

void GuildSearchInfo::SetVisible(bool visible, const Done& cb, const Refused& cb_warning) {
  // A call that changes nothing returns here without searching and without running cb. The panel
  // starts hidden, so a first call with false does nothing either.
  if (std::exchange(isVisible_, visible) == visible) return;
  Show(go_GuildSearch, visible);
  Show(go_SearchBack, visible);
  if (!visible) return;
  for (const auto& choice : {cmp_SearchLevel, cmp_SearchPolicy, cmp_SearchTime, cmp_SearchTerms}) choice->Select(0);
  txt_SearchGuildName->SetText("");
  SetGuildPoint(std::to_string(UserAccount::instance()->moneyGuild()));
  if (lst_GuildList) lst_GuildList->DestroyList();
  Guilds().ClearChatData();
  // This goes straight to Search(), past the check for the wait, so opening the panel always asks
  // for a fresh list. The fields were reset above to match this search without conditions.
  Search({}, cb, cb_warning);
}

void GuildSearchInfo::UpdateSearchList(const Refused& cb_warning) {
  if (bDisableGuildSearch_) return PageManager::instance()->OpenSystemMessage(Words("guild_search_interval", 1));
  // The chosen ids are cast directly to the enums, so the entries of each dropdown must keep the
  // order of its enum.
  Search({.name = txt_SearchGuildName->GetText(),
          .rank = cmp_SearchLevel->selectElementID(),
          .style = GuildStyle(cmp_SearchPolicy->selectElementID()),
          .activity_time = GuildActivityTimeType(cmp_SearchTime->selectElementID()),
          .request_type = GuildRequestType(cmp_SearchTerms->selectElementID())},
         {}, cb_warning);
}

void GuildSearchInfo::Search(const proto::SearchGuildSendData& wanted, const Done& cb, const Refused& cb_warning) {
  const auto found = [this, cb] {
    UpdateGuildList();
    cb();
  };
  Guilds().SendGuildSearchInfo(wanted, {this, found}, cb_warning);
  // An older wait has to stop first, or its end would enable the button while the newer one still
  // runs.
  interval_.Stop();
  interval_ = StartTask(OnGuildSearchInterval());
}

engine::Task<> GuildSearchInfo::OnGuildSearchInterval() {
  const auto* constants = ServerConstants();
  {
    const engine::ScopedValue<bool> waits(bDisableGuildSearch_, true);
    OnSearchGuildNameEdit();
    co_await engine::UnscaledSeconds(constants ? constants->guild_search_interval : 0);
  }
  OnSearchGuildNameEdit();
}

// Any name, or a part that is long enough. While the player has to wait, the button tells them so.
void GuildSearchInfo::OnSearchGuildNameEdit() {
  const std::string name = txt_SearchGuildName->GetText();
  const bool isProhibited = Guilds().IsGuildProhibit(GuildProhibitType::Join);
  // If the minimum were 2, an empty name and "ab" would pass, "a" and two spaces would not. Length
  // is counted in UTF-16 units, so a character beyond the basic plane counts as two.
  const bool isGood = name.empty() || (!IsBlank(name) && engine::Utf16Length(name) >= guildNameLength.min);
  // Usable and disabled looks are set apart. During the wait a good name leaves the button usable
  // though it looks disabled, so a press reaches UpdateSearchList() and its message.
  SetUsable(btn_GuildSearch, isGood || isProhibited);
  ZunUIUtility::ShowButtonDisable(btn_GuildSearch.Get(), !isGood || isProhibited || bDisableGuildSearch_);
}

void GuildSearchInfo::UpdateGuildList() {
  const auto count = int32_t(Guilds().guildSearchInfos.size());
  Show(go_EmptyMessage, count == 0);
  if (!lst_GuildList) return;
  // Goes back to the top before the new rows come, and only if there are old ones to focus.
  if (!lst_GuildList->GetItemList().empty()) lst_GuildList->FocusIndex(0, true);
  DynamicListEx::Initialize(*lst_GuildList, count);
}

void GuildSearchInfo::SelectLevelDropdown() {
  cmp_SearchLevel->DrawDropdown();
}

void GuildSearchInfo::SelectPolicyDropdown() {
  cmp_SearchPolicy->DrawDropdown();
}

void GuildSearchInfo::SelectTimeDropdown() {
  cmp_SearchTime->DrawDropdown();
}

void GuildSearchInfo::SelectTermsDropdown() {
  cmp_SearchTerms->DrawDropdown();
}

void GuildSearchInfo::SelectSearchInstantDropdown() {
  cmp_SearchInstant->DrawDropdown();
}

void GuildSearchInfo::UpdateScoutBadge() {
  // There may be no recruit data yet; the badge is hidden then.
  const auto recruit = Guilds().recruit;
  Show(go_ScoutBadge, recruit && recruit->is_scout > 0);
}

void GuildSearchInfo::SetGuildPoint(const std::string& text) {
  SetText(txt_GuildPoint, text);
}
