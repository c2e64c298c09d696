/*
 * Defines the kinds of effects, the numbers of their parameters and the layout of their values in
 * memory. An Effects holds a type and raw bytes; the type tells which record the bytes stand for,
 * and the record's description gives a label for each float. Three things therefore have to agree:
 * the order of the types, the table of records in DravEffects.cpp, and the order of the members in
 * each record. Moving a member changes which bytes are shown under its label.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/describe/Description.h"

// The effects of buses as tools see them. Each kind has a record of its parameters: floats, with what stands before
// each in a list of them.
namespace DRAV {

// Counts from 0 without gaps, as Effects::ToStringArray() uses the value as an index into its
// table of records. A new kind goes before NUM_EFFECTS and needs its record at the same place in
// that table: EFFECT_FILTER is 3, and so Filter is entry 3 there.
enum class DRAV_EFFECT_TYPES : int32_t {
  EFFECT_NONE,
  EFFECT_REVERB,
  EFFECT_COMPRESSOR,
  EFFECT_FILTER,
  EFFECT_SIDECHAIN_INPUT,
  EFFECT_SIMPLE_FILTER,
  EFFECT_FLANGER,
  EFFECT_GRANULAR_PITCHSHIFT,
  EFFECT_HILBERT_FILTER,
  EFFECT_FOURIER_ANALYSIS,
  EFFECT_BUILD_REVERB,
  EFFECT_FAITH_REVERB,
  EFFECT_SURROUND_EARLY_REFLECTION,
  EFFECT_DIFFUSION,
  EFFECT_VELVET_NOISE_REVERB,
  EFFECT_MULTICHANNEL_FADER,
  EFFECT_HELIUMVOICECHANGER,
  EFFECT_WAHWAH,
  EFFECT_GRANULAR_TIMESTRETCH,
  EFFECT_EQ_4BAND,
  EFFECT_DELAY,
  EFFECT_PS5HAPTICSEMULATOR,
  NUM_EFFECTS
};
// Repeats the enum by hand, so a new type has to be added here as well. Where EnumName() finds no
// name, tools are shown the bare number.
ENUM_NAMES(DRAV_EFFECT_TYPES, EFFECT_NONE, EFFECT_REVERB, EFFECT_COMPRESSOR, EFFECT_FILTER, EFFECT_SIDECHAIN_INPUT,
           EFFECT_SIMPLE_FILTER, EFFECT_FLANGER, EFFECT_GRANULAR_PITCHSHIFT, EFFECT_HILBERT_FILTER,
           EFFECT_FOURIER_ANALYSIS, EFFECT_BUILD_REVERB, EFFECT_FAITH_REVERB, EFFECT_SURROUND_EARLY_REFLECTION,
           EFFECT_DIFFUSION, EFFECT_VELVET_NOISE_REVERB, EFFECT_MULTICHANNEL_FADER, EFFECT_HELIUMVOICECHANGER,
           EFFECT_WAHWAH, EFFECT_GRANULAR_TIMESTRETCH, EFFECT_EQ_4BAND, EFFECT_DELAY, EFFECT_PS5HAPTICSEMULATOR,
           NUM_EFFECTS)

// Five bands of an equaliser, with four values each.
#define DRAV_BAND_PARAMETERS(band) band##_TYPE, band##_FREQ, band##_INVQ, band##_GAIN
#define DRAV_EQ_PARAMETERS(eq)                                                             \
  DRAV_BAND_PARAMETERS(eq##_LOW_FILTER), DRAV_BAND_PARAMETERS(eq##_MIDLOW_FILTER),         \
      DRAV_BAND_PARAMETERS(eq##_MIDDLE_FILTER), DRAV_BAND_PARAMETERS(eq##_MIDHIGH_FILTER), \
      DRAV_BAND_PARAMETERS(eq##_HIGH_FILTER)
#define DRAV_BAND_FIELDS(band) band##_type = 0, band##_freq = 0, band##_invq = 0, band##_gain = 0
#define DRAV_EQ_FIELDS(eq)                                                                                       \
  DRAV_BAND_FIELDS(eq##_low_filter), DRAV_BAND_FIELDS(eq##_midlow_filter), DRAV_BAND_FIELDS(eq##_middle_filter), \
      DRAV_BAND_FIELDS(eq##_midhigh_filter), DRAV_BAND_FIELDS(eq##_high_filter)
#define DRAV_BAND_LABELS(band, label)                                                           \
  (band##_type, label "Type: "), (band##_freq, label "Freq: "), (band##_invq, label "Inv Q: "), \
      (band##_gain, label "Gain: ")
#define DRAV_EQ_LABELS(eq, label)                                     \
  DRAV_BAND_LABELS(eq##_low_filter, label "Low Filter "),             \
      DRAV_BAND_LABELS(eq##_midlow_filter, label "MidLow Filter "),   \
      DRAV_BAND_LABELS(eq##_middle_filter, label "Middle Filter "),   \
      DRAV_BAND_LABELS(eq##_midhigh_filter, label "MidHigh Filter "), \
      DRAV_BAND_LABELS(eq##_high_filter, label "High Filter ")

// A parameter of an effect: a kind has a block of them.
enum class DRAV_EFFECT_PARAMETER_TYPES : int32_t {
  // Lies outside every block, since 0 is already a real parameter, REVERB_PARAM_DEPTH. The table
  // dravEffectKinds uses it for kinds whose values can't be reached through a parameter number.
  EFFECT_PARAM_NONE = -1,
  // From here the numbers run on to 52: 0 to 11 are the plain values, 12 to 31 the first
  // equaliser, 32 the material type and 33 to 52 the second equaliser.
  // REVERB_PARAM_REVERB_EQ_MIDLOW_FILTER_GAIN, for instance, is 12 + 4 + 3 = 19: one whole band is
  // skipped, and the gain is the fourth value of the next.
  REVERB_PARAM_DEPTH = 0,
  REVERB_PARAM_WET_VOLUME,
  REVERB_PARAM_DRY_VOLUME,
  REVERB_PARAM_REFLECTION_ROOM_TYPE,
  REVERB_PARAM_REFLECTION_VOLUME,
  REVERB_PARAM_REVERB_ROOM_SIZE,
  REVERB_PARAM_REVERB_PREDELAY,
  REVERB_PARAM_REVERB_VOLUME,
  REVERB_PARAM_REVERB_TIME,
  REVERB_PARAM_DAMPING,
  REVERB_PARAM_DIFFUSION,
  REVERB_PARAM_SCATTER_GAIN,
  DRAV_EQ_PARAMETERS(REVERB_PARAM_REVERB_EQ),
  REVERB_PARAM_MATERIAL_TYPE,
  DRAV_EQ_PARAMETERS(REVERB_PARAM_MATERIAL_EQ),
  // The first number of a block is written out, as the enum would otherwise count on from the
  // block before. Up to EFFECT_FOURIER_ANALYSIS it is (type - 1) * 256: the compressor is type 2
  // and begins at 256, the Fourier analysis is type 9 and begins at 2048.
  COMPRESSOR_PARAM_THRESHOLD = 256,
  COMPRESSOR_PARAM_RATIO,
  COMPRESSOR_PARAM_INPUTGAIN,
  COMPRESSOR_PARAM_POSTGAIN,
  COMPRESSOR_PARAM_ATTACK,
  COMPRESSOR_PARAM_RELEASE,
  COMPRESSOR_PARAM_SIDECHAIN_INPUT_BUS,
  COMPRESSOR_PARAM_SIDECHAIN_INPUT_SLOT,
  // Inside a block the numbers follow the members of the record. FILTER_PARAM_TYPE is 515, and 515
  // - 512 = 3 is the place of `type` in Filter, counted from 0. Reordering only one of the two
  // breaks this match.
  FILTER_PARAM_FREQUENCY = 512,
  FILTER_PARAM_Q,
  FILTER_PARAM_GAIN,
  FILTER_PARAM_TYPE,
  SIDECHAIN_INPUT_PARAM_SEND_LEVEL = 768,
  SIDECHAIN_INPUT_PARAM_TEST_TONE_LEVEL,
  SIMPLE_FILTER_PARAM_FREQUENCY = 1024,
  SIMPLE_FILTER_PARAM_TYPE,
  FLANGER_PARAM_DELAY = 1280,
  FLANGER_PARAM_LFO_DEPTH,
  FLANGER_PARAM_LFO_FREQUENCY,
  FLANGER_PARAM_DRY_VOLUME,
  FLANGER_PARAM_WET_VOLUME,
  GRANULAR_PITCHSHIFT_PARAM_PITCH = 1536,
  GRANULAR_PITCHSHIFT_PARAM_GRAIN_FREQUENCY,
  HILBERT_FILTER_PARAM_SHIFT = 1792,
  FOURIER_ANALYSIS_BLOCK_SIZE = 2048,
  FOURIER_ANALYSIS_UPDATE_RATE,
  // This block doesn't follow the rule of the others: type 10 would begin at 9 * 256 = 2304. The
  // start can't be worked out from the type here, which is why dravEffectKinds names the first
  // parameter of each kind. Types after this one have no block at all.
  BUILD_REVERB_DEPTH = 4096,
  BUILD_REVERB_DRY,
  BUILD_REVERB_WET,
  BUILD_REVERB_EARLY,
  BUILD_REVERB_REVERB,
  BUILD_REVERB_REVERB_DELAY,
  BUILD_REVERB_REVERB_TIME,
  BUILD_REVERB_REVERB_LPF
};
// The equaliser macros expand to the same names as in the enum, so these two lists can't drift
// apart there; the other names are repeated by hand.
ENUM_NAMES(DRAV_EFFECT_PARAMETER_TYPES, EFFECT_PARAM_NONE, REVERB_PARAM_DEPTH, REVERB_PARAM_WET_VOLUME,
           REVERB_PARAM_DRY_VOLUME, REVERB_PARAM_REFLECTION_ROOM_TYPE, REVERB_PARAM_REFLECTION_VOLUME,
           REVERB_PARAM_REVERB_ROOM_SIZE, REVERB_PARAM_REVERB_PREDELAY, REVERB_PARAM_REVERB_VOLUME,
           REVERB_PARAM_REVERB_TIME, REVERB_PARAM_DAMPING, REVERB_PARAM_DIFFUSION, REVERB_PARAM_SCATTER_GAIN,
           DRAV_EQ_PARAMETERS(REVERB_PARAM_REVERB_EQ), REVERB_PARAM_MATERIAL_TYPE,
           DRAV_EQ_PARAMETERS(REVERB_PARAM_MATERIAL_EQ), COMPRESSOR_PARAM_THRESHOLD, COMPRESSOR_PARAM_RATIO,
           COMPRESSOR_PARAM_INPUTGAIN, COMPRESSOR_PARAM_POSTGAIN, COMPRESSOR_PARAM_ATTACK, COMPRESSOR_PARAM_RELEASE,
           COMPRESSOR_PARAM_SIDECHAIN_INPUT_BUS, COMPRESSOR_PARAM_SIDECHAIN_INPUT_SLOT, FILTER_PARAM_FREQUENCY,
           FILTER_PARAM_Q, FILTER_PARAM_GAIN, FILTER_PARAM_TYPE, SIDECHAIN_INPUT_PARAM_SEND_LEVEL,
           SIDECHAIN_INPUT_PARAM_TEST_TONE_LEVEL, SIMPLE_FILTER_PARAM_FREQUENCY, SIMPLE_FILTER_PARAM_TYPE,
           FLANGER_PARAM_DELAY, FLANGER_PARAM_LFO_DEPTH, FLANGER_PARAM_LFO_FREQUENCY, FLANGER_PARAM_DRY_VOLUME,
           FLANGER_PARAM_WET_VOLUME, GRANULAR_PITCHSHIFT_PARAM_PITCH, GRANULAR_PITCHSHIFT_PARAM_GRAIN_FREQUENCY,
           HILBERT_FILTER_PARAM_SHIFT, FOURIER_ANALYSIS_BLOCK_SIZE, FOURIER_ANALYSIS_UPDATE_RATE, BUILD_REVERB_DEPTH,
           BUILD_REVERB_DRY, BUILD_REVERB_WET, BUILD_REVERB_EARLY, BUILD_REVERB_REVERB, BUILD_REVERB_REVERB_DELAY,
           BUILD_REVERB_REVERB_TIME, BUILD_REVERB_REVERB_LPF)

struct Reverb {
  // The macros expand to further members of this one declaration, so they are floats too. With 12
  // + 20 + 1 + 20 = 53 floats, or 212 bytes, this is the largest record and just fits the whole
  // floats that Effects can hold. One more member would be read from beyond the copied values.
  float depth = 0, wet_volume = 0, dry_volume = 0, reflection_room_type = 0, reflection_volume = 0,
        reverb_room_size = 0, reverb_predelay = 0, reverb_volume = 0, reverb_time = 0, damping = 0, diffusion = 0,
        scatter_gain = 0, DRAV_EQ_FIELDS(reverb_eq), material_type = 0, DRAV_EQ_FIELDS(material_eq);
  // Labels of the equalisers are joined from three pieces: "Reverb EQ ", "Low Filter " and "Type:
  // " become "Reverb EQ Low Filter Type: ". The spaces at the ends are needed, as the value is put
  // straight behind the label.
  DESCRIBE(Reverb, (depth, "Depth: "), (wet_volume, "Wet: "), (dry_volume, "Dry: "),
           (reflection_room_type, "Reflection Room Type: "), (reflection_volume, "Reflection Volume: "),
           (reverb_room_size, "Reverb Room Size: "), (reverb_predelay, "Reverb PreDelay: "),
           (reverb_volume, "Reverb Volume: "), (reverb_time, "Reverb Time: "), (damping, "Damping: "),
           (diffusion, "Diffusion: "), (scatter_gain, "Scatter Gain: "), DRAV_EQ_LABELS(reverb_eq, "Reverb EQ "),
           (material_type, "Material Type: "), DRAV_EQ_LABELS(material_eq, "Material EQ "))
};

struct Compressor {
  // The bus and the slot are floats as well, though they are numbers of things, because every
  // field of a record is read as a float.
  float threshold = 0, ratio = 0, inputGain = 0, postGain = 0, attack = 0, release = 0, sidechain_input_bus = 0,
        sidechain_input_slot = 0;
  DESCRIBE(Compressor, (threshold, "Threshold: "), (ratio, "Ratio: "), (inputGain, "Input Gain: "),
           (postGain, "Post Gain: "), (attack, "Attack: "), (release, "Release: "),
           (sidechain_input_bus, "Sidechain Input Bus: "), (sidechain_input_slot, "Sidechain Input Slot: "))
};

struct Filter {
  // The type comes last here, while in the bands of the equalisers it comes first.
  float frequency = 0, q = 0, gain = 0, type = 0;
  DESCRIBE(Filter, (frequency, "Freq: "), (q, "Q: "), (gain, "Gain: "), (type, "Type: "))
};

struct SideChain_Input {
  float send_level = 0, test_tone_level = 0;
  DESCRIBE(SideChain_Input, (send_level, "Send Level: "), (test_tone_level, "Test Tone Level: "))
};

struct Simple_Filter {
  // Not a shortened Filter: `type` is the second float here and the fourth there, so the bytes of
  // one can't be read as the other.
  float frequency = 0, type = 0;
  DESCRIBE(Simple_Filter, (frequency, "Freq: "), (type, "Type: "))
};

struct Flanger {
  // Dry stands before wet, as in Build_Reverb; Reverb, Diffusion and some others have wet first.
  float delay = 0, lfo_depth = 0, lfo_frequency = 0, dry_volume = 0, wet_volume = 0;
  DESCRIBE(Flanger, (delay, "Delay: "), (lfo_depth, "LFO Depth: "), (lfo_frequency, "LFO Freq: "),
           (dry_volume, "Dry Volume: "), (wet_volume, "Wet Volume: "))
};

struct Granular_PitchShift {
  float pitch = 0, grain_frequency = 0;
  DESCRIBE(Granular_PitchShift, (pitch, "Pitch: "), (grain_frequency, "Grain Freq: "))
};

struct Hilbert_Filter {
  float shift = 0;
  DESCRIBE(Hilbert_Filter, (shift, "Shift: "))
};

struct Fourier_Analysis {
  // Both have numbers in the enum, 2048 and 2049, yet dravEffectKinds gives the spectrum effect
  // EFFECT_PARAM_NONE.
  float block_size = 0, update_rate = 0;
  DESCRIBE(Fourier_Analysis, (block_size, "Block Size: "), (update_rate, "Update Rate: "))
};

struct Build_Reverb {
  // Eight floats in the order of the parameters from BUILD_REVERB_DEPTH on: `reverb_time` is at
  // place 6, and BUILD_REVERB_REVERB_TIME is 4096 + 6 = 4102.
  float depth = 0, dry = 0, wet = 0, early = 0, reverb = 0, reverb_delay = 0, reverb_time = 0, reverb_lpf = 0;
  DESCRIBE(Build_Reverb, (depth, "Depth: "), (dry, "Dry: "), (wet, "Wet: "), (early, "Early: "), (reverb, "Reverb: "),
           (reverb_delay, "Reverb Delay: "), (reverb_time, "Reverb Time: "), (reverb_lpf, "Reverb LPF: "))
};

struct Faith_Reverb {
  // The members aren't grouped by meaning: the high equaliser's frequency and gain are at places 3
  // and 4, but its Q is at 17, the very end. Sorting them would show values under wrong labels.
  float drywet = 0, early_gain = 0, late_gain = 0, eq_high_freq = 0, eq_high_gain = 0, early_size = 0, diffusion = 0,
        late_predelay = 0, late_time = 0, late_decay = 0, density = 0, early_predelay = 0, dry = 0, wet = 0,
        eq_low_freq = 0, eq_low_gain = 0, eq_low_q = 0, eq_high_q = 0;
  DESCRIBE(Faith_Reverb, (drywet, "DryWet: "), (early_gain, "Early Gain: "), (late_gain, "Late Gain: "),
           (eq_high_freq, "EQ High Freq: "), (eq_high_gain, "EQ High Gain: "), (early_size, "Early Size: "),
           (diffusion, "Diffusion: "), (late_predelay, "Late Pre Delay: "), (late_time, "Late Time: "),
           (late_decay, "Late Decay: "), (density, "Density: "), (early_predelay, "Early PreDelay: "), (dry, "Dry: "),
           (wet, "Wet: "), (eq_low_freq, "EQ Low Freq: "), (eq_low_gain, "EQ Low Gain: "), (eq_low_q, "EQ Low Q: "),
           (eq_high_q, "EQ High Q: "))
};

struct Surround_Early_Reflection {
  // 5 plain values and 20 of the equaliser make 25 floats, so `material_eq` begins at byte 20 of
  // the parameters.
  float room_type = 0, wet_volume = 0, dry_volume = 0, predelay = 0, material_type = 0, DRAV_EQ_FIELDS(material_eq);
  DESCRIBE(Surround_Early_Reflection, (room_type, "Room Type: "), (wet_volume, "Wet: "), (dry_volume, "Dry: "),
           (predelay, "Pre Delay: "), (material_type, "Material Type: "), DRAV_EQ_LABELS(material_eq, "Material EQ "))
};

struct Diffusion {
  float depth = 0, wet_volume = 0, dry_volume = 0;
  DESCRIBE(Diffusion, (depth, "Depth: "), (wet_volume, "Wet: "), (dry_volume, "Dry: "))
};

struct Velvet_Noise_Reverb {
  // The equaliser follows 6 plain values, which puts its first float at byte 24.
  float reverb_time = 0, noise_density = 0, room_size = 0, damping = 0, wet_volume = 0, dry_volume = 0,
        DRAV_EQ_FIELDS(reverb_eq);
  DESCRIBE(Velvet_Noise_Reverb, (reverb_time, "Reverb Time: "), (noise_density, "Noise Density: "),
           (room_size, "Room Size: "), (damping, "Damping: "), (wet_volume, "Wet: "), (dry_volume, "Dry: "),
           DRAV_EQ_LABELS(reverb_eq, "Reverb EQ "))
};

struct MultiChannel_Fader {
  // One volume for each of 12 channels, 48 bytes in all.
  float volume_l = 0, volume_r = 0, volume_c = 0, volume_lfe = 0, volume_lr = 0, volume_rr = 0, volume_ls = 0,
        volume_rs = 0, volume_lh = 0, volume_rh = 0, volume_lrh = 0, volume_rrh = 0;
  DESCRIBE(MultiChannel_Fader, (volume_l, "L: "), (volume_r, "R: "), (volume_c, "C: "), (volume_lfe, "LFE: "),
           (volume_lr, "LR: "), (volume_rr, "RR: "), (volume_ls, "LS: "), (volume_rs, "RS: "), (volume_lh, "LH: "),
           (volume_rh, "RH: "), (volume_lrh, "LRH: "), (volume_rrh, "RRH: "))
};

struct HeliumVoiceChanger {
  // Its line has the same label as the first one of Granular_PitchShift; only the type line above
  // tells the two apart.
  float pitch = 0;
  DESCRIBE(HeliumVoiceChanger, (pitch, "Pitch: "))
};

struct Wahwah {
  float center_freq = 0, resonance = 0, speed = 0, depth = 0, modulation_speed = 0, modulation_depth = 0,
        dry_volume = 0, wet_volume = 0;
  DESCRIBE(Wahwah, (center_freq, "Center Freq: "), (resonance, "Resonance: "), (speed, "Speed: "), (depth, "Depth: "),
           (modulation_speed, "Modulation Speed: "), (modulation_depth, "Modulation Depth: "), (dry_volume, "Dry: "),
           (wet_volume, "Wet: "))
};

struct Granular_TimeStretch {
  float rate = 0, grain_size = 0, grain_slope = 0;
  DESCRIBE(Granular_TimeStretch, (rate, "Rate: "), (grain_size, "Grain Size: "), (grain_slope, "Grain Slope: "))
};

struct EQ_4Band {
  // Written out instead of made with the macros, as those have a middle band that is absent here,
  // and longer labels. Four bands of 4 floats take places 0 to 15, and `output_gain` is at 16.
  float low_type = 0, low_freq = 0, low_invq = 0, low_gain = 0, midlow_type = 0, midlow_freq = 0, midlow_invq = 0,
        midlow_gain = 0, midhigh_type = 0, midhigh_freq = 0, midhigh_invq = 0, midhigh_gain = 0, high_type = 0,
        high_freq = 0, high_invq = 0, high_gain = 0, output_gain = 0;
  DESCRIBE(EQ_4Band, (low_type, "Low Type: "), (low_freq, "Low Freq: "), (low_invq, "Low Inv Q: "),
           (low_gain, "Low Gain: "), (midlow_type, "MidLow Type: "), (midlow_freq, "MidLow Freq: "),
           (midlow_invq, "MidLow Inv Q: "), (midlow_gain, "MidLow Gain: "), (midhigh_type, "MidHigh Type: "),
           (midhigh_freq, "MidHigh Freq: "), (midhigh_invq, "MidHigh Inv Q: "), (midhigh_gain, "MidHigh Gain: "),
           (high_type, "High Type: "), (high_freq, "High Freq: "), (high_invq, "High Inv Q: "),
           (high_gain, "High Gain: "), (output_gain, "Output Gain: "))
};

struct Delay {
  // This kind has no block of parameter numbers, so dravEffectKinds lists it with
  // EFFECT_PARAM_NONE.
  float dry = 0, wet = 0, delay_time = 0, feedback = 0, lowpass = 0;
  DESCRIBE(Delay, (dry, "Dry: "), (wet, "Wet: "), (delay_time, "Delay Time: "), (feedback, "Feedback: "),
           (lowpass, "Lowpass: "))
};

struct PS5HapticsEmulator {
  float large_mortor = 0, small_mortor = 0;
  DESCRIBE(PS5HapticsEmulator, (large_mortor, "Large Morter: "), (small_mortor, "Small Morter: "))
};

#undef DRAV_BAND_PARAMETERS
#undef DRAV_BAND_FIELDS
#undef DRAV_BAND_LABELS
#undef DRAV_EQ_PARAMETERS
#undef DRAV_EQ_FIELDS
#undef DRAV_EQ_LABELS

// "Freq: 440", "Q: 1" ...
std::vector<std::string> ToStringArray(const engine::Description& record, const void* parameters);
// For a record that is at hand in its own type, where no bytes have to be copied first. Record
// needs a description, and all its described fields have to be floats.
template <class Record>
std::vector<std::string> ToStringArray(const Record& parameters) {
  // Two arguments choose the function above, so this doesn't call itself.
  return ToStringArray(engine::DescriptionOf<Record>(), &parameters);
}

// An effect in its bus. The parameters are those of its kind's record.
struct Effects {
  // Decides how the parameters are read; changing it alone gives the same bytes other labels.
  DRAV_EFFECT_TYPES type = DRAV_EFFECT_TYPES::EFFECT_NONE;
  // Any value but 0 counts as on.
  uint8_t bypass = 0;
  // Holds 53 whole floats and 3 spare bytes. What lies beyond the record of the type isn't shown.
  uint8_t parameters[215] = {}; // not aligned: to be copied

  // Of a kind that isn't known it gives the type and the bypass.
  std::vector<std::string> ToStringArray() const;
};
// Keeps the layout fixed: 4 bytes of type and 1 of bypass put the parameters at 5, and 5 + 215 =
// 220 is a multiple of 4, so no padding follows. A changed member stops the build here instead of
// shifting the bytes unnoticed.
static_assert(sizeof(Effects) == 220 && offsetof(Effects, parameters) == 5);

} // namespace DRAV
