#pragma once

#include <string>

#include "engine/describe/Description.h"

// The help page of each screen, by its name.
struct HelpShortCut {
  std::string Home, MyChara, Character, Character_DeckBuild, Character_CharacterList, CharacterGrowUp,
      CharacterGrowUp_StatusUp, CharacterGrowUp_RankUp, CharacterGrowUp_SkillUp, CharacterGrowUp_LimitBreak,
      CharacterGrowUp_AbilityUp, Gacha, Shop_NormalShop, Shop_DungeonShop, Shop_ArenaShop, Shop_ArenaTrinityShop,
      Shop_FreeQuestShop, Shop_GuildShop, Shop_CharacterShop, Shop_LimitedShop, Shop_GuildBattleShop, Shop_Coop,
      Shop_Competition, Shop_EventPoint, Shop_Recapture, Shop_EventCarnival, Spot, EventRaid, EventRaid_Rescue,
      EventScenario, EventQuest, Guild, Memories, GuildBattle, ZentorGacha, GuildLeagueBattle, WorldStepupCount, Rune,
      Exercise, Room, RoomGift, RoomDispatch, RoomArchive, RecaptureBattle, MainQuest, Grow, Coop, Auction, Arena,
      ArenaPrizeMeter, Tower, LimitedPvp, RuneDeckEquip, RunePresetEquip, Story, EventFloodCoop,
      CharacterOpenRuneSlotList, EventPointGacha;

  DESCRIBE(HelpShortCut, Home, MyChara, Character, Character_DeckBuild, Character_CharacterList, CharacterGrowUp,
           CharacterGrowUp_StatusUp, CharacterGrowUp_RankUp, CharacterGrowUp_SkillUp, CharacterGrowUp_LimitBreak,
           CharacterGrowUp_AbilityUp, Gacha, Shop_NormalShop, Shop_DungeonShop, Shop_ArenaShop, Shop_ArenaTrinityShop,
           Shop_FreeQuestShop, Shop_GuildShop, Shop_CharacterShop, Shop_LimitedShop, Shop_GuildBattleShop, Shop_Coop,
           Shop_Competition, Shop_EventPoint, Shop_Recapture, Shop_EventCarnival, Spot, EventRaid, EventRaid_Rescue,
           EventScenario, EventQuest, Guild, Memories, GuildBattle, ZentorGacha, GuildLeagueBattle, WorldStepupCount,
           Rune, Exercise, Room, RoomGift, RoomDispatch, RoomArchive, RecaptureBattle, MainQuest, Grow, Coop, Auction,
           Arena, ArenaPrizeMeter, Tower, LimitedPvp, RuneDeckEquip, RunePresetEquip, Story, EventFloodCoop,
           CharacterOpenRuneSlotList, EventPointGacha)
};
