"use strict";

// All that pages ask of the school's settings, and what each says until somebody chooses. Lists hold the colours that
// the spaces of teachers, students and guests have at first: our look has its own in their place.
const kReglages = {
  // Everywhere
  NomEtablissement: "",
  ConserverNumerosCalendaires: true,
  AvecFicheCours: false,
  Position: 0, // of a tab, of an item of a course...
  Libelle: "",
  CouleurFond: "",
  CouleurTexte: "",
  Couleur: "", // the same, and what lies between, in pages of other sites

  // The home page
  TexteIntroductif: "",
  AdresseLogoEtablissement: "",
  AvecEnteteHauteurFixe: true,
  EnteteHauteurFixe: 150,
  EnteteHauteurPourcentage: 10,
  NomEtablissementCouleurTexte: "",
  NomEtablissementTailleTexte: 26,
  "Corps.CouleurFond": ["#FFFFFF"],
  NomEspace: "",
  NomEspaceTailleTexte: 14,
  NumeroGenreEspace: 0,
  TexteInformatif: "",
  BoutonAccesEspaceLongueur: 250,
  BoutonAccesEspaceHauteur: 100,

  // Each space and its tabs
  "Entete.CouleurFond": ["#FFFFFF", "#FFFFFF", "#FFFFFF"],
  "Entete.CouleurTexte": ["#631E03", "#340F57", "#1F5310"],
  CouleurIntermediaire: ["#EFD2B7", "#D6D6E8", "#CBE1CF"],
  CouleurListe: ["#FFF7E5", "#F2F4FF", "#CEF2D5"],
  EnteteNom: "",
  EnteteNomTailleTexte: 18,
  EnteteRappelNom: true,
  AfficherOnglets: true,
  AvecRecherche: true,
  AvecSaisie: true,
  AvecMotDePasse: false,

  // Teachers
  LongueurMotDePasse: 12,
  PeriodeConsultationIndispos: "",
  AvecDelaiMinSaisieIndispos: false,
  DelaiMinSaisieIndispos: 2,
  AutoriserSaisieMonoSemaine: true,
  AutoriserSaisieMultiSemaine: false,
  AutoriserSaisieSurPeriode: false,
  AutoriserSaisieInvalide: false,
  AutoriserCommentaire: true,
  AfficherDiagnostic: true,

  // The search
  NumeroGenreRecherche: 1,
  SaisieNomDansListe: false,
  MessageRecherche: "",
  MessageAucunElement: "",

  // Timetables
  AvecAffichageEnListe: true,
  AvecExportICAL: true,
  AfficherDomainePresence: true,
  AfficherCoursNonPlace: true,
  NePasAfficherSequences: false,
  DebutJournee: true,
  FinJournee: true,
  NePasAfficherDemiJournee: false,
  ModeAffichage: "",
};

// Nothing for a colour that the school has not chosen.
const couleurChoisie = (couleur, initiale) => (couleur === initiale ? "" : couleur);

// Spaces for phones lack some settings. Their numbers are 5 more than those of the spaces whose colours they have.
function reglage(categorie, nom) {
  const initial = kReglages[nom];
  const texte = Lecture.enfant(categorie, nom)?.textContent;
  if (Array.isArray(initial)) return couleurChoisie(texte ?? "", initial[Lecture.genre(categorie) % 5]);
  if (texte === undefined) return initial;
  return { boolean: texte === "true", number: Number(texte), string: texte }[typeof initial];
}

// Our look has sizes of its own: they grow and shrink with those of the school, as far as a phone can bear it.
const proportion = (categorie, nom) => Math.min(1.5, Math.max(0.7, reglage(categorie, nom) / kReglages[nom])) || 1;
