/*
 * Gives bodies to the services for letter models and for letters sent. Each Definir assigns
 * lambdas that later calls run on the tables of c.Base. A model or a letter is a row with an
 * external file: the file is created first, the row keeps its number, and DetruireAvecSonFichier
 * removes both. Deleting a model first clears the references to it, through the services of sent
 * letters and absences.
 */
#include "services/interfaces/messages/lettres.h"

#include "domaine/documents/lettre_envoyee.h"
#include "domaine/documents/lettre_type.h"
#include "domaine/eleves/absence_eleve.h"
#include "services/articles.h"
#include "services/fichiers/proprietaires.h"
#include "services/interfaces/eleves/absence.h"
#include "services/messages/envois.h"

namespace {

using FluxDeLettre = std::shared_ptr<TFluxSerialisable>;

// Calls members of s that are assigned later, such as ModifierLibelle. This works because the
// lambdas hold s by reference and read the member when they run.
void DefinirDocumentDuModele(IServiceLettreTypeCX& s, TServiceCX& c) {
  TXiLettreTypeCX& modeles = c.Base.LettreType;
  s.ModifierNomFichier = [&](Cardinal modele, const std::string& nom) {
    // Comes first, so that a refusal leaves the name of the file as it was.
    VerifierModifiable(modeles, modele);
    FichiersDe(c).RenommerFichier(modeles.Get(modele).NumeroFichierExterne, nom);
    // The label follows the file name without its last extension: "Rappel.v2.rtf" gives
    // "Rappel.v2".
    s.ModifierLibelle(modele, std::filesystem::path(nom).replace_extension());
    s.ModifierFichierPresent(modele, true);
  };
  s.ModifierStreamFichier = [&](Cardinal modele, const FluxDeLettre& flux, bool fichierPhysiqueSeulement) {
    const ContenuFichier contenu = ContenuDuFlux(flux);
    FichiersDe(c).EcrireContenu(modeles.Get(modele).NumeroFichierExterne, contenu, fichierPhysiqueSeulement);
    s.ModifierFichierPresent(modele, true);
  };
  s.ModifierEnregistrementStreamFichier = [&s](Cardinal modele, const FluxDeLettre& flux) {
    // Passing false means that the write is not limited to the physical file.
    s.ModifierStreamFichier(modele, flux, false);
  };
  s.ModifierFichierPresent = Champ(modeles, &TypeLettreType::FichierPresent);
}

void SupprimerModeleDeLettre(IServiceLettreTypeCX& s, const TServiceCX& c, Cardinal modele) {
  TBaseXiCX& base = c.Base;
  // Checked before anything is unlinked, so that a model that must stay keeps its references.
  VerifierSupprimable(base.LettreType, modele);
  // Models point to the next one by ident, not by number. For model 7 with ident 40, the search
  // below has to look for 40.
  const Cardinal ident = base.LettreType.NumeroEnIdent(modele);
  for (const Cardinal precedent : base.LettreType.NumerosArticlesDIdentLettreTypeSuivanteNumero(ident)) {
    // The chain is cut, not joined: if A leads to B and B to C, deleting B leaves A with no
    // successor.
    s.ModifierIdentSuivanteLettreType(precedent, 0);
  }
  // Letters already sent stay and lose only the number of their model; its label was copied into
  // them. One that fails does not stop the others, and the outcome is dropped.
  std::ignore = c.Acceder<IServiceLettreEnvoyeeCX>().ModifierLettreTypeTableau(
      base.LettreEnvoyee.NumerosArticlesDeLettreTypeNumero(modele), 0, kContinuerSiErreur);
  // An absence can refer to a model twice, for the student and for the guardian, so both fields
  // are cleared.
  const IServiceAbsenceEleve& absences = c.Acceder<IServiceAbsenceEleve>();
  std::ignore = absences.ModifierLettreTypeEleveTableau(
      base.AbsenceEleve.NumerosArticlesDeLettreTypeEleveNumero(modele), 0, kContinuerSiErreur);
  std::ignore = absences.ModifierLettreTypeResponsableTableau(
      base.AbsenceEleve.NumerosArticlesDeLettreTypeResponsableNumero(modele), 0, kContinuerSiErreur);
  // Last, as the searches above need the row.
  DetruireAvecSonFichier(c, base.LettreType, modele);
}

}  // namespace

// The lambdas outlive this function. Capturing by reference works because s, c and modeles are
// themselves references to objects that remain; a plain local variable captured this way would
// dangle.
void Definir(IServiceLettreTypeCX& s, TServiceCX& c) {
  using R = TypeLettreType;
  TXiLettreTypeCX& modeles = c.Base.LettreType;

  s.Creer = [&](const std::string& nomFichier, const FluxDeLettre& flux, TypeOrigineCreationLettreType origine,
                const std::string& libelle, TypeCategorieMessage categorie, TDateTime date,
                TypeGenreIndividuMessage destinataire, TypeGenreIndividuMessage cible,
                const TypeOptionsVisibiliteMessage& visibilite, Cardinal& cree) {
    // Before the row, which has to store the number of the file.
    const Cardinal fichier = FichiersDe(c).CreerFichier(nomFichier, GenreLettreType, ContenuDuFlux(flux));
    cree = modeles.Creer([&](R& modele) {
      modele.OrigineCreation = origine;
      modele.Libelle = libelle;
      modele.Categorie = categorie;
      modele.NumeroFichierExterne = fichier;
      modele.DateCreation = date;
      modele.GenreDestinataire = destinataire;
      modele.GenreCible = cible;
      modele.ProduitsUtilisateurs = {PQO_CX};
      // The row keeps the set of options packed into one number.
      modele.OptionsVisibilite = OptionsVisibiliteMessageEnCardinal(visibilite);
      modele.FichierPresent = true;
    });
  };
  DefinirDocumentDuModele(s, c);
  // Champ makes an operation that writes one field, here after VerifierModifiable has accepted the
  // row.
  s.ModifierLibelle = Champ(modeles, &R::Libelle, VerifierModifiable);
  s.ModifierCategorie = Champ(modeles, &R::Categorie, VerifierModifiable);
  s.ModifierIdentSuivanteLettreType = Champ(modeles, &R::IdentLettreTypeSuivante, VerifierModifiable);
  s.ModifierDelaiSuivanteLettreType = Champ(modeles, &R::DelaiLettreTypeSuivante, VerifierModifiable);
  s.ModifierProposeeParDefaut = Champ(modeles, &R::ProposeeParDefaut, VerifierModifiable);
  // Built from the single form, which has to be assigned by then.
  s.ModifierProposeeParDefautTableau = c.EnTableau(s.ModifierProposeeParDefaut);
  s.Supprimer = [&](Cardinal modele) { SupprimerModeleDeLettre(s, c, modele); };
  s.SupprimerTableau = c.SuppressionEnTableau(s.Supprimer);
}

void Definir(IServiceLettreEnvoyeeCX& s, TServiceCX& c) {
  using R = TypeLettreEnvoyee;
  TXiLettreEnvoyeeCX& lettres = c.Base.LettreEnvoyee;

  s.Creer = [&](const std::string& nomFichier, const FluxDeLettre& flux, TypeGenreIndividuMessage genreDestinataire,
                const std::string& nomDestinataire, Cardinal destinataire, TypeGenreIndividuMessage genreCible,
                const std::string& nomCible, const std::string& classeCible, Cardinal cible,
                TypeCategorieMessage categorie, TDateTime date, const std::string& libelleModele, Cardinal modele,
                Cardinal& cree) {
    const Cardinal fichier = FichiersDe(c).CreerFichier(nomFichier, GenreLettreEnvoyee, ContenuDuFlux(flux));
    // The model and both people are checked before the row is made, so that it does not start with
    // a number that leads nowhere.
    c.Base.LettreType.VerifierReference(modele, false);
    VerifierIndividu(c.Base, genreDestinataire, destinataire);
    VerifierIndividu(c.Base, genreCible, cible);
    cree = lettres.Creer([&](R& lettre) {
      // Replaces the whole record, so a field that is not listed takes its default. Names are
      // stored beside the numbers: they still say whom the letter concerned once a number is back
      // to 0.
      lettre = {.GenreDestinataire = genreDestinataire,
                .NomDestinataire = nomDestinataire,
                .NumeroDestinataire = destinataire,
                .GenreCible = genreCible,
                .NomCible = nomCible,
                .NomClasseCible = classeCible,
                .NumeroCible = cible,
                .Categorie = categorie,
                .DateEnvoi = date,
                .NumeroFichierExterne = fichier,
                .LibelleLettreType = libelleModele,
                .NumeroLettreType = modele,
                .ProduitEnvoyeur = PQO_CX};
    });
  };
  s.ModifierLettreType = Champ(lettres, &R::NumeroLettreType, VerifierModifiable);
  s.ModifierLettreTypeTableau = c.EnTableau(s.ModifierLettreType);
  s.ModifierDateEnvoi = Champ(lettres, &R::DateEnvoi, VerifierModifiable);
  s.Supprimer = [&](Cardinal lettre) { DetruireAvecSonFichier(c, lettres, lettre); };
  s.SupprimerTableau = c.SuppressionEnTableau(s.Supprimer);
  // The numbers are read at the time of the call, so letters sent after Definir are included.
  s.SupprimerToutes = [&](auto option) { return s.SupprimerTableau(lettres.NumerosArticles(), option); };
  // The same body serves OublierDansLesMessages, which applies it to SMS as well.
  s.GererSuppressionCibleOuDestinataire = OubliDUnIndividu(lettres);
}

// This service gets reading only; the changes are in IServiceLettreTypeCX.
void Definir(IServiceLettreTypeServeur& s, TServiceCX& c) {
  s.RecupererStreamFichier = RecuperationDuFichier(c, c.Base.LettreType);
}

void Definir(IServiceLettreEnvoyeeServeur& s, TServiceCX& c) {
  s.RecupererStreamFichier = RecuperationDuFichier(c, c.Base.LettreEnvoyee);
}
