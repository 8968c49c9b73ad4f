#pragma once
// Talking to other programs and machines. The game itself connects nowhere unless the player asks for it.
//
//   Http.h                one request, one reply
//   WebSocket.h           messages both ways
//   LineConnection.h      lines of text over TCP
//   OneRequestListener.h  what the player's browser tells the game after a sign-in
//   Desktop.h             open an address in the browser, choose a file
//   Secrets.h             where tokens are kept
//
// Everything works on a thread of its own and is asked from the main thread, once a frame or in a routine; nothing here
// ever waits for the network.

#include "engine/net/Desktop.h"
#include "engine/net/Http.h"
#include "engine/net/LineConnection.h"
#include "engine/net/OneRequestListener.h"
#include "engine/net/Secrets.h"
#include "engine/net/WebSocket.h"
