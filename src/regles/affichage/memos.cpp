/*
 * Shortens or flattens a memo for display. PresenterTexteMemo picks the treatment by mode and
 * returns a copy, which no longer depends on the text given; StrMemoCoursSelonMode applies it to
 * the memo of a course.
 */
#include "regles/affichage/memos.h"

#include "regles/affichage/textes.h"
#include "types/textes/chaine.h"

namespace {

constexpr std::string_view kFinsDeLigne = "\r\n";

std::string MemoSurUneLigne(std::string_view memo, std::string_view separateur) {
  std::string texte(memo);
  // Pairs are replaced before single characters, otherwise the two halves of "\r\n" would each
  // leave a separator: "a\r\nb" becomes "a b".
  for (const std::string_view fin : {"\n\r", "\r\n", "\n", "\r"}) RemplacerTout(texte, fin, separateur);
  return texte;
}

// A line ends with CR, LF or both; nothing after the last break is no line.
std::string_view LigneDeMemo(std::string_view memo, Cardinal ligne) {
  std::string_view reste = memo;
  for (; ligne > 0; --ligne) {
    const std::size_t fin = reste.find_first_of(kFinsDeLigne);
    if (fin == reste.npos) return memo;
    reste.remove_prefix(fin + (reste.substr(fin).starts_with(kFinsDeLigne) ? 2 : 1));
  }
  // An empty line between two breaks is returned empty, but nothing after the last break gives the
  // whole memo.
  return reste.empty() ? memo : reste.substr(0, reste.find_first_of(kFinsDeLigne));
}

}  // namespace

TypeTexteMemo PresenterTexteMemo(std::string_view texte, const TypePresentationMemo& presentation) {
  switch (presentation.Mode) {
    case TypeModeMemo::SurUneLigne:
      return {MemoSurUneLigne(texte, presentation.Separateur)};
    case TypeModeMemo::PremiereLigne: {
      const std::size_t fin = texte.find_first_of(kFinsDeLigne);
      return {std::string(texte.substr(0, fin)), fin != texte.npos};
    }
    case TypeModeMemo::LigneNumero:
      return {std::string(LigneDeMemo(texte, presentation.Ligne))};
    default:
      return {std::string(texte)};
  }
}

TypeTexteMemo StrMemoCoursSelonMode(const TBaseXiCX& base, Cardinal cours, const TypePresentationMemo& presentation) {
  return PresenterTexteMemo(StrMemoCoursNumero(base, cours), presentation);
}
