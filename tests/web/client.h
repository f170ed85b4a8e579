/*
 * Fixture for tests that talk to the site as a browser with a session, or that need records in the
 * base. Client hands out a NavigateurDeTest whose forms go to Poster, which parses the header,
 * lets the server see the post, has the chosen handler compose the answer and returns its body,
 * all without a socket. The other helpers write straight into the tables and mostly return the
 * number of the new record, which later records use as their link.
 */
#pragma once

#include "domaine/tables.h"
#include "tests/web/navigateur.h"
#include "tests/web/site.h"

class SessionsDuSite : public SiteDeTest {
 protected:
  SessionsDuSite() { Publier("Espace", HttpEspace_Etudiants, true); }

  // Sends a form to a path as it stands, and answers the body.
  std::string Poster(const std::string& chemin, const std::string& formulaire) {
    const std::string octets = NavigateurDeTest::Entete(chemin, formulaire);
    // std::get throws when the header does not parse as a request, so a malformed path fails the
    // test here. The header is parsed alone, which is why the body is put in by hand on the next
    // line.
    TQoConnexionHttp connexion(std::get<TRequeteHttp>(LireRequete(octets)), adresse, 7, maintenant);
    connexion.Corps = formulaire;
    // Must run before the handler is looked up: connexion.Chemin is read afterwards, as this call
    // leaves it.
    site->Serveur.SurEvenementPostSurCommunicationAvecServeur(connexion);
    TReponseHttp reponse(true);
    site->Serveur.Aiguilleur.GetTraitementRequeteHttp(TypeGenreRequeteHttp::GRH_Post, connexion.Chemin)
        ->VerifierEtComposerReponse(connexion, reponse);
    return Corps(reponse);
  }
  // An answer holds its body as a stream or as a string; the stream wins when there is one.
  static std::string Corps(const TReponseHttp& reponse) {
    return reponse.CorpsStream ? reponse.CorpsStream->Brut().octets : reponse.Corps;
  }
  NavigateurDeTest Client(TypeHttpEspace espace) {
    // The browser keeps a pointer to this fixture and must not outlive it.
    NavigateurDeTest client{
        [this](const std::string& chemin, const std::string& formulaire) { return Poster(chemin, formulaire); }};
    client.Ouvrir(espace);
    return client;
  }

  Cardinal Ressource(TypeGenreRessource genre, Cardinal ident, const std::string& nom,
                     const std::string& motDePasse = "") {
    TypeRessource ressource;
    // Comes before the fields below, so that the defaults of the kind cannot overwrite them.
    base.Xi.Ressource.InitialiserRessource(ressource, genre);
    ressource.Ident = ident;
    ressource.Nom = nom;
    ressource.MotDePasse = motDePasse;
    // The name also serves as both logins, so two resources of one name would share them.
    ressource.Identifiant = ressource.IdentifiantCAS = nom;
    return base.Xi.Ressource.CreerArticle(ressource);
  }

  Cardinal Eleve(Cardinal ident, const std::string& nom, const std::string& prenom) {
    auto eleve = base.Xi.Eleve.Nouveau();
    eleve.Ident = ident;
    eleve.Nom = nom;
    eleve.Prenom = prenom;
    eleve.Identifiant = eleve.IdentifiantCAS = nom;
    return base.Xi.Eleve.CreerArticle(eleve);
  }

  // At the first hour of every week.
  void Cours(Cardinal ident, const TCardinalDynArray& ressources) {
    const TypeDomaine semaines = TypeDomaine::Complet();
    const Cardinal matiere = base.Xi.Matiere.CreerArticle({.Ident = 1000 + ident, .Libelle = std::to_string(ident)});
    const Cardinal cours = base.Xi.Cours.CreerArticle({.Ident = ident,
                                                       .Etat = TypeEtatCours::Pose,
                                                       .DomaineCours = semaines,
                                                       .DomainePotentiel = semaines,
                                                       .Place = 0,
                                                       .Duree = 2,
                                                       .NumeroMatiere = matiere});
    for (const Cardinal ressource : ressources) {
      // Course 61 with resource 12 gets the number 61012. Resource numbers from 1000 on can
      // collide: 61 with 1012 and 62 with 12 both give 62012.
      base.Xi.RelationCours.CreerArticle({.Ident = 1000 * ident + ressource,
                                          .NumeroRessource = ressource,
                                          .NumeroCours = cours,
                                          .Genre = base.Xi.Ressource.Get(ressource).Genre,
                                          .DomaineRelation = semaines});
    }
  }

  static void Cacher(auto& table, Cardinal numero) {
    // A copy, so nothing changes in the table until ModifierCS writes it back.
    auto article = table.Get(numero);
    article.EstPublie = false;
    table.ModifierCS(numero, article);
  }

  Boucle::Horloge::time_point maintenant = Boucle::Horloge::now();
  TIPAddress adresse = *TIPAddress::TryParse("192.0.2.7");
};
