// Reads tables and texts as the game does, and what templates name, and stops the
// build at what would fail there. Then joins the texts of all languages into one table, and
// writes down what the desktop's menu says of the game:
//   contentcheck CONTENT-FOLDER SOURCE-FOLDER TABLE COMMENTS
#include <fstream>
#include <iostream>

#include "Content.h"
#include "JsonCheck.h"
#include "NameCheck.h"
#include "PlaceCheck.h"
#include "TableCheck.h"
#include "TextCheck.h"

int main(int count, char** words) {
  if (count != 5) {
    std::cerr << "contentcheck CONTENT-FOLDER SOURCE-FOLDER TABLE COMMENTS\n";
    return 2;
  }
  skip::check::Content content(words[1]);
  skip::check::CheckJson(content);
  if (content.FaultCount() > 0) return 1;  // what follows from it is no fault of its own
  const skip::check::Texts texts(content);
  skip::check::CheckKeysInSource(content, texts, words[2]);
  skip::check::CheckAccount(content);
  skip::check::CheckNames(content);
  skip::check::CheckPlaces(content);
  skip::check::CheckTables(content, texts);
  skip::check::CheckFonts(content, texts);
  if (content.FaultCount() > 0) return 1;
  const bool written = (std::ofstream(words[3]) << texts.Table()).flush() &&
                       (std::ofstream(words[4]) << texts.MenuComments()).flush();
  return written ? 0 : 1;
}
