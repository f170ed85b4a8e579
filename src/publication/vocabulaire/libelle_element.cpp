/*
 * Builds the label of a subject, a pupil or a resource out of the elements that the caller asked
 * for. StrLibelleElement finds the article and passes a fresh Libelle to the function for its
 * genre, which adds the wanted elements in a fixed order and leaves the result in `texte`. The
 * functions share that Libelle: its set decides what is written, its separator what stands
 * between. Several of them assign `texte` outright, so every label needs a new one. A number
 * without article leaves the text empty.
 */
#include "publication/vocabulaire/libelle_element.h"

#include "domaine/base_xi.h"
#include "domaine/cours/matiere.h"
#include "domaine/eleves/eleve.h"
#include "domaine/parametres/site.h"
#include "domaine/referentiel/civilite.h"
#include "domaine/referentiel/site.h"
#include "domaine/ressources/partition.h"
#include "domaine/ressources/relation_ressource_partition.h"
#include "domaine/ressources/ressource.h"
#include "plateforme/textes.h"
#include "regles/affichage/textes.h"
#include "regles/ressources/ressources.h"

using enum TypeElementLibelle;

namespace {

// The label of one article while it is written.
struct Libelle {
  // The base, the set and the separator belong to the caller and are only referred to, so a
  // Libelle must not outlive the call that made it.
  const TBaseXiCX& base;
  const TypeElementsLibelle& elements;
  std::string_view separateur;
  std::string texte = {};

  bool Avec(TypeElementLibelle element) const { return elements.Contient(element); }
  // The text when its element is asked for.
  std::string_view Si(TypeElementLibelle element, std::string_view valeur) const {
    // The value is worked out before the call, even when its element was not asked for; the empty
    // view then makes Joindre skip it.
    return Avec(element) ? valeur : std::string_view();
  }
  // Empty parts add no separator: with " - ", the parts "A", "" and "B" give "A - B".
  void Joindre(std::string_view partie) {
    if (partie.empty()) return;
    if (!texte.empty()) texte += separateur;
    texte += partie;
  }
  // "gr" becomes "<gr> ". LibellePartie relies on that last blank to know that no separator is
  // needed.
  void EntreChevrons(std::string_view nom, std::string_view suite = "> ") {
    if (!nom.empty()) texte.append("<").append(nom).append(suite);
  }
  std::string Nom(const std::string& nom) const { return Avec(ElementLibelle_NomMajuscules) ? Majuscules(nom) : nom; }
  std::string Prenom(const std::string& prenom) const {
    return Avec(ElementLibelle_InitialesPrenom) ? StrInitialesPrenom(prenom) : prenom;
  }
};

void LibelleMatiere(Libelle& l, const TypeMatiere& matiere) {
  l.texte = l.Si(ElementLibelle_Code, matiere.CodeMatiere);
  l.Joindre(l.Si(ElementLibelle_Libelle, matiere.Libelle));
  l.Joindre(l.Si(ElementLibelle_LibelleLong, matiere.NomComplet));
}

// Only the code is set off by the separator; title, name and first name follow with blanks between
// them: "DUP - M. Dupont Jean" for the code "DUP".
void LibelleProfesseur(Libelle& l, Cardinal numero, const TypeRessource& professeur) {
  const bool nomme = l.Avec(ElementLibelle_Libelle) || l.Avec(ElementLibelle_Prenom);
  l.texte = l.Si(ElementLibelle_Code, professeur.Code);
  if (!l.texte.empty() && (nomme || l.Avec(ElementLibelle_Civilite))) l.texte += l.separateur;
  const std::string_view civilite = l.Si(ElementLibelle_Civilite, CiviliteRessource(l.base, numero));
  l.texte += civilite;
  if (!civilite.empty() && nomme) l.texte += ' ';
  if (l.Avec(ElementLibelle_Libelle)) {
    l.texte += l.Nom(professeur.Nom);
    if (!l.texte.empty() && l.Avec(ElementLibelle_Prenom)) l.texte += ' ';
  }
  if (l.Avec(ElementLibelle_Prenom)) l.texte += l.Prenom(professeur.Prenom);
}

void LibelleEleve(Libelle& l, const TypeEleve& eleve) {
  // A pupil whose title is not found, or has no name, gets a label that starts with the name.
  const TypeCivilite* civilite = l.base.Civilite.TryGet(eleve.NumeroCivilite);
  if (civilite && !civilite->Nom.empty() && l.Avec(ElementLibelle_Civilite)) l.texte = civilite->Nom + ' ';
  if (l.Avec(ElementLibelle_Libelle)) l.texte += l.Nom(eleve.Nom);
  if (!l.texte.empty()) l.texte += ' ';
  if (l.Avec(ElementLibelle_Prenom)) l.texte += l.Prenom(eleve.Prenom);
}

void LibelleRegroupement(Libelle& l, const TypeRessource& groupe) {
  l.Joindre(l.Si(ElementLibelle_Code, groupe.Code));
  l.Joindre(l.Si(ElementLibelle_Libelle, groupe.Nom));
  // The brackets go around the joined text at the end, as in "[G1 - Latin]"; an empty text gets
  // none.
  if (!l.texte.empty() && !l.Avec(ElementLibelle_SansCrochets)) l.texte = '[' + l.texte + ']';
}

void LibelleSalle(Libelle& l, Cardinal numero, const TypeRessource& salle) {
  // Replaces the caller's separator for each Joindre below.
  l.separateur = " - ";
  const TypeRessource* groupe = l.Avec(ElementLibelle_GroupeDeSalles)
                                    ? l.base.Ressource.TryGet(TRequetesSalles::NumeroGroupeDeSalles(l.base, numero))
                                    : nullptr;
  // The group shows the same field as the room, code before code and name before name: the code
  // "B12" in a group of code "A" gives "<A>B12".
  const auto dansSonGroupe = [&](const std::string& nom, std::string TypeRessource::*champ) {
    return groupe ? '<' + groupe->*champ + '>' + nom : nom;
  };
  if (l.Avec(ElementLibelle_Code)) l.texte = dansSonGroupe(salle.Code, &TypeRessource::Code);
  // The name is tested here because Joindre could not do it: with a group, an empty name would
  // still give "<Bâtiment A>".
  if (l.Avec(ElementLibelle_Libelle) && !salle.Nom.empty()) l.Joindre(dansSonGroupe(salle.Nom, &TypeRessource::Nom));
  l.Joindre(l.Si(ElementLibelle_LibelleLong, LibelleSalleNumero(l.base, numero)));
  if (l.Avec(ElementLibelle_Site) && l.base.ParametresSite->SitesActifs()) {
    l.Joindre(l.base.Site.GetNom(salle.NumeroSite));
  }
}

void LibelleClasse(Libelle& l, Cardinal numero, const TypeRessource& classe) {
  l.texte = l.Si(ElementLibelle_CodeClasse, classe.Code);
  if (l.Avec(ElementLibelle_NomClasse)) l.texte += l.texte.empty() ? classe.Nom : " - " + classe.Nom;
  l.Joindre(l.Si(ElementLibelle_LibelleLongClasse, NomCompletClasseNumero(l.base, numero)));
}

// Code and name share one pair of brackets: "<1A - Première A> ". With the code alone the bracket
// closes without a blank, so a part code written right after it touches it: "<1A>gr1".
void ClasseDePartie(Libelle& l, const TypeRessource& classe) {
  const std::string_view code = l.Si(ElementLibelle_CodeClasse, classe.Code);
  const std::string_view nom = l.Si(ElementLibelle_NomClasse, classe.Nom);
  if (code.empty()) return l.EntreChevrons(nom);
  l.EntreChevrons(code, nom.empty() ? ">" : l.separateur);
  if (!nom.empty()) l.texte.append(nom).append("> ");
}

void LibellePartie(Libelle& l, Cardinal numero, const TypeRessource& partie) {
  const TypePartition* partition =
      l.base.Partition.TryGet(l.base.RelationRessourcePartition.NumeroPartitionDeRessourceNumero(numero));
  // The class is reached through the partition, so a part without partition has neither in front.
  const TypeRessource* classe = partition ? l.base.Ressource.TryGet(partition->NumeroClasse) : nullptr;
  if (classe && l.Avec(ElementLibelle_ClasseDePartie)) ClasseDePartie(l, *classe);
  if (partition) l.EntreChevrons(l.Si(ElementLibelle_Partition, partition->Nom));
  // "<>" stands where its class and partition would be: without it "A1" could as well be a class.
  const bool nue = l.texte.empty() && !l.Avec(ElementLibelle_SansCrochets);

  // `nue` is settled before the part's own elements, since they fill the text. A first element
  // gets "<>" if `nue` holds, one after "> " follows directly, another gets the separator: code
  // "A1" and name "Groupe 1" give "<>A1 - Groupe 1", the name after a partition "P" gives "<P>
  // Groupe 1".
  const auto ajouter = [&](std::string_view nom) {
    if (nom.empty()) return;
    if (l.texte.empty()) {
      if (nue) l.texte = "<>";
    } else if (l.texte.back() != ' ') {
      l.texte += l.separateur;
    }
    l.texte += nom;
  };
  const std::string_view code = l.Si(ElementLibelle_CodePartie, partie.Code);
  // Only a code that is there brings "<>"; otherwise `ajouter` writes it before the first name,
  // and a part with nothing to show stays empty.
  if (nue && !code.empty()) l.texte = "<>";
  l.texte += code;
  ajouter(l.Si(ElementLibelle_NomPartie, partie.Nom));
  ajouter(l.Si(ElementLibelle_LibelleLongPartie, NomCompletClasseNumero(l.base, numero)));
}

// The first three genres are taken as the caller gives them, without a look at the resource's own.
// Otherwise that own genre tells a class from a part, and a resource that is neither gets no
// label.
void LibelleRessource(Libelle& l, TypeGenreLibelle genre, Cardinal numero, const TypeRessource& ressource) {
  using enum TypeGenreLibelle;
  if (genre == GenreLibelle_Professeur) return LibelleProfesseur(l, numero, ressource);
  if (genre == GenreLibelle_Regroupement) return LibelleRegroupement(l, ressource);
  if (genre == GenreLibelle_Salle) return LibelleSalle(l, numero, ressource);
  if (ressource.Genre == TypeGenreRessource::Classe) return LibelleClasse(l, numero, ressource);
  if (ressource.Genre == TypeGenreRessource::TD || ressource.Genre == TypeGenreRessource::Option) {
    LibellePartie(l, numero, ressource);
  }
}

}  // namespace

std::string StrLibelleElement(const TBaseXiCX& base, const TypeElementsLibelle& elements, TypeGenreLibelle genre,
                              Cardinal numero, std::string_view separateur) {
  Libelle libelle{base, elements, separateur};
  if (genre == TypeGenreLibelle::GenreLibelle_Matiere) {
    if (const TypeMatiere* matiere = base.Matiere.TryGet(numero)) LibelleMatiere(libelle, *matiere);
  } else if (genre == TypeGenreLibelle::GenreLibelle_Eleve) {
    if (const TypeEleve* eleve = base.Eleve.TryGet(numero)) LibelleEleve(libelle, *eleve);
  } else if (const TypeRessource* ressource = base.Ressource.TryGet(numero)) {
    LibelleRessource(libelle, genre, numero, *ressource);
  }
  // A plain return would copy a member of a local object, hence the explicit move.
  return std::move(libelle.texte);
}

std::string StrInitialesPrenom(std::string_view prenom) {
  std::string initiales;
  // Only what precedes the first blank counts; without one, `find` gives npos and the whole stays.
  // "Jean-Pierre Marie" is cut to "Jean-Pierre", whose parts add "J." and then "-P.".
  prenom = prenom.substr(0, prenom.find(' '));
  while (!prenom.empty()) {
    const std::string_view partie = prenom.substr(0, prenom.find('-'));
    // The hyphen goes with its part, but the last part has none: for "Pierre" the minimum of 7 and
    // 6 keeps the cut within the text.
    prenom.remove_prefix(std::min(partie.size() + 1, prenom.size()));
    // A doubled or leading hyphen leaves an empty part, which has no initial.
    if (partie.empty()) continue;
    initiales.append(initiales.empty() ? "" : "-");
    initiales.append(Majuscules(partie.substr(0, PositionCaractere(partie, 1)))).append(".");
  }
  return initiales;
}
