#pragma once

class TNetBase;

// Gives a loaded base that has its services those of the program's own letters that it lacks. A failure goes to the
// journal: a school can work without them.
void CreerLettresInitiales(TNetBase& netBase);
