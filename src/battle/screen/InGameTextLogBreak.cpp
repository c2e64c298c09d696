/*
 * Prepares one telop for either of two messages; Setup has to run before the inherited DoPlay,
 * which reads the chosen effect and motion names when it starts.
 */
#include "battle/screen/InGameTextLogBreak.h"

#include "data/tables/TextTables.h"
#include "ui/Widgets.h"
#include "ui/text/TextEx.h"

COMPONENT_FIELDS(InGameTextLogBreak, go_BGBreak, go_BGRecovery, txt_Message, screenFxNameBreak, tweenGroupNameBreak,
                 tweenGroupNameRecovery)

void InGameTextLogBreak::Setup(bool isBreak) {
  Show(go_BGBreak, isBreak);
  Show(go_BGRecovery, !isBreak);
  SetText(txt_Message, Words("ingame_quorin_break", isBreak ? 1 : 2));
  screenFxName = isBreak ? screenFxNameBreak : "";
  tweenGroupName = isBreak ? tweenGroupNameBreak : tweenGroupNameRecovery;
}
