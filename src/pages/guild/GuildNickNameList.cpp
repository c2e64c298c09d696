/*
 * Lists the guild's titles in a chosen order and hands a new choice on to other pages. OnPretreat
 * builds guildTitles_ from the reply, OnInitialize restores the stored order, and every later
 * change of order goes through ShowSorted too, which stores, sorts and shows it. The title now in
 * use is kept in the icon lnk_NowGuildTitle itself, from where Now() reads it. Handlers that
 * return false first give the event a value or a new name for whatever handles it next.
 */
#include "pages/guild/GuildNickNameList.h"

#include <algorithm>

#include "data/player/PlayerPrefsWrapper.h"
#include "data/tables/GuildTables.h"
#include "data/tables/TextTables.h"
#include "engine/text/Utf.h"
#include "engine/ui/graphics/Text.h"
#include "game/guild/GuildManager.h"
#include "game/guild/GuildTitleId.h"
#include "game/session/GameManager.h"
#include "pages/guild/GuildTitlePages.h"
#include "records/methods/Guilds.h"
#include "shared/icons/GuildTitleIcon.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageActions.h"
#include "ui/widgets/LongDownableButton.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(GuildNickNameList, txt_SortOrder, cmp_SortSwitcher, lnk_NowGuildTitle, lst_GuildTitle)
COMPONENT_FIELDS(GuildTitleListItem, btn_Button, lnk_Icon)
COMPONENT_FIELDS(GuildTitleSortPop, tgl_Toggles)

namespace {

constexpr std::string_view sortKey = "guildtitle_sort", directionKey = "guildtitle_sort_dir";

// What was stored may be of another version.
GuildTitleSortType SortTypeOf(int32_t number) {
  // The numbers are 0 for Rarity, 1 for Name and 2 for Time; a stored 3 or -1 becomes Rarity.
  return number >= 0 && number <= int32_t(GuildTitleSortType::Time) ? GuildTitleSortType(number)
                                                                    : GuildTitleSortType::Rarity;
}

} // namespace

// Reduces each title to one number and breaks ties by id, so titles with different ids never count
// as equal. By Rarity, ids 12 and 7 of the same rarity stand as 7, 12.
bool GuildNickNameList::ComesBefore(GuildTitleSortType type, const GuildTitleData& a, const GuildTitleData& b) {
  const auto value = [type](const GuildTitleData& title) {
    if (type == GuildTitleSortType::Rarity) return int32_t(title.rarity);
    if (type == GuildTitleSortType::Time) return title.received_index;
    const std::u16string name = engine::ToUtf16(title.name);
    // Only the first UTF-16 unit counts: "Ant" and "Axe" both give 65 and go by their ids. An
    // empty name gives 0, which puts it in front when ascending.
    return name.empty() ? 0 : int32_t(name[0]);
  };
  return std::pair(value(a), a.guild_titleid) < std::pair(value(b), b.guild_titleid);
}

engine::Task<> GuildNickNameList::OnPretreat(PageEvent& ev) {
  if (const auto reply = ev.Take<GuildTitleListStart>().titles) {
    for (const cache::GuildTitleCache& title : reply->guild_titles) {
      const int32_t id = title.guild_title.guild_titleid;
      const auto row = GuildTitleContainer::Find(id);
      // Titles without a table row, or whose schedule tag isn't released, are left out, so Owned()
      // doesn't find them either.
      if (!row || !GameManager::instance()->IsReleasedScheduleTag(row->scheduleTag)) continue;
      // A title is new when its index is above the one checked last: with user_checked_index 5,
      // index 6 is new and 5 isn't.
      guildTitles_.push_back({.guild_titleid = id,
                              .guild_title_param = title.guild_title.guild_title_param,
                              .received_index = title.received_index,
                              .isNew = reply->user_checked_index < title.received_index,
                              .name = row->name,
                              .rarity = GuildTitleId::RarityType(id)});
    }
  }
  return {};
}

engine::Task<> GuildNickNameList::OnInitialize(PageEvent& ev) {
  const GuildTitleChoice now = ev.Take<GuildTitleListStart>().now;
  lnk_NowGuildTitle->Setup(now.id, now.param);
  ShowSorted(SortTypeOf(PlayerPrefsWrapper::GetInt(sortKey)), PlayerPrefsWrapper::GetInt(directionKey) == 1);
  GuildManager::instance()->CheckNewGuildTitle();
  return {};
}

engine::Task<> GuildNickNameList::OnReturn(PageEvent& ev) {
  const GuildTitleChoice chosen = ev.Take(Now());
  // Nothing is set up or sorted again unless the page named here brings back something that
  // differs from what is shown.
  if (ev.page == "GuildTitleChange" && chosen.id != Now().id) lnk_NowGuildTitle->Setup(chosen.id, chosen.param);
  const auto type = ev.Take(sortType_);
  if (ev.page == "GuildTitleSort" && type != sortType_) ShowSorted(type, isAscending_);
  return {};
}

GuildTitleChoice GuildNickNameList::Now() const {
  return {lnk_NowGuildTitle->guildTitleId(), lnk_NowGuildTitle->guildTitleParam()};
}

GuildTitleChoice GuildNickNameList::Owned(int32_t titleId) const {
  const auto owned = std::ranges::find(guildTitles_, titleId, &GuildTitleData::guild_titleid);
  // An id that isn't in the list gets the param 0.
  return {titleId, owned != guildTitles_.end() ? owned->guild_title_param : 0};
}

void GuildNickNameList::ShowSorted(GuildTitleSortType type, bool isAscending) {
  sortType_ = type;
  isAscending_ = isAscending;
  PlayerPrefsWrapper::SetInt(sortKey, int32_t(type));
  PlayerPrefsWrapper::SetInt(directionKey, isAscending);
  std::ranges::sort(guildTitles_, [&](const GuildTitleData& a, const GuildTitleData& b) {
    // Descending swaps the arguments instead of negating the result: a negated comparison would
    // put a title before itself, which sorting doesn't allow. The order of the ids is turned round
    // as well.
    return isAscending ? ComesBefore(type, a, b) : ComesBefore(type, b, a);
  });
  FillList(lst_GuildTitle, guildTitles_, this, &GuildTitleListItem::Show);
  SetText(txt_SortOrder, Words("guild_sort_type", type));
  // The direction serves as the index, 1 for ascending and 0 for descending, the same numbers as
  // those stored.
  cmp_SortSwitcher->SetCurrentIndex(isAscending);
}

// What the player does

bool GuildNickNameList::OnEvent(PageEvent& ev) {
  static const PageActions<GuildNickNameList> actions{
      {"ToDetail", &GuildNickNameList::ToDetail}, {"GuildTitle", &GuildNickNameList::Choose},
      {"ToSort", &GuildNickNameList::ToSort},     {"Order", &GuildNickNameList::Reverse},
      {"[BACK]", &GuildNickNameList::Leave},      {"BLOCKER", &GuildNickNameList::Leave}};
  return actions.Run(*this, ev) || Page::OnEvent(ev);
}

bool GuildNickNameList::ToDetail(PageEvent& ev) {
  ev.Give(Owned(ev.id));
  ev.name = GuildManager::GetTitleIconDetailEvent(ev.id);
  return false;
}

// Others than the leaders only look at it.
bool GuildNickNameList::Choose(PageEvent& ev) {
  // A touch on the title already in use leads to its detail even for a leader, as there is nothing
  // to change.
  if (!GuildManager::Leads(GuildManager::guildPost()) || ev.id == Now().id) return ToDetail(ev);
  ev.Give(GuildTitleChange::Start{Now(), Owned(ev.id)});
  ev.name = "ToChange";
  return false;
}

bool GuildNickNameList::ToSort(PageEvent& ev) {
  ev.Give(sortType_);
  return false;
}

void GuildNickNameList::Reverse() {
  ShowSorted(sortType_, !isAscending_);
}

bool GuildNickNameList::Leave(PageEvent& ev) {
  // Only who leads gives a title back, as Choose lets nobody else get to the change.
  if (GuildManager::Leads(GuildManager::guildPost())) ev.Give(Now());
  return false;
}

void GuildTitleListItem::Show(const GuildNickNameList::GuildTitleData& title) {
  // Both events carry the title's id and not the row's index, so they still mean the same title
  // after another sort.
  btn_Button->clickEventID = btn_Button->longDownEventID = title.guild_titleid;
  lnk_Icon->Setup(title.guild_titleid, title.guild_title_param);
  lnk_Icon->SetIsNew(title.isNew);
}

// The dialog

engine::Task<> GuildTitleSortPop::OnInitialize(PageEvent& ev) {
  tgl_Toggles->SetActiveSwitcherIndex(int(ev.Take<GuildTitleSortType>()));
  return {};
}

bool GuildTitleSortPop::OnEvent(PageEvent& ev) {
  // A touch only moves the switcher; the type is given to the event with "[YES]" alone, so another
  // way out gives none.
  if (ev.name == "Sort") tgl_Toggles->SetActiveSwitcherIndex(ev.id);
  if (ev.name == "[YES]") ev.Give(GuildTitleSortType(tgl_Toggles->activeSwitcherIndex()));
  return Page::OnEvent(ev);
}
