// Reads tables and texts as the game does and stops the build at what would
// fail there:  contentcheck CONTENT-FOLDER SOURCE-FOLDER
#include <iostream>

#include "Content.h"
#include "TableCheck.h"
#include "TextCheck.h"

int main(int count, char** words) {
  if (count != 3) {
    std::cerr << "contentcheck CONTENT-FOLDER SOURCE-FOLDER\n";
    return 2;
  }
  skip::check::Content content(words[1]);
  const skip::check::Texts texts(content);
  skip::check::CheckKeysInSource(content, texts, words[2]);
  skip::check::CheckTables(content, texts);
  return content.FaultCount() == 0 ? 0 : 1;
}
