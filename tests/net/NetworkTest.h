/*
 * Gives network tests a game that moves on when the test says so. Requests leave through
 * HttpClient and Network, reach a server in a thread of its own, are noted there by Hear and
 * answered by the test's function. Reaches runs the frames in which the replies come back. The
 * list of requests is shared by both threads and guarded by hearing.
 */
#pragma once

#include <functional>
#include <mutex>
#include <string>
#include <vector>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/device/ManualClock.h"
#include "engine/files/Folders.h"
#include "engine/objects/World.h"
#include "engine/web/WebRequest.h"
#include "net/NetworkScreens.h"
#include "net/NetworkSettings.h"
#include "net/NetworkTmpl.h"
#include "net/http/HttpClient.h"
#include "tests/Quietness.h"
#include "tests/engine/web/LoopbackServer.h"

// Notes what the player would see. Messages stay open until the test closes them.
struct ScreensInTest : NetworkScreens {
  // The callback is kept for the test to call. A later message replaces it, while messages keeps
  // the texts of both.
  void OpenSystemSimpleMessage(const std::string& text, const Closed& onClosed) override {
    messages.push_back(text);
    close = onClosed;
  }
  void OpenSystemTopYesNo(const std::string& text, const engine::Callback<void(bool)>& onAnswer) override {
    messages.push_back(text);
    answer = onAnswer;
  }
  bool IsOpenWebView() override { return isWebViewOpen; }
  void CloseWebView() override { isWebViewOpen = false; }
  void PauseBattle(bool isPaused) override { isBattlePaused = isPaused; }
  void ForceReset() override { resets++; }

  std::vector<std::string> messages;
  Closed close;
  engine::Callback<void(bool)> answer;
  bool isWebViewOpen = false;
  bool isBattlePaused = false;
  int resets = 0;

 private:
  // The last member, so it is destroyed first and the game stops using these screens while their
  // other members still exist.
  engine::ScopedValue<NetworkScreens*> used_{replacement, this};
};

// The network of a game that runs frame by frame, and a server on this machine that answers as the test says.
struct NetworkTest : testing::Test {
  // One request in three parts: the path from its first line, the head up to the empty line, and
  // the body after it.
  struct Asked {
    std::string path;
    std::string head;
    std::string body;
  };

  NetworkTest() {
    // Comes before the objects are made, so files they write go to the test folder.
    engine::KeepFilesBelow(testing::TempDir() + "network_test");
    engine::SceneObject& resident = engine::SceneObject::Create("Resident");
    http = &resident.Add<HttpClient>();
    network = &resident.Add<Network>();
  }
  ~NetworkTest() override { engine::KeepFilesBelow(""); }

  // Every header in headers must end with \r\n itself, as Content-Length follows directly.
  static std::string Reply(const std::string& body, const std::string& headers = "",
                           const std::string& status = "200 OK") {
    return "HTTP/1.1 " + status + "\r\n" + headers + "Content-Length: " + std::to_string(body.size()) + "\r\n\r\n" +
           body;
  }

  // Runs frames, 20 ms of the game's time each, until it holds; a second without news is too long.
  testing::AssertionResult Reaches(const std::function<bool()>& condition) {
    // 1000 rounds are up to 20 seconds for the game but about one second of waiting. The condition
    // is looked at before the first frame, so one that holds already costs none.
    for (int i = 0; i < 1000; i++) {
      if (condition()) return testing::AssertionSuccess();
      engine::WebRequest::Rest(i == 0 ? 0 : 0.001);
      clock.Pass(0.02);
      world.Frame();
    }
    return testing::AssertionFailure() << "it never came to this";
  }
  bool IsIdle() const { return !http->isBusy(); }

  // Leaves the list empty, so the next call gives what came since.
  std::vector<Asked> TakeAsked() {
    std::lock_guard lock(hearing);
    return std::exchange(asked, {});
  }

  engine::ManualClock clock;
  Quietness log;
  ScreensInTest screens;
  engine::World world;
  engine::Connection transfers = world.onNetwork.Connect(&engine::WebRequest::StepAll);
  HttpClient* http;
  NetworkTmpl* network;

  // Runs in the server's thread, one request at a time.
  std::function<std::string(const Asked& request)> answer = [](const Asked&) { return Reply("{}"); };
  std::mutex hearing;
  std::vector<Asked> asked;
  // Stands below answer, hearing and asked because its thread uses them: it is made after them and
  // destroyed before them.
  engine::LoopbackServer server{[this](const std::string& request) { return Hear(request); }};

 private:
  std::string Hear(const std::string& request) {
    // From "GET /a HTTP/1.1" this takes what lies between the first two spaces, "/a".
    const size_t path = request.find(' ') + 1;
    const size_t head = request.find("\r\n\r\n");
    // Held while answer runs, too. An answer that called TakeAsked would wait for its own lock for
    // ever.
    std::lock_guard lock(hearing);
    asked.push_back(
        {request.substr(path, request.find(' ', path) - path), request.substr(0, head), request.substr(head + 4)});
    return answer(asked.back());
  }
};
