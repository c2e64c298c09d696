#pragma once

#include <string>

#include "engine/base/Ref.h"
#include "records/enums/CardLists.h"

class ICardInfo;
class ICardStatus;
class ImageEx;
namespace engine {
class Text;
}

// What lists and decks write on a card: the value by which they are sorted. Keys that are no value show the level.
struct CardValue {
  std::string text;
  CardSortType type{}; // of what it shows

  CardValue(const ICardInfo& card, const ICardStatus& status, CardSortType sortType);

  // Where the player chooses the one that all cards show: what it is called, and its sign.
  static void ShowChoice(const engine::Ref<engine::Text>& name, const engine::Ref<ImageEx>& sign);
};
