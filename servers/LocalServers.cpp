/*
 * Runs the servers on one HTTP port and one action port. An HTTP request goes through Serve, which
 * answers the control address itself, or else takes a fault for the path, lets Answer find the
 * server by the path's beginning, and has Send apply what the fault does to the reply. The action
 * server takes its faults from the same list, and all servers share common_.
 */
#include "LocalServers.h"

#include "BundleServer.h"
#include "LoginServer.h"
#include "Sending.h"
#include "SocialServer.h"
#include "WebServer.h"
#include "engine/base/Log.h"

namespace servers {

LocalServers::LocalServers(const Options& options)
    : common_{.addresses = {},
              .grown = options.grown,
              .state = State(options.state),
              .content = Content(options.content),
              .tables = Tables(options.content)},
      bundles_(options.bundles),
      pages_(options.content + "/web") {
  const int port = loop_.Listen(options.port, [this](Connection& connection) {
    ServeHttp(connection, [&](const HttpRequest& request) { Serve(connection, request); });
  });
  const int actionPort =
      loop_.Listen(options.actionPort, [this](Connection& connection) { actionServer_.Serve(connection); });
  const std::string host = "127.0.0.1:", http = "http://" + host + std::to_string(port);
  // Waits for both Listen calls, because a port of 0 in the options becomes a real number only
  // there.
  common_.addresses = {.login = http + "/login",
                       .accounts = http + "/accounts",
                       .social = http + "/social",
                       .action = host + std::to_string(actionPort),
                       .bundles = http + "/bundles/",
                       .web = http + "/web/",
                       .control = http + "/control"};
}

void LocalServers::Order(const Orders& orders) {
  // Once a version was ordered, Serve stops reading the packed one, so the order holds until
  // another replaces it.
  if (orders.patch_version) orderedVersion_ = common_.patch_version = *orders.patch_version;
  common_.cipher = orders.cipher.value_or(common_.cipher);
  common_.clock = orders.clock.value_or(common_.clock);
  if (orders.faults) faults_.Order(*orders.faults);
}

void LocalServers::Serve(Connection& connection, const HttpRequest& request) try {
  if (!orderedVersion_) common_.patch_version = PackedVersion(bundles_); // content is packed also while clients play
  // Returns before the paths are noted and a fault is taken, so asking for a report neither shows
  // up in it nor uses up a fault.
  if (request.path == "/control") return Send(connection, AnswerControl(request), {});
  constexpr size_t mostRequests = 10'000; // when nobody asks for a report
  // When the list is full, later paths are dropped; a report empties it.
  if (requests_.size() < mostRequests) requests_.push_back(request.path);

  // Take counts the request, so it may be called only once for it. The same fault then goes to
  // Answer and to Send.
  const Fault fault = faults_.Take(request.path);
  if (fault.lost) return connection.Close();
  if (fault.status) return Send(connection, {fault.status, "The server was told to fail."}, fault);
  Send(connection, Answer(request, fault), fault);
} catch (const std::exception& error) {
  engine::LogError("servers", request.path + ": " + error.what());
  Send(connection, {500, error.what()}, {});
}

HttpAnswer LocalServers::Answer(const HttpRequest& request, const Fault& fault) {
  constexpr std::string_view bundles = "/bundles/", web = "/web/";
  const std::string& path = request.path;
  engine::LogDebug("servers", request.method + " " + path);
  if (path.starts_with(bundles) && request.method == "GET") {
    return AnswerFile(bundles_, path.substr(bundles.size()), request);
  }
  if (path.starts_with(web) && request.method == "GET") {
    return AnswerPage(common_, pages_, path.substr(web.size()), request);
  }
  if (request.method == "POST") {
    // Everything before the last slash: "/login/gatein.php" gives "/login", and the servers find
    // the method by the last part.
    const std::string_view server = std::string_view(path).substr(0, path.rfind('/'));
    if (server == "/login") return AnswerLogin(common_, request, fault);
    if (server == "/social") return AnswerSocial(common_, request, fault);
    if (path == "/accounts/native/session") return AnswerAccounts(common_, request);
  }
  engine::LogWarning("servers", request.method + " " + path + ": there is nothing at this address");
  return {404};
}

HttpAnswer LocalServers::AnswerControl(const HttpRequest& request) {
  if (request.method == "POST") {
    Orders orders;
    // Orders that can't be read change nothing, since Order comes only after this.
    if (engine::ReadResult result = engine::FromJson(request.body, orders); !result) return {400, result.error + "\n"};
    Order(orders);
  }
  return {.body = engine::ToJson(Report{common_.patch_version, common_.cipher, common_.clock, faults_.Waiting(),
                                        std::exchange(requests_, {})})};
}

} // namespace servers
