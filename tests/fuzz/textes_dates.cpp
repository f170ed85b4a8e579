// salle: types
#include <cstdlib>

#include "types/erreurs.h"
#include "types/semaines/methodes_domaine.h"
#include "types/temps/times.h"

// Texts that people type: dates, hours and weeks. What is understood must read back from its own text.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* octets, std::size_t taille) {
  const std::string_view entree(reinterpret_cast<const char*>(octets), taille);
  const TDateTime rentree = EncoderDate({2011, 9, 5});
  if (const auto date = LireDate(entree); date && LireDate(DateEnChaine(*date)) != date) std::abort();
  // Here the input is the format and the date is fixed. The result isn't looked at; the call just
  // has to return.
  FormaterDate(entree, rentree);

  TypeDomaine domaine;
  TypeDomaine relu;
  if (domaine.DepuisChaine(entree) && (!relu.DepuisChaine(domaine.EnChaine()) || relu != domaine)) std::abort();
  for (const bool calendaire : {false, true}) {
    // This reading reports no failure, so any text yields a domain, and the comparison starts from
    // the text written for that domain.
    const TypeDomaine lu = TMethodesDomaine::CreerDepuisStrDomaine(entree, calendaire, rentree);
    const std::string texte = TMethodesDomaine::ToStrDomaine(lu, calendaire, rentree);
    if (TMethodesDomaine::CreerDepuisStrDomaine(texte, calendaire, rentree) != lu) std::abort();
  }
  // `domaine` holds what the reading above left in it, even if that reading failed.
  TMethodesDomaine::ToStrDate(domaine, {0, 4, rentree, rentree + 364, rentree}, entree);

  std::string heure(entree);
  // The second call gets `heure` as the first one left it, so a text that was accepted must stay
  // acceptable.
  if (TCustomTime::ValideTime(heure) && !TCustomTime::ValideTime(heure)) std::abort();
  try {
    const Integer minutes = TCustomTime::StringToMinute(entree);
    if (TCustomTime::StringToMinute(TCustomTime::MinuteToString(minutes)) != minutes) std::abort();
  } catch (const EConvertError&) {
  }
  return 0;
}
