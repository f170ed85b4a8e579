#include "services/messages/lettres_initiales.h"

#include "domaine/documents/lettre_type.h"
#include "moteur/netbase/net_base.h"
#include "services/interfaces/messages/lettres.h"

void CreerLettresInitiales(TNetBase& netBase) {
  TXiLettreTypeCX& modeles = dynamic_cast<TBaseXiCX&>(netBase.BaseXi()).LettreType;
  modeles.SetCreation([&netBase](const TypeLettreType& lettre, const std::string& nomFichier, const Octets& document) {
    Cardinal cree = 0;
    try {
      Acceder<IServiceLettreTypeCX>(netBase.BaseXi())
          .Creer(nomFichier, std::make_shared<TFluxSerialisable>(document),
                 static_cast<TypeOrigineCreationLettreType>(lettre.OrigineCreation), lettre.Libelle,
                 TXiLettreTypeCX::Categorie(lettre), lettre.DateCreation, TXiLettreTypeCX::GenreDestinataire(lettre),
                 static_cast<TypeGenreIndividuMessage>(lettre.GenreCible), TXiLettreTypeCX::OptionsVisibilite(lettre),
                 cree);
    } catch (const std::exception& erreur) {
      netBase.Journaliser(nomFichier, TexteComplet(erreur));
    }
    return cree;
  });
  netBase.BaseXi().GestionnaireDe(modeles)->GererArticlesPreExistants(false);
  modeles.SetCreation(nullptr);  // the next load runs without services
}
