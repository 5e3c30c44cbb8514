// Builds a model of content/models for the game: models MODEL.json OUT.mesh
#include <cstdio>
#include <exception>

#include "Model.h"

int main(int count, char** words) try {
  if (count != 3) {
    std::fputs("models MODEL.json OUT.mesh\n", stderr);
    return 2;
  }
  skip::Model::Read(words[1]).Write(words[2]);
  return 0;
} catch (const std::exception& fault) {
  std::fprintf(stderr, "%s\n", fault.what());
  return 1;
}
