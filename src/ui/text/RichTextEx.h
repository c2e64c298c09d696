#pragma once

#include <string>

class TextEx;

namespace engine {
class UiMesh;
}

// Gives the game's own tags their effect in every TextEx that takes tags: readings above words, words that a tap
// explains, letters that stand lower.
namespace RichTextEx {

// Runs once, when the first scene is there.
void Init();

bool OnRichTextProcess(TextEx& text, engine::UiMesh& mesh);
// Opens the explanation of a word, if there is one.
void OnClickTips(const std::string& tips);

} // namespace RichTextEx
