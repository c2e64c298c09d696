/*
 * Shows web pages inside the game and carries messages between them and the game. OnInitialize
 * takes title, address and switches from the page event; onHookLoadRequest receives a page's
 * messages and sends them to the device's browser or to the server. Answers and data go back
 * through CallPage as calls of script functions. IsOwnPage decides which pages may ask the server
 * or be given data.
 */
#include "shared/web/CommonBrowser.h"

#include "core/views/QelWebView.h"
#include "engine/base/Log.h"
#include "engine/describe/JsonValue.h"
#include "engine/device/Device.h"
#include "engine/text/Numbers.h"
#include "engine/ui/graphics/Text.h"
#include "engine/web/WebAddress.h"
#include "game/gacha/GachaManager.h"
#include "game/home/UserManager.h"
#include "net/NetworkTmpl.h"
#include "net/login/LoginsvClient.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/Account.h"
#include "ui/Widgets.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(CommonBrowser, btn_Button1, go_TitleBase, txt_Title, btn_ReturnTopButton)

namespace {

constexpr std::string_view browserWord = "browser:";
constexpr std::string_view serverWord = "server_request:";
constexpr std::string_view accountWord = "ADD_VASLO_PARAM:";

// The number between "/gacha/" and the next "/".
std::optional<int32_t> IdBehind(std::string_view address, std::string_view folder) {
  const size_t start = address.find(folder);
  if (start == address.npos) return std::nullopt;
  const std::string_view rest = address.substr(start + folder.size());
  const size_t end = rest.find('/');
  // The closing slash is required: "/gacha/12/top" gives 12, but "/gacha/12" gives nothing.
  return end == rest.npos ? std::nullopt : engine::ParseInt(rest.substr(0, end));
}

std::string WithQuery(std::string address, const std::string& query) {
  // The query has to go ahead of the fragment, and a "?" inside the fragment doesn't count. With
  // "x=2", "/a?b=1#c" becomes "/a?b=1&x=2#c", and "/a#c" becomes "/a?x=2#c".
  const size_t end = std::min(address.find('#'), address.size());
  const char joint = address.find('?') < end ? '&' : '?';
  return address.insert(end, joint + query);
}

// JSON may hold these two signs; older scripts take them for the end of the line.
std::string ForScript(std::string json) {
  for (const auto& [sign, code] : {std::pair("\u2028", "\\u2028"), std::pair("\u2029", "\\u2029")}) {
    // The search goes on from the same place; what was put in holds only plain characters, so the
    // loop ends. In a JSON string the escape means the same sign, so the value doesn't change.
    for (size_t at = 0; (at = json.find(sign, at)) != json.npos;) json.replace(at, std::strlen(sign), code);
  }
  return json;
}

} // namespace

engine::Task<> CommonBrowser::OnInitialize(PageEvent& ev) {
  // The title and the arguments below are read by position, so all of it has to happen before the
  // objects are cleared. SetTitle would fall back to "TITLE" after that.
  SetTitle(ev);
  url = ev.GetObject(1).Get<std::string>();
  StartWebView(ev.GetObject(4).Get<std::string>(), ev.GetObject(5).Get<bool>(), true);
  Show(btn_ReturnTopButton, ev.GetObject(2).Get<bool>());
  SetDownloadMenu(ev.GetObject(3).Get<bool>());
  ev.objects.Clear(); // they are no arguments of a message
  engine::Task<> base = WebDialog::OnInitialize(ev);
  // Looked at after the base class has been started; a button without words is hidden.
  btn_Button1->Object().SetActive(!txt_Button1->GetText().empty());
  return base;
}

void CommonBrowser::SetTitle(const PageEvent& ev) {
  const std::string title = ev.objects.Count() > 0 ? ev.GetObject(0).Get<std::string>() : GetString("TITLE");
  SetText(txt_Title, title);
  Show(go_TitleBase, !title.empty());
}

bool CommonBrowser::OnEvent(PageEvent& ev) {
  // The button for the top is answered here by loading again; other events belong to WebDialog.
  if (ev.name != "ToReturnTop") return WebDialog::OnEvent(ev);
  LoadAgain();
  return true;
}

std::vector<std::string> CommonBrowser::MessageWords() const {
  return {std::string(browserWord), std::string(serverWord)};
}

// From the game's own server, or given by the game itself.
bool CommonBrowser::IsOwnPage() const {
  const engine::WebView* view = web_WebView->pluginObject.Get();
  // Without a view the answer is no; a page the view calls its own needs no further test.
  if (!view || view->IsOwnPage()) return view != nullptr;
  const Pelmo::LoginsvClient* login = NetworkTmpl::ilogin();
  const std::string origin = login ? engine::OriginOf(login->webUrl()) : "";
  // An empty origin must not count, or a page without one would match a missing login.
  return !origin.empty() && engine::OriginOf(view->PageAddress()) == origin;
}

void CommonBrowser::onHookLoadRequest(const std::string& message) {
  if (message.starts_with(browserWord)) {
    OpenInDevice(message.substr(browserWord.size()));
  } else if (message.starts_with(serverWord)) {
    // The word is matched before decoding and cut off after it, so the server gets only the
    // decoded text behind it.
    AskServer(engine::DecodeAddress(message).substr(serverWord.size()));
  }
}

void CommonBrowser::OpenInDevice(std::string address) const {
  if (address.starts_with(accountWord)) {
    // The marker is taken off in any case, as it is no part of the address. The account is added
    // only if there is one and the page is the game's own.
    address.erase(0, accountWord.size());
    const int64_t account = UserManager::isValid() ? UserManager::instance()->link_with_vaslo_fan_authid : 0;
    if (account != 0 && IsOwnPage()) {
      address = WithQuery(std::move(address), "associate_token=" + std::to_string(account));
    }
  }
  engine::Device::Current().OpenAddress(address);
}

void CommonBrowser::AskServer(const std::string& text) {
  if (!IsOwnPage()) return engine::LogWarning("web", "a foreign page wanted to speak to the server");
  SocialsvProtoGen::Send(
      proto::WebRequestSendData{text},
      {this, [this](std::shared_ptr<proto::WebRequestReceiveData> reply) { CallPage("jsonCallback", reply->str); }});
}

// The page may be another one by now.
void CommonBrowser::CallPage(std::string_view function, const std::string& json) {
  engine::JsonValue value;
  // The text is put into the script as it stands, without quotes, so it has to be whole JSON:
  // {"a":1} becomes jsonCallback({"a":1}).
  if (!IsOwnPage() || !engine::JsonValue::Parse(json, value)) {
    return engine::LogWarning("web", "nothing is told to the page: it is a foreign one, or this is no JSON");
  }
  web_WebView->EvaluateJS(std::string(function) + "(" + ForScript(json) + ")");
}

void CommonBrowser::onDidFinishLoad(const std::string& loaded) {
  constexpr std::string_view gachaFolder = "/gacha/";
  if (!IsOwnPage()) return;
  if (loaded.find(gachaFolder) != loaded.npos) {
    const auto id = IdBehind(loaded, gachaFolder);
    const bool isKnown =
        GachaManager::isValid() && !GachaManager::instance()->gachaInfos.empty() && GachaManager::instance()->detail;
    // Without a number in the address, or before the details are there, the page is left as it
    // loaded.
    if (!id || !isKnown) return;
    CallPage("replaceTag", engine::ToJson(GachaReplace::build(*id)));
    CallPage("gachaCardList", engine::ToJson(GachaDetail::build(*id)));
  } else if (const auto id = IdBehind(loaded, "/shop/")) {
    CallPage("replaceTag", engine::ToJson(PurchaseShopReplace::build(*id)));
  }
}
