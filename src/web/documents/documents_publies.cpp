/*
 * Settles where attached documents lie and how they are treated, then keeps the list of published
 * files in step with the base. Both configuration functions start from the common one and alter
 * only the kind of the attached documents. DocumentsPublies hands over the files already in the
 * base once, then follows the change events number by number.
 */
#include "web/documents/documents_publies.h"

#include "domaine/documents/fichier_externe.h"
#include "regles/numeros.h"

TInstanciateurConfigurationFichierExterne ConfigurationFichierExterneServeurHttp(
    const std::filesystem::path& repertoireApplication) {
  // The root is captured by value, because the returned function may run when the argument no
  // longer exists.
  return [wwwroot = repertoireApplication / "wwwroot"](const std::filesystem::path& nomBase) {
    TConfigurationFichierExterne configuration = ConfigurationFichierExterneCX(nomBase);
    TInfosGenreFichierExterne& documents = configuration.Genres.at(GenreDocumentJoint);
    documents.FRepertoireRacinePrincipal = wwwroot;
    documents.FOptions = {OGFEX_ASynchroniser, OGFEX_SuppressionFichiersObsoletes, OGFEX_APublier};
    return configuration;
  };
}

TConfigurationFichierExterne ConfigurationFichierExterneSansServeur(const std::filesystem::path& nomBase) {
  TConfigurationFichierExterne configuration = ConfigurationFichierExterneCX(nomBase);
  configuration.Genres.at(GenreDocumentJoint).FOptions = {OGFEX_APublier};
  return configuration;
}

DocumentsPublies::DocumentsPublies(TGestionnaireFichiersPubliesRirazOve& publies, TBaseXiCX& base) : FPublies(publies) {
  const TXiFichierExterne& fichiers = base.FichierExterne;
  TCardinalDynArray numeros;
  for (const Cardinal genre : fichiers.GetListeGenreFichiersExternes(OGFEX_APublier)) {
    Prolonger(numeros, fichiers.GetListeFichiersExternesDuGenre(genre));
  }
  // The callback refers to the base's files and looks the number up at each call, so the base must
  // outlive the synchronisation.
  FPublies.DemarrerSynchronisation(
      [&fichiers](Cardinal numero) -> TGestionnaireFichiersPubliesRirazOve::FichierExterne {
        const TypeFichierExterne& fichier = fichiers.Get(numero);
        return {fichiers.CheminRelatif(numero, TXiFichierExterne::TypeRepertoireGenre::Avec),
                static_cast<Integer>(fichier.Taille), fichier.Checksum};
      },
      numeros);
  FAbonnement = base.Publisher().AbonnerXiCS(
      [this](TypeEvenement evenement, const void*) { OnChangeFichiersExternes(evenement); }, fichiers.NomClasse());
}

// A modification arrives as two events: the number is withdrawn before it and added again after
// it. A deletion needs only the first half, a creation only the second.
void DocumentsPublies::OnChangeFichiersExternes(TypeEvenement evenement) {
  Cardinal numero = 0;
  const TypeOperation operation = TPublisherStd::OpEtArticle(evenement, numero);
  if (operation == cNotifAvantModification || operation == cNotifAvantSuppression) {
    FPublies.EnleverFichierExterne(numero);
  } else if (operation == cNotifApresCreation || operation == cNotifApresModification) {
    FPublies.AjouterFichierExterne(numero);
  }
}
