/*
 * Checks that a table can be read, extended and saved in the folder for made charts. The command
 * creates an object whose component does all its work in OnStarted and then destroys it. A second
 * command deletes the last row of a named sheet.
 */
#include "ui/developer/SheetProbe.h"

#include "data/tables/SheetRowTool.h"
#include "engine/core/Engine.h"
#include "engine/core/Registered.h"
#include "engine/core/Text.h"
#include "engine/files/Files.h"
#include "shell/core/GameLog.h"
#include "shell/debug/Commands.h"

namespace skip {

static const Registered<SheetProbe> registered{"SheetProbe"};

namespace {

constexpr const char* kSheet = "Probe";
std::string Workbook() { return engine().files->Folder() + "/made"; }  // as the charts

const RegisteredCommand probe{100, "sheet-probe",
                              [] { Object::Create("SheetProbe").Add<SheetProbe>(); }};
const RegisteredCommand undo{101, "sheet-undo", [](const std::string& sheet) {
                               SheetRowTool::DeleteLastExcelData(Workbook(), {sheet});
                             }};

}  // namespace

void SheetProbe::OnStarted() {
  const std::string file = Workbook() + "/" + kSheet + ".txt";
  // A new file begins with two lines, because the columns are counted in the second.
  if (!Files::ReadPath(file)) Files::WritePath(file, "Rows to try things out\nNumber\n");
  Sheet sheet(Workbook(), kSheet);
  const auto columns = Split(sheet.lines.at(1), "\t").size();
  GameLog::Error("{0}: columns 1 to {1}, that is {1}; rows 1 to {2}, that is {2}", kSheet, columns,
                 sheet.lines.size());
  // Added after the report, so the row count in the log is the one before this run.
  sheet.lines.emplace_back("1");
  sheet.Save();
  object().Destroy();
}

}  // namespace skip
