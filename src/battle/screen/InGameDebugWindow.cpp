/*
 * Writes the inner state of the battle as text and sends admin commands to the server. OnEvent
 * sorts the presses: options change what OnFrame writes, while a command id goes through
 * CommandOf, which builds the words, to Send, which drops them unless the debug settings allow
 * such commands. An empty command stands for nothing to send.
 */
#include "battle/screen/InGameDebugWindow.h"

#include <algorithm>

#include "battle/screen/InGameTop.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameManager.h"
#include "engine/text/Format.h"
#include "engine/text/HtmlColor.h"
#include "engine/text/Strings.h"
#include "engine/ui/CanvasGroup.h"
#include "net/NetworkTmpl.h"
#include "net/action/ActionsvClient.h"
#include "net/action/messages/ActionsvMsgPackGen.h"
#include "settings/DebugSettings.h"
#include "ui/navigation/PageEvent.h"
#include "ui/text/TextEx.h"

COMPONENT_FIELDS(InGameDebugWindow, cmp_ToggleButton, go_Group, txt_DebugInfoText)

bool InGameDebugWindow::Initialize(InGameManager& battle) {
  manager = &battle;
  // The group may be active from the layout. ToggleVisible closes it but also activates the whole
  // object, so the object has to be switched off after this, not before.
  if (go_Group->IsActiveSelf()) ToggleVisible();
  Object().SetActive(false);
  return true;
}

bool InGameDebugWindow::OnEvent(PageEvent& ev) {
  if (ev.name == "Toggle") {
    ToggleVisible();
  } else if (ev.name == "Option") {
    return OnEventOption(ev.id); // others are for the battle's menu
  } else if (ev.name == "DebugCmd") {
    OnEventCmd(ev.id, ev.sender.Get());
  } else {
    return false;
  }
  return true;
}

void InGameDebugWindow::ToggleVisible() {
  const bool isShown = !go_Group->IsActiveSelf();
  // Initialize leaves the object off, so the group couldn't appear without this.
  Object().SetActive(true);
  go_Group->SetActive(isShown);
  // Only the alpha changes; the button's own object stays active while the group is closed.
  cmp_ToggleButton->SetAlpha(isShown ? 1 : 0);
}

bool InGameDebugWindow::OnEventOption(int32_t id) {
  switch (id) {
    case 8:
      // Hiding the text also stops OnFrame from building it.
      txt_DebugInfoText->Object().SetActive(!txt_DebugInfoText->Object().IsActiveSelf());
      break;
    case 9:
      isShowInfoEnemy = !isShowInfoEnemy;
      break;
    case 10:
      isShowInfoPlayer = !isShowInfoPlayer;
      break;
    case 11:
      isShowInfoOrder = !isShowInfoOrder;
      break;
    default:
      return false;
  }
  return true;
}

void InGameDebugWindow::OnEventCmd(int32_t id, engine::SceneObject* button) {
  const std::string command = CommandOf(id, button);
  if (!command.empty()) Send(command);
}

std::string InGameDebugWindow::CommandOf(int32_t id, engine::SceneObject* button) {
  switch (id) {
    // The thousands of an id name the side: 1001 is for side 0, 2001 for side 1.
    case 1001:
    case 2001:
      return BuffCommand(id, 98000, "muteki");
    case 1002:
    case 2002:
      return BuffCommand(id, 98010, "tuyoi");
    case 1003:
    case 2003:
      // Integer division gives the side: 2003 / 1000 - 1 = 1, so the command is "/full 1".
      return engine::Format("/full {0}", id / 1000 - 1);
    case 1005:
      return "/offer_complete 0";
    case 9001: {
      if (!selectedCard) return {};
      struct Step {
        const char* command;
        const char* label;
      };
      constexpr Step steps[] = {{"/hp_per {0} 100", "HP100%"}, {"/hp_per {0} 50", "HP50%"}, {"/hp {0} 1", "HP1"}};
      // The state moves on before it is used, so from 0 the next press sends the 50 percent
      // command, and after the last entry it returns to the first. It moves even if Send then
      // drops the command.
      commandCardHpState = (commandCardHpState + 1) % int32_t(std::size(steps));
      const Step& step = steps[commandCardHpState];
      // The label names the command of this press, not the one that comes next.
      if (button) SetButtonText(*button, step.label);
      return engine::Format(step.command, selectedCard->objid());
    }
    case 9002:
      return selectedCard ? engine::Format("/buff {0} 毒(中) 1000000 100", selectedCard->objid()) : "";
  }
  return {};
}

std::string InGameDebugWindow::BuffCommand(int32_t id, int32_t funcId, const char* mode) const {
  int32_t side = 0;
  bool hasFunc = false;
  // Without a working card on that side nothing tells whether the mode is on, so no command is
  // made.
  if (!GetDebugBuffCommandParameter(id, funcId, side, hasFunc)) return {};
  // The command flips what was found: id 2001, when the card lacks the effect, gives "/buff_mode 1
  // muteki on", and when it has it, the same with "off".
  return engine::Format("/buff_mode {0} {1} {2}", side, mode, hasFunc ? "off" : "on");
}

bool InGameDebugWindow::GetDebugBuffCommandParameter(int32_t eventId, int32_t funcId, int32_t& side,
                                                     bool& hasFunc) const {
  // The side is set even when the method returns false; hasFunc means something only after true.
  side = eventId / 1000 - 1;
  hasFunc = false;
  if (!manager || !manager->entities) return false;
  InGamePlayer* player = side == 0 ? manager->entities->self() : manager->entities->opponent();
  if (!player) return false;
  const auto& party = player->party().datas;
  // The first working card stands for its whole party, so an effect that only another card has
  // goes unnoticed.
  const auto card = std::ranges::find_if(party, &InGameCard::isWorking);
  if (card == party.end()) return false;
  const auto isOfFunc = [funcId](const auto& effect) { return effect.info.func_id == funcId; };
  // The effect counts whether it is listed among the card's conditions or its params.
  hasFunc = std::ranges::any_of((*card)->param().battle_conditions, isOfFunc) ||
            std::ranges::any_of((*card)->param().battle_params, isOfFunc);
  return true;
}

void InGameDebugWindow::SetButtonText(engine::SceneObject& button, const std::string& text) {
  const engine::SceneObject* label = button.FindChild("Text");
  // A button without such a child, or without a text on it, keeps its look.
  if (auto* shown = label ? label->Get<TextEx>() : nullptr) shown->SetText(text);
}

void InGameDebugWindow::SendAll(std::string_view commands) {
  // One command for each line; spaces around it are cut, and blank lines send nothing.
  for (const std::string_view line : engine::Split(commands, '\n')) {
    if (const std::string_view command = engine::Trim(line); !command.empty()) Send(std::string(command));
  }
}

void InGameDebugWindow::Send(const std::string& command) {
  // Commands from the buttons and from SendAll both end here, so this one check covers them.
  // Without permission or a client they are dropped silently.
  const bool isAllowed = DebugSettings::isValid() && DebugSettings::instance()->enableAdminCommand;
  Pelmo::ActionsvClient* client = NetworkTmpl::iact();
  if (!isAllowed || !client) return;
  auto* data = ActionsvMsgPackGen::AdminCmd::Get();
  data->str = command;
  client->Handler.SendPacket(data);
}

void InGameDebugWindow::OnFrame() {
  // Nothing is gathered while the text is hidden or before the entities exist. The append methods
  // use both pointers unchecked and count on this.
  if (!txt_DebugInfoText->Object().IsActiveSelf() || !manager || !manager->entities) return;
  std::string text;
  if (isShowInfoPlayer) AppendPlayers(text);
  AppendCards(text);
  text += "\n";
  if (isShowInfoOrder) AppendOffer(text);
  AppendActiveCharacter(text);
  txt_DebugInfoText->SetText(text);
}

void InGameDebugWindow::AppendPlayers(std::string& text) const {
  for (const InGamePlayer* player : manager->entities->players) {
    text += engine::Format("owner:{0}, side:{1}\n", player->objid(), engine::EnumName(player->side()));
  }
}

void InGameDebugWindow::AppendCards(std::string& text) const {
  for (const InGameCard* card : manager->entities->cards) {
    InGamePlayer& player = card->player;
    // The option for enemies only filters the cards of enemy NPCs; other cards are listed once
    // they have arrived.
    if (!card->isArrived() || (player.IsEnemyNpc() && !isShowInfoEnemy)) continue;
    engine::Color color = player.isSelf() ? engine::Color::White : player.GetPlayerColor();
    // The colour goes into the tag with full alpha, so a player colour that is partly clear still
    // gives a readable line.
    color.a = 1;
    const InGameCard::CardParam& param = card->param();
    text += engine::Format("<color={0}>objid:{1}, next:{2} ", engine::ToHtml(engine::Color32(color)), card->objid(),
                           param.next_action_time);
    // An order of 0 is left out.
    if (param.action_order != 0) text += engine::Format("({0})", param.action_order);
    text += engine::Format(", hp:{0}, sp:{1}, {2}", param.hp_now, param.sp_now,
                           BattleCardContainerEx::shortName(card->cardItem));
    // The hollow star marks the card its player has selected, the filled one the card that is
    // acting; one card can carry both.
    if (player.selectCard == card) text += " ☆";
    if (player.actionCard == card) text += " ★";
    text += "</color>\n";
  }
}

void InGameDebugWindow::AppendOffer(std::string& text) const {
  // Only the missions of side A are listed, and without an offer not even the blank line is added.
  const InGameBattleOffer* offer = manager->entities->GetBattleOfferBySide(GameSide::A);
  if (!offer) return;
  for (const InGameBattleOffer::Mission& mission : offer->missions) {
    text += engine::Format("order:{0}, gen_id:{1}, idx:{2}, value:{3}/{4}\n", mission.name, mission.gen_id, mission.idx,
                           mission.now_value, mission.end_value);
  }
  text += "\n";
}

void InGameDebugWindow::AppendActiveCharacter(std::string& text) const {
  const auto& page = manager->pageTop;
  // The page, the active character and its card can each be absent; the lines below then read
  // False instead of failing.
  const InGameActiveCharacter* active = page ? page->cmp_ActiveCharacter.Get() : nullptr;
  const InGameCard* card = active ? active->card.Get() : nullptr;
  text += "isDecide:";
  if (card && active->isDecided) {
    // When decided, the skill order itself is written in place of a plain True.
    card->skillOrder.AppendTo(text);
  } else {
    text += "False";
  }
  text += "\nisReserved:";
  if (card && card->isReservedSkillMulti()) {
    card->skillReservedMulti.AppendTo(text);
  } else {
    text += "False";
  }
  const bool isTargetVisible = page && page->cmp_TargetSelect && page->cmp_TargetSelect->isVisible();
  text += engine::Format("\ntargetVisible:{0}", isTargetVisible ? "True" : "False");
}
