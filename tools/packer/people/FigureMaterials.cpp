/*
 * Sorts the words of each line into a material: first its name and shader, then keywords, textures
 * and values, told apart by their signs alone.
 */
#include "FigureMaterials.h"

#include "engine/text/Numbers.h"

namespace figures {

// "hair SHADER _RimScale=.5 _Matcap2Tex=xor/one/matcap/shine _MATCAP_HIGHLIGHT"
std::map<std::string, MaterialRecord> ReadMaterials(const ContentTexts& texts) {
  std::map<std::string, MaterialRecord> materials;
  for (TextLine& line : texts.Lines(".materials.txt")) {
    // A second line for the same name adds to the first one's lists but replaces its shader.
    MaterialRecord& material = materials[line.TakeWord()];
    material.shader = line.TakeWord();
    while (line.HasMore()) {
      const std::string word = line.TakeWord();
      const size_t sign = word.find('=');
      const std::string name = word.substr(0, sign);
      if (sign == word.npos) {
        material.keywords.push_back(name);
      } else if (word.find('/', sign) != word.npos) {
        material.textures.push_back({name, word.substr(sign + 1)});
      } else {
        // Numbers left out stay zero: "_RimScale=.5" gives (.5, 0, 0, 0).
        MaterialRecord::Value& value = material.values.emplace_back(MaterialRecord::Value{name, engine::Vector4(0)});
        const std::vector<std::string> numbers = SplitWords(word.substr(sign + 1), ',');
        for (size_t i = 0; i < numbers.size(); i++) {
          // A fifth number counts as unreadable, which also keeps the index below 4.
          const std::optional<float> number = i < 4 ? engine::ParseFloat(numbers[i]) : std::nullopt;
          if (!number) line.Fail("'" + word + "' should have up to four numbers, with commas between");
          value.value[int(i)] = *number;
        }
      }
    }
  }
  return materials;
}

} // namespace figures
