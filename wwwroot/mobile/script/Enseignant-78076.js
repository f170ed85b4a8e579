"use strict";

GEspace.preparer = connecterParJeton;
GEspace.porte = porteEnseignant;
GEspace.ongletPersonnel = 2;
