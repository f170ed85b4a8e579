/*
 * Declares how subjects are stored, keeps the blank subject that serves as default, builds display
 * texts and fits hour limits to the grid after a read. The constructor calls into the user table
 * to describe the owner in old layouts, so that table must be built first. It also registers a
 * handler that puts the blank subject's number in FNumeroArticleVide, on which the default number
 * and the guards against deletion and change rely.
 */
#include "domaine/cours/matiere.h"

#include "domaine/anciens/elements.h"
#include "domaine/articles_initiaux.h"
#include "domaine/base_xi.h"
#include "domaine/droits/copie_utilisateur.h"
#include "domaine/parametres/temps.h"
#include "types/textes/chaine.h"

namespace {

class ArticlesInitiauxMatiere : public TGestionnaireArticlesInitiauxCX {
 public:
  using TGestionnaireArticlesInitiauxCX::TGestionnaireArticlesInitiauxCX;

  void GererArticleVide(bool chercherSeulement) override {
    TXiMatiere& matieres = FBaseXiCX.Matiere;
    // The filler does nothing because a new subject already has the empty label and code that are
    // searched for here.
    matieres.FNumeroArticleVide = TrouverOuCreer(
        matieres, matieres.NumeroArticleDeLibelleEtCodeMatiere("", ""), [](TypeMatiere&) {}, chercherSeulement);
  }
};

Declare<TypeMatiere> DeclareMatiere(TXiCopieUtilisateur& utilisateurs) {
  using R = TypeMatiere;
  const ElementsDe<R> noms = {{"CodeMatiere", TexteAnsi(16)},
                              {"Identifiant", TexteAnsi(80)},
                              {"Libelle", TexteAnsi(30)},
                              {"NomComplet", TexteAnsi(65)}};
  const ElementsDe<R> nombres = {"CouleurMatiere", "CoeffCCCA", "MaxHeuresJour", "MaxHeuresHebdo"};
  const ElementsDe<R> alignes = Suite<R>({noms, {1}, nombres, {4}});
  // In old layouts the owner is resolved through the user table: by name in those of 5.0.99 and
  // 6.0.99, by login in that of 7.0.99.
  const auto parNom = utilisateurs.ParNom(&R::Proprietaire);
  const auto parLogin = utilisateurs.ParLogin(&R::Proprietaire);
  return Declare<R>("TXiMatiere", "MATIERE")
      .champ("Ident", &R::Ident)
      .champ("CodeMatiere", &R::CodeMatiere)
      .champ("Identifiant", &R::Identifiant)
      .champ("Libelle", &R::Libelle)
      .champ("NomComplet", &R::NomComplet)
      .champ("CouleurMatiere", &R::CouleurMatiere)
      .champ("CoeffCCCA", &R::CoeffCCCA)
      .champ("MaxHeuresJour", &R::MaxHeuresJour)
      .champ("MaxHeuresHebdo", &R::MaxHeuresHebdo)
      .champ("EstPublie", &R::EstPublie)
      .champ("NonImprimable", &R::NonImprimable)
      .ref("Proprietaire", &R::Proprietaire, "TXiCopieUtilisateur", Nul::Autorise, kMuette)
      .fichier(".MAT")
      .avant({5, 0, 99}, Suite<R>({alignes, {"NonImprimable", {7, parNom}, "Ident"}}))
      .avant({6, 0, 99}, Suite<R>({alignes, {"EstPublie", "NonImprimable", {6, parNom}, "Ident"}}))
      .avant({7, 0, 99}, Suite<R>({{"Ident"}, noms, nombres, {"EstPublie", "NonImprimable", {36, parLogin}}}));
}

}  // namespace

TXiMatiere::TXiMatiere(TBaseXiCX& base) : TXiCX(base, DeclareMatiere(base.CopieUtilisateur)) {
  base.SetGestionnaireArticlesInitiaux(*this, std::make_unique<ArticlesInitiauxMatiere>(base));
}

std::string TXiMatiere::StrMatiereNumero(Cardinal numero, TypePartiesMatiere parties,
                                         std::string_view separateur) const {
  const R* matiere = TryGet(numero);
  if (!matiere) return {};
  const std::string_view code = parties.Code ? SansBlancsAutour(matiere->CodeMatiere) : "";
  const std::string_view nom = parties.NomComplet ? SansBlancsAutour(matiere->NomComplet) : "";
  // The label steps in when the parts asked for are blank, so the text is empty only for an
  // unknown number or a subject whose label is blank too.
  const bool avecLibelle = parties.Libelle || (code.empty() && nom.empty());
  std::string texte;
  for (const std::string_view partie : {code, avecLibelle ? SansBlancsAutour(matiere->Libelle) : "", nom}) {
    // Only two non-empty parts get a separator between them. With "-" the result is "MATH -
    // Maths"; with an empty separator the first blank is dropped, which gives "MATH Maths" with
    // one space instead of two.
    if (!texte.empty() && !partie.empty()) texte.append(separateur.empty() ? "" : " ").append(separateur).append(" ");
    texte += partie;
  }
  return texte;
}

void TXiMatiere::InitialiserArticle(R& matiere) const {
  // The reset comes first, since it would otherwise wipe the owner set below.
  matiere = R();
  matiere.Proprietaire = FBase.CopieUtilisateur.GetCopieUtilisateurDUtilisateurConnecte();
}

// Limits are counted in places of the grid, so they must follow when the grid is converted;
// without a conversion they stay as read. A limit that converts to 30 places on a day of 24
// becomes 24. The time settings are dereferenced here and must be present before subjects are read
// with a conversion.
void TXiMatiere::ApresLecture(R& matiere, ContexteLecture&) const {
  if (!FBase.ConversionGrille) return;
  const TypeParametresTemps& grille = *FBase.ParametresTemps;
  matiere.MaxHeuresJour = std::min(FBase.ConversionGrille->Nombre(matiere.MaxHeuresJour), grille.PlacesParJour);
  matiere.MaxHeuresHebdo = std::min(FBase.ConversionGrille->Nombre(matiere.MaxHeuresHebdo), grille.PlacesParSemaine);
}
