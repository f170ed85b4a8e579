#include <fmt/format.h>

#include <algorithm>
#include <limits>
#include <map>

#include "domaine/cours/matiere.h"
#include "domaine/cursus/programme.h"
#include "domaine/cursus/programme_contenu.h"
#include "domaine/cursus/relation_programme_ressource.h"
#include "domaine/documents/document_joint.h"
#include "domaine/documents/relation_document_joint.h"
#include "regles/cours/cours.h"
#include "regles/numeros.h"
#include "serveur/saisies/documents_joints.h"
#include "services/articles.h"
#include "services/interfaces/pedagogie/programme.h"
#include "types/textes/chaine.h"

namespace {

constexpr Texte RS_ProgrammeDUnAutre{"Saisie_RS_ProgrammeDUnAutre", "Ce programme n'est pas le vôtre."};
constexpr Texte RS_HorsDuProgramme{
    "Saisie_RS_HorsDuProgramme",
    "Un élément ne fait pas, ou plus, partie de ce programme : ouvrez une autre page du site, puis revenez."};
constexpr Texte RS_SansNom{"Saisie_RS_SansNom", "Un programme et chacun de ses contenus doivent avoir un nom."};
constexpr Texte RS_ProgrammeHomonyme{"Saisie_RS_ProgrammeHomonyme", "Vous avez déjà un programme nommé \"%s\"."};
constexpr Texte RS_ContenuHomonyme{"Saisie_RS_ContenuHomonyme", "Ce programme a déjà un contenu nommé \"%s\"."};

constexpr Texte RS_ProgrammesTropLongs{
    "Saisie_RS_ProgrammesTropLongs",
    "Vos programmes sont trop longs : supprimez d'abord ce qui ne sert plus, ou prévenez l'établissement."};
constexpr Texte RS_ContenuTropLong{"Saisie_RS_ContenuTropLong",
                                   "Un contenu de ce programme est trop long, ou a trop de documents : partagez-le en "
                                   "plusieurs."};

constexpr Cardinal kSeancesMax = 1000;

// In bytes, as the site writes them, while everybody waits: all on a page of their teacher, and a content with each of
// its sessions, on the pages of all who attend them.
struct TailleProgrammes {
  std::size_t Total = 0, PlusLongContenu = 0;
};
constexpr TailleProgrammes kTailleMax = {3'000'000, 100'000};

TailleProgrammes MesurerProgrammes(const TBaseXiCX& base, Cardinal professeur) {
  constexpr std::size_t kFrais = 100, kFraisDocument = 300;
  TailleProgrammes taille{kFraisDocument * base.DocumentJoint.NumerosArticlesDeProfesseurNumero(professeur).size()};
  for (const Cardinal programme : base.Programme.NumerosArticlesDeRessourceNumero(professeur)) {
    const std::size_t nom = kFrais + base.Programme.Get(programme).Nom.size();
    taille.Total += nom + kFrais * base.RelationProgrammeRessource.FIndexParProgrammeEtIdent.Compter(programme);
    for (const Cardinal numero : base.ProgrammeContenu.FIndexParNoProgrammeEtNom.Egaux(programme)) {
      const TypeProgrammeContenu& article = base.ProgrammeContenu.Get(numero);
      const std::size_t contenu = kFrais + article.Nom.size() + article.Description.size() +
                                  kFraisDocument * base.RelationDocumentJoint.FIndexParProgrammeContenu.Compter(numero);
      taille.Total += contenu;
      taille.PlusLongContenu = std::max(taille.PlusLongContenu, nom + contenu);
    }
  }
  return taille;
}

// The L of an element, which no other article of that owner than `numero` bears.
template <typename Index>
std::string NomUnique(Saisie::Noeud noeud, const Index& parNom, Cardinal proprietaire, Cardinal numero,
                      const Texte& refus) {
  std::string nom = Saisie::Libelle(noeud);
  Exiger(!SansBlancsAutour(nom).empty(), RS_SansNom);
  const Cardinal homonyme = parNom.Trouver(proprietaire, nom);
  if (homonyme != 0 && homonyme != numero) RefuserSaisie(refus(nom));
  return nom;
}

bool EstRenomme(Saisie::Noeud noeud) { return Saisie::Etat(noeud) == XmlEtat_Modification && noeud.attribute("L"); }

// Names may change hands within an entry, even in a circle: all that are given up are free before one is taken. Until
// then their articles bear their numbers.
void LibererLesNoms(auto noeuds, const TXiClientServeur_& table, const auto& service) {
  for (const Saisie::Noeud noeud : noeuds) {
    if (!EstRenomme(noeud)) continue;
    const Cardinal numero = Saisie::Article(table, noeud);
    Reussir(service.ModifierNom(numero, fmt::format(" {}", numero)));
  }
}

// What stands below one programme, which is the teacher's.
class SaisieProgramme {
 public:
  SaisieProgramme(const Saisie& saisie, const SaisieDocuments& documents, Cardinal programme)
      : s(saisie), FDocuments(documents), FProgramme(programme) {}

  void Appliquer(Saisie::Noeud noeud) {
    for (const Saisie::Noeud service : noeud.children("Service")) AppliquerService(service);
    LibererLesNoms(noeud.children("Contenu"), s.Base.ProgrammeContenu, FContenus);
    for (const Saisie::Noeud contenu : noeud.children("Contenu")) AppliquerContenu(contenu);
  }
  // Once, however often the entry names the programme.
  void Conclure() const {
    if (!FOrdres.empty() || FAvecSuppression) Ordonner();
  }

 private:
  void AppliquerService(Saisie::Noeud noeud) const {
    const GenreXmlEtat etat = Saisie::Etat(noeud);
    if (etat == XmlEtat_Suppression || etat == XmlEtat_Modification) {
      EnleverService(*TXmlDonneesProduit::GetNumero(noeud));
    }
    if (etat != XmlEtat_Creation && etat != XmlEtat_Modification) return;
    const TCardinalDynArray publics = Ressources(noeud, "Public", kPublics);
    const TCardinalDynArray professeurs = Ressources(noeud, "Professeur", {TypeGenreRessource::Professeur});
    ExigerBienFormee(!publics.empty() || !professeurs.empty());
    Reussir(s.Service<IServiceProgramme>().AssocierUnService(FProgramme, publics, professeurs,
                                                             Saisie::Article(s.Base.Matiere, noeud.child("Matiere"))));
  }

  // Not EnleverLeServiceAssocieI: in a converted base the programmes of all teachers use the same numbers.
  void EnleverService(Cardinal service) const {
    TXiRelationProgrammeRessource& relations = s.Base.RelationProgrammeRessource;
    const TCardinalDynArray lignes = relations.FIndexParProgrammeEtIdent.Lister(FProgramme, service);
    Exiger(!lignes.empty(), RS_HorsDuProgramme);
    DetruireArticles(relations, lignes);
  }

  TCardinalDynArray Ressources(Saisie::Noeud service, const char* nom, const TypeListeGenreRessource& genres) const {
    TCardinalDynArray ressources;
    for (const Saisie::Noeud noeud : service.children(nom)) ressources.push_back(s.Ressource(noeud, genres));
    return TriesSansDoublon(ressources);
  }

  void AppliquerContenu(Saisie::Noeud noeud) {
    const GenreXmlEtat etat = Saisie::Etat(noeud);
    Cardinal contenu = 0;
    if (etat == XmlEtat_Creation) {
      Reussir(FContenus.Creer(FProgramme, NomDuContenu(noeud, 0), contenu));
    } else {
      contenu = Saisie::Article(s.Base.ProgrammeContenu, noeud);
      Exiger(s.Base.ProgrammeContenu.Get(contenu).NoProgramme == FProgramme, RS_HorsDuProgramme);
    }
    if (etat == XmlEtat_Suppression) return SupprimerContenu(contenu);
    if (EstRenomme(noeud)) Reussir(FContenus.ModifierNom(contenu, NomDuContenu(noeud, contenu)));
    if (etat != XmlEtat_Aucun) Decrire(noeud, contenu);
    for (const Saisie::Noeud document : noeud.children("DocumentJoint")) FDocuments.Rattacher(document, contenu);
  }

  // From the last rank, or each deletion would rewrite all the contents that follow.
  void SupprimerContenu(Cardinal contenu) {
    Reussir(FContenus.ModifierNoOrdre(contenu, std::numeric_limits<Integer>::max(), false));
    Reussir(FContenus.SupprimerTableau({contenu}, kAnnulerSiErreur));
    FOrdres.erase(contenu);
    FAvecSuppression = true;
  }

  std::string NomDuContenu(Saisie::Noeud noeud, Cardinal contenu) const {
    return NomUnique(noeud, s.Base.ProgrammeContenu.FIndexParNoProgrammeEtNom, FProgramme, contenu, RS_ContenuHomonyme);
  }

  void Decrire(Saisie::Noeud noeud, Cardinal contenu) {
    if (const Saisie::Noeud descriptif = noeud.child("Descriptif")) {
      Reussir(FContenus.ModifierDescription(contenu, Saisie::Chaine(descriptif)));
    }
    if (const Saisie::Noeud seances = noeud.child("NbrSeances")) {
      ExigerBienFormee(Saisie::Nombre(seances) <= kSeancesMax);
      Reussir(FContenus.ModifierNbSeance(contenu, static_cast<Integer>(Saisie::Nombre(seances))));
    }
    if (const Saisie::Noeud ordre = noeud.child("Ordre")) FOrdres[contenu] = std::max(Saisie::Nombre(ordre), 1u);
  }

  // Those that were given a rank take it, the others keep their order around them: 1 to n, without a gap.
  void Ordonner() const {
    TCardinalDynArray contenus = s.Base.ProgrammeContenu.NumerosArticlesDeProgrammeNumero(FProgramme);
    TCardinalDynArray classes = Retenus(contenus, [this](Cardinal contenu) { return FOrdres.contains(contenu); });
    std::erase_if(contenus, [this](Cardinal contenu) { return FOrdres.contains(contenu); });
    std::ranges::stable_sort(classes, {}, [this](Cardinal contenu) { return FOrdres.at(contenu); });
    for (const Cardinal contenu : classes) {
      const std::size_t avant = std::min<std::size_t>(FOrdres.at(contenu) - 1, contenus.size());
      contenus.insert(contenus.begin() + static_cast<std::ptrdiff_t>(avant), contenu);
    }
    Integer rang = 0;
    for (const Cardinal contenu : contenus) {
      if (s.Base.ProgrammeContenu.Get(contenu).NoOrdre != ++rang) {
        Reussir(FContenus.ModifierNoOrdre(contenu, rang, false));
      }
    }
  }

  const Saisie& s;
  const SaisieDocuments& FDocuments;
  const Cardinal FProgramme;
  const IServiceProgrammeContenu& FContenus = s.Service<IServiceProgrammeContenu>();
  std::map<Cardinal, Cardinal> FOrdres;  // that were asked for, by content
  bool FAvecSuppression = false;
};

// Answers its number.
Cardinal AppliquerAuProgramme(const Saisie& s, Cardinal professeur, Saisie::Noeud noeud) {
  const IServiceProgramme& service = s.Service<IServiceProgramme>();
  const GenreXmlEtat etat = Saisie::Etat(noeud);
  Cardinal programme = 0;
  const auto nom = [&] {
    return NomUnique(noeud, s.Base.Programme.FIndexParRessourceEtNom, professeur, programme, RS_ProgrammeHomonyme);
  };
  if (etat == XmlEtat_Creation) {
    Reussir(service.Creer(professeur, nom(), programme));
    return programme;
  }
  programme = Saisie::Article(s.Base.Programme, noeud);
  Exiger(s.Base.Programme.Get(programme).NoRessource == professeur, RS_ProgrammeDUnAutre);
  if (etat == XmlEtat_Suppression) Reussir(service.SupprimerTableau({programme}, kAnnulerSiErreur));
  if (EstRenomme(noeud)) Reussir(service.ModifierNom(programme, nom()));
  return programme;
}

}  // namespace

void SaisirProgrammes(const Saisie& s) {
  const Cardinal professeur = s.Professeur();
  s.ExigerPeuDArticles(2000);
  const TailleProgrammes avant = MesurerProgrammes(s.Base, professeur);
  SaisieDocuments documents(s, professeur);
  documents.CreerEtModifier();
  std::map<Cardinal, SaisieProgramme> programmes;
  const auto noeuds = s.Document.child("ListeProgrammes").children("Programme");
  LibererLesNoms(noeuds, s.Base.Programme, s.Service<IServiceProgramme>());
  for (const Saisie::Noeud noeud : noeuds) {
    const Cardinal programme = AppliquerAuProgramme(s, professeur, noeud);
    if (Saisie::Etat(noeud) == XmlEtat_Suppression) {
      programmes.erase(programme);
    } else {
      programmes.try_emplace(programme, s, documents, programme).first->second.Appliquer(noeud);
    }
  }
  for (const auto& [numero, programme] : programmes) programme.Conclure();
  documents.Supprimer();
  const TailleProgrammes apres = MesurerProgrammes(s.Base, professeur);
  Exiger(apres.PlusLongContenu <= std::max(avant.PlusLongContenu, kTailleMax.PlusLongContenu), RS_ContenuTropLong);
  Exiger(apres.Total <= std::max(avant.Total, kTailleMax.Total), RS_ProgrammesTropLongs);
}
