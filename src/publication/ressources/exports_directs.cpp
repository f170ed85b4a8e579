/*
 * Composes XML lists of teachers, classes, students and rooms, with an address for each entry.
 * Each list starts as a DocumentExporte, whose constructor writes the prolog and opens the root;
 * entries are then added in display order, and Terminer closes the root and changes the encoding.
 * The text stays in the program's own encoding until that last step. The table kListes supplies
 * the element name, style sheet and declarations, and its element names also serve as the genre in
 * timetable addresses.
 */
#include "publication/ressources/exports_directs.h"

#include <fmt/format.h>

#include <array>

#include "domaine/base_xi.h"
#include "domaine/eleves/eleve.h"
#include "domaine/eleves/relation_ressource_eleve.h"
#include "domaine/ressources/ressource.h"
#include "plateforme/textes.h"
#include "publication/parametres/http_parametres.h"
#include "regles/affichage/textes.h"
#include "regles/ressources/eleves.h"
#include "regles/ressources/ressources.h"

namespace {

// What is said of each kind of resource, by TypeHttpRessourceInternet.
struct ListeExportee {
  // The second becomes part of a path: "salle" gives xsl/salle.xsl.
  std::string_view element, feuilleDeStyle;
  std::string_view declaration;  // with those of its fields
};
// Indexed by the value of the kind, so the order of the entries must follow the enumeration. A
// kind beyond the table makes at() throw std::out_of_range.
constexpr std::array kListes = {
    ListeExportee{"ENSEIGNANT", "enseignant",
                  "  <!ELEMENT ENSEIGNANT (CODE,NOM,PRENOM,IDENTIFIANTCORMALEX)>\r\n"
                  "     <!ELEMENT CODE (#PCDATA)>\r\n"
                  "     <!ELEMENT NOM (#PCDATA)>\r\n"
                  "     <!ELEMENT PRENOM (#PCDATA)>\r\n"
                  "     <!ELEMENT IDENTIFIANTCORMALEX (#PCDATA)>\r\n"},
    ListeExportee{"DIPLOME", "diplome",
                  "  <!ELEMENT DIPLOME (CODE,MATIERE,IDENTIFIANTCORMALEX)>\r\n"
                  "     <!ELEMENT CODE (#PCDATA)>\r\n"
                  "     <!ELEMENT MATIERE (#PCDATA)>\r\n"
                  "     <!ELEMENT IDENTIFIANTCORMALEX (#PCDATA)>\r\n"},
    ListeExportee{"ETUDIANT", "etudiant",
                  "  <!ELEMENT ETUDIANT (NOM,PRENOM,DATENAISSANCE,IDENTIFIANTCORMALEX)>\r\n"
                  "     <!ELEMENT NOM (#PCDATA)>\r\n"
                  "     <!ELEMENT PRENOM (#PCDATA)>\r\n"
                  "     <!ELEMENT DATENAISSANCE (#PCDATA)>\r\n"
                  "     <!ELEMENT IDENTIFIANTCORMALEX (#PCDATA)>\r\n"},
    ListeExportee{"SALLE", "salle",
                  "  <!ELEMENT SALLE (CODE,NOM,IDENTIFIANTCORMALEX)>\r\n"
                  "     <!ELEMENT CODE (#PCDATA)>\r\n"
                  "     <!ELEMENT NOM (#PCDATA)>\r\n"
                  "     <!ELEMENT IDENTIFIANTCORMALEX (#PCDATA)>\r\n"},
};

// Characters that the encoding lacks become references, for which the section that holds them is left.
std::string EnIso88591(std::string_view document) {
  std::string octets;
  const std::u16string unites = EnUtf16(document);
  for (std::size_t i = 0; i < unites.size(); ++i) {
    std::uint32_t caractere = unites[i];
    // A character beyond U+FFFF takes two UTF-16 units, which are joined here, and ++i steps over
    // the second. For D83D DE00: 0x3D shifted by 10 bits is 0xF400, plus 0x200 and 0x10000 gives
    // 0x1F600. This counts on a high unit being followed by its low one.
    if ((caractere & 0xFC00) == 0xD800) caractere = 0x10000 + ((caractere & 0x3FF) << 10) + (unites[++i] & 0x3FF);
    // The first 256 code points have the same values in ISO-8859-1, so U+00E9 becomes the single
    // byte E9.
    if (caractere <= 0xFF) {
      octets += static_cast<char>(caractere);
    } else {
      // U+0152 becomes "]]>&#338;<![CDATA[", since a reference inside a CDATA section would be
      // read as plain text. It fits field values only: element names and declarations must stay
      // within the encoding, as they stand in no such section.
      octets += fmt::format("]]>&#{};<![CDATA[", caractere);
    }
  }
  return octets;
}

// Used in a fixed order: construct, call Ajouter once per entry, then Terminer. FListe refers to
// the constant table, so an instance can be returned by value without its reference dangling.
class DocumentExporte {
 public:
  DocumentExporte(TypeHttpRessourceInternet genre, std::string_view elements, std::string_view declarations)
      : FListe(kListes.at(genre)) {
    FTexte.append("<?xml version=\"1.0\" encoding=\"ISO-8859-1\"?>\r\n<?xml-stylesheet href=\"xsl/");
    FTexte.append(FListe.feuilleDeStyle).append(".xsl\" type=\"text/xsl\"?>\r\n<!DOCTYPE source [\r\n");
    FTexte.append("  <!ELEMENT LISTE (").append(elements).append(")>\r\n").append(declarations);
    FTexte.append("]>\r\n<LISTE>\r\n");
  }

  using Champ = std::pair<std::string_view, std::string_view>;
  // The fields must come in the order in which the element's declaration names them; the address
  // is added last because each declaration ends with it. The pairs are views, so temporaries such
  // as a formatted date need to live only until this call returns.
  void Ajouter(std::initializer_list<Champ> champs, std::string_view url) {
    FTexte += BaliseOuvrante(FListe.element);
    for (const auto& [nom, valeur] : champs) FTexte += LigneVariable(nom, valeur, TypeHttpString);
    FTexte += LigneVariable("IDENTIFIANTCORMALEX", url, TypeHttpString);
    FTexte += BaliseFermante(FListe.element);
  }
  // The closing tag is added to a copy, so FTexte itself stays open.
  std::string Terminer() { return EnIso88591(FTexte + BaliseFermante("LISTE")); }

 private:
  const ListeExportee& FListe;
  std::string FTexte;
};

// Those of all kinds, whichever is listed.
DocumentExporte DocumentDesRessources(TypeHttpRessourceInternet genre) {
  std::string declarations;
  for (const auto autre :
       {RessourceInternetEnseignants, RessourceInternetDiplomes, RessourceInternetSalles, RessourceInternetEtudiants}) {
    declarations += kListes.at(autre).declaration;
  }
  return {genre, "ENSEIGNANT, DIPLOME,SALLE,ETUDIANT", declarations};
}

DocumentExporte DocumentDUnGenre(TypeHttpRessourceInternet genre) {
  return {genre, kListes.at(genre).element, kListes.at(genre).declaration};
}

// The numbers are those of students and must exist. Their order is kept, so callers sort them
// beforehand.
void AjouterEleves(const TBaseXiCX& base, DocumentExporte& document, const TCardinalDynArray& eleves) {
  for (const Cardinal numero : eleves) {
    const TypeEleve& eleve = base.Eleve.Get(numero);
    document.Ajouter(
        {{"NOM", eleve.Nom}, {"PRENOM", eleve.Prenom}, {"DATENAISSANCE", DateNaissanceEleveNumero(base, numero)}},
        UrlEmploiDuTempsRessource(base, numero, RessourceInternetEtudiants));
  }
}

// The caller's url function decides where a class leads: to its timetable in one list, to the list
// of its students in the other.
void AjouterDiplomes(const TBaseXiCX& base, DocumentExporte& document, auto url) {
  for (const Cardinal numero : ListeRessourcesDuGenreParNom(base, TypeGenreRessource::Classe)) {
    const TypeRessource& classe = base.Ressource.Get(numero);
    document.Ajouter({{"CODE", classe.Code}, {"MATIERE", classe.Nom}}, url(numero));
  }
}

// UrlKrt("SALLE", "b12") gives "krt?genre=SALLE&identifiant=b12". Without a login there is nothing
// to point to, hence the empty text.
std::string UrlKrt(std::string_view page, std::string_view identifiant) {
  return identifiant.empty() ? "" : fmt::format("krt?genre={}&identifiant={}", page, identifiant);
}

}  // namespace

// The kind decides in which table the number is looked up, students or resources. The two must
// belong together, or the address would be taken from an unrelated record.
std::string UrlEmploiDuTempsRessource(const TBaseXiCX& base, Cardinal numero, TypeHttpRessourceInternet genre) {
  return UrlKrt(kListes.at(genre).element, genre == RessourceInternetEtudiants
                                               ? base.Eleve.Get(numero).Identifiant
                                               : base.Ressource.Get(numero).Identifiant);
}

std::string UrlListeElevesDiplome(const TBaseXiCX& base, Cardinal classe) {
  return UrlKrt("LISTEETUDIANT", base.Ressource.Get(classe).Identifiant);
}

std::string ComposerExportDirect(const TBaseXiCX& base, Cardinal code) {
  switch (code) {
    case 0:
      return CreerListeXmlRessources(base, RessourceInternetDiplomes);
    case 1:
      return CreerListeXmlRessources(base, RessourceInternetEtudiants);
    case 2:
      return CreerListeXmlRessources(base, RessourceInternetEnseignants);
    case 3:
      return CreerListeXmlRessources(base, RessourceInternetSalles);
    case 4:
      return CreerListeXmlDiplomes(base);
    case 5:
      return "<XML></XML>";
    default:
      return {};
  }
}

std::string CreerListeXmlRessources(const TBaseXiCX& base, TypeHttpRessourceInternet genre) {
  // This throws for a kind that the table lacks, before the branches below are reached; the last
  // of them can therefore take what remains as rooms.
  DocumentExporte document = DocumentDesRessources(genre);
  const auto url = [&](Cardinal numero) { return UrlEmploiDuTempsRessource(base, numero, genre); };
  if (genre == RessourceInternetEtudiants) {
    AjouterEleves(base, document, base.Eleve.FIndexParNomPrenomEtDateNaissance.NumerosArticles());
  } else if (genre == RessourceInternetDiplomes) {
    AjouterDiplomes(base, document, url);
  } else if (genre == RessourceInternetEnseignants) {
    for (const Cardinal numero : ListeRessourcesDuGenreParNom(base, TypeGenreRessource::Professeur)) {
      const TypeRessource& r = base.Ressource.Get(numero);
      document.Ajouter({{"CODE", r.Code}, {"NOM", r.Nom}, {"PRENOM", r.Prenom}}, url(numero));
    }
  } else {
    for (const Cardinal numero : ListeRessourcesDuGenreParNom(base, TypeGenreRessource::Salle)) {
      const TypeRessource& r = base.Ressource.Get(numero);
      document.Ajouter({{"CODE", r.Code}, {"NOM", r.Nom}}, url(numero));
    }
  }
  return document.Terminer();
}

std::string CreerListeXmlDiplomes(const TBaseXiCX& base) {
  DocumentExporte document = DocumentDUnGenre(RessourceInternetDiplomes);
  // Same entries as the list of classes above, but the root admits only DIPLOME and the addresses
  // lead to the students.
  AjouterDiplomes(base, document, [&](Cardinal classe) { return UrlListeElevesDiplome(base, classe); });
  return document.Terminer();
}

std::string CreerListeXmlElevesDeDiplome(const TBaseXiCX& base, std::string_view identifiant) {
  DocumentExporte document = DocumentDUnGenre(RessourceInternetEtudiants);
  const Cardinal classe = RessourceDuGenreParIdentifiant(base, TypeGenreRessource::Classe, identifiant);
  // The index puts the students of the class in order of name, first name and date of birth, as in
  // the full list of students.
  AjouterEleves(base, document,
                base.Eleve.FIndexParNomPrenomEtDateNaissance.TrierNumeros(ElevesDeClasse(base, classe)));
  return document.Terminer();
}
