/*
 * Lets the player switch rarities on and off in a local set of bits and sends the set only if it
 * differs from the account's. Init copies the stored flags, each toggle changes the copy and
 * redraws it, and saving compares the two again. Init has to come first, or the switches start
 * from an empty set.
 */
#include "shared/quests/QuestRuneAutoDisassemblyInfo.h"

#include "data/player/UserAccount.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/Cards.h"
#include "records/player/User.h"
#include "ui/Widgets.h"
#include "ui/widgets/Switcher.h"

COMPONENT_FIELDS(QuestRuneAutoDisassemblyInfo, swt_Switchers, txt_WarningMessage)

namespace {

// An account without a status yet counts as having nothing chosen.
int16_t Stored() {
  const auto& status = UserAccount::instance()->status;
  return status ? status->rune_auto_disassemble : int16_t(0);
}

// The rarity's number is the position of its bit, so number 1 gives 2 and number 3 gives 8.
int16_t FlagOf(Rarity rarity) {
  return int16_t(1 << int32_t(rarity));
}

// Which of the chosen runes one may want to keep.
std::string WarningOf(int16_t flags) {
  std::string warning;
  for (const auto& [rarity, text] : {std::pair{Rarity::Sr, 1}, {Rarity::Ssr, 2}}) {
    if ((flags & FlagOf(rarity)) == 0) continue;
    if (!warning.empty()) warning += ",";
    warning += Words("rune_disassembly_warning_type", text);
  }
  return warning;
}

} // namespace

// Choices that haven't been saved are dropped here.
void QuestRuneAutoDisassemblyInfo::Init() {
  flags_ = Stored();
  UpdateDisplay();
}

void QuestRuneAutoDisassemblyInfo::RuneAutoDisassemblyRarity(int32_t index) {
  if (index < 0 || size_t(index) >= swt_Switchers.size()) return;
  // Switch 0 stands for rarity 1, and the display below uses the same shift. The exclusive or
  // flips just that bit: with flags 2, index 2 gives 10, and once more gives 2 again.
  flags_ ^= FlagOf(Rarity(index + 1));
  UpdateDisplay();
}

void QuestRuneAutoDisassemblyInfo::UpdateDisplay() {
  for (size_t i = 0; i < swt_Switchers.size(); i++) {
    if (swt_Switchers[i]) swt_Switchers[i]->SetOn((flags_ & FlagOf(Rarity(i + 1))) != 0);
  }
  const std::string warning = WarningOf(flags_);
  Show(txt_WarningMessage, !warning.empty());
  SetText(txt_WarningMessage, Words("story_rune_disassembly_caution", 1, warning));
}

bool QuestRuneAutoDisassemblyInfo::NeedsSendFlag() const {
  return flags_ != Stored();
}

void QuestRuneAutoDisassemblyInfo::SaveRuneAutoDisassembly(const Done& success, const Refused& warning) {
  if (!NeedsSendFlag()) return success();
  proto::SetRuneAutoDisassembleSendData request;
  request.flag = flags_;
  // The answer doesn't touch flags_ or the account here. NeedsSendFlag turns false only when the
  // account's status holds the new value.
  SocialsvProtoGen::Send(request, {this, [success](const auto&) { success(); }}, warning);
}
