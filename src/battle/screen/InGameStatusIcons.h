#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "net/action/messages/CommonMsgPackGen.h"
#include "ui/WidgetClasses.h"
#include "ui/images/ImageEx.h"

class InGameCard;
class InGameStatusIconViewer;

// A condition or a changed value of a card, as players see it.
struct InGameStateIconData {
  BattleConditionType stateType{}; // one of these two
  BattleParamType buffType{};
  int32_t priority = 0; // values come before conditions that last as long
  int32_t turn = 0;
  bool isPer = false;
  std::string iconId; // empty for what has no icon
  std::string name;
  std::string desc;
  int32_t useCount = 0;
  int32_t effectNum = 1; // how many of the same kind it stands for
  int32_t order = 0;     // in which the server counts them

  // All on the card, in the order of the records.
  static std::vector<InGameStateIconData> Of(const InGameCard& card);
  bool IsSameCategory(const InGameStateIconData& other) const;
  // Those that end first come first.
  static int Comp(const InGameStateIconData& a, const InGameStateIconData& b);
  // One of each category, which lasts as long as the longest and counts them all.
  static std::vector<InGameStateIconData> Combine(const std::vector<InGameStateIconData>& all);
  // All of them, those of a category side by side.
  static std::vector<InGameStateIconData> SortLike(const std::vector<InGameStateIconData>& combined,
                                                   std::vector<InGameStateIconData> all);
};

// A row of places for icons. When there are more icons, it shows one page after the other, each as long as its motion
// "Page" takes.
class InGameStatusIconRow : public engine::Component {
 public:
  void OnCreated() override { ShowIcons(); }

  COMPONENT(InGameStatusIconRow, Component)

 protected:
  void ShowIcons(); // the page at hand
  virtual size_t SlotCount() const { return 0; }
  virtual size_t IconCount() const { return 0; }
  virtual void HideSlot(size_t /*slot*/) {}
  virtual void FillSlot(size_t /*slot*/, size_t /*icon*/, bool /*isPaging*/) {}

 private:
  void TurnPage();

  size_t first_ = 0; // icon of the page
};

// The conditions of a card as small icons.
class InGameStatusIcons : public InGameStatusIconRow {
 public:
  using StateIconData = InGameStateIconData;

  std::vector<engine::Ref<ImageEx>> img_State;
  std::vector<engine::Ref<InGameStatusIconViewer>> viewers; // show some of them elsewhere
  engine::Ref<TextEx> txt_Action;                           // makes room for the viewers

  void UpdateIcon(InGameCard* card);
  // As they are shown: those of one category are one, unless the settings say otherwise.
  const std::vector<StateIconData>& order() const;
  // Empty until it has come.
  ImageEx::SpriteData GetIconSpriteData(std::string_view iconId) const;

  COMPONENT_CLASS(InGameStatusIcons, InGameStatusIconRow)

 protected:
  size_t SlotCount() const override { return img_State.size(); }
  size_t IconCount() const override { return order().size(); }
  void HideSlot(size_t slot) override;
  void FillSlot(size_t slot, size_t icon, bool isPaging) override;

 private:
  void LoadIcons(InGameCard& card);
  void UpdateViewers();

  std::vector<StateIconData> orderList_, orderListNotUnique_;
  std::map<std::string, ImageEx::SpriteData, std::less<>> sprites_; // without a picture while it is on its way
};
