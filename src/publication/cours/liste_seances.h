#pragma once

#include "publication/appel.h"

// FonctionListeDeSeances: what a course has in common with the other sessions of its series, then each of them.
void ComposerListeDeSeances(Appel& a);
