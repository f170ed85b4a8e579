"use strict";

GEspace.porte = porteEnseignant;
