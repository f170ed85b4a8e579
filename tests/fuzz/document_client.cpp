// salle: publication
#include <cstdlib>

#include "regles/web/xml_donnees_produit.h"

using namespace TXmlDonneesProduit;

namespace {

// Writes the node's values under fixed names and reads them back. Number and domain must come back
// equal; label and date need only leave a readable document.
void Relire(Noeud noeud) {
  Xml x;
  x.CreerCategorie("A", {.N = TypeIdent(*GetNumero(noeud)), .L = GetLibelle(noeud)});
  // A missing domain is written as an empty one, hence the same substitute in the comparison
  // below.
  x.CreerDomaine("B", GetDomaine(noeud).value_or(TypeDomaine()));
  x.CreerDateTime("C", GetDateTime(noeud).value_or(TDateTime()));
  pugi::xml_document document;
  // The three elements are siblings, and a document needs one root.
  if (!LireDocument("<P>" + x.Texte() + "</P>", document)) std::abort();
  const Noeud p = document.document_element();
  if (GetNumero(p.child("A")) != GetNumero(noeud)) std::abort();
  if (GetDomaine(p.child("B")) != GetDomaine(noeud).value_or(TypeDomaine())) std::abort();
}

}  // namespace

// Whatever a browser sends can be sent back.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* octets, std::size_t taille) {
  pugi::xml_document document;
  if (!LireDocument({reinterpret_cast<const char*>(octets), taille}, document)) return 0;
  for (const Noeud noeud : document.document_element().children()) Relire(noeud);
  ActualiserNumeros(document, {{1, 2}});
  return 0;
}
