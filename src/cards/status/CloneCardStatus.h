#pragma once

#include "cards/status/ICardStatus.h"

// Numbers that stay as they are: all 0, or those that a status had when it was copied. Screens keep one from before a
// growth.
class CloneCardStatus : public ICardStatus {
 public:
  CloneCardStatus() = default;
#define NUMBER(Type, name) numbers.name = cardStatus.name();
  explicit CloneCardStatus(const ICardStatus& cardStatus){CARD_STATUS(NUMBER)}
#undef NUMBER

#define NUMBER(Type, name) \
  Type name() const override { return numbers.name; }
  CARD_STATUS(NUMBER)
#undef NUMBER

      struct Numbers {
#define NUMBER(Type, name) Type name = 0;
    CARD_STATUS(NUMBER)
#undef NUMBER
  };
  Numbers numbers;
};
