#include "serveur/saisies/saisie.h"

#include "domaine/parametres/temps.h"
#include "domaine/ressources/ressource.h"
#include "plateforme/textes.h"
#include "regles/web/xml.h"
#include "types/temps/calendrier.h"

namespace {

constexpr Texte RS_SaisieMalFormee{"Saisie_RS_MalFormee",
                                   "Cette saisie est incorrecte : ouvrez une autre page du site, puis revenez."};
constexpr Texte RS_ElementDisparu{
    "Saisie_RS_ElementDisparu",
    "Un élément de cette saisie n'existe plus : ouvrez une autre page du site, puis revenez."};
constexpr Texte RS_SemaineCloturee{"Saisie_RS_SemaineCloturee", "La semaine du %s est clôturée."};
constexpr Texte RS_TropDeChangements{"Saisie_RS_TropDeChangements",
                                     "Cette saisie contient trop de changements : enregistrez-les en plusieurs fois."};

std::size_t NombreArticles(Saisie::Noeud noeud) {
  std::size_t nombre = noeud.attribute("E") || noeud.attribute("N");
  for (const Saisie::Noeud fils : noeud.children()) nombre += NombreArticles(fils);
  return nombre;
}

// Where an answer leaves a character out, its neighbours could become a separator.
std::string TexteLisible(std::string texte) {
  ExigerBienFormee(EstUtf8(texte) && EstSansRebut(texte));
  return texte;
}

}  // namespace

void RefuserSaisie(const std::string& message) { DeclencherException(std::make_shared<TErreur>(message)); }
void ExigerBienFormee(bool condition) { Exiger(condition, RS_SaisieMalFormee); }

void Reussir(const IResultat& resultat) {
  if (resultat && (resultat->GetEstUneErreur() || resultat->GetEstAnnulation())) DeclencherException(resultat);
}

Cardinal Saisie::Professeur() const { return Ressource(Unique("Professeur"), {TypeGenreRessource::Professeur}); }

Cardinal Saisie::Ressource(Noeud categorie, const TypeListeGenreRessource& genres) const {
  const Cardinal ressource = Article(Base.Ressource, categorie);
  ExigerBienFormee(Base.Ressource.ArticleNumeroEstDeGenre(ressource, genres));
  return ressource;
}

void Saisie::ExigerSemainesOuvertes(TypeDomaine semaines) const {
  const TypeDomaine cloturees = semaines & Base.ParametresTemps->DomaineVerrouillage;
  if (!cloturees.EstVide()) RefuserSaisie(RS_SemaineCloturee(PremierJour(cloturees)));
}

std::string Saisie::PremierJour(TypeDomaine semaines) const {
  return DateEnChaine(
      TMethodesCalendrier::DebutDeSemaine(semaines.PremiereSemaine(), Base.ParametresTemps->PremiereDate));
}

void Saisie::ExigerPeuDArticles(std::size_t auPlus) const {
  Exiger(NombreArticles(Document) <= auPlus, RS_TropDeChangements);
}

Saisie::Noeud Saisie::Unique(const char* nom) const {
  const Noeud noeud = Document.child(nom);
  ExigerBienFormee(noeud && !noeud.next_sibling(nom));
  return noeud;
}

Cardinal Saisie::Article(const TXiClientServeur_& table, Noeud categorie) {
  const Cardinal numero = ArticleOuAucun(table, categorie);
  ExigerBienFormee(numero != 0);
  return numero;
}

Cardinal Saisie::ArticleOuAucun(const TXiClientServeur_& table, Noeud categorie) {
  const Cardinal ident = TXmlDonneesProduit::GetNumero(categorie).value_or(0);
  const Cardinal numero = table.IdentEnNumero(ident);
  Exiger(ident == 0 || numero != 0, RS_ElementDisparu);
  return numero;
}

std::string Saisie::Libelle(Noeud categorie) { return TexteLisible(TXmlDonneesProduit::GetLibelle(categorie)); }

Cardinal Saisie::Nombre(Noeud variable) {
  ExigerBienFormee(!TXmlDonneesProduit::GetValeur(variable, TypeHttpCardinal).value_or("").empty());
  return *TXmlDonneesProduit::GetCardinal(variable);
}

std::string Saisie::Chaine(Noeud variable) {
  return TexteLisible(TXmlDonneesProduit::GetString(variable).value_or(""));
}

TypeDomaine Saisie::Semaines(Noeud variable) {
  TypeDomaine semaines;
  if (variable) ExigerBienFormee(semaines.DepuisChaine(*TXmlDonneesProduit::GetValeur(variable, TypeHttpDomaine)));
  return semaines;
}
