#pragma once

#include "../regles/ecole.h"
#include "publication/publication.h"

// A browser that asks about a small school, whose published settings are those of a new base.
struct Navigateur : Ecole {
  Navigateur() {
    for (const auto& reglage : ReglagesPublicationParDefaut("Lycée")) base.PublicationSurInternet.CreerArticle(reglage);
    session.Espace = HttpEspace_Etudiants;
  }

  // What stands below the root of the answer. `parametres` are the elements that come with the call.
  std::string appelle(void (*fonction)(Appel&), const std::string& parametres = "") {
    return appelle({.Nom = "Fonction", .Ecrire = fonction}, parametres);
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
  void regle(const std::vector<std::pair<std::string, Cardinal>>& chemin, const std::string& nom,
             const std::string& valeur) {
    const TXiPublicationSurInternet& reglages = base.PublicationSurInternet;
    Cardinal pere = 0;
    for (const auto& [categorie, indice] : chemin) {
      pere = reglages.NumeroEnIdent(reglages.NumeroArticleDIdentPereNomEtIndice(pere, categorie, indice));
    }
    modifie(base.PublicationSurInternet, reglages.NumeroArticleDIdentPereNomEtIndice(pere, nom, 0),
            [&](auto& reglage) { reglage.Valeur = valeur; });
  }

  std::string journal;  // what went wrong
  TypeSessionHttp session;
  Publication publication{base, {.Journaliser = [this](const std::string& ligne) { journal += ligne + '\n'; }}};
};
