#pragma once

#include <memory>

#include "ui/navigation/Page.h"

class DeckLineUp;
namespace proto {
struct UserDeckInfo;
}

// Shows a deck as it is, and as it will be with another one's line-up.
class DeckCallConfirmation : public Page {
 public:
  engine::Ref<DeckLineUp> cmp_Before;
  engine::Ref<DeckLineUp> cmp_After;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(DeckCallConfirmation, Page)

 private:
  std::shared_ptr<proto::UserDeckInfo> result_;
};
