#pragma once

#include <map>
#include <string>

#include "assets/files/ModelRecords.h"
#include "tools/packer/texts/ContentTexts.h"

namespace figures {

// What the parts of figures are drawn with, by their renderers: content/characters/*.materials.txt. Throws a TextError.
std::map<std::string, MaterialRecord> ReadMaterials(const ContentTexts& texts);

} // namespace figures
