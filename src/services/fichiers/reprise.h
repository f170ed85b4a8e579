#pragma once

class TNetBase;
class TXiFichierExterne;

// Once the base is read by the program that owns it: each article gets the file that it describes, wherever a kill has
// left it, and nothing else stays of a change that was under way. Reads only what has left traces (see traces.h).
// Nothing is thrown: what the disk refuses waits for the next start, and the journal says so.
void ReprendreChangementsCoupes(const TNetBase& netBase, const TXiFichierExterne& fichiers);
