// Sockets live on the game's own thread: what has arrived is handed out when the loop asks for it, between two frames.
#pragma once

void pollNetwork();
// For tests and for programs without frames: sleeps until something has arrived, at most so long.
void waitForNetwork(double seconds);

// The one event loop of all sockets, for the files of this folder.
namespace boost::asio {
class io_context;
}
boost::asio::io_context& networkContext();
