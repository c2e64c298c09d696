/*
 * Makes a TableClass constant for each character table and answers questions about rows and tables
 * that the caller hands in: which name to show, what a rank opens, which rank some character
 * points reach. The rank functions trust the stored order, so totalExp and key must both rise from
 * the first row to the last.
 */
#include "data/tables/CharaTables.h"

namespace {

const TableClass<CharaContainer> charas("chara");
const TableClass<CharaImageOffsetContainer> charaImageOffsets("charaimageoffset");
const TableClass<CharaMeetContainer> charaMeets("charameet");
const TableClass<CharaOrganizationContainer> charaOrganizations("charaorganization");
const TableClass<CharaProfileDataContainer> charaProfiles("charaprofiledata");
const TableClass<CharaRankContainer> charaRanks("chararank");
const TableClass<CharaRankBenefitContainer> charaRankBenefits("chararankbenefit");
const TableClass<CharaRankRewardContainer> charaRankRewards("chararankreward");
const TableClass<CharaReactionVoiceContainer> charaReactionVoices("charareactionvoice");
const TableClass<CharaVoiceSerifContainer> charaVoiceSerifs("charavoiceserif");
const TableClass<CharaVoiceSettingsContainer> charaVoiceSettings("charavoicesettings");
const TableClass<CostumeVoiceContainer> costumeVoices("costumevoice");

} // namespace

const std::string& CharaContainerEx::GetName(const CharaRow* row) {
  // Static because the function returns a reference, which must stay valid after the call.
  static const std::string none;
  if (!row) return none;
  return row->short_name.empty() ? row->name : row->short_name;
}

std::array<CharaRankBenefit, 5> CharaRankBenefitContainerEx::BenefitsOf(const CharaRankBenefitRow& row) {
  // Each indexName refers to the string inside row, so the result must not outlive that row.
  return {{{row.charaRankOpenRewardType1, row.charaRankOpenRewardIndexName1, row.charaRankOpenRewardIconId1},
           {row.charaRankOpenRewardType2, row.charaRankOpenRewardIndexName2, row.charaRankOpenRewardIconId2},
           {row.charaRankOpenRewardType3, row.charaRankOpenRewardIndexName3, row.charaRankOpenRewardIconId3},
           {row.charaRankOpenRewardType4, row.charaRankOpenRewardIndexName4, row.charaRankOpenRewardIconId4},
           {row.charaRankOpenRewardType5, row.charaRankOpenRewardIndexName5, row.charaRankOpenRewardIconId5}}};
}

Found<CharaRankRow> CharaRankContainerEx::GetFromCp(const CharaRankContainer* self, int32_t cp) {
  if (!self || self->items.empty()) return nullptr;
  const CharaRankRow* reached = &self->items.front();
  for (const CharaRankRow& rank : self->items) {
    // With ranks at 0, 100 and 300 points, 250 stops at the third row and gives the second;
    // exactly 300 gives the third.
    if (rank.totalExp > cp) break;
    reached = &rank;
  }
  return reached;
}

int32_t CharaRankContainerEx::GetRankFromCp(const CharaRankContainer* self, int32_t cp) {
  const auto rank = GetFromCp(self, cp);
  // Ranks count from 1, so 0 tells the caller that there is no table or no row.
  return rank ? rank->key : 0;
}

int32_t CharaRankContainerEx::GetMaxRank(const CharaRankContainer* self) {
  return self && !self->items.empty() ? self->items.back().key : 0;
}
