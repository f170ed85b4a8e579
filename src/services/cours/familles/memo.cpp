#include "domaine/cours/memo_cours.h"
#include "regles/affichage/textes.h"
#include "services/cours/cours.h"

void ModifierMemoCours(TServiceCX& c, Cardinal cours, std::string_view texte) {
  TBaseXiCX& base = c.Base;
  const Cardinal ancien = base.Cours.Get(cours).NumeroMemo;
  if (ancien == 0 ? texte.empty() : !texte.empty() && texte == StrMemoCoursNumero(base, cours)) return;

  const auto ecrire = [&](TypeMemoCours& memo) { memo.Texte = texte; };
  const bool aLuiSeul = ancien != 0 && base.Cours.FIndexParNumeroMemo.Compter(ancien) == 1;
  if (aLuiSeul && !texte.empty()) {
    base.MemoCours.Modifier(ancien, ecrire);
    return base.Cours.NotifierChangementCoursIndirect(cours);
  }
  const Cardinal nouveau = texte.empty() ? 0 : base.MemoCours.Creer(ecrire);
  base.Cours.Modifier(cours, [&](TypeCours& article) { article.NumeroMemo = nouveau; });
  if (aLuiSeul) base.MemoCours.DetruireCS(ancien);
}
