#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "pages/guild/GuildStarts.h"
#include "records/enums/Rewards.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/Page.h"

class GuildTitleIcon;

enum class GuildTitleSortType : int32_t { Rarity, Name, Time };

// All titles of the player's guild, and the one that it shows. Who leads can choose another one.
class GuildNickNameList : public Page {
 public:
  struct GuildTitleData {
    int32_t guild_titleid = 0;
    int32_t guild_title_param = 0;
    int32_t received_index = 0; // the later the higher
    bool isNew = false;
    std::string name;
    Rarity rarity{};
  };

  engine::Ref<engine::Text> txt_SortOrder;
  engine::Ref<Switcher> cmp_SortSwitcher; // by direction
  engine::Ref<GuildTitleIcon> lnk_NowGuildTitle;
  engine::Ref<DynamicList> lst_GuildTitle;

  const std::vector<GuildTitleData>& guildTitles() const { return guildTitles_; }

  engine::Task<> OnPretreat(PageEvent& ev) override;
  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  // What differs first decides; titles that are alike in that stand by their ids.
  static bool ComesBefore(GuildTitleSortType type, const GuildTitleData& a, const GuildTitleData& b);

  COMPONENT_CLASS(GuildNickNameList, Page)

 private:
  bool ToDetail(PageEvent& ev);
  bool Choose(PageEvent& ev);
  bool ToSort(PageEvent& ev);
  void Reverse();
  bool Leave(PageEvent& ev);

  GuildTitleChoice Now() const;
  GuildTitleChoice Owned(int32_t titleId) const;
  void ShowSorted(GuildTitleSortType type, bool isAscending);

  std::vector<GuildTitleData> guildTitles_;
  GuildTitleSortType sortType_{};
  bool isAscending_ = false;
};

class GuildTitleListItem : public FilledListItem {
 public:
  engine::Ref<LongDownableButton> btn_Button;
  engine::Ref<GuildTitleIcon> lnk_Icon;

  void Show(const GuildNickNameList::GuildTitleData& title);

  COMPONENT_CLASS(GuildTitleListItem, FilledListItem)
};

// By what they are sorted. It is opened with a GuildTitleSortType, and answers one.
class GuildTitleSortPop : public Page {
 public:
  engine::Ref<SwitcherGroup> tgl_Toggles;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(GuildTitleSortPop, Page)
};
