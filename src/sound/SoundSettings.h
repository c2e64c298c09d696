/*
 * Holds the game's choice of sounds as plain data with built-in initial values, so that code asks
 * for a purpose and not for a number. Effects are named by strings, while music and voices go by
 * integers. The nested groups are members of one component, reached through its singleton, and the
 * macros list their fields by name. The voice code in SoundManagerEx reads the default speaker of
 * a profile from here.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/objects/ComponentSingleton.h"

// Which sounds the game plays where: names of effects, numbers of music, categories of voices. Start-up makes it from a
// template.
class SoundSettings : public ComponentSingleton<SoundSettings> {
 public:
  // Names may repeat: slider and buttonMenu both start as se_60100005. They are separate fields,
  // so changing one leaves the other as it is.
  struct SEList {
    std::string buttonTap = "se_60100001";
    std::string buttonImportant = "se_60100002";
    std::string buttonCancel = "se_60100003";
    std::string buttonMenu = "se_60100005";
    std::string buttonPage = "se_60100007";
    std::string openWindow = "se_60200003";
    std::string buttonSelect = "se_60100006";
    std::string buttonRune = "se_60400006";
    std::string ingameStampNotice = "se_60400014";
    std::string slider = "se_60100005";
    std::string title = "se_60100009";
    std::string getReward = "se_60400011";
    std::string counter_count = "se_9900100000140";
    std::string gachaFes = "se_30020302";
    // An integer among strings, because it is looked up as music and not as an effect.
    int32_t quest_start = 20050001; // music, played once

    // A field added to the struct has to be added to this list too, since the macro knows just the
    // names it is given.
    DESCRIBE(SEList, buttonTap, buttonImportant, buttonCancel, buttonMenu, buttonPage, openWindow, buttonSelect,
             buttonRune, ingameStampNotice, slider, title, getReward, counter_count, gachaFes, quest_start)
  };

  // Numbers of seven digits. When one ends in four zeros, SoundManagerEx::PlayVoiceChara takes it
  // for a whole line and adds the number of a recording: 1060000 with three recordings becomes
  // 1060001, 1060002 or 1060003. Any other ending, as in 1010001, names one recording and is
  // played as it stands.
  struct CharaVoiceID {
    // The line with which a gift is received.
    struct SystemPresentItemID {
      // An entry without values pairs item 0 with index 1, which differs from the 3 that
      // systemPresentDefaultVoiceIndex starts with.
      int32_t itemID = 0;
      int32_t voiceIndex = 1;

      DESCRIBE(SystemPresentItemID, itemID, voiceIndex)
    };

    int32_t systemTitleCall = 1010001;
    int32_t systemQuestStart = 1060000;
    int32_t systemQuestResult = 1040000;
    int32_t systemPresent = 3080000;
    // Starts empty, so no item has an entry of its own until the data brings some.
    std::vector<SystemPresentItemID> systemPresentItemIDs;
    int32_t systemPresentDefaultVoiceIndex = 3;
    // The same line as systemPresent and systemSendPresent. Three fields hold it, so a new number
    // for one purpose does not reach the others.
    int32_t systemCpGet = 3080000;
    int32_t systemADV = 3030000;
    int32_t systemADVUnique = 3060000;
    int32_t systemSendPresent = 3080000;
    int32_t systemPresentLevelUp = 1070000;
    int32_t systemDispatch = 3070000;
    int32_t systemProfile = 3100000;
    int32_t systemRankUp = 1080000;
    int32_t systemGradeUp = 1090000;
    int32_t systemLimitBreak = 1100000;
    int32_t systemGacha = 1050000;
    int32_t systemLoginBonus = 1040001;
    int32_t systemNextLoginBonus = 1030001;
    int32_t systemSecreat = 3090000;
    int32_t systemCpUp = 1100000;
    int32_t ingameEntry = 4010000;
    int32_t ingameNextWave = 4190000;
    int32_t ingameAttackSmall = 4160000;
    int32_t ingameAttackMiddle = 4170000;
    int32_t ingameAttackLarge = 4180000;
    int32_t ingameDamageSmall = 4090000;
    int32_t ingameDamageMiddle = 4110000;
    int32_t ingameDamageLarge = 4100000;
    int32_t ingameDamageDown = 4020000;
    int32_t ingameDamageDownLose = 4030000;
    int32_t ingameAssistSkill1 = 4080000;
    int32_t ingameAssistSkill2 = 4060000;
    int32_t ingameSpecialSkill1 = 4230000;
    int32_t ingameSpecialSkill2 = 4240000;
    int32_t ingameTriggerOn = 4050000;
    int32_t ingameCEO1 = 4290000;
    int32_t ingameCEO2 = 4300000;
    int32_t ingameCEO3 = 4310000;
    int32_t ingameOrderComplete1 = 4320000;
    int32_t ingameOrderComplete2 = 4330000;
    int32_t ingameWin = 4210000;
    int32_t ingameLose = 4220000;
    int32_t ingameTurn = 4040000;
    int32_t ingameDebuffInfluence = 4200000;

    DESCRIBE(CharaVoiceID, systemTitleCall, systemQuestStart, systemQuestResult, systemPresent, systemPresentItemIDs,
             systemPresentDefaultVoiceIndex, systemCpGet, systemADV, systemADVUnique, systemSendPresent,
             systemPresentLevelUp, systemDispatch, systemProfile, systemRankUp, systemGradeUp, systemLimitBreak,
             systemGacha, systemLoginBonus, systemNextLoginBonus, systemSecreat, systemCpUp, ingameEntry,
             ingameNextWave, ingameAttackSmall, ingameAttackMiddle, ingameAttackLarge, ingameDamageSmall,
             ingameDamageMiddle, ingameDamageLarge, ingameDamageDown, ingameDamageDownLose, ingameAssistSkill1,
             ingameAssistSkill2, ingameSpecialSkill1, ingameSpecialSkill2, ingameTriggerOn, ingameCEO1, ingameCEO2,
             ingameCEO3, ingameOrderComplete1, ingameOrderComplete2, ingameWin, ingameLose, ingameTurn,
             ingameDebuffInfluence)
  };

  // Several purposes share a piece: a draw starts with the music of a defeat, 20040003, and five
  // kinds of quest start with 10090001. To give one of them its own music, change its field alone.
  struct BGMList {
    int32_t title = 10010001;
    int32_t ingameDefault = 20010001;
    int32_t ingameWin = 20040002;
    int32_t ingameLose = 20040003;
    int32_t ingameDraw = 20040003;
    int32_t ingameResult = 20040001;
    int32_t recaptureBattle = 10070001;
    int32_t limitedPvp = 10070001;
    int32_t mainQuest = 10090001;
    int32_t growQuest = 10090001;
    int32_t coopQuest = 10090001;
    int32_t auctionQuest = 10090001;
    int32_t arenaQuest = 10090001;
    int32_t eventScenario = 10070001;
    int32_t towerQuest = 10070001;

    DESCRIBE(BGMList, title, ingameDefault, ingameWin, ingameLose, ingameDraw, ingameResult, recaptureBattle,
             limitedPvp, mainQuest, growQuest, coopQuest, auctionQuest, arenaQuest, eventScenario, towerQuest)
  };

  SEList SE;
  // PlayVoiceCharaProfile also falls back to this when the card is not in the tables or its row
  // yields character 0.
  int32_t defaultProfileVoiceCharaID = 2;  // who speaks for a profile without a card
  float ingameCharaVoiceInterval = 0.5f;   // seconds for which another voice of the same character waits in a battle
  bool charaVoiceMissingVariation = false; // the voices of a card's variation may not have been recorded
  CharaVoiceID charaVoiceId;
  BGMList BGM;

  // The nested groups appear here as single members; their own fields are listed in the DESCRIBE
  // of each group.
  COMPONENT(SoundSettings, Component, SE, defaultProfileVoiceCharaID, ingameCharaVoiceInterval,
            charaVoiceMissingVariation, charaVoiceId, BGM)
};
