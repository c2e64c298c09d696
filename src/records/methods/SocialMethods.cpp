#include "records/methods/SocialMethods.h"

#include <type_traits>

#include "records/methods/AllMethods.h"

namespace proto {

#define NAMED(Name) SocialMethod{#Name, !std::is_empty_v<Name##SendData>, !std::is_empty_v<Name##ReceiveData>},
#define UNNAMED() SocialMethod{},

constinit const std::array<SocialMethod, 287> socialMethods{SOCIAL_METHODS(NAMED, NAMED, UNNAMED)};

} // namespace proto
