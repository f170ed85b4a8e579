// salle: fondation
#include <cstdlib>

#include "fondation/fondation.h"
#include "fondation/resultats/resultat_operation_tableau.h"

namespace {

struct TableDeFuzz : ITableArticles {
  std::string NomTable() const override { return "SALLE"; }
  Cardinal NumeroEnIdent(Cardinal numero) const override { return numero; }
  Cardinal IdentEnNumero(Cardinal ident) const override { return ident; }
};

Octets EcrireObjet(const TObjetSerialisable* objet, FormatSerialisation format) {
  TBinaryFormatter formatter;
  formatter.SerialiserObjet(objet, format);
  return formatter.Prendre();
}

// Arrays of objects may be in the order in which these lie in memory, which is another one the next time.
bool GardeSonOrdre(const Octets& ecrit) {
  return ecrit.find("TARRAYOFOBJECT") == Octets::npos && ecrit.find("TARRAYOFINTERFACE") == Octets::npos;
}

}  // namespace

// Any object by the name of its class. What can be read is written and read again without a change.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* octets, std::size_t taille) {
  DeclarerClassesFondation();
  TableDeFuzz table;
  TContexteSerialisation contexte;
  contexte.SetObjetConnu("SALLE", &table);
  const std::string_view contenu(reinterpret_cast<const char*>(octets), taille);
  for (const auto format : {FormatSerialisation::Complet, FormatSerialisation::Elements}) {
    try {
      Lecteur lecteur(contenu);
      lecteur.Contexte = &contexte;
      const Octets ecrit = EcrireObjet(lecteur.DeserialiserObjet(format).get(), format);
      Lecteur relecteur(ecrit);
      relecteur.Contexte = &contexte;
      const Octets reecrit = EcrireObjet(relecteur.DeserialiserObjet(format).get(), format);
      if (reecrit != ecrit && GardeSonOrdre(ecrit)) std::abort();
    } catch (const EReadError&) {
      // Refused, as most inputs are.
    }
  }
  return 0;
}
