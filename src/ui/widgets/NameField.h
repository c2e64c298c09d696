#pragma once

namespace engine {
class InputField;
}

// For what others see: no characters that some devices can't show, such as an emoji.
void RefuseEmoji(engine::InputField& field);
// For names: so many characters of these, 0 for any number.
void LimitToName(engine::InputField& field, int length);
