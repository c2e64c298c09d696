#include <gtest/gtest.h>

#include "tools/packer/pages/UnplacedFields.h"

// Whoever adds a field to a page's class learns that no text has it, and whoever writes a page what nobody would see.
// What is left out on purpose stands below `without` in the text.
TEST(Pages, WhatTheirClassesFillHasItsPlace) {
  for (const UnplacedField& field : FindUnplacedFields(ContentTexts::Read("content"))) ADD_FAILURE() << field.Text();
}
