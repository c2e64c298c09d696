#pragma once

#include <set>

#include "PageFields.h"
#include "tools/packer/texts/ContentTexts.h"

// Of all pages, by the texts that should have them.
std::set<UnplacedField> FindUnplacedFields(const ContentTexts& texts);
