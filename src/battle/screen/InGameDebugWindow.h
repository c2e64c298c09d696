#pragma once

#include <cstdint>
#include <string>

#include "engine/objects/Component.h"
#include "ui/WidgetClasses.h"

class InGameCard;
class InGameManager;
class InGamePlayer;

// A panel on the page of a battle for developers: what the client knows of everybody, and commands to the action server
// that change the battle. These are sent only where the DebugSettings allow it.
class InGameDebugWindow : public engine::Component {
 public:
  engine::Ref<InGameManager> manager;
  engine::Ref<engine::CanvasGroup> cmp_ToggleButton;
  engine::Ref<engine::SceneObject> go_Group;
  engine::Ref<TextEx> txt_DebugInfoText;
  bool isShowInfoEnemy = true;
  bool isShowInfoPlayer = false;
  bool isShowInfoOrder = false; // the missions of the own side
  engine::Ref<InGameCard> selectedCard;
  int32_t commandCardHpState = 0; // 0 full, 1 half, 2 nearly dead

  bool Initialize(InGameManager& battle);
  bool OnEvent(PageEvent& ev); // true when it was for the window
  void ToggleVisible();
  bool OnEventOption(int32_t id);
  void OnEventCmd(int32_t id, engine::SceneObject* button);
  void DebugSetSelectedCard(InGameCard* card) { selectedCard = card; }

  // Which side the event is about, and whether the first of its cards that can act has that effect. False without such
  // a card.
  bool GetDebugBuffCommandParameter(int32_t eventId, int32_t funcId, int32_t& side, bool& hasFunc) const;
  // One command a line.
  static void SendAll(std::string_view commands);
  static void SetButtonText(engine::SceneObject& button, const std::string& text);

  void OnFrame() override;

  COMPONENT_CLASS(InGameDebugWindow, Component)

 private:
  std::string CommandOf(int32_t id, engine::SceneObject* button);
  std::string BuffCommand(int32_t id, int32_t funcId, const char* mode) const;
  static void Send(const std::string& command);
  void AppendPlayers(std::string& text) const;
  void AppendCards(std::string& text) const;
  void AppendOffer(std::string& text) const;
  void AppendActiveCharacter(std::string& text) const;
};
