#include "liaison/services/descripteurs.h"

#include <algorithm>

namespace {

using GenreSerialisateur = TSerialisateurParametre::Genre;
using InfoParametre = TInfoParametreServiceInvocable;

// In the order of the kinds.
constexpr std::string_view kClassesSerialisateurs[] = {"TSerialisateurParametreRaw",
                                                       "TSerialisateurParametreString",
                                                       "TSerialisateurParametreWideString",
                                                       "TSerialisateurParametreInterface",
                                                       "TSerialisateurParametreObject",
                                                       "TSerialisateurParametreRecord",
                                                       "TSerialisateurParametreTableauDynamique",
                                                       "TSerialisateurParametreTableauTailleFixe",
                                                       "TSerialisateurNumeroArticle",
                                                       "TSerialisateurNumeroEtGenreArticle",
                                                       "TSerialisateurArticle"};

std::string_view ClasseDe(const TSerialisateurParametre& serialisateur) {
  return kClassesSerialisateurs[static_cast<std::size_t>(serialisateur.Forme)];
}

bool MemeNom(std::string_view a, std::string_view b) { return MajusculesAscii(a) == MajusculesAscii(b); }

template <typename Info>
const Info* DeNom(const std::vector<Info>& infos, std::string_view nom) {
  const auto trouvee = std::ranges::find_if(infos, [&](const Info& info) { return MemeNom(info.Nom, nom); });
  return trouvee == infos.end() ? nullptr : &*trouvee;
}

// The bytes are told once, for a stream that writes and one that reads. Every object begins with a byte that nobody
// uses.
template <typename Flux, typename Info>
void PasserParametre(Flux& flux, Info& info) {
  flux.Entete();
  flux(info.Nom);
  flux(info.Offset);
  flux(info.Modes);
  flux.Serialisateur(info.Serialisateur);
}

template <typename Flux, typename Infos>
void PasserParametres(Flux& flux, Infos& infos) {
  flux.Entete();
  flux.Chacun(infos, [&](auto& info) { PasserParametre(flux, info); });
}

template <typename Flux, typename Serialisateur>
void PasserSerialisateur(Flux& flux, Serialisateur& s) {
  using enum GenreSerialisateur;
  flux.Entete();
  switch (s.Forme) {
    case String:
    case WideString:
    case Object:
      return;
    case Raw:
      return flux(s.Taille);
    case Interface:
      return flux(s.Guid);
    case Record:
      return flux(s.Taille), PasserParametres(flux, s.Parties);
    case TableauDynamique:
      return PasserParametre(flux, flux.Seul(s.Parties));
    case TableauTailleFixe:
      return PasserParametre(flux, flux.Seul(s.Parties)), flux(s.Taille);
    case NumeroArticle:
      return flux(flux.Seul(s.Tables));
    case NumeroEtGenre:
      return PasserParametre(flux, flux.Seul(s.Parties)), flux.Chacun(s.Tables, [&](auto& nom) { flux(nom); });
    case Article:
      return flux(s.Taille), flux(flux.Seul(s.Tables));
  }
}

template <typename Flux, typename Proxy>
void PasserProxy(Flux& flux, Proxy& proxy) {
  flux(proxy.Service);
  flux(proxy.NomService);
  flux.Chacun(proxy.InfoMethodes, [&](auto& methode) {
    flux.Entete();
    flux(methode.Nom);
    flux(methode.TaillePile);
    flux(methode.ResultatDansEax);
    flux(methode.AutorisationsSpeciales);
    PasserParametres(flux, methode.InfoParametres);
  });
}

struct EcritureDescripteurs {
  IFormatter& formatter;

  void operator()(const auto& valeur) { formatter.Write(valeur); }
  void Entete() { formatter.Write(false); }
  const auto& Seul(const auto& elements) { return elements.front(); }
  void Chacun(const auto& elements, auto passer) {
    formatter.Write(static_cast<Integer>(elements.size()));
    std::ranges::for_each(elements, passer);
  }
  void Serialisateur(const std::optional<TSerialisateurParametre>& serialisateur) {
    formatter.Write(serialisateur ? MajusculesAscii(ClasseDe(*serialisateur)) : "NIL");
    if (serialisateur) PasserSerialisateur(*this, *serialisateur);
  }
};

struct LectureDescripteurs {
  static constexpr int kProfondeurMaximale = 64;
  Lecteur& lecteur;
  int profondeur = 0;

  template <typename T>
  void operator()(T& valeur) {
    valeur = lecteur.Read<T>();
  }
  void Entete() { lecteur.Read<bool>(); }
  auto& Seul(auto& elements) { return elements.emplace_back(); }
  void Chacun(auto& elements, auto passer) {
    elements.clear();
    for (std::size_t reste = lecteur.ReadNombre(); reste > 0; --reste) passer(elements.emplace_back());
  }
  void Serialisateur(std::optional<TSerialisateurParametre>& serialisateur) {
    const auto nom = lecteur.Read<std::string>();
    if (nom == "NIL") return;
    const auto classe = std::ranges::find_if(kClassesSerialisateurs, [&](auto connue) { return MemeNom(connue, nom); });
    if (classe == std::end(kClassesSerialisateurs)) throw EMetaInfoManquante(nom);
    if (++profondeur > kProfondeurMaximale) throw EReadError();
    serialisateur.emplace().Forme = static_cast<GenreSerialisateur>(classe - kClassesSerialisateurs);
    PasserSerialisateur(*this, *serialisateur);
    --profondeur;
  }
};

struct TraceDescripteurs {
  IFormatter& formatter;

  void Bloc(std::string_view nom, const auto& contenu) {
    formatter.WriteStartingBlock(nom);
    if constexpr (std::invocable<decltype(contenu)>) {
      contenu();
    } else {
      formatter.Write(contenu);
    }
    formatter.WriteEndingBlock();
  }
  void Parametres(std::string_view bloc, const std::vector<InfoParametre>& infos) {
    Bloc(bloc, [&] {
      for (const InfoParametre& info : infos) Parametre("Parametre", info);
    });
  }
  void Parametre(std::string_view bloc, const InfoParametre& info) {
    Bloc(bloc, [&] {
      Bloc("Classe", "TInfoParametreServiceInvocable");
      Bloc("Nom", info.Nom);
      if (info.Serialisateur) Bloc("Serialisateur", [&] { Serialisateur(*info.Serialisateur); });
    });
  }
  void Serialisateur(const TSerialisateurParametre& s) {
    using enum GenreSerialisateur;
    Bloc("Classe", ClasseDe(s));
    if (s.Forme == Raw || s.Forme == Record || s.Forme == Article) Bloc("Taille", s.Taille);
    if (s.Forme == Interface) Bloc("Guid", s.Guid);
    if (s.Forme == Record) Parametres("InfoChamps", s.Parties);
    if (s.Forme == TableauDynamique || s.Forme == TableauTailleFixe) Parametre("SousParametreElements", s.Parties[0]);
    if (s.Forme == TableauTailleFixe) Bloc("NombreElements", s.Taille);
    if (s.Forme == NumeroArticle) Bloc("NomTable", s.Tables[0]);
    if (s.Forme == Article) Bloc("NomNetTable", s.Tables[0]);
    if (s.Forme != NumeroEtGenre) return;
    Bloc("InfoParametreGenre", s.Parties[0].Nom);
    Bloc("Tables", [&] {
      for (const std::string& table : s.Tables) Bloc("Table", table.empty() ? "NIL" : table);
    });
  }
};

}  // namespace

Integer TSerialisateurParametre::TailleMemoire() const {
  if (Forme == Genre::TableauTailleFixe) return Taille * Parties.front().Serialisateur.value().TailleMemoire();
  return Forme == Genre::Raw || Forme == Genre::Record || Forme == Genre::Article ? Taille : 4;
}

const InfoParametre* TInfoMethodeServiceInvocable::InfoParametreDeNom(std::string_view chemin) const {
  for (const std::vector<InfoParametre>* infos = &InfoParametres;;) {
    const std::size_t point = chemin.find('.');
    const InfoParametre* info = DeNom(*infos, chemin.substr(0, point));
    if (!info || point == chemin.npos) return info;
    if (!info->Serialisateur) return nullptr;
    infos = &info->Serialisateur->Parties;
    chemin.remove_prefix(point + 1);
  }
}

const TInfoMethodeServiceInvocable* TProxyAutoServiceInvocable::InfoMethodeDeNom(std::string_view nom) const {
  return DeNom(InfoMethodes, nom);
}

void TProxyAutoServiceInvocable::TracerInvocation(IFormatter& formatter) const {
  TraceDescripteurs trace{formatter};
  trace.Bloc("Classe", NomClasse());
  trace.Bloc("Service", Service);
  trace.Bloc("NomService", NomService);
  trace.Bloc("Methodes", [&] {
    for (std::size_t i = kPremiereMethode; i < InfoMethodes.size(); ++i) {
      trace.Bloc("Methode", [&] {
        trace.Bloc("Classe", "TInfoMethodeServiceInvocable");
        trace.Bloc("Nom", InfoMethodes[i].Nom);
        trace.Parametres("Parametres", InfoMethodes[i].InfoParametres);
      });
    }
  });
}

void TProxyAutoServiceInvocable::Serialiser(IFormatter& formatter, FormatSerialisation format) const {
  format == FormatSerialisation::TraceInfoInvocation ? TracerInvocation(formatter) : SerialiserTout(formatter, format);
}

void TProxyAutoServiceInvocable::SerialiserTout(IFormatter& formatter, FormatSerialisation format) const {
  TObjetSerialisable::SerialiserTout(formatter, format);
  EcritureDescripteurs flux{formatter};
  PasserProxy(flux, *this);
}

void TProxyAutoServiceInvocable::DeserialiserTout(Lecteur& lecteur, FormatSerialisation format) {
  TObjetSerialisable::DeserialiserTout(lecteur, format);
  LectureDescripteurs flux{lecteur};
  PasserProxy(flux, *this);
}
