#pragma once

// The layer of characters and their shadows, by which lights and cameras tell them from the stage.
inline constexpr int charaLayer = 20;
