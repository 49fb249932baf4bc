/*
 * Joins the socket server to the account and game services, handing each event to its service and
 * replies back to the wire. `wire_` is declared last, so what its callbacks use is built before it
 * and outlives it.
 */
#include "practice/practice_server.h"

PracticeServer::PracticeServer(int port, const std::string& file)
    : world_(file),
      accounts_(world_),
      game_(world_, {.send = [this](int peer, std::string text) { wire_.send(peer, std::move(text)); },
                     .drop = [this](int peer) { wire_.drop(peer); }}),
      wire_(port, {.request = [this](const HttpRequest& request) { return accounts_.answer(request, this->port()); },
                   .message = [this](int peer, std::string_view text) { game_.message(peer, text); },
                   .gone = [this](int peer) { game_.gone(peer); }}) {}
