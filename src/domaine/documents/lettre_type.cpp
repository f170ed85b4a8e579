/*
 * Describes how letter templates are stored, answers questions about them and supplies the letters
 * the program brings itself. The constructor declares the fields and registers a manager, which
 * adds the missing initial letters through the creation function given by SetCreation. Records of
 * older bases pass through ApresLecture, which fills in what their layout lacked, including the
 * origin. That origin, with the recipient, later tells the manager which letters exist and
 * EstModifiable which ones are protected.
 */
#include "domaine/documents/lettre_type.h"

#include "application/langues/traductions.h"
#include "domaine/anciens/messages.h"
#include "domaine/articles_initiaux.h"
#include "domaine/base_xi.h"
#include "domaine/documents/fichier_externe.h"
#include "plateforme/fichiers/fichiers.h"
#include "plateforme/processus.h"
#include "types/temps/dates.h"

namespace {

// How bases below 7.0.99 know the letter with which teachers get their passwords.
constexpr Texte RS_LettreMotDePasse{"SupLettreTypeDefautMotDePasse", "Mot de passe"};

// One letter supplied by the program: the file to read and the values its template starts with.
struct LettreInitiale {
  TypeOrigineCreationLettreType origine;
  const char* fichier;
  TypeCategorieMessage categorie;
  TypeGenreIndividuMessage destinataire, cible;
  TypeOptionsVisibiliteMessage visibilite;
};
// Origin and recipient together identify a row, both when looking for a missing letter and when
// protecting an existing one. Changing either in a row makes the letter already in a base look
// missing, and it would be created again.
constexpr std::array<LettreInitiale, 3> kLettresInitiales = {{
    {OCLT_Pre_EnsMotDePasse, "ENS_MOTDEPASSE.COU", CM_MotDePasse, GIM_Enseignant, GIM_Enseignant, {}},
    {OCLT_Pre_EtuReleveAbs, "ETU_RELEVEABS.COU", CM_Absence, GIM_Etudiant, GIM_Etudiant, {OVM_Etudiants}},
    {OCLT_Pre_ParReleveAbs, "PAR_RELEVEABS.COU", CM_Absence, GIM_Parent, GIM_Etudiant, {OVM_Etudiants}},
}};

class ArticlesInitiauxLettreType : public TGestionnaireArticlesInitiauxCX {
 public:
  using TGestionnaireArticlesInitiauxCX::TGestionnaireArticlesInitiauxCX;

  // Nothing happens in search-only mode or while no creation function is set, as an empty
  // std::function tests false. Running it again adds no duplicate of a letter found by recipient
  // and origin, whatever its label.
  void GererArticlesPreExistants(bool chercherSeulement) override {
    const TXiLettreTypeCX& lettres = FBaseXiCX.LettreType;
    if (chercherSeulement || !lettres.Creation()) return;
    for (const LettreInitiale& initiale : kLettresInitiales) {
      // Zero means that no template was found, so article numbers in use are never 0 here.
      if (lettres.FIndexParDestinataireEtOrigineCreation.Trouver(initiale.destinataire, initiale.origine) != 0)
        continue;
      const std::optional<Octets> document = Document(initiale);
      if (document) lettres.Creation()(Lettre(initiale), initiale.fichier, *document);
    }
  }

 private:
  // One that cannot be read must cost neither the others nor the base: it is tried again at the next opening.
  std::optional<Octets> Document(const LettreInitiale& initiale) const try {
    // The function-try-block covers this whole expression but catches only EFichier; other
    // exceptions still go up to the caller.
    return TryLireFichier(FBaseXiCX.LettreType.DossierDuCourrier / initiale.fichier);
  } catch (const EFichier&) {
    return std::nullopt;
  }

  // Ident and NumeroFichierExterne are left at 0 here, since the document is handed to the
  // creation function separately. The options become a number: {OVM_Etudiants} gives 1 and {}
  // gives 0.
  TypeLettreType Lettre(const LettreInitiale& initiale) const {
    return {.OrigineCreation = initiale.origine,
            .Libelle = OrigineCreationLettreTypeEnLibelle(initiale.origine),
            .Categorie = initiale.categorie,
            .DateCreation = Maintenant(),
            .GenreDestinataire = initiale.destinataire,
            .GenreCible = initiale.cible,
            .OptionsVisibilite = OptionsVisibiliteMessageEnCardinal(initiale.visibilite)};
  }
};

}  // namespace

// The last list is the layout read below 7.0.99. It has no origin, person concerned or file
// presence, which is why ApresLecture works them out. The reference to the external file may not
// be null, while the one to the following letter may.
TXiLettreTypeCX::TXiLettreTypeCX(TBaseXiCX& base)
    : TXiCX(base,
            Declare<R>("TXiLettreTypeCX", "LETTRETYPE")
                .champ("Ident", &R::Ident)
                .champ("OrigineCreation", &R::OrigineCreation)
                .champ("Libelle", &R::Libelle)
                .champ("Categorie", &R::Categorie)
                .refIdent("IdentLettreTypeSuivante", &R::IdentLettreTypeSuivante, "TXiLettreTypeCX", Nul::Autorise)
                .champ("DelaiLettreTypeSuivante", &R::DelaiLettreTypeSuivante)
                .ref("NumeroFichierExterne", &R::NumeroFichierExterne, "TXiFichierExterne", Nul::Interdit)
                .champ("DateCreation", &R::DateCreation)
                .champ("GenreDestinataire", &R::GenreDestinataire)
                .champ("GenreCible", &R::GenreCible)
                .champ("ProposeeParDefaut", &R::ProposeeParDefaut)
                .champ("ProduitsUtilisateurs", &R::ProduitsUtilisateurs)
                .champ("OptionsVisibilite", &R::OptionsVisibilite)
                .champ("FichierPresent", &R::FichierPresent)
                .existeDepuis({7, 0, 0})
                .avant({7, 0, 99}, {"Ident",
                                    {"Libelle", TexteAnsi(40)},
                                    "Categorie",
                                    "GenreDestinataire",
                                    "NumeroFichierExterne",
                                    "DateCreation",
                                    1,
                                    "ProposeeParDefaut"})) {
  base.SetGestionnaireArticlesInitiaux(*this, std::make_unique<ArticlesInitiauxLettreType>(base));
}

// Results follow the order of the kinds, then of the categories, then of the labels within each
// pair. A template has one kind and one category, so no number comes twice; an empty set on either
// side gives an empty list.
TCardinalDynArray TXiLettreTypeCX::NumerosArticlesGenresDestinataireEtCategories(
    const TypeGenresIndividuMessage& genres, const TypeCategoriesMessage& categories) const {
  TCardinalDynArray lettres;
  for (const TypeGenreIndividuMessage genre : genres) {
    for (const TypeCategorieMessage categorie : categories) {
      const PlageArticles suite = FIndexParDestinataireCategorieEtLibelle.Egaux(genre, categorie);
      lettres.insert(lettres.end(), suite.begin(), suite.end());
    }
  }
  return lettres;
}

// The default flag alone is not enough: the base must also know the document, or there would be
// nothing to propose.
bool TXiLettreTypeCX::AvecUnArticleProposeParDefautGenreDestinataireEtCategorie(TypeGenreIndividuMessage genre,
                                                                                TypeCategorieMessage categorie) const {
  return std::ranges::any_of(NumerosArticlesGenreDestinataireEtCategorie(genre, categorie), [this](Cardinal numero) {
    return Get(numero).ProposeeParDefaut && AvecArticleNumero(numero);
  });
}

// Goes from the template to its external file, then searches by that file's name among files of
// the letter template kind. An unknown number gives false.
bool TXiLettreTypeCX::AvecArticleNumero(Cardinal numero) const {
  const R* lettre = TryGet(numero);
  return lettre && AvecNomFichier(FBase.FichierExterne.NomFichier(lettre->NumeroFichierExterne));
}

bool TXiLettreTypeCX::AvecNomFichier(std::string_view nomFichier) const {
  return FBase.FichierExterne.FichierExisteDejaEnBase(GenreLettreType, nomFichier);
}

// Reads the stored flag without looking at the disk, unlike the computation in ApresLecture.
bool TXiLettreTypeCX::AvecFichierPresentArticleNumero(Cardinal numero) const {
  const R* lettre = TryGet(numero);
  return lettre && lettre->FichierPresent;
}

// Others may bear the same origin, as those of older bases that are called "Mot de passe": the oldest one is ours.
bool TXiLettreTypeCX::EstModifiable(Cardinal numero) const {
  const R* lettre = TryGet(numero);
  // An unknown number counts as modifiable, for there is no program letter to protect.
  if (!lettre) return true;
  const auto memeUsage = [lettre](const LettreInitiale& initiale) {
    return initiale.origine == lettre->OrigineCreation && initiale.destinataire == lettre->GenreDestinataire;
  };
  if (std::ranges::none_of(kLettresInitiales, memeUsage)) return true;
  // Only the smallest Ident of the pair is protected. With Idents 5 and 9 sharing origin and
  // recipient, 9 finds 5 before it and may be changed; 5 finds none and may not.
  return std::ranges::any_of(
      FIndexParDestinataireEtOrigineCreation.Lister(lettre->GenreDestinataire, lettre->OrigineCreation),
      [&](Cardinal autre) { return Get(autre).Ident < lettre->Ident; });
}

std::filesystem::path TXiLettreTypeCX::CheminCourrierApplication() {
  return CheminExecutable().parent_path() / "Courrier";
}

void TXiLettreTypeCX::ApresLecture(R& lettre, ContexteLecture& contexte) const {
  // Set before the version test so that both ways out of the method leave it true.
  lettre.EstExtrait = true;
  // Recent records carry all their fields, so only their products are checked, which may throw
  // ERangeError.
  if (contexte.version >= NumeroVersion{7, 0, 99}) return VerifierProduitsMessage(lettre.ProduitsUtilisateurs);
  ConvertirAncienModele(lettre);
  // Copied after the conversion, so it takes the recipient as the conversion left it.
  lettre.GenreCible = lettre.GenreDestinataire;
  // The label is the only clue to the origin. An old record therefore never gets one of the
  // absence origins.
  lettre.OrigineCreation = lettre.Libelle == RS_LettreMotDePasse() ? OCLT_Pre_EnsMotDePasse : OCLT_Utilisateur;
  // Present requires three things in turn: a known external file, of the right kind, whose path
  // can be queried on disk. The null test must come first, as the next one reads the record.
  const TypeFichierExterne* document = FBase.FichierExterne.TryGet(lettre.NumeroFichierExterne);
  lettre.FichierPresent = document && document->Genre == GenreLettreType &&
                          TryEtat(FBase.FichierExterne.CheminComplet(lettre.NumeroFichierExterne)).has_value();
}
