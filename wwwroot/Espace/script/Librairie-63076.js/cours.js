"use strict";

// The content of a course by the number that the answers give it.
const Contenu = {
  matiere: 0,
  enseignants: 1,
  salles: 3,
  ponderation: 4,
  memo: 5,
  seance: 6,
  typologie: 7,
  dates: 8,
  heures: 9,
  site: 10,
  programme: 11,
  groupes: 12,
  promotions: 13,
  td: 14,
  options: 15,
};
const kPublic = 2; // the settings know groups, classes, TDs and options as one content

// Tabs, searches and the contents of courses stand where the school has put them.
const parPosition = (a, b) => reglage(a, "Position") - reglage(b, "Position");

// The forms of a timetable in the settings, and what these tell of a course in each, in the order of the school.
const kGrille = 0;
const kListe = 2;
const lireGenres = (reglages, forme) =>
  Lecture.enfants(Lecture.deGenre(reglages, "Affichage", forme), "Genre").sort(parPosition);

// In the order that the school has chosen, if it has. `contenuDe` tells the content of each.
const kOrdreInitial = [8, 9, 0, 1, 2, 3, 10, 4, 5, 6, 7, 11];
function ordonner(elements, contenuDe, reglages, forme) {
  const ordre = lireGenres(reglages, forme).map(Lecture.genre);
  const rangs = ordre.map((genre) => kOrdreInitial.indexOf(genre));
  if (rangs.every((rang, i) => i === 0 || rang > rangs[i - 1])) return elements;
  const rang = (element) => ordre.indexOf(genreDe(contenuDe(element)));
  return [...elements].sort((a, b) => rang(a) - rang(b));
}
const genreDe = (contenu) => (contenu >= Contenu.groupes ? kPublic : contenu);

// "Dupont#N#12#P#true[+]Durand#N#13#P#false": names, their Idents, and whether their timetable may be opened.
function lireElements(texte = "") {
  return texte
    .split("[+]")
    .filter(Boolean)
    .map((element) => {
      const [nom, suite = ""] = element.split("#N#");
      const [ident, publie] = suite.split("#P#");
      return { nom: Lecture.sansClasse(nom), ident: Number(ident), ouvrable: publie === "true" };
    });
}

const nommer = (elements) => elements.map(({ nom }) => nom).join(", ");
function nomsDe(seance, contenu) {
  const elements = lireElements(seance.contenus[contenu]);
  if (contenu < Contenu.td) return nommer(elements);
  // "<L1 Droit> TD2" is "TD2 <L1 Droit>": where room is short, the end is cut off.
  return elements.map(({ nom }) => nom.replace(/^(<.+?>) (.+)/, "$2 $1")).join(", ");
}

const kSansCouleur = "#D9E9EC";

// The courses of an answer, as far as they can be shown: in the list of a week those that overlap follow the box that
// stands for them, which tells nothing more.
function lireCours(listeCours, annee) {
  const genres = Lecture.enfants(listeCours, "Contenu").map(Lecture.genre);
  return Lecture.enfants(listeCours, "Cours")
    .map((element) => {
      // Only the last field may hold the separator.
      const [position, demande, , nombre, , fond, , appel, ...reste] = Lecture.libelle(element).split("|");
      const [place, duree] = position.split(">").map(Number);
      const textes = reste.join("|").split("?!");
      const contenus =
        demande === "true"
          ? { [Contenu.matiere]: textes[0] }
          : Object.fromEntries(genres.map((genre, i) => [genre, textes[i] ?? ""]));
      const debut = place % annee.placesParJour;
      return {
        ident: Lecture.ident(element), // of the booking request, when it stands for one
        demande: demande === "true",
        appel: appel === "true",
        semaine: Lecture.genre(element),
        nombre: Number(nombre),
        fond: /^#[0-9A-F]{6}$/i.test(fond) ? fond : kSansCouleur,
        contenus,
        colonne: place < annee.nonPlace ? annee.colonne(place) : null,
        debut,
        fin: debut + duree,
      };
    })
    .filter((cours) => cours.nombre === 1);
}

const parDate = (a, b) => a.semaine - b.semaine || a.colonne - b.colonne || a.debut - b.debut;

// Courses of a day, by groups of those that overlap; in a group each list holds courses that follow one another.
function regrouper(cours) {
  const groupes = [];
  for (const seance of [...cours].sort((a, b) => a.debut - b.debut || b.fin - a.fin)) {
    let groupe = groupes.at(-1);
    if (!groupe || seance.debut >= groupe.fin) {
      groupe = { debut: seance.debut, fin: seance.fin, listes: [] };
      groupes.push(groupe);
    }
    groupe.fin = Math.max(groupe.fin, seance.fin);
    const liste = groupe.listes.find((precedents) => precedents.at(-1).fin <= seance.debut);
    if (liste) liste.push(seance);
    else groupe.listes.push([seance]);
  }
  return groupes;
}
