#include "moteur/netbase/liste_net_bases.h"

#include <algorithm>

#include "moteur/netbase/exceptions_net.h"

TNetBase& TCustomInstanciateurBase::GetNetBasePubliee() const {
  if (!FNetBasePubliee) Lever<EExceptionNet>("Aucune base n'est publiée");
  return *FNetBasePubliee;
}

void TCustomInstanciateurBase::SetNetBasePubliee(TNetBase* netBase) {
  if (netBase == FNetBasePubliee) return;
  if (netBase && FNetBasePubliee) Lever<EExceptionNet>("Impossible de publier deux bases");
  SurPublication(netBase);
  FNetBasePubliee = netBase;
}

void TCustomInstanciateurBase::InitialiserNetBase(TNetBase& netBase) {
  if (netBase.GetRangBase() == 0) SetNetBasePubliee(&netBase);
}

void TCustomInstanciateurBase::TerminerNetBase(TNetBase& netBase) {
  if (&netBase == FNetBasePubliee) SetNetBasePubliee(nullptr);
}

void TMajGlobalesTablesXi::AjouterBaseXi(std::span<TBaseXi*> parRang) {
  FMisesAJour.push_back([parRang](Cardinal rang, TBaseXi* baseXi) {
    if (rang < parRang.size()) parRang[rang] = baseXi;
  });
}

void TMajGlobalesTablesXi::AjouterBaseXi(Cardinal rangBase, TBaseXi*& variable) {
  FMisesAJour.push_back([rangBase, &variable](Cardinal rang, TBaseXi* baseXi) {
    if (rang == rangBase) variable = baseXi;
  });
}

void TMajGlobalesTablesXi::MettreAJourGlobales(Cardinal rang, TBaseXi* baseXi) const {
  for (const auto& mettreAJour : FMisesAJour) mettreAJour(rang, baseXi);
}

TNetBase& TListeNetBases::GetNetBase(Cardinal rang) {
  if (rang >= FCouplesBases.size()) FCouplesBases.resize(rang + 1);
  if (!FCouplesBases[rang].NetBase) {
    FCouplesBases[rang] = FInstanciateur.InstancierBase(rang);
    if (FMajGlobales) FMajGlobales->MettreAJourGlobales(rang, FCouplesBases[rang].BaseXi.get());
    FPublisher.Notifier({"ELB_AjoutCreation"}, &FCouplesBases[rang]);
  }
  return *FCouplesBases[rang].NetBase;
}

TNetBase* TListeNetBases::TryGetNetBase(Cardinal rang) const {
  return rang < FCouplesBases.size() ? FCouplesBases[rang].NetBase.get() : nullptr;
}

TBaseXi* TListeNetBases::GetBaseXi(Cardinal rang) const {
  return rang < FCouplesBases.size() ? FCouplesBases[rang].BaseXi.get() : nullptr;
}

void TListeNetBases::FreeNetBase(Cardinal rang) {
  if (!NetBaseAssignee(rang)) return;
  if (rang == 0) return FCouplesBases[0].NetBase->FermerBase();
  if (FMajGlobales) FMajGlobales->MettreAJourGlobales(rang, nullptr);
  FPublisher.Notifier({"ELB_Suppression"}, &FCouplesBases[rang]);
  FCouplesBases[rang].NetBase.reset();
  FCouplesBases[rang].BaseXi.reset();
}

void TListeNetBases::Vider() { FCouplesBases.clear(); }

int TListeNetBases::RangNetBase(const TNetBase* netBase) const {
  const auto trouve = std::ranges::find_if(FCouplesBases, [=](const auto& c) { return c.NetBase.get() == netBase; });
  return !netBase || trouve == FCouplesBases.end() ? -1 : static_cast<int>(trouve - FCouplesBases.begin());
}

Cardinal TListeNetBases::RangLibre() const {
  const auto libre = std::ranges::find_if(FCouplesBases, [](const auto& couple) { return !couple.NetBase; });
  return static_cast<Cardinal>(libre - FCouplesBases.begin());
}

std::string TListeNetBases::NomFichierNetBase(Cardinal rang) const {
  return NetBaseChargee(rang) ? TryGetNetBase(rang)->NomBase().filename().string() : "";
}

std::filesystem::path TListeNetBases::RepertoireNetBase(Cardinal rang) const {
  return NetBaseChargee(rang) ? TryGetNetBase(rang)->NomBase().parent_path() : std::filesystem::path();
}
