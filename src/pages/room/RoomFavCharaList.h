#pragma once

#include <vector>

#include "assets/files/AssetPath.h"
#include "game/home/HomeManager.h"
#include "ui/navigation/Page.h"

class CharaIcon;

// Who lives at home: one character for each of its tabs, and up to five pictures. Other pages change the choice, which
// the home manager holds meanwhile; the server hears of it here, once the player agrees.
class RoomFavCharaList : public Page {
 public:
  enum class Tab : int32_t { Select3D, Select2D, Sizeof };

  engine::Ref<Switcher> swt_Screen;
  engine::Ref<SwitcherGroup> swt_Tab;
  // One for each tab of home, in the order of homeTabSort.
  std::vector<engine::Ref<CharaIcon>> charaIcons;
  std::vector<int32_t> homeTabSort; // the tabs, from 1
  std::vector<engine::Ref<ButtonEx>> tabCharaSelect;
  std::vector<engine::Ref<ButtonEx>> tabCharaCostumeSelect;
  std::vector<engine::Ref<ImageEx>> select3DCharaImages;
  std::vector<engine::Ref<engine::Text>> select3DCharaCpLabels;
  // One for each picture.
  std::vector<engine::Ref<ImageEx>> select2DCharaImages;
  std::vector<engine::Ref<engine::SceneObject>> emptySelect2DCharaLabel;

  engine::Task<> OnPretreat(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(RoomFavCharaList, Page)

 private:
  static HomeManager& Home() { return *HomeManager::instance(); }

  bool SelectTab(PageEvent& ev);
  void Send();

  void Setup();
  void ShowStanding(size_t position);
  void ShowFrame(size_t slot);
};
