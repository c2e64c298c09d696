#pragma once

#include <memory>
#include <string>

#include "cards/growth/Growth.h"
#include "engine/ui/graphics/Text.h"
#include "ui/navigation/Page.h"

class CloneCardStatus;
class ICardInfo;
class IGrowCardStatus;

// The base of the panels in which a card grows: by levels, ranks, broken limits, its skill, or by all at once. The
// player changes a proposal step by step and sends it, once. Only when the server has agreed the panel closes and hands
// over how the card was before, so that nothing is celebrated that didn't happen.
class GrowthPage : public Page {
 public:
  engine::Ref<engine::Text> txt_Message; // why it isn't possible
  engine::Ref<engine::SceneObject> go_Disable;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  void OnPageStart() override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT(GrowthPage, Page, txt_Message, go_Disable)

 protected:
  using Done = engine::Callback<void()>;
  enum class Step { Less, More, Least, Most };

  const std::shared_ptr<ICardInfo>& card() const { return card_; }

  // Makes a proposal for the card as it is now.
  virtual void Propose() = 0;
  // Whether a new proposal is what was chosen before. Then what was made from an item's details counts at once.
  virtual bool KeepsChoice() const { return false; }
  virtual void ShowProposal() = 0;
  // Answers whether the proposal has changed.
  virtual bool Change(Step /*step*/) { return false; }
  // Tells the player why the proposal can't be sent. Answers true when it did.
  virtual bool Refuses() const = 0;
  virtual void Send(const Done& onComplete, const Done& onFailed) const = 0;
  // The id of the event that closes the panel after a success.
  virtual int32_t SuccessId() const { return 0; }

  // The text tells what is missing; without one nothing is.
  void ShowMissing(bool isMissing, const std::string& text);
  static std::string Joined(const std::vector<std::string>& parts); // "one／two"

 private:
  void SendOnce();

  std::shared_ptr<ICardInfo> card_;
  std::shared_ptr<CloneCardStatus> before_;
  bool isItemToOpen_ = false;     // see Growth
  bool isSent_ = false;           // after a refusal, too: the panel must be opened anew
  bool isItemDetailOpen_ = false; // from which the player comes back to the same proposal
};
