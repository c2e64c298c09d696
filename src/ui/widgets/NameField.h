#pragma once

namespace engine {
class InputField;
}

// For names that others see: so many characters, and none that some devices can't show, such as an emoji.
void LimitToName(engine::InputField& field, int length);
