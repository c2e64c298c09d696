#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "ui/WidgetClasses.h"

class ICardInfo;
class RuneIcon;
class SkillIcon;

// The values of a card in two halves.
class DeckCharStatusDetail : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> go_a;
  engine::Ref<engine::SceneObject> go_b;

  COMPONENT(DeckCharStatusDetail, Component, go_a, go_b)
};

// A small panel that tells of one card or one rune, over several pages. The page last seen stays for the next time.
class DeckSmallDetail : public engine::Component {
 public:
  enum class DetailType : int32_t { None, Card, Rune };

  engine::Ref<engine::SceneObject> go_NoneStatus;
  engine::Ref<engine::Text> txt_NoneText;
  engine::Ref<engine::SceneObject> go_CharTop;
  std::vector<engine::Ref<engine::SceneObject>> go_CharDetails; // its pages
  engine::Ref<engine::SceneObject> go_RuneTop;
  std::vector<engine::Ref<engine::SceneObject>> go_RuneDetails;
  engine::Ref<engine::SceneObject> go_PageIcon;
  std::vector<engine::Ref<Switcher>> swt_PageIcons;
  engine::Ref<engine::SceneObject> go_Switching;
  engine::Ref<engine::Text> txt_Switching;
  // Health, attack, defence, support, speed; attack and defence when time is turned back; power.
  std::vector<engine::Ref<engine::Text>> txt_CharValues;
  engine::Ref<engine::Text> txt_SkillLabel;
  engine::Ref<engine::Text> txt_SkillName;
  engine::Ref<SkillIcon> cmp_SkillIcon;
  engine::Ref<RuneIcon> cmp_RuneIcon;
  engine::Ref<engine::Text> txt_RuneName;
  engine::Ref<engine::Text> txt_RuneDetail;

  void SetCharData(int64_t uniqId, bool isBattle);
  void SetRuneData(int64_t uniqId);
  void SetNoneData(bool isCard); // there is none in that place
  void ChangeDetail();           // turns to the next page
  DetailType nowType() const { return nowType_; }

  COMPONENT_CLASS(DeckSmallDetail, Component)

 private:
  void ShowType(DetailType type);
  void ShowPage(int32_t turn);

  DetailType nowType_{};
};
