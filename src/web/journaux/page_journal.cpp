#include "web/journaux/page_journal.h"

#include <string_view>

#include "types/textes/retours_chariot.h"

namespace {

constexpr std::string_view kDebutPage =
    "\xEF\xBB\xBF"
    R"html(<HTML>
 <HEAD>
<META http-equiv="Content-Type" content="text/html; charset=utf-8">
<TITLE>Journal du serveur Http</TITLE>
<STYLE id="Style" type="text/css">
.hide { display: none }
.information, .titre, .titrebord, .titretableau, .recapitulatif, .recapitulatiftitre, .saisie, .contenu,
.contenuborddroit, .contenubordgauche { font-family: Verdana, Arial, Helvetica, sans-serif; padding: 4px 4px 2px 4px }
.information { font-size: 13px; background-color: #BBBBBB }
.titre, .titrebord, .titretableau { font-size: 11px; font-weight: bold; height: 25px; border: 1px solid black }
.saisie { font-size: 10px; height: 25px; border: 1px solid #BBBBBB }
.contenu, .contenuborddroit, .contenubordgauche { font-size: 10px; border-bottom: 1px solid #BBBBBB }
.contenuborddroit { border-left: 1px solid black }
.contenubordgauche { border-right: 1px solid black }
.recapitulatif, .recapitulatiftitre { font-size: 11px; border: 1px solid black }
.recapitulatiftitre { font-weight: bold; background-color: #BBBBBB }
</STYLE>
<SCRIPT>
var NbrRequetes = 4;
var Couleurs = ["green", "purple", "blue", "gray"];
var ColonnesDeTri = ["Heure", "IP", "Méthode", "Requête", "Statut", "Session", "Système", "Navigateur", "Message"];
var CouleursLigne = ["#FFFFFF", "#F3F3F3"];
var TableauEvenements = [];
var NbrEvenements = 0;
var ColonneTriee = 0;

function CreerEvenement (ANum, AValeurs) {
  var heure = AValeurs [0].split (":");
  var ligne = "";
  for (var i = 0; i < ColonnesDeTri.length; i++) {
    ligne += "<TD class=\"" + (i < ColonnesDeTri.length - 1 ? "contenu" : "contenubordgauche") + "\">"
      + (AValeurs [i] || "&nbsp;") + "</TD>";
  }
  return { Num: ANum, Valeurs: AValeurs, Date: 60 * parseInt (heure [0], 10) + parseInt (heure [1], 10), Ligne: ligne };
}

function AjouterEvenement (AStringDate, AIP, AMethode, ARequete, AStatut, ANumeroConnexion, ASysteme, ANavigateur, AMessage) {
  TableauEvenements [NbrEvenements] = CreerEvenement (NbrEvenements,
    [AStringDate, AIP, AMethode, ARequete, AStatut, ANumeroConnexion, ASysteme, ANavigateur, AMessage]);
  NbrEvenements++;
}

function ValeurDeTri (AEvenement, AColonne) {
  return AColonne === 0 ? AEvenement.Date : AEvenement.Valeurs [AColonne];
}

function TrierEvenements (AColonne) {
  TableauEvenements.sort (function (a, b) {
    var x = ValeurDeTri (a, AColonne), y = ValeurDeTri (b, AColonne);
    return x < y ? -1 : x > y ? 1 : a.Num - b.Num;
  });
  ColonneTriee = AColonne;
}

// Rows with the same value in the sorted column stand on the same colour.
function GetCouleurLigne (ACouleur, AEvenement, APrecedent) {
  if (!APrecedent) return 0;
  return AEvenement.Valeurs [ColonneTriee] === APrecedent.Valeurs [ColonneTriee] ? ACouleur : 1 - ACouleur;
}

function CalculerRequete () {
  var champs = document.forms ["Requete"].elements;
  var minutes = function (AHeure, AMinute) {
    return 60 * parseInt (champs [AHeure].value, 10) + parseInt (champs [AMinute].value, 10);
  };
  var requete = {
    Debut: minutes ("HeureDeb", "MinuteDeb"),
    Fin: minutes ("HeureFin", "MinuteFin"),
    Masquer: champs ["Masquer"].checked,
    Trier: champs ["Trier"].selectedIndex,
    Criteres: []
  };
  for (var i = 0; i < NbrRequetes; i++) {
    requete.Criteres.push ({
      NumeroConnexion: champs ["NumeroConnexion" + i].value,
      IP: champs ["IP" + i].value,
      Statut: champs ["Statut" + i].value
    });
  }
  return requete;
}

// "192.168.*" stands for every address that begins so.
function ComparerIP (ACritere, AIP) {
  var critere = ACritere.split ("."), ip = AIP.split (".");
  for (var i = 0; i < critere.length; i++) {
    if (critere [i] === "*") return true;
    if (critere [i] !== ip [i]) return false;
  }
  return critere.length === ip.length;
}

function CorrespondAuCritere (AEvenement, ACritere) {
  var valeurs = AEvenement.Valeurs;
  return (ACritere.NumeroConnexion !== "" && ACritere.NumeroConnexion === valeurs [5])
    || (ACritere.IP !== "" && ComparerIP (ACritere.IP, valeurs [1].split (" ") [0]))
    || (ACritere.Statut !== "" && ACritere.Statut === valeurs [4]);
}

// The row of an event; empty when the criteria leave it out.
function ConstruireLigneTableauEvenements (AEvenement, ARequete, ACouleur) {
  if (AEvenement.Date < ARequete.Debut || AEvenement.Date > ARequete.Fin) return "";
  var marques = "";
  for (var i = 0; i < NbrRequetes; i++) {
    if (CorrespondAuCritere (AEvenement, ARequete.Criteres [i])) {
      marques += "<TD width=\"8\" height=\"12\" bgcolor=\"" + Couleurs [i] + "\"></TD>";
    }
  }
  if (ARequete.Masquer && marques === "") return "";
  return "<TR bgcolor=\"" + CouleursLigne [ACouleur] + "\"><TD class=\"contenuborddroit\"><TABLE cellspacing=\"1\"><TR>"
    + marques + "</TR></TABLE></TD>" + AEvenement.Ligne + "</TR>";
}

function AfficherPage () {
  var requete = CalculerRequete ();
  if (requete.Trier !== ColonneTriee) TrierEvenements (requete.Trier);
  var lignes = ["<TABLE cellspacing=\"0\" width=\"100%\"><TR><TD class=\"titretableau\">&nbsp;</TD>"];
  for (var i = 0; i < ColonnesDeTri.length; i++) lignes.push ("<TD class=\"titretableau\">" + ColonnesDeTri [i] + "</TD>");
  lignes.push ("</TR>");
  var couleur = 0, precedent = null;
  for (var e = 0; e < NbrEvenements; e++) {
    var suivante = GetCouleurLigne (couleur, TableauEvenements [e], precedent);
    var ligne = ConstruireLigneTableauEvenements (TableauEvenements [e], requete, suivante);
    if (ligne === "") continue;
    lignes.push (ligne);
    couleur = suivante;
    precedent = TableauEvenements [e];
  }
  lignes.push ("</TABLE>");
  document.getElementById ("Page").innerHTML = lignes.join ("");
}

// The table as it is shown, to be copied.
function ExporterPage () {
  var fenetre = window.open ("");
  var zone = fenetre.document.body.appendChild (fenetre.document.createElement ("TEXTAREA"));
  zone.cols = 120;
  zone.rows = 40;
  zone.value = "<HTML><HEAD>" + document.getElementById ("Style").outerHTML + "</HEAD><BODY>"
    + document.getElementById ("Page").innerHTML + "</BODY></HTML>";
  zone.select ();
}

function ConstruireSaisie (ANom, ATaille) {
  return "<INPUT class=\"saisie\" type=\"text\" name=\"" + ANom + "\" size=\"" + ATaille + "\">";
}

function ConstruireHeure (ASuffixe) {
  return "<TD class=\"contenu\" rowspan=\"" + NbrRequetes + "\">" + ConstruireSaisie ("Heure" + ASuffixe, 2) + " h "
    + ConstruireSaisie ("Minute" + ASuffixe, 2) + " mn</TD>";
}

function ConstruireTableauRequetes (AAfficherCriteres) {
  var titres = ["", "Session", "IP", "Statut", "Heure de début", "Heure de  fin", "Trier par"];
  var html = "<FORM name=\"Requete\" onsubmit=\"AfficherPage (); return false;\"><TABLE cellspacing=\"0\""
    + (AAfficherCriteres ? "" : " class=\"hide\"") + "><TR><TD class=\"titre\">" + titres.join ("</TD><TD class=\"titre\">")
    + "</TD></TR>";
  for (var i = 0; i < NbrRequetes; i++) {
    html += "<TR><TD class=\"titrebord\" width=\"20\" bgcolor=\"" + Couleurs [i] + "\">&nbsp;</TD><TD>"
      + [ConstruireSaisie ("NumeroConnexion" + i, 12), ConstruireSaisie ("IP" + i, 16), ConstruireSaisie ("Statut" + i, 4)]
        .join ("</TD><TD>") + "</TD>";
    if (i === 0) {
      html += ConstruireHeure ("Deb") + ConstruireHeure ("Fin") + "<TD class=\"contenu\" rowspan=\"" + NbrRequetes
        + "\"><SELECT name=\"Trier\"><OPTION>" + ColonnesDeTri.join ("</OPTION><OPTION>") + "</OPTION></SELECT><BR><BR>"
        + "Chaque donnée correspondant à une ligne de critères sera marquée de la couleur correspondante.</TD>";
    }
    html += "</TR>";
  }
  return html + "<TR><TD class=\"information\" colspan=\"7\"><LABEL><INPUT type=\"checkbox\" name=\"Masquer\"> Extraire les "
    + "données recherchées</LABEL> <INPUT type=\"button\" value=\"Exporter\" onclick=\"ExporterPage ()\"> "
    + "<INPUT type=\"submit\" value=\"Valider\"></TD></TR></TABLE></FORM>";
}
</SCRIPT>
 </HEAD>
<BODY onload="AfficherPage ()">
<SCRIPT>document.write (ConstruireTableauRequetes ()html";

constexpr std::string_view kFinPage = R"html());</SCRIPT>
<TABLE width="100%"><TR><TD id="Page"></TD></TR></TABLE>
)html";

}  // namespace

std::string EnteteJournalEvenements(bool afficherCriteres) {
  std::string page(kDebutPage);
  page.append(afficherCriteres ? "true" : "false").append(kFinPage);
  return ConvertirRetoursChariot(page, TypeRetourChariot::CrLf);
}
