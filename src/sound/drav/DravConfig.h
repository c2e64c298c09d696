#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/describe/Description.h"
#include "sound/drav/DravEffects.h"

// The sound engine's configuration, as the packer writes it in JSON. Buses are counted from 0, the first one is what is
// heard.
struct DravConfig {
  struct Effect {
    std::string kind; // see engine/sound/AudioEffect.h
    std::vector<float> values;

    DESCRIBE(Effect, kind, values)
  };
  struct Bus {
    std::string name;
    int32_t into = 0; // an earlier one
    std::vector<Effect> effects;

    DESCRIBE(Bus, name, into, effects)
  };
  // Sounds name theirs in their file.
  struct Category {
    std::string name;
    int32_t bus = 0;
    float volume = 1;

    DESCRIBE(Category, name, bus, volume)
  };
  struct Setting {
    int32_t bus = 0, effect = 0, parameter = 0;
    float value = 0;

    DESCRIBE(Setting, bus, effect, parameter, value)
  };
  struct Preset {
    std::string name;
    std::vector<Setting> settings; // all others are as the buses have them

    DESCRIBE(Preset, name, settings)
  };

  std::vector<Bus> buses; // may be empty: then there is only the first
  std::vector<Category> categories;
  std::vector<Preset> presets;

  DESCRIBE(DravConfig, buses, categories, presets)
};

// How the mixer's effects are known to tools.
struct DravEffectKind {
  std::string_view name;
  DRAV::DRAV_EFFECT_TYPES type;
  DRAV::DRAV_EFFECT_PARAMETER_TYPES firstParameter; // EFFECT_PARAM_NONE: only presets set them
};
inline constexpr DravEffectKind dravEffectKinds[] = {
    {"filter", DRAV::DRAV_EFFECT_TYPES::EFFECT_FILTER, DRAV::DRAV_EFFECT_PARAMETER_TYPES::FILTER_PARAM_FREQUENCY},
    {"reverb", DRAV::DRAV_EFFECT_TYPES::EFFECT_BUILD_REVERB, DRAV::DRAV_EFFECT_PARAMETER_TYPES::BUILD_REVERB_DEPTH},
    {"delay", DRAV::DRAV_EFFECT_TYPES::EFFECT_DELAY, DRAV::DRAV_EFFECT_PARAMETER_TYPES::EFFECT_PARAM_NONE},
    {"spectrum", DRAV::DRAV_EFFECT_TYPES::EFFECT_FOURIER_ANALYSIS,
     DRAV::DRAV_EFFECT_PARAMETER_TYPES::EFFECT_PARAM_NONE}};
