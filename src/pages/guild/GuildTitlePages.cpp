/*
 * Shows guild titles on several pages: one alone, one beside the next of its line, an old one
 * against a new one, and those just won. Each page takes its titles from the event that opens it.
 * The first three draw them through GuildTitleDetailUIData::Show, which finds the text in the
 * title table.
 */
#include "pages/guild/GuildTitlePages.h"

#include "data/tables/GuildTables.h"
#include "engine/text/Replace.h"
#include "engine/ui/graphics/Text.h"
#include "game/guild/GuildTitleId.h"
#include "game/home/ProfileManager.h"
#include "game/rewards/RewardManager.h"
#include "game/session/GameManager.h"
#include "shared/dialogs/CommonListItem.h"
#include "shared/icons/GuildTitleIcon.h"
#include "shared/icons/ItemIcon.h"
#include "ui/Widgets.h"
#include "ui/lists/FilledList.h"
#include "ui/widgets/Switcher.h"

DESCRIPTION_OF(GuildTitleDetailUIData, txt_Detail, lnk_UserTitle)
COMPONENT_FIELDS(GuildSingleTitleDetail, txt_Detail, lnk_GuildTitle)
COMPONENT_FIELDS(GuildTitleDetail, cmp_Detail, cmp_NextDetail)
COMPONENT_FIELDS(GuildTitleChange, txt_DetailBefore, lnk_GuildTitleBefore, txt_DetailAfter, lnk_GuildTitleAfter)
COMPONENT_FIELDS(GuildTitleGetOne, cmp_ItemIcon, txt_Name)
COMPONENT_FIELDS(GuildNickNameGet, lst_Items, guildTitleGetOne, cmp_ScreenSwitcher)

void GuildTitleDetailUIData::Show(const GuildTitleChoice& title) const {
  if (lnk_UserTitle) lnk_UserTitle->Setup(title.id, title.param);
  const auto row = GuildTitleContainer::Find(title.id);
  // The text has a mark for the number: "Win [PARAM] times" with a param of 5 becomes "Win 5
  // times". An id that isn't in the table empties the text.
  SetText(txt_Detail, row ? engine::Replace(row->info, "[PARAM]", std::to_string(title.param)) : "");
}

// Details

engine::Task<> GuildSingleTitleDetail::OnInitialize(PageEvent& ev) {
  GuildTitleDetailUIData{txt_Detail, lnk_GuildTitle}.Show(ev.Take<GuildTitleChoice>());
  return {};
}

// The very next one: a step higher, or the first one that is rarer.
int32_t GuildTitleDetail::NextTitleId(int32_t titleId) {
  using namespace GuildTitleId;
  const auto titles = GuildTitleContainer::instance();
  if (!titles) return 0;
  const auto rarity = int32_t(RarityType(titleId));
  for (const GuildTitleRow& row : titles->items) {
    // A line is one category and one group, without the titles that can't be upgraded. Rows whose
    // schedule tag isn't released are passed over as well.
    const bool isOfLine = Category(row.key) == Category(titleId) && Group(row.key) == Group(titleId) &&
                          !ProfileManager::IsNotUpgradeTitle(row.key);
    if (!isOfLine || !GameManager::instance()->IsReleasedScheduleTag(row.scheduleTag)) continue;
    const auto other = int32_t(RarityType(row.key));
    // From Idx 2 of rarity 1, either Idx 3 of rarity 1 or any Idx of rarity 2 is taken. The first
    // row that fits wins, so the order of the table counts.
    if (other == rarity ? Idx(row.key) == Idx(titleId) + 1 : other == rarity + 1) return row.key;
  }
  return 0;
}

engine::Task<> GuildTitleDetail::OnInitialize(PageEvent& ev) {
  const auto title = ev.Take<GuildTitleChoice>();
  const int32_t next = NextTitleId(title.id);
  cmp_Detail.Show(title);
  cmp_NextDetail.Show({next, 0});
  ::Show(cmp_NextDetail.lnk_UserTitle, next != 0);
  return {};
}

// The change

engine::Task<> GuildTitleChange::OnInitialize(PageEvent& ev) {
  // Kept beyond this call, because OnEvent gives one of the two titles back.
  start_ = ev.Take<Start>();
  GuildTitleDetailUIData{txt_DetailBefore, lnk_GuildTitleBefore}.Show(start_.before);
  GuildTitleDetailUIData{txt_DetailAfter, lnk_GuildTitleAfter}.Show(start_.after);
  return {};
}

bool GuildTitleChange::OnEvent(PageEvent& ev) {
  const bool isYes = ev.name == "[YES]";
  // Whatever else closes the page hands back the old title, so only a yes changes it. The yes is
  // then renamed so that it closes the page too.
  ev.Give(isYes ? start_.after : start_.before);
  if (isYes) ev.name = "[BACK]";
  return Page::OnEvent(ev);
}

// New ones

void GuildTitleGetOne::Setup(const cache::RewardCommon& reward) {
  cmp_ItemIcon->SetRewardIcon(reward, nullptr);
  SetText(txt_Name, RewardManager::instance()->GetRewardName(reward));
}

engine::Task<> GuildNickNameGet::OnPretreat(PageEvent& ev) {
  const auto titles = ev.Take<Start>().titles;
  // The comparison serves as the index: 0 is the screen for a single title, 1 the list. Three
  // titles give 1.
  cmp_ScreenSwitcher->SetCurrentIndex(titles.size() > 1);
  if (titles.size() == 1 && guildTitleGetOne) guildTitleGetOne->Setup(titles[0]);
  if (titles.size() > 1) FillList(lst_Items, titles, this, &CommonListItem::Show);
  return {};
}
