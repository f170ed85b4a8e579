#include "publication/parametres/premiere_reponse.h"

#include <sstream>

#include "domaine/base_xi.h"
#include "mesures.h"
#include "publication/publication.h"

namespace {

std::string ParPugixml(const pugi::xml_document& modele) {
  pugi::xml_document document;
  for (const pugi::xml_node noeud : modele.children()) document.append_copy(noeud);
  std::ostringstream texte;
  document.save(texte, "", pugi::format_raw);
  return texte.str();
}

}  // namespace

bool MesurerPremiereReponse() {
  TBaseXiCX base(0);
  for (const auto& reglage : ReglagesPublicationParDefaut("Lycée")) base.PublicationSurInternet.CreerArticle(reglage);
  Publication publication(base);
  TypeSessionHttp session{.Numero = 12, .ChallengeBis = "f3Kq9ZtB1mXw7Rsd", .Espace = HttpEspace_Enseignants};
  pugi::xml_document parametres, reponse;
  TXmlDonneesProduit::LireDocument("<P><Espace G=\"0\"/></P>", parametres);
  const auto repondre = [&] {
    Appel appel(publication, session, parametres.document_element());
    return publication.Repondre(kFonctionParametres, appel);
  };
  const std::string texte = repondre().Texte();
  TXmlDonneesProduit::LireDocument(texte, reponse);

  fmt::print("First answer of a session, {} bytes\n", texte.size());
  const double partagee = Microsecondes(10'000, repondre);
  const double refaite = Microsecondes(500, [&] {
    base.PublicationSurInternet.ModifierArticle(1, base.PublicationSurInternet.Get(1));
    return repondre();
  });
  const double pugixml = Microsecondes(500, [&] { return ParPugixml(reponse); });
  Afficher("  shared by all sessions", partagee);
  Afficher("  after a change of the settings", refaite);
  Afficher("  the same document by pugixml", pugixml);
  return Comparer("  shared, to pugixml", partagee / pugixml, Cible::AuPlus, 0.1);
}
