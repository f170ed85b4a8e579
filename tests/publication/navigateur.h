#pragma once

#include "publication/publication.h"
#include "tests/regles/ecole.h"

// A browser that asks about a small school, whose published settings are those of a new base.
struct Navigateur : Ecole {
  Navigateur() {
    for (const auto& reglage : ReglagesPublicationParDefaut("Lycée")) base.PublicationSurInternet.CreerArticle(reglage);
    session.Espace = HttpEspace_Etudiants;
  }

  // What stands below the root of the answer. `parametres` are the elements that come with the call.
  std::string appelle(void (*fonction)(Appel&), const std::string& parametres = "") {
    return appelle({.Nom = "Fonction", .Ecrire = fonction, .Droit = PourTous}, parametres);
  }
  std::string appelle(const Fonction& fonction, const std::string& parametres = "") {
    pugi::xml_document document;
    EXPECT_TRUE(TXmlDonneesProduit::LireDocument("<P>" + parametres + "</P>", document)) << parametres;
    Appel appel(publication, session, document.document_element());
    const std::string texte = publication.Repondre(fonction, appel).Texte();
    const std::string balise = std::string(fonction.Nom) + "Reponse>";
    const std::size_t debut = texte.find(balise) + balise.size();
    return texte.substr(debut, texte.rfind("</" + balise) - debut);
  }

  // <Professeur N="12"/> and the like name an article by this.
  std::string ident(const TXiClientServeur_& table, Cardinal numero) {
    return std::to_string(table.NumeroEnIdent(numero));
  }
  // regle({{"Ressource", 3}}, "AvecExportICAL", "false")
  using Chemin = std::vector<std::pair<std::string, Cardinal>>;
  void regle(Chemin chemin, const std::string& nom, const std::string& valeur) {
    chemin.emplace_back(nom, 0);
    modifie(base.PublicationSurInternet, reglage(chemin), [&](auto& reglage) { reglage.Valeur = valeur; });
  }
  void depublie(const Chemin& chemin) {
    modifie(base.PublicationSurInternet, reglage(chemin), [](auto& reglage) { reglage.Publie = false; });
  }
  Cardinal reglage(const Chemin& chemin) const {
    const TXiPublicationSurInternet& reglages = base.PublicationSurInternet;
    Cardinal numero = 0;
    for (const auto& [nom, indice] : chemin) {
      numero = reglages.NumeroArticleDIdentPereNomEtIndice(reglages.NumeroEnIdent(numero), nom, indice);
    }
    return numero;
  }

  std::string journal;  // what went wrong
  TypeSessionHttp session;
  Publication publication{base,
                          {.UrlEspace = [](TypeHttpEspace espace) { return '/' + std::to_string(espace); },
                           .Journaliser = [this](const std::string& ligne) { journal += ligne + '\n'; }}};
};
