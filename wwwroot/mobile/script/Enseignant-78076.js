"use strict";

GEspace.porte = porteEnseignant;
GEspace.ongletPersonnel = 2;
