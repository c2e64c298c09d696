/*
 * Turns the raw parameter bytes of a bus effect into lines of text for tools. The effect's type
 * picks the description of a record, and the bytes are copied into aligned floats. Each described
 * field then gives one line, its label followed by its value.
 */
#include "sound/drav/DravEffects.h"

#include <cstring>

#include "engine/text/Numbers.h"

namespace DRAV {

std::vector<std::string> ToStringArray(const engine::Description& record, const void* parameters) {
  std::vector<std::string> lines;
  for (const engine::Field& field : record.fields) {
    // The field is read as a float without a check of its type, so a record passed here may hold
    // nothing but floats.
    lines.push_back(std::string(field.name) + engine::ToText(*static_cast<const float*>(field.In(parameters))));
  }
  return lines;
}

std::vector<std::string> Effects::ToStringArray() const {
  // In the order of the types.
  static const engine::Description* const records[] = {nullptr,
                                                       &engine::DescriptionOf<Reverb>(),
                                                       &engine::DescriptionOf<Compressor>(),
                                                       &engine::DescriptionOf<Filter>(),
                                                       &engine::DescriptionOf<SideChain_Input>(),
                                                       &engine::DescriptionOf<Simple_Filter>(),
                                                       &engine::DescriptionOf<Flanger>(),
                                                       &engine::DescriptionOf<Granular_PitchShift>(),
                                                       &engine::DescriptionOf<Hilbert_Filter>(),
                                                       &engine::DescriptionOf<Fourier_Analysis>(),
                                                       &engine::DescriptionOf<Build_Reverb>(),
                                                       &engine::DescriptionOf<Faith_Reverb>(),
                                                       &engine::DescriptionOf<Surround_Early_Reflection>(),
                                                       &engine::DescriptionOf<Diffusion>(),
                                                       &engine::DescriptionOf<Velvet_Noise_Reverb>(),
                                                       &engine::DescriptionOf<MultiChannel_Fader>(),
                                                       &engine::DescriptionOf<HeliumVoiceChanger>(),
                                                       &engine::DescriptionOf<Wahwah>(),
                                                       &engine::DescriptionOf<Granular_TimeStretch>(),
                                                       &engine::DescriptionOf<EQ_4Band>(),
                                                       &engine::DescriptionOf<Delay>(),
                                                       &engine::DescriptionOf<PS5HapticsEmulator>()};
  // A negative type becomes a huge number here, so the upper check below catches it too. The table
  // has 22 entries, 0 to 21, so NUM_EFFECTS, which is 22, gets no parameter lines either.
  const auto number = static_cast<size_t>(type);
  const std::string_view name = engine::EnumName(type);
  std::vector<std::string> lines{"Type: " + (name.empty() ? std::to_string(int32_t(type)) : std::string(name)),
                                 bypass ? "Bypass: True" : "Bypass: False"};
  if (number == 0 || number >= std::size(records)) return lines;
  // 215 / 4 gives 53 floats, which are 212 bytes; the last 3 bytes are left out. The copy is
  // needed because the bytes begin at offset 5, where floats can't be read in place.
  float values[sizeof(parameters) / sizeof(float)];
  std::memcpy(values, parameters, sizeof(values));
  // Inside the class the member function hides the free one of the same name, hence the DRAV::
  // before it.
  for (std::string& line : DRAV::ToStringArray(*records[number], values)) lines.push_back(std::move(line));
  return lines;
}

} // namespace DRAV
