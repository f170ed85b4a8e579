#include "serveur/saisies/preparation.h"

#include "serveur/saisies/documents_joints.h"
#include "services/interfaces/administration/saisies_net.h"
#include "services/interfaces/fichiers/contenu_fichier.h"

namespace {

// Each that is prepared costs a descriptor and a flush, and a request may bring a hundred thousand.
constexpr std::size_t kGrandFichier = 256 << 10;

}  // namespace

std::shared_ptr<TOrdreReseau> PreparerSaisie(std::string_view requete, Integer traiterSaisiesNet,
                                             const std::filesystem::path& documents) {
  const auto appel = std::make_shared<TOrdreInvocationService>();
  Lecteur lecteur(requete);
  if (!EgauxSansCasseAscii(lecteur.ReadFlux(), appel->NomClasse())) return nullptr;
  appel->DeserialiserRequete(lecteur);
  if (appel->Service != IServiceRirazOve::kIdentite.Guid || appel->IndiceMethode != traiterSaisiesNet) return nullptr;

  const Octets parametres = std::exchange(appel->Suite, {}).Ecrits;
  Lecteur suite(parametres);
  const auto document = suite.Read<std::string>();
  TDictionnaireFlux recus;
  if (!EgauxSansCasseAscii(suite.ReadFlux(), recus.NomClasse())) return nullptr;
  recus.Deserialiser(suite, FormatSerialisation::Complet);
  const auto fichiers = std::make_shared<TDictionnaireFlux>();
  std::uint64_t place = PlacePourDocuments(documents);  // where there is none the entry will be refused
  for (const auto& [nom, flux] : recus) {
    const bool grand = flux->Contenu.size() >= kGrandFichier && flux->Contenu.size() <= place;
    if (grand) place -= flux->Contenu.size();
    fichiers->Ajouter(nom, grand ? std::make_shared<TFluxPrepare>(std::move(flux->Contenu), documents) : flux);
  }
  appel->Prepare = [document, fichiers](const TServiceInvocable& service) {
    TBinaryFormatter reponse;
    const auto& saisies = static_cast<const IServiceRirazOve&>(service);
    reponse.SerialiserObjet(saisies.TraiterSaisiesNet(document, fichiers).get(), FormatSerialisation::Complet);
    return reponse.Prendre();
  };
  return appel;
}
