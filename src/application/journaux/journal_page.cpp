#include "application/journaux/journal_page.h"

const std::string_view kPageJournalEvenements =
    "\xEF\xBB\xBF"
    R"html(<HTML>
<HEAD>
<META http-equiv="Content-Type" content="text/html; charset=utf-8">
<TITLE>Journal d'évènements</TITLE>
<STYLE id="Style" type="text/css">
BODY, TABLE, INPUT, SELECT, BUTTON { font: 12px Verdana, Arial, Helvetica, sans-serif }
FORM { margin-bottom: 12px; padding: 8px; background: #E6E6E6 }
LABEL { margin-right: 12px; white-space: nowrap }
INPUT { width: 3em }
TABLE { width: 100%; border-collapse: collapse }
TH { padding: 4px; border: 1px solid black; background: #BBBBBB; text-align: left }
TD { padding: 4px; border-bottom: 1px solid #BBBBBB; vertical-align: top; white-space: pre-wrap }
</STYLE>
<SCRIPT>
var Evenements = [];
var Colonnes = ["ProcessID", "Catégorie", "Priorité", "Description", "Detail", "Date", "Heure"];
var CouleursLigne = ["#FFFFFF", "#F3F3F3"];

function AjouterEvenement (AProcessID, ACategorie, APriorite, AInfos, ADetail, AStringDate, AStringTime) {
  var jour = AStringDate.split ("/");
  var heure = AStringTime.split (":");
  Evenements.push ({
    Champs: [AProcessID, ACategorie, APriorite, AInfos, ADetail, AStringDate, AStringTime],
    Date: new Date (jour [2], jour [1] - 1, jour [0], heure [0], heure [1], heure [2], heure [3]),
    Rang: Evenements.length
  });
}
</SCRIPT>
<SCRIPT>
function Element (AParent, ANom, ATexte) {
  var element = document.createElement (ANom);
  if (ATexte !== undefined) element.appendChild (document.createTextNode (ATexte));
  return AParent.appendChild (element);
}

// A list of the distinct values of a column.
function CreerListe (AFormulaire, AColonne) {
  var liste = Element (Element (AFormulaire, "LABEL", Colonnes [AColonne] + " "), "SELECT");
  var valeurs = {};
  Element (liste, "OPTION", "").value = "";
  Evenements.forEach (function (AEvenement) { valeurs ["_" + AEvenement.Champs [AColonne]] = true; });
  Object.keys (valeurs).sort ().forEach (function (AValeur) { Element (liste, "OPTION", AValeur.substr (1)); });
  return liste;
}

function CreerDate (AFormulaire, ALibelle) {
  var libelle = Element (AFormulaire, "LABEL", ALibelle + " ");
  return ["mois", "jour", "h", "mn"].map (function (AUnite) {
    var champ = Element (libelle, "INPUT");
    champ.title = AUnite;
    libelle.appendChild (document.createTextNode (" " + AUnite + " "));
    return champ;
  });
}

// Before the first value given they are those of the latest event. The year is the last in which that month has begun.
function LireDate (AChamps, ADefauts) {
  var derniere = Evenements.length ? Evenements [Evenements.length - 1].Date : new Date ();
  var v = [derniere.getMonth () + 1, derniere.getDate (), derniere.getHours (), derniere.getMinutes ()];
  var vide = true;
  AChamps.forEach (function (AChamp, i) {
    if (AChamp.value !== "") vide = false;
    if (!vide) v [i] = AChamp.value === "" ? ADefauts [i] : Number (AChamp.value);
  });
  if (vide) return null;
  var annee = derniere.getFullYear () - (v [0] > derniere.getMonth () + 1 ? 1 : 0);
  var joursDuMois = new Date (annee, v [0], 0).getDate ();
  return new Date (annee, v [0] - 1, Math.min (v [1], joursDuMois), v [2], v [3]);
}

function Afficher (ATableau, AListes, ADebut, AFin) {
  var debut = LireDate (ADebut, [1, 1, 0, 0]);
  var fin = LireDate (AFin, [12, 31, 23, 59]);
  if (debut !== null && fin !== null && fin < debut) fin.setFullYear (fin.getFullYear () + 1);
  var couleur = 1;
  var precedente = null;
  ATableau.innerHTML = "";
  var titres = Element (ATableau, "TR");
  Colonnes.forEach (function (AColonne) { Element (titres, "TH", AColonne); });
  Evenements.filter (function (AEvenement) {
    return AListes.every (function (AListe, i) { return AListe.value === "" || AListe.value === AEvenement.Champs [i]; })
      && (debut === null || AEvenement.Date >= debut)
      && (fin === null || AEvenement.Date < fin.getTime () + 60000);
  }).sort (function (a, b) { return b.Date - a.Date || a.Rang - b.Rang; }).forEach (function (AEvenement) {
    if (precedente !== AEvenement.Date.getTime ()) couleur = 1 - couleur;
    precedente = AEvenement.Date.getTime ();
    var ligne = Element (ATableau, "TR");
    ligne.style.backgroundColor = CouleursLigne [couleur];
    AEvenement.Champs.forEach (function (AChamp) { Element (ligne, "TD", AChamp); });
  });
}

function Initialisation () {
  var formulaire = document.getElementById ("Filtre");
  var tableau = document.getElementById ("Evenements");
  var listes = [0, 1, 2].map (function (AColonne) { return CreerListe (formulaire, AColonne); });
  var debut = CreerDate (formulaire, "Du");
  var fin = CreerDate (formulaire, "au");
  Element (formulaire, "BUTTON", "Valider");
  formulaire.onsubmit = function () { Afficher (tableau, listes, debut, fin); return false; };
  Afficher (tableau, listes, debut, fin);
}
</SCRIPT>
</HEAD>
<BODY onload="Initialisation ()">
<NOSCRIPT>Pour afficher le journal d'évènements vous devez activer le Javascript.</NOSCRIPT>
<FORM id="Filtre"></FORM>
<TABLE id="Evenements"></TABLE>)html";
