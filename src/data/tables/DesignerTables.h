#pragma once

#include <cstdint>
#include <string>

#include "data/tables/ColumnTables.h"
#include "records/enums/GachaAds.h"

// What designers set for each character model, each card that a gacha promotes, and the background of limited PvP.

// Sex x 10000 + height in centimetres.
enum class ModelPhysique : int32_t {
  Unknown = 0,
  m17 = 10170,
  m18 = 10180,
  m19 = 10190,
  f14 = 20140,
  f15 = 20150,
  f16 = 20160,
  f17 = 20170,
  f18 = 20180,
};
ENUM_NAMES(ModelPhysique, Unknown, m17, m18, m19, f14, f15, f16, f17, f18)

struct ModelSettingsRow {
  int32_t key = 0; // the model
  ModelPhysique physique{};
  float advOffsetY = 0; // on the stage of stories
  float advOffsetZ = 0;

  DESCRIBE(ModelSettingsRow, key, physique, advOffsetY, advOffsetZ)
};
struct ModelSettingsAccess : ColumnAccess {
  NUMBER_COLUMN(0, ModelPhysique, physique)
  NUMBER_COLUMN(1, float, advOffsetY)
  NUMBER_COLUMN(2, float, advOffsetZ)
};
using ModelSettings = ColumnTable<ModelSettingsRow, ModelSettingsAccess>;

// One card of a promotion. A group is a promotion; its rows are shown in their order.
struct GachaAdsMovieSettingRow {
  int32_t key = 0;
  std::string openingMovie;
  int32_t bgmID = 0;
  std::string gachaImage;
  std::string lastImage;
  int32_t cardID = 0;
  GachaAdsOnOff serif{};
  GachaAdsOnOff sp{};
  GachaAdsOnOff data{};
  GachaAdsOnOff cv{};
  GachaAdsLabelType label{};
  GachaAdsLabelType2 label2{};
  std::string opt;

  DESCRIBE(GachaAdsMovieSettingRow, key, openingMovie, bgmID, gachaImage, lastImage, cardID, serif, sp, data, cv, label,
           label2, opt)
};
struct GachaAdsMovieSettingAccess : ColumnAccess {
  TEXT_COLUMN(0, openingMovie)
  NUMBER_COLUMN(1, int32_t, bgmID)
  TEXT_COLUMN(2, gachaImage)
  TEXT_COLUMN(3, lastImage)
  NUMBER_COLUMN(4, int32_t, cardID)
  NUMBER_COLUMN(5, GachaAdsOnOff, serif)
  NUMBER_COLUMN(6, GachaAdsOnOff, sp)
  NUMBER_COLUMN(7, GachaAdsOnOff, data)
  NUMBER_COLUMN(8, GachaAdsOnOff, cv)
  NUMBER_COLUMN(9, GachaAdsLabelType, label)
  NUMBER_COLUMN(10, GachaAdsLabelType2, label2)
  TEXT_COLUMN(11, opt)
};
using GachaAdsMovieSetting = GroupedColumnTable<GachaAdsMovieSettingRow, GachaAdsMovieSettingAccess>;

// The names of the voices that a character speaks with; row 0 is that of all others.
struct LimitedPvpCharaSettingsRow {
  int32_t key = 0; // the character, or its model
  std::string voice01;
  std::string voice02;
  std::string voice03;
  std::string voice04;

  DESCRIBE(LimitedPvpCharaSettingsRow, key, voice01, voice02, voice03, voice04)
};
struct LimitedPvpCharaSettingsAccess : ColumnAccess {
  ASCII_COLUMN(0, voice01)
  ASCII_COLUMN(1, voice02)
  ASCII_COLUMN(2, voice03)
  ASCII_COLUMN(3, voice04)
};
using LimitedPvpCharaSettings = ColumnTable<LimitedPvpCharaSettingsRow, LimitedPvpCharaSettingsAccess>;
