#pragma once

#include <cstdint>
#include <optional>
#include <string>

class Icon;
class PageEvent;

// An icon that was touched opens what it stands for. All pages and dialogs do so by themselves for the events
// "OpenItemDetail", "OpenMaterialItemDetail", "OpenItemSimpleDetail", "RuneDetail" and "RuneDetailWithButton".
namespace IconDetails {

// All about an item; about the material of a growth also how many are needed.
void OpenItem(PageEvent& ev);
void OpenMaterial(PageEvent& ev);
// A small note beside any icon. With isPurchase it tells gems that are paid for and free ones apart.
void OpenSimple(PageEvent& ev, std::optional<bool> isPurchase = std::nullopt);
// Of the player's runes also with what can be done to them.
void OpenRune(PageEvent& ev, bool withButtons);

// What a short and a long touch on the icon send.
void SetTouch(const Icon& icon, const std::string& clickEvent, int32_t id,
              const std::string& longEvent = "OpenItemDetail");
enum class Touch { None, Any, Long }; // that tells what an icon stands for
// Where only a long one does, a short one sends another event, or none.
void SetTouch(const Icon& icon, Touch touch, const std::string& event, int32_t id, const std::string& tapEvent = "");

} // namespace IconDetails
