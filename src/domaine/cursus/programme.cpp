/*
 * Declares the table of programmes and carries over the subject that bases below 8.0.4 kept in the
 * programme itself. The reader puts that subject in FSauvNumeroMatiere, ApresChargement files it
 * under the programme's number, and the relations pick it up there when they are read in turn.
 */
#include "domaine/cursus/programme.h"

#include "domaine/base_xi.h"
#include "domaine/cours/matiere.h"
#include "domaine/cursus/relation_programme_ressource.h"

namespace {

auto LireMatiereDuProgramme(const TXiMatiere& matieres, Cardinal& matiere) {
  return [&](TypeProgramme&, std::string_view octets, ContexteLecture& contexte) {
    // The bytes hold an Ident, which must be turned into a reference number before it can serve in
    // the relations.
    matiere = IdentEnNumeroReference(&matieres, Lecteur(octets).Read<Cardinal>(), kOptionnelle, "TXiProgramme",
                                     contexte.erreurs);
  };
}

}  // namespace

TXiProgramme::TXiProgramme(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiProgramme", "PRO")
                      .champ("Ident", &R::Ident)
                      .champ("Nom", &R::Nom)
                      .ref("NoRessource", &R::NoRessource, "TXiRessource", Nul::Interdit)
                      .champ("EstDeploye", &R::EstDeploye)
                      .fichier(".PRO")
                      .existeDepuis({7, 0, 0})
                      .avant({7, 0, 99}, {"Ident",
                                          {"Nom", TexteAnsi(40)},
                                          3,
                                          "NoRessource",
                                          {4, LireMatiereDuProgramme(base.Matiere, FSauvNumeroMatiere)},
                                          "EstDeploye",
                                          3})
                      .avant({8, 0, 4}, {"Ident",
                                         "Nom",
                                         "NoRessource",
                                         {4, LireMatiereDuProgramme(base.Matiere, FSauvNumeroMatiere)},
                                         "EstDeploye"})) {}

void TXiProgramme::ApresChargement(Cardinal numero, ContexteLecture& contexte) {
  // From 8.0.4 on the reader does not run, and FSauvNumeroMatiere would say nothing about this
  // article.
  if (contexte.version >= NumeroVersion{8, 0, 4}) return;
  LDictionnaireConversionProgrammme8040[numero] = FSauvNumeroMatiere;
  // A command behind the tables changes the subject after its relations are read.
  TXiRelationProgrammeRessource& relations = FBase.RelationProgrammeRessource;
  // On a first load the relations are not there yet and the list is empty. The list is a copy of
  // its own, so the loop does not walk an index that ModifierArticle may change.
  for (const Cardinal relation : relations.NumerosArticlesDeProgrammeNumero(numero)) {
    TypeRelationProgrammeRessource corrigee = relations.Get(relation);
    corrigee.NumeroMatiere = FSauvNumeroMatiere;
    // The change goes through the table because NumeroMatiere is part of two of its indexes.
    relations.ModifierArticle(relation, corrigee);
  }
}

// The dictionary is keyed by article number, so old entries would give their subject to programmes
// loaded later under the same numbers.
void TXiProgramme::Vider() {
  TXiCX::Vider();
  LDictionnaireConversionProgrammme8040.clear();
}
