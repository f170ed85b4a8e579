#pragma once

#include "publication/articles.h"

// Which resources make up what a page shows.
namespace THttpDonneesRessource {

struct OptionsListeRessources {
  bool AvecTdOption = false;   // of a class: its published TDs and options
  bool AvecPromotion = false;  // of a TD or an option: its published classes
  bool AvecLien = false;       // and those with which it is linked
};
// Those whose courses make up the timetable of a resource: itself first, and of a student what he attends instead.
std::vector<Num<TypeRessource>> GetListeRessources(const TBaseXiCX& base, const RessourceInternet& ressource,
                                                   const OptionsListeRessources& options);

}  // namespace THttpDonneesRessource
