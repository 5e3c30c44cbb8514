// Reads tables and texts as the game does, and what templates name, and stops the
// build at what would fail there. Then joins the texts of all languages into one table:
//   contentcheck CONTENT-FOLDER SOURCE-FOLDER TABLE
#include <fstream>
#include <iostream>

#include "Content.h"
#include "NameCheck.h"
#include "TableCheck.h"
#include "TextCheck.h"

int main(int count, char** words) {
  if (count != 4) {
    std::cerr << "contentcheck CONTENT-FOLDER SOURCE-FOLDER TABLE\n";
    return 2;
  }
  skip::check::Content content(words[1]);
  const skip::check::Texts texts(content);
  skip::check::CheckKeysInSource(content, texts, words[2]);
  skip::check::CheckNames(content);
  skip::check::CheckTables(content, texts);
  skip::check::CheckFonts(content, texts);
  if (content.FaultCount() > 0) return 1;
  return (std::ofstream(words[3]) << texts.Table()).flush() ? 0 : 1;
}
