// The whole client from its first frame, at the login screen of a new device.
#pragma once
#include "gamebase/text.h"
#include "gamelogic/login/login.h"
#include "in_game.h"
#include "practice/practice_server.h"

class AtLogin : public InGame {
 protected:
  AtLogin() {
    until("mxAccountWnd");
    wait(0.7);
  }

  World& world() { return client.practice()->world(); }
  Account& addAccount(const std::string& name, const std::string& password = "peach") {
    Account& account = world().accounts.add();
    account.name = name;
    account.setPassword(password);
    return account;
  }

  // And waits for whatever the servers have to say to it.
  void send(const std::string& button) {
    tap(button);
    wait(1.2);
    driver.waitFor("an answer", [] { return stage().isTouchEnabled(); });
  }
  void logIn(const std::string& name, const std::string& password = "peach") {
    type("inputName", name);
    type("inputPwd", password);
    send("btnLogin");
  }
};
