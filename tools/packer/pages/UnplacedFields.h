#pragma once

#include <map>
#include <set>
#include <string>

#include "PageFields.h"
#include "tools/packer/texts/ContentTexts.h"

// What the classes of all pages fill and no text has a place for, by the folder of the text that should.
std::map<std::string, std::set<UnplacedField>> FindUnplacedFields(const ContentTexts& texts);
