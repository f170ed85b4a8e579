#include "fondation/serialisation/objet_serialisable.h"

#include <fmt/format.h>

#include <map>

namespace {

using Classes = std::map<std::string, std::shared_ptr<const TMetaInfoClasse>>;

Classes& ClassesDeclarees() {
  static Classes classes;
  return classes;
}

}  // namespace

EMetaInfoManquante::EMetaInfoManquante(std::string_view nom)
    : EReadError(fmt::format("Les méta-informations de nom \"{}\" sont incomplètes ou manquantes.", nom)) {}

TClass TSingletonMetaInfo::Declarer(TMetaInfoClasse classe, std::string_view alias) {
  auto& declaree = ClassesDeclarees()[classe.Nom];
  if (!declaree) declaree = std::make_shared<const TMetaInfoClasse>(std::move(classe));
  if (!alias.empty()) ClassesDeclarees().try_emplace(MajusculesAscii(alias), declaree);
  return declaree.get();
}

TClass TSingletonMetaInfo::GetMetaInfoParNom(std::string_view nom) {
  const auto trouvee = ClassesDeclarees().find(MajusculesAscii(nom));
  return trouvee == ClassesDeclarees().end() ? nullptr : trouvee->second.get();
}

const TMetaInfoClasse& TSingletonMetaInfo::Trouver(std::string_view nom) {
  if (const TClass classe = GetMetaInfoParNom(nom)) return *classe;
  throw EMetaInfoManquante(nom);
}
