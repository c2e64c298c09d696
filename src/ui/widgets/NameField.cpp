/*
 * Limits what an input field takes, by length and by a check of added characters.
 */
#include "ui/widgets/NameField.h"

#include "engine/ui/widgets/InputField.h"

void RefuseEmoji(engine::InputField& field) {
  field.onValidateInput = [](const std::u16string&, int, char16_t added) {
    // U+1F600 comes as two units, D83D and DE00, and both become 0.
    const bool isHalfOfCharacter = added >= 0xD800 && added <= 0xDFFF;
    return isHalfOfCharacter ? char16_t(0) : added;
  };
}

void LimitToName(engine::InputField& field, int length) {
  field.characterLimit = length;
  RefuseEmoji(field);
}
