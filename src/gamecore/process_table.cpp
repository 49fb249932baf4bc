/*
 * Defines the table declared in the header, built with its config path.
 */
#include "gamecore/process_table.h"

ProcessTable mxProcessTable{"config/qn_processCsv"};
