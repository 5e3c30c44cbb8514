/*
 * Joins a table's name and its problem into one logged error.
 */
#include "data/tables/ConfigTable.h"

#include "engine/core/Log.h"

namespace skip {

void ReportTable(std::string_view table, std::string_view problem) {
  Log::Error("Table " + std::string(table) + ", " + std::string(problem));
}

}  // namespace skip
