#pragma once

#include <string>
#include <string_view>

// The path of an asset that texts and tables name without it: "se_hit" is a sound, "ef_btl_slash" an effect,
// "chr_001_001_01" a model and "bg_00_001_01" a stage. Empty for all other texts, also for the beginning of a name,
// "ef_btl_", which the game completes.
std::string PathOfNamedAsset(std::string_view text);
