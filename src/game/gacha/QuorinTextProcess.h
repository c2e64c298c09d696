#pragma once

#include <string>

#include "engine/base/Ref.h"
#include "settings/FeatureRecords.h"

namespace engine {
class Text;
}

// Sets off names of cards and skills as designers want them: one letter by tags of its own, the whole by others.
namespace QuorinTextProcess {

std::string Process(const GachaSettings::TextProcess& process, const std::string& text);
void Set(const GachaSettings::TextProcess& process, const engine::Ref<engine::Text>& widget, const std::string& text);

} // namespace QuorinTextProcess
