#pragma once

#include "ui/navigation/Page.h"

// The first page of a new player. It leads on to the choice of the graphics at once.
class UserCreate : public Page {
 public:
  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT(UserCreate, Page)
};
