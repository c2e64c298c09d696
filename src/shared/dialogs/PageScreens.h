/*
 * Puts dialogs of the page system behind the interfaces NetworkScreens, AccountScreens and
 * WebScreens. PageScreens holds one object for each of them, beside the page surroundings and the
 * web views, and its scoped values hand their addresses to the static `replacement` pointers. A
 * call through such an interface can thus end in a page dialog, and the player's answer comes back
 * by the callback that was passed in.
 */
#pragma once

#include "data/player/AccountScreens.h"
#include "engine/base/Hold.h"
#include "game/system/WebScreens.h"
#include "net/NetworkScreens.h"
#include "shared/menus/GameSurroundings.h"
#include "shared/web/GameWebViews.h"
#include "ui/navigation/PageManager.h"

// Lets the lower floors speak to the player by the dialogs of the page system.
class PageNetworkScreens : public NetworkScreens {
 public:
  std::string SystemText(int entry, const std::string& argument) override;

  void OpenSystemSimpleMessage(const std::string& text, const Closed& onClosed) override;
  void OpenSystemScrollMessage(const std::string& text, const Closed& onClosed) override;
  void OpenSystemTopScrollMessage(const std::string& text, const Closed& onClosed) override;
  void OpenSystemTopYesNo(const std::string& text, const engine::Callback<void(bool isYes)>& onAnswer) override;
  void AskToGoOn(const std::string& text, const engine::Callback<void(bool isYes)>& onAnswer) override;

  bool IsOpenWebView() override;
  void CloseWebView() override;

  void ForceReset() override;
  void OpenSystemReset() override;

 private:
  // The message stays touchable while it is open.
  static Closed Marked(const Closed& onClosed);
};

class PageAccountScreens : public AccountScreens {
 public:
  void OpenSystemMessage(const std::string& message, const Closed& onClosed) override;
  void OpenSystemLevelUp(const Closed& onClosed) override;
};

class PageWebScreens : public WebScreens {
 public:
  void CheckURLAccess(const std::string& url, const engine::Callback<void(bool isThere)>& callback) override;
  void OpenSystemBrowser(const std::string& title, const std::string& url, const Closed& onClosed,
                         const WebDialogFlags& flags, const std::string& html) override;
  void OpenSystemMessage(const std::string& message, const Closed& onClosed) override;
  void LoadComic(const std::string& name, const engine::Callback<void(const TextAsset* archive)>& callback) override;
  void OpenSystemComic(const std::string& url, const Closed& onClosed, const WebDialogFlags& flags,
                       const std::string& html, const Closed& not_found_page) override;
};

// All of them, and what surrounds the pages. Whoever has started the page system attaches them.
struct PageScreens {
  // The static pointers refer to members of this object, so it must stay at one address. It is
  // built in place on the heap, and the page manager shares in owning it.
  static void Attach(PageManager& pages) { pages.screens = std::make_shared<PageScreens>(); }

  GameSurroundings surroundings;
  PageNetworkScreens network;
  PageAccountScreens account;
  PageWebScreens web;
  GameWebViews browsers;
  // Members are built from top to bottom and destroyed from bottom to top. The scoped values stand
  // below the objects they point to, so the objects exist before their addresses are given out and
  // outlive the scoped values. Keep this order when adding another pair.
  engine::ScopedValue<PageSurroundings*> surroundingsInUse{PageSurroundings::replacement, &surroundings};
  engine::ScopedValue<NetworkScreens*> networkInUse{NetworkScreens::replacement, &network};
  engine::ScopedValue<AccountScreens*> accountInUse{AccountScreens::replacement, &account};
  engine::ScopedValue<WebScreens*> webInUse{WebScreens::replacement, &web};
  engine::ScopedValue<engine::WebViews*> browsersInUse{engine::WebViews::replacement, &browsers};
};
