#include <csignal>
#include <cstdlib>
#include <iostream>
#include <string>

#include "Server.h"

// Runs the server until it gets a signal to end. Port 0 selects any free port.
int main(int argumentCount, char** arguments) {
    int port = 0;
    std::string assetsFolder = "assets";
    for (int i = 1; i < argumentCount; i += 2) {
        std::string option = arguments[i];
        if (i + 1 < argumentCount && option == "--port") {
            port = std::atoi(arguments[i + 1]);
        } else if (i + 1 < argumentCount && option == "--assets") {
            assetsFolder = arguments[i + 1];
        } else {
            std::cerr << "usage: local_server [--port N] [--assets DIR]" << std::endl;
            return 2;
        }
    }

    // Block the signals before any thread starts, so that only this thread receives them.
    sigset_t stopSignals;
    sigemptyset(&stopSignals);
    sigaddset(&stopSignals, SIGINT);
    sigaddset(&stopSignals, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &stopSignals, nullptr);

    try {
        local_server::Server server(assetsFolder, port);
        std::cout << "listening on 127.0.0.1:" << server.Port() << std::endl;
        int signal = 0;
        sigwait(&stopSignals, &signal);
        // Ends the process without the server's destructor, which would wait until silent connections time out. There
        // is nothing to save.
        std::_Exit(0);
    } catch (const std::exception& error) {
        std::cerr << error.what() << std::endl;
        return 1;
    }
    return 0;
}
