#pragma once

#include <cstdint>

// Who says what, as one number:
//   category   kind (1 digit), group (2), index (4): which recording of the line, 0 where that is left open
//   voice      character, costume (3 digits), variation (2), category (7)
//   directory  character, costume, variation, kind, 0 or 1: the bundle in which the voice lies
struct CharaVoiceIds {
  enum class VoiceCharaSystemID : int32_t { System = 1, Home = 2, Live2D = 3, Battle = 4 };

  struct Category {
    int32_t kind, group, index;
    bool operator==(const Category&) const = default;
  };
  static constexpr Category TieCharaVoiceCategoryID(int32_t voice_category_id) {
    return {voice_category_id % 10'000'000 / 1'000'000, voice_category_id % 1'000'000 / 10'000,
            voice_category_id % 10'000};
  }

  struct Voice {
    int32_t chara, costume, variation, category;
    bool operator==(const Voice&) const = default;
  };
  static constexpr Voice TieCharaVoiceID(int64_t voice_id) {
    return {static_cast<int32_t>(voice_id / 1'000'000'000'000), static_cast<int32_t>(voice_id / 1'000'000'000 % 1000),
            static_cast<int32_t>(voice_id / 10'000'000 % 100), static_cast<int32_t>(voice_id % 10'000'000)};
  }

  // An open index becomes 1.
  static constexpr int64_t GetCharaVoiceID(int32_t chara_id, int32_t costume_id, int32_t variation_id,
                                           int32_t voice_category_id) {
    const bool isOpen = voice_category_id % 10'000 == 0;
    return chara_id * 1'000'000'000'000 + costume_id * 1'000'000'000ll + variation_id * 10'000'000ll +
           voice_category_id + (isOpen ? 1 : 0);
  }
  static constexpr int64_t GetCharaVoiceCommonID(int32_t chara_id, int32_t voice_category_id) {
    return GetCharaVoiceID(chara_id, 0, 0, voice_category_id);
  }
  // Of a card's voice, without costume and variation where the category has none; -1 for a card that no table knows.
  static int64_t GetCharaVoiceIDFromCardID(int32_t card_id, int32_t voice_category_id);
  static int64_t GetCharaVoiceCommonIDFromCardID(int32_t card_id, int32_t voice_category_id);

  static constexpr int64_t GetCharaVoiceDirectoryID(int32_t chara_id, int32_t costume_id, int32_t variation_id,
                                                    int32_t voice_category_id) {
    const Category category = TieCharaVoiceCategoryID(voice_category_id);
    const bool isApart = category.kind == static_cast<int32_t>(VoiceCharaSystemID::Live2D) && category.group < 7;
    return chara_id * 10'000'000ll + costume_id * 10'000ll + variation_id * 100ll + category.kind * 10 +
           (isApart ? 1 : 0);
  }
  static constexpr int64_t GetCharaVoiceDirectoryID(int64_t voice_id) {
    const Voice voice = TieCharaVoiceID(voice_id);
    return GetCharaVoiceDirectoryID(voice.chara, voice.costume, voice.variation, voice.category);
  }
};
