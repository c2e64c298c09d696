/*
 * Answers an automatic test's questions about the player with what UserManager holds at that
 * moment; while there is no UserManager the name is empty and the points are 0.
 */
#include "app/debug/AutomationQuorinUserInfo.h"

#include "app/debug/AutomationArguments.h"
#include "game/home/UserManager.h"

engine::Value AutomationQuorinUserInfo::GetInfo(const std::vector<engine::Value>& args) const {
  const std::string query = AutomationArguments::Text(args, 1);
  if (query == "GetUserInfo") return std::make_shared<UserInfo>(GetUserInfo());
  if (query == "GetPayPoint") return GetPayPoint();
  return {};
}

AutomationQuorinUserInfo::UserInfo AutomationQuorinUserInfo::GetUserInfo() const {
  const auto user = UserManager::instance();
  if (!user) return {};
  return {user->username(), user->paypoint(), user->chargesPaypoint(), user->freePaypoint()};
}
