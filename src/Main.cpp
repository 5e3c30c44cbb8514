#include "engine/host/DesktopHost.h"
#include "shell/StartGame.h"

int main() { return skip::DesktopHost().Run(skip::StartGame); }
