#include "engine/host/DesktopHost.h"
#include "hub/StartGame.h"

int main() { return skip::DesktopHost().Run(skip::StartGame); }
