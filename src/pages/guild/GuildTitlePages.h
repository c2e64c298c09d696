#pragma once

#include <cstdint>
#include <vector>

#include "pages/guild/GuildStarts.h"
#include "records/data/Common.h"
#include "ui/navigation/Page.h"

class GuildTitleIcon;
class ItemIcon;
// A title of the guild, and how it is earned.
struct GuildTitleDetailUIData {
  engine::Ref<engine::Text> txt_Detail;
  engine::Ref<GuildTitleIcon> lnk_UserTitle;

  void Show(const GuildTitleChoice& title) const;

  DESCRIBED_IN_SOURCE(GuildTitleDetailUIData)
};

// One title.
class GuildSingleTitleDetail : public Page {
 public:
  engine::Ref<engine::Text> txt_Detail;
  engine::Ref<GuildTitleIcon> lnk_GuildTitle;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(GuildSingleTitleDetail, Page)
};

// One title, and the next of its line.
class GuildTitleDetail : public Page {
 public:
  GuildTitleDetailUIData cmp_Detail;
  GuildTitleDetailUIData cmp_NextDetail;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  // 0 when the table has none.
  static int32_t NextTitleId(int32_t titleId);

  COMPONENT_CLASS(GuildTitleDetail, Page)
};

// Whether the guild shall show another title. The event that closes the page has the one that it shows then.
class GuildTitleChange : public Page {
 public:
  struct Start {
    GuildTitleChoice before, after;
  };

  engine::Ref<engine::Text> txt_DetailBefore;
  engine::Ref<GuildTitleIcon> lnk_GuildTitleBefore;
  engine::Ref<engine::Text> txt_DetailAfter;
  engine::Ref<GuildTitleIcon> lnk_GuildTitleAfter;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(GuildTitleChange, Page)

 private:
  Start start_;
};

class GuildTitleGetOne : public engine::Component {
 public:
  engine::Ref<ItemIcon> cmp_ItemIcon;
  engine::Ref<engine::Text> txt_Name;

  void Setup(const cache::RewardCommon& reward);

  COMPONENT_CLASS(GuildTitleGetOne, Component)
};

// The titles that the guild has won, as rewards.
class GuildNickNameGet : public Page {
 public:
  struct Start {
    std::vector<cache::RewardCommon> titles;
  };

  engine::Ref<DynamicList> lst_Items;
  engine::Ref<GuildTitleGetOne> guildTitleGetOne;
  engine::Ref<Switcher> cmp_ScreenSwitcher; // one, or several

  engine::Task<> OnPretreat(PageEvent& ev) override;

  COMPONENT_CLASS(GuildNickNameGet, Page)
};
