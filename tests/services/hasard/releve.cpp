#include "tests/services/hasard/releve.h"

#include "tests/services/banc.h"

Releve::Releve(const TNetBase& net) : FNet(net), FTables(net.BaseXi().Tables().size()) { Actualiser(); }

Releve::Changements Releve::Actualiser() {
  Changements changements;
  for (std::size_t rang = 0; rang < FTables.size(); ++rang) Actualiser(rang, changements);
  const Octets reglages = ReglagesDe(FNet);
  changements.Reglages = std::exchange(FReglages, reglages) != reglages;
  return changements;
}

void Releve::Actualiser(std::size_t rang, Changements& changements) {
  const TXiClientServeur_& table = *FNet.BaseXi().Tables()[rang];
  Table& connue = FTables[rang];
  changements.Compteurs |= std::exchange(connue.Compteur, table.GetCompteurIdent()) != table.GetCompteurIdent();
  if (std::exchange(connue.Revision, table.Revision()) == table.Revision()) return;

  for (const Cardinal numero : table.Numeros()) {
    if (numero >= connue.ParNumero.size()) connue.ParNumero.resize(numero + 1);
  }
  for (Cardinal numero = 1; numero < connue.ParNumero.size(); ++numero) {
    TBinaryFormatter flux;
    if (table.Existe(numero)) table.EcrireArticle(flux, table.Contenu(numero), changements.Erreurs);
    Ligne& ligne = connue.ParNumero[numero];
    if (flux.Contenu() == ligne.Contenu) continue;
    const Cardinal ident = table.NumeroEnIdent(numero);
    if (ligne.Ident != 0 && ligne.Ident != ident) changements.Articles.push_back({rang, ligne.Ident});
    if (ident != 0) changements.Articles.push_back({rang, ident});
    ligne = {ident, flux.Prendre()};
  }
}

Octets Releve::Article(Changement changement) const {
  const Cardinal numero = FNet.BaseXi().Tables()[changement.Table]->IdentEnNumero(changement.Ident);
  return numero == 0 ? Octets() : FTables[changement.Table].ParNumero[numero].Contenu;
}
