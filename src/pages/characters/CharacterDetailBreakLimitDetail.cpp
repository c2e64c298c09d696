/*
 * Tells in words what every step of the limit break raises. The page takes the card from its event
 * and hands it to its lines. Each line compares its own step with the one before, in statuses,
 * highest skill rank and office work rank, and joins what has risen into one text. Without a card
 * the lines are left as they are.
 */
#include "pages/characters/CharacterDetailBreakLimitDetail.h"

#include "cards/growth/GrowLimitBreakCardStatus.h"
#include "cards/growth/GrowSkill1CardStatus.h"
#include "cards/info/CardInfos.h"
#include "data/player/ServerConstants.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/characters/CardDetail.h"
#include "records/player/ServerConst.h"
#include "ui/Widgets.h"

COMPONENT_FIELDS(CharacterDetailBreakLimitDetail, cmp_Lines)
COMPONENT_FIELDS(CharacterDetailBreakLimitDetailItem, __LimitBreakCount, txt_Text)

namespace {

constexpr std::string_view texts = "limit_break_detail";

// One status that rises, in its rate or its fixed part, is enough. A step without an entry counts
// as no rise.
bool IsStatusUp(const ICardInfo& card, int32_t from, int32_t to) {
  using namespace CardLimitBreakGrowItemEx;
  const auto steps = GrowLimitBreakCardEx::GetLimitBreakGrowContainerItems(*card.data());
  if (!steps.at(from) || !steps.at(to)) return false;
  for (const StatusType type : {StatusType::Hp, StatusType::Atk, StatusType::Support, StatusType::Def}) {
    if (GetRate(*steps[from], type) < GetRate(*steps[to], type)) return true;
    if (GetFixed(*steps[from], type) < GetFixed(*steps[to], type)) return true;
  }
  return false;
}

// The rank is 0 while the server's constants are absent. The clamp lets step 0 share the entry of
// step 1, and anything above 6 that of step 6.
int32_t OfficeWorkSkillRank(int32_t limitBreak) {
  if (!ServerConstants()) return 0;
  const proto::ServerConstInfo& ranks = *ServerConstants();
  const int32_t byLimitBreak[] = {
      ranks.card_office_work_skill_rank_limit_break_1, ranks.card_office_work_skill_rank_limit_break_2,
      ranks.card_office_work_skill_rank_limit_break_3, ranks.card_office_work_skill_rank_limit_break_4,
      ranks.card_office_work_skill_rank_limit_break_5, ranks.card_office_work_skill_rank_limit_break_6};
  return byLimitBreak[std::clamp(limitBreak, 1, 6) - 1];
}

} // namespace

engine::Task<> CharacterDetailBreakLimitDetail::OnInitialize(PageEvent& ev) {
  const auto card = ev.Take<CardView>().card;
  for (const auto& line : cmp_Lines) {
    if (card) line->Set(*card);
  }
  return {};
}

void CharacterDetailBreakLimitDetailItem::Set(const ICardInfo& card) {
  // A count of 4 compares step 3 with step 4. The clamp keeps the step between 1 and 6, so the one
  // before is never below 0.
  const int32_t to = std::clamp(__LimitBreakCount, 1, 6), from = to - 1;
  std::string gains;
  const auto add = [&](const std::string& gain) { gains += (gains.empty() ? "" : "／") + gain; };
  if (IsStatusUp(card, from, to)) add(Words(texts, 1));
  const int32_t skillBefore = GrowSKill1CardEx::GetSkillRankMax(from);
  const int32_t skill = GrowSKill1CardEx::GetSkillRankMax(to);
  if (skillBefore < skill) add(Words(texts, 2, skillBefore, skill));
  const int32_t workBefore = OfficeWorkSkillRank(from), work = OfficeWorkSkillRank(to);
  // A rank that comes up from 0 has its own words without numbers, as there is no earlier rank to
  // name.
  if (CardInfoEx::IsAssist(card) && workBefore < work) {
    add(workBefore == 0 ? Words(texts, 3) : Words(texts, 4, workBefore, work));
  }
  SetText(txt_Text, gains);
}
