/*
 * Ranks the guild members who cleared a floor and shows the team of one of them. The ranking page
 * asks the server in OnPretreat, the reply is sorted and ranked into entries_, and OnInitialize
 * fills the rows from there. A row's buttons carry the user id, by which OnEvent finds the record
 * again and attaches it to the event. The team page takes that record in its own OnPretreat and
 * sends no request.
 */
#include "pages/quests/TowerQuestClearRankingDialog.h"

#include <algorithm>
#include <array>
#include <cstdio>

#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "data/tables/TextTables.h"
#include "data/time/SvTime.h"
#include "engine/text/DateTime.h"
#include "engine/ui/graphics/Text.h"
#include "net/social/SocialsvProtoGen.h"
#include "pages/quests/ListedProfile.h"
#include "pages/quests/TowerProgress.h"
#include "records/methods/Story.h"
#include "shared/icons/CharaIcon.h"
#include "shared/icons/Icon.h"
#include "shared/icons/PlayerFace.h"
#include "ui/Widgets.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/text/WrittenText.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(TowerQuestClearRankingListItem, txt_UserName, txt_Rank, txt_ActionNum, txt_ClearDate, btn_Base,
                 btn_DeckDetail, img_CharacterIcon, ico_BattleSlots)
COMPONENT_FIELDS(TowerQuestClearRankingDialog, txt_SubTitle, txt_Warning, lst_UserList)
COMPONENT_FIELDS(TowerQuestClearDeckDetailDialog, txt_AllPower, icon_BattleSlots, icon_Assist01Slots,
                 icon_Assist02Slots)

namespace {

// Of these texts, 1 is the rank, 2 the number of actions and 3 the date format.
constexpr std::string_view rowTexts = "tower_quest_clear_ranking_list_item";

// Gives a reference into info, or to a shared blank record if info has no clear. The caller must
// keep info alive as long as it uses the result.
const cache::StoryTowerClearCache& ClearOf(const proto::StoryTowerClearUserInfo& info) {
  static const cache::StoryTowerClearCache none;
  return info.story_tower_clear.empty() ? none : info.story_tower_clear.front();
}

// Without cards where the team had none.
cache::CardDeckSimpleSlot SlotOf(const cache::StoryTowerClearCache& clear, size_t place) {
  // Returned by value, because the blank slot is a temporary and a reference to it would dangle.
  return place < clear.deck.slots.size() ? clear.deck.slots[place] : cache::CardDeckSimpleSlot();
}

// "2024-03-09 04:05:06"; the earliest time for what is no date.
engine::DateTime TimeOf(const proto::StoryTowerClearUserInfo& info) {
  std::array<int, 6> parts{};
  const char* text = ClearOf(info).clear_time.c_str();
  // %*c skips one separator of whatever kind and isn't counted, so a complete time gives exactly
  // 6. The example above fills parts with 2024, 3, 9, 4, 5, 6.
  const int found =
      std::sscanf(text, "%d%*c%d%*c%d %d:%d:%d", &parts[0], &parts[1], &parts[2], &parts[3], &parts[4], &parts[5]);
  try {
    if (found != 6) return {};
    return SvTime::ToLocalTime({parts[0], parts[1], parts[2], parts[3], parts[4], parts[5]});
  } catch (const std::out_of_range&) {
    // Numbers that parse but are refused as out of range end like unreadable text, so one bad
    // record can't stop the whole list.
    return {};
  }
}

// As the rows show it.
std::string DateOf(const proto::StoryTowerClearUserInfo& info) {
  // The default time stands for no date, so the row stays blank instead of showing the earliest
  // date there is.
  const engine::DateTime time = TimeOf(info);
  if (time == engine::DateTime()) return "";
  return time.ToText(Words(rowTexts, 3));
}

// 0 for a free place.
void ShowCard(const engine::Ref<CharaIcon>& icon, int32_t cardid, RewardType type) {
  // Hiding comes before the early return, so an icon that showed a card earlier doesn't keep it
  // when its place is free now.
  Show(icon, cardid != 0);
  if (!icon || cardid == 0) return;
  icon->LoadImage(cardid, type, CharaIcon::Unknown, {});
  icon->icon().HideStars();
}

} // namespace

// Sorts by actions and then by time, and the stable sort leaves full ties in the order of the
// reply. Ranks are given afterwards, since they depend on the neighbour above.
std::vector<TowerClearRanking::Entry> TowerClearRanking::Of(const std::vector<proto::StoryTowerClearUserInfo>& infos) {
  std::vector<Entry> entries;
  for (const auto& info : infos) entries.push_back({0, info});
  std::ranges::stable_sort(entries, {}, [](const Entry& entry) {
    return std::pair(ClearOf(entry.info).clear_action_count, TimeOf(entry.info));
  });
  for (size_t i = 0; i < entries.size(); i++) {
    // Dates are compared as shown, not as exact times, so two rows that look the same share a
    // rank. With 5, 5 and 8 actions and equal dates on the first two, the ranks are 1, 1 and 3.
    const bool isAlike = i > 0 && DateOf(entries[i].info) == DateOf(entries[i - 1].info) &&
                         ClearOf(entries[i].info).clear_action_count == ClearOf(entries[i - 1].info).clear_action_count;
    entries[i].rank = isAlike ? entries[i - 1].rank : int32_t(i) + 1;
  }
  return entries;
}

void TowerQuestClearRankingListItem::Show(const TowerClearRanking::Entry& entry) {
  const cache::StoryTowerClearCache& clear = ClearOf(entry.info);
  SetWritten(txt_UserName, entry.info.user_name);
  SetText(txt_Rank, Words(rowTexts, 1, entry.rank));
  SetText(txt_ActionNum, Words(rowTexts, 2, clear.clear_action_count));
  SetText(txt_ClearDate, DateOf(entry.info));
  for (size_t i = 0; i < ico_BattleSlots.size(); i++) {
    ShowCard(ico_BattleSlots[i], SlotOf(clear, i).battle_cardid, RewardType::BattleCard);
  }
  ShowPlayerFace(img_CharacterIcon, entry.info.profile_cardid);
  // Both buttons send the user id, which OnEvent uses for the profile as well as for finding the
  // entry.
  btn_Base->clickEventID = entry.info.userid;
  btn_DeckDetail->clickEventID = entry.info.userid;
}

engine::Task<> TowerQuestClearRankingDialog::OnPretreat(PageEvent& ev) {
  proto::GetStoryTowerClearGuildMemberSendData request;
  request.storyid = ev.id;
  const auto floor = StoryContainer::Find(ev.id);
  // The title comes from the tower's number within the story id. The floor's name is added only if
  // its row is found.
  SetText(txt_SubTitle, TowerProgress::GetTitle(StoryId::LargeId(ev.id)) + (floor ? "　" + floor->main : ""));
  // The reply arrives in a callback, which holds the busy state for as long as it exists and
  // replaces entries_ as a whole.
  SocialsvProtoGen::Send(
      request,
      {this, [this, busy = HoldBusy()](
                 const auto& reply) { entries_ = TowerClearRanking::Of(reply->story_tower_clear_user_infos); }},
      ShowRefusal());
  return {};
}

engine::Task<> TowerQuestClearRankingDialog::OnInitialize(PageEvent&) {
  // The warning and the list exclude each other. entries_ is empty when nobody has cleared the
  // floor and also when no reply was stored.
  Show(txt_Warning, entries_.empty());
  SetText(txt_Warning, Words("tower_quest_clear_ranking", 1));
  Show(lst_UserList, !entries_.empty());
  if (!entries_.empty()) FillList(lst_UserList, entries_, this, &TowerQuestClearRankingListItem::Show);
  return {};
}

bool TowerQuestClearRankingDialog::OnEvent(PageEvent& ev) {
  if (ev.name == "ToOtherProfile") {
    OpenListedProfile(*this, ev.id);
    return true;
  }
  if (ev.name == "ToDetail") {
    const auto entry = std::ranges::find(entries_, ev.id, [](const auto& one) { return one.info.userid; });
    // The record travels with the event, which then goes on to Page::OnEvent. The profile event
    // above ends here instead.
    if (entry != entries_.end()) ev.Give(entry->info);
  }
  return Page::OnEvent(ev);
}

engine::Task<> TowerQuestClearDeckDetailDialog::OnPretreat(PageEvent& ev) {
  // Held in a local for the whole method, as clear refers into it.
  const auto info = ev.Take<proto::StoryTowerClearUserInfo>();
  const cache::StoryTowerClearCache& clear = ClearOf(info);
  SetNumber(txt_AllPower, clear.deck_power);
  for (size_t i = 0; i < icon_BattleSlots.size(); i++) {
    const cache::CardDeckSimpleSlot slot = SlotOf(clear, i);
    ShowCard(icon_BattleSlots[i], slot.battle_cardid, RewardType::BattleCard);
    // Place 0 is the first assist card of a slot and place 1 the second. A slot with one assist
    // card fills the first row and hides the icon in the second.
    for (const auto& [place, icons] : {std::pair{0, &icon_Assist01Slots}, std::pair{1, &icon_Assist02Slots}}) {
      const bool isUsed = size_t(place) < slot.assist_cardids.size();
      if (i < icons->size())
        ShowCard((*icons)[i], isUsed ? slot.assist_cardids[size_t(place)] : 0, RewardType::AssistCard);
    }
  }
  return {};
}
