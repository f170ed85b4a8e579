/*
 * Describes how the links between elements and sub-families are stored, and rebuilds the links of
 * older bases. Those hold the position of the element instead of its number, and not its kind. The
 * position is first put in the element field; once the record is read, the kind is deduced from
 * the family and the position turned into a number. The families must therefore be loaded before
 * the links.
 */
#include "domaine/referentiel/relation_famille.h"

#include "domaine/base_xi.h"

namespace {

// In a base that does not tell the kind of an element, it is the first of these that its family is for.
constexpr std::array kGenresParPriorite = {GF_Matieres, GF_Eleves,  GF_Cursus,     GF_Modules,
                                           GF_Salles,   GF_Classes, GF_Professeurs};

void LirePositionElement(TypeRelationFamille& relation, std::string_view octets, ContexteLecture&) {
  // Only a temporary value: ApresLecture takes it out again and replaces it.
  relation.NumeroElement = Lecteur(octets).Read<Cardinal>();
}

}  // namespace

TXiRelationFamille::TXiRelationFamille(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiRelationFamille", "RELATIONFAMILLE")
                      .champ("Ident", &R::Ident)
                      .refGenre("NumeroElement", &R::NumeroElement, "GenreFamille",
                                {"TXiMatiere", "TXiRessource", "TXiRessource", "TXiEleve", "TXiRessource", "TXiCursus",
                                 "TXiModule"},
                                Nul::Interdit)
                      .champ("GenreFamille", &R::GenreFamille)
                      .ref("NumeroFamille", &R::NumeroFamille, "TXiFamille", Nul::Interdit)
                      .ref("NumeroSousFamille", &R::NumeroSousFamille, "TXiSousFamille", Nul::Interdit)
                      .fichier(".RFM")
                      .avant({6, 0, 99}, {{4, LirePositionElement},
                                          {"NumeroFamille", kParPosition},
                                          {"NumeroSousFamille", kParPosition}})) {}

void TXiRelationFamille::ApresLecture(R& relation, ContexteLecture& contexte) const {
  if (contexte.version >= NumeroVersion{6, 0, 99}) return;
  // The field is emptied at once, so that if the family is missing or has no kind, the link keeps
  // 0 and not a position that would pass for a number.
  const auto position = static_cast<Integer>(std::exchange(relation.NumeroElement, 0));
  const TypeFamille* famille = FBase.Famille.TryGet(relation.NumeroFamille);
  if (!famille) return;
  const auto* genre = std::find_if(kGenresParPriorite.begin(), kGenresParPriorite.end(),
                                   [&](TypeGenreFamilles g) { return famille->Genres.Contient(g); });
  if (genre == kGenresParPriorite.end()) return;
  // Must come before TableDest, which gets the whole relation: the table of an element depends on
  // its kind.
  relation.GenreFamille = *genre;
  const TXiClientServeur_* elements = References().back()->TableDest(&relation);
  relation.NumeroElement = DeserialiserPosition(elements, position, kRequise, "TXiRelationFamille", contexte);
}

TCardinalDynArray TXiRelationFamille::NumerosSousFamillesDElementNumeroEtGenre(Cardinal element,
                                                                               TypeGenreFamilles genre) const {
  TCardinalDynArray sousFamilles;
  for (const Cardinal numero : FIndexParElementEtGenre.Egaux(element, genre)) {
    const Cardinal sousFamille = Get(numero).NumeroSousFamille;
    // An element may be linked to one sub-family by several records, as the unique index also
    // counts the family. With sub-families 5, 8, 5 in the index, the result is 5, 8.
    if (std::find(sousFamilles.begin(), sousFamilles.end(), sousFamille) == sousFamilles.end()) {
      sousFamilles.push_back(sousFamille);
    }
  }
  return sousFamilles;
}
