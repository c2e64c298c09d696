/*
 * Declares the page that sets the best users of an arena beside the player's own standing. Rank,
 * name, level and list have two sets of widgets, and the arena mode decides which set is filled;
 * the badge and the mark for an empty rank exist once.
 */
#pragma once

#include <vector>

#include "ui/navigation/Page.h"

class Drumroll;

// The best of an arena, beside the player's own place.
class ArenaRanking : public Page {
 public:
  engine::Ref<engine::Text> txt_GroupID;
  std::vector<engine::Ref<engine::SceneObject>> go_Details; // of one team, of three
  engine::Ref<Drumroll> drm_CurrentRank;
  engine::Ref<engine::SceneObject> go_EmptyRank;
  engine::Ref<engine::Text> txt_BestRank;
  engine::Ref<engine::Text> txt_PlayerNameText;
  engine::Ref<engine::Text> txt_PlayerLvNum;
  engine::Ref<engine::Text> txt_PlayerTotalPowerNum;
  engine::Ref<Drumroll> drm_TrinityCurrentRank;
  engine::Ref<engine::Text> txt_TrinityBestRank;
  engine::Ref<engine::Text> txt_TrinityPlayerNameText;
  engine::Ref<engine::Text> txt_TrinityPlayerLvNum;
  // The index is the team number, from 0, that is asked of the deck.
  std::vector<engine::Ref<engine::Text>> txt_TrinityPlayerTotalPowerNums;
  engine::Ref<DynamicList> lst_PlayerList;
  engine::Ref<DynamicList> lst_TrinityPlayerList;
  engine::Ref<engine::SceneObject> go_NewRecord;
  engine::Ref<engine::Image> img_NewRecord;
  std::vector<engine::Ref<engine::Sprite>> newRecordSprite; // the best of the season, the best ever

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(ArenaRanking, Page)

 private:
  // Both are called from OnInitialize with the same flag.
  void ShowPlayer(bool isTrinity);
  void ShowPowers(bool isTrinity);
};
