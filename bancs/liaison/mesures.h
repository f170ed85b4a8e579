#pragma once

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <functional>
#include <string>
#include <vector>

// An owner of data in one process and its copy in another: ours, or the yardstick.
class Replication {
 public:
  virtual ~Replication() = default;
  virtual double Copier() = 0;  // a new copy; the seconds until it answers with all data
  // One order to the owner: `nombre` changes, of which the last sets the mark. Its answer is taken apart.
  virtual void Changer(int nombre, const std::string& marque) = 0;
  virtual void AttendreReponse(int nombre) = 0;
  // Another connection to the copy. Each call reads there, and says whether that mark is shown.
  virtual std::function<bool(const std::string& marque)> Visiteur() = 0;
};

class NotreReplication : public Replication {
 public:
  virtual void AppelerSansEffet() = 0;  // a service of the main server
  virtual int PidServeur() const = 0;
  virtual void Reconnecter() = 0;  // until the copy is published again
  virtual double Megaoctets() const = 0;
  virtual std::size_t NombreArticles() const = 0;
};

std::unique_ptr<NotreReplication> DemarrerLesNotres(const std::filesystem::path& programme,
                                                    const std::filesystem::path& base);
int ServirLaBase(const std::filesystem::path& base);  // the other process
// What the owner does before it answers an order. The copy keeps nothing on the disk, like ours.
enum class Disque { Ignore, Synchronise };
std::unique_ptr<Replication> DemarrerRedis(const std::filesystem::path& dossier, std::size_t cles, Disque disque);
double MesurerCapnProto(const std::filesystem::path& dossier);
int ServirCapnProto();

using Horloge = std::chrono::steady_clock;
inline double Secondes(const std::function<void()>& travail) {
  const auto debut = Horloge::now();
  travail();
  return std::chrono::duration<double>(Horloge::now() - debut).count();
}
inline double Centile(std::vector<double> valeurs, double part) {
  std::ranges::sort(valeurs);
  return valeurs[static_cast<std::size_t>(part * static_cast<double>(valeurs.size() - 1))];
}
// The median, in seconds, with caller and server on one core.
double MesurerAppel(int pidServeur, const std::function<void()>& appel);
