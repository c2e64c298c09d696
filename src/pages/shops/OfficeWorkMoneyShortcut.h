#pragma once

#include <memory>
#include <vector>

#include "pages/shops/MoneyShortcut.h"
#include "records/data/Guilds.h"

// The same for office work, where it is paid with coins: other orders in place of those on offer, or help for members
// of the guild who are at work, which brings coins of the guild.
class OfficeWorkMoneyShortcut : public MoneyShortcut {
 public:
  engine::Ref<engine::Text> txt_BottomMessage;
  std::vector<engine::Ref<ImageEx>> img_PointIcons;

  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(OfficeWorkMoneyShortcut, MoneyShortcut)

 protected:
  void RecvSelectTarget(PageEvent& ev, TARGET target) override;
  void SetMoneyIcon() override;
  void SetMoneyCost() override;
  void SetHealCount() override;
  std::string HealCountText() const override { return Text(91, offer_.left, offer_.most); } // none left, too
  void SetTargetUI(TARGET target) override;
  void SetDecideButton() override;
  void SendShortcut() override;
  int64_t Held() const override;

 private:
  using Supports = std::vector<proto::GuildOfficeWorkSupportInfo>;

  int32_t Count() const { return supportInfo_ ? int32_t(supportInfo_->size()) : 0; }
  bool IsAnyStillAtWork() const;
  void SetMessages(const std::string& first, const std::string& second);
  void ResetOrders();
  void SupportGuild();
  void TellTooLate();

  std::shared_ptr<Supports> supportInfo_; // who gets help
  engine::Color costColor_;
};
