/*
 * Answers style sheets and pictures with their file alone, and takes other paths apart into a
 * page's file name and an id. Such a page is the shared head followed by what FillGoods makes of
 * the file.
 */
#include "WebServer.h"

#include "BundleServer.h"
#include "engine/text/Numbers.h"
#include "servers/rules/GoodsPages.h"

namespace servers {
namespace {

constexpr std::string_view frame =
    "<!doctype html>\n<html lang=\"ja\">\n<meta charset=\"utf-8\">\n<link rel=\"stylesheet\" "
    "href=\"/web/style.css\">\n";

} // namespace

HttpAnswer AnswerPage(Common& common, const std::string& folder, const std::string& path, const HttpRequest& request) {
  for (const auto& [ending, type] : {std::pair(".css", "text/css"), std::pair(".jpg", "image/jpeg")}) {
    if (!path.ends_with(ending)) continue;
    HttpAnswer file = AnswerFile(folder, path, request);
    file.headers += std::string("Content-Type: ") + type + "\r\n";
    return file;
  }
  std::string file;
  int32_t id = 0;
  for (const std::string_view part : engine::Split(path, '/')) {
    // Numbers, with or without ".html", become the id and stay out of the file name: "gacha/12/"
    // reads gacha.html with id 12. Of several numbers the last one counts.
    if (const auto number = engine::ParseInt<int64_t>(part.substr(0, part.find(".html")))) {
      id = int32_t(*number);
    } else if (!part.empty()) {
      file += (file.empty() ? "" : "/") + std::string(part);
    }
  }
  HttpAnswer page = AnswerFile(folder, (file.empty() ? "top" : file) + ".html", request);
  if (page.status != 200) return page;
  page.headers += "Content-Type: text/html; charset=utf-8\r\n";
  constexpr std::string_view tab = "tab=";
  const std::string_view query = request.query;
  page.body = std::string(frame) +
              FillGoods(std::move(page.body), common, id, query.starts_with(tab) ? query.substr(tab.size()) : "");
  return page;
}

} // namespace servers
