/*
 * Measures 10,000 requests over HTTP, sent one after the other, by libcurl alone and through the
 * game's SocialsvClient. Both talk to Server, which listens on the loopback address and answers
 * from its own thread. It accepts a single connection, so a client has to keep that one open for
 * all its requests. Each benchmark makes its own server, whose destructor ends the thread.
 */
#include <memory>
#include <string>
#include <thread>

#include <benchmark/benchmark.h>
#include <curl/curl.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include "engine/objects/World.h"
#include "engine/web/WebRequest.h"
#include "net/http/HttpClient.h"
#include "net/social/SocialsvClient.h"
#include "records/methods/Account.h"

// One request after the other to a server on this machine, as the game sends them and as the bare web library does.

namespace {

constexpr int Count = 10'000;
const std::string Body =
    "{\"sv\":[{\"cv\":\"a\",\"rc\":1}],\"cmn\":[{\"server_time\":5,\"patch_version\":1}]}\n{\"inviteid\":7}";

// Answers every request on one connection the same, in a thread of its own.
class Server {
 public:
  Server() : listener_(socket(AF_INET, SOCK_STREAM, 0)) {
    // Zeroed, so the port is 0 and the system picks a free one. getsockname then tells which it
    // was, and the address is built from that.
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    auto* plain = reinterpret_cast<sockaddr*>(&address);
    if (bind(listener_, plain, size) != 0 || listen(listener_, 1) != 0) std::abort();
    getsockname(listener_, plain, &size);
    this->address = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port)) + "/";
    // Started last, when the socket listens and the address is known. A client may connect before
    // the thread reaches accept, as the system queues it meanwhile.
    thread_ = std::thread(&Server::Serve, this);
  }
  ~Server() {
    // Ends an accept that is still waiting for a client. Shutting down the connection makes recv
    // return, so Serve leaves its loop; without the two, join could wait forever.
    shutdown(listener_, SHUT_RDWR);
    if (connection_ >= 0) shutdown(connection_, SHUT_RDWR);
    thread_.join();
    close(listener_);
  }

  std::string address;

 private:
  void Serve() {
    connection_ = accept(listener_, nullptr, nullptr);
    // The length tells the client where the reply ends while the connection stays open for the
    // next request.
    const std::string reply = "HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(Body.size()) + "\r\n\r\n" + Body;
    char request[4096]; // each comes in one piece
    while (recv(connection_, request, sizeof request, 0) > 0)
      send(connection_, reply.data(), reply.size(), MSG_NOSIGNAL);
    close(connection_);
  }

  int listener_;
  // Written by the thread and read by the destructor, hence atomic. It is -1 until a client has
  // been accepted.
  std::atomic<int> connection_ = -1;
  std::thread thread_;
};

// Called by curl for each piece of a reply. It has to return the full number of bytes, as curl
// takes any other number for a failed write and ends the transfer.
size_t Append(char* bytes, size_t size, size_t count, void* text) {
  static_cast<std::string*>(text)->append(bytes, size * count);
  return size * count;
}

void BareRequests(benchmark::State& state) {
  Server server;
  // One handle serves all requests, which lets curl reuse the connection.
  CURL* request = curl_easy_init();
  std::string reply;
  curl_easy_setopt(request, CURLOPT_URL, (server.address + "Connect").c_str());
  // The star turns off any proxy set in the environment, so the requests go straight to the
  // server.
  curl_easy_setopt(request, CURLOPT_NOPROXY, "*");
  curl_easy_setopt(request, CURLOPT_POSTFIELDS, "{\"sv\":[{\"cv\":\"a\",\"rc\":1,\"rf\":0}],\"cmn\":[]}\n");
  curl_easy_setopt(request, CURLOPT_WRITEFUNCTION, Append);
  curl_easy_setopt(request, CURLOPT_WRITEDATA, &reply);
  for (auto _ : state) {
    for (int i = 0; i < Count; i++) {
      reply.clear();
      if (curl_easy_perform(request) != CURLE_OK) state.SkipWithError("no reply");
    }
  }
  curl_easy_cleanup(request);
}
// Real time, because the thread that is measured spends part of it waiting for the server.
BENCHMARK(BareRequests)->Name("requests/10000 by the bare library")->Unit(benchmark::kMillisecond)->UseRealTime();

void GameRequests(benchmark::State& state) {
  Server server;
  engine::World world;
  const engine::Connection web = world.onNetwork.Connect(&engine::WebRequest::StepAll);
  engine::SceneObject::Create("Resident").Add<HttpClient>();
  SocialsvClient client("key", server.address);
  // Declared after the client it polls, so it is disconnected before the client is destroyed.
  const engine::Connection polling = world.onInput.Connect({&client, &SocialsvClient::Poll});
  int answered = 0;
  const SocialsvProtoGen::RecvSuccessCallback<proto::ConnectReceiveData> count(&client, [&](auto) { answered++; });
  for (auto _ : state) {
    for (answered = 0; answered < Count;) {
      const int before = answered;
      // The next request leaves only when the callback has counted the reply to this one; until
      // then frames of the world keep the network and the polling going.
      SocialsvProtoGen::Send(proto::ConnectSendData(), count);
      while (answered == before) world.Frame();
    }
  }
}
BENCHMARK(GameRequests)->Name("requests/10000 by the game")->Unit(benchmark::kMillisecond)->UseRealTime();

} // namespace
