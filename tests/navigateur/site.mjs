// Both programs with a demonstration school, in a folder of their own.
import { execFileSync, spawn } from "node:child_process";
import { cpSync, mkdirSync, mkdtempSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { dirname, join } from "node:path";

const { PROGRAMME, SERVEUR, ECOLE } = process.env;

class Programme {
  port = 0; // it keeps the one that it took first
  #processus = null;

  constructor(fichier, dossier) {
    Object.assign(this, { fichier, dossier });
    mkdirSync(dossier);
    for (const nom of ["Config.lng", "CxServeurHttp.fr.langue", "wwwroot"]) {
      cpSync(join(dirname(PROGRAMME), nom), join(dossier, nom), { recursive: true, preserveTimestamps: true });
    }
  }

  // Until it has written its port, as `annonce` finds it.
  async lancer(parametres, annonce) {
    this.#processus = spawn(this.fichier, [...parametres, "--port", String(this.port)], {
      stdio: ["ignore", "pipe", "pipe"],
      env: {
        ...process.env,
        DISPLAY: "",
        ORSOLEN_DOSSIER: `${this.dossier}/`,
        ORSOLEN_REGISTRE_MACHINE: join(this.dossier, "machine.reg"),
        APPDATA: join(this.dossier, "utilisateur"),
      },
    });
    this.port = await new Promise((reprendre, abandonner) => {
      let sortie = "";
      for (const flux of [this.#processus.stdout, this.#processus.stderr]) {
        flux.setEncoding("utf8").on("data", (texte) => {
          const port = annonce.exec((sortie += texte))?.[1];
          if (port) reprendre(Number(port));
        });
      }
      this.#processus.on("close", () => abandonner(new Error(`The program ended:\n${sortie}`)));
    });
  }

  signaler(signal) {
    this.#processus.kill(signal);
  }

  // Without time to write anything.
  async tuer() {
    const processus = this.#processus;
    if (!processus || processus.exitCode !== null || processus.signalCode !== null) return;
    const fin = new Promise((reprendre) => processus.once("exit", reprendre));
    processus.kill("SIGKILL");
    await fin;
  }
}

// Until that function answers something.
export async function patienter(essayer) {
  for (const limite = Date.now() + 60_000; Date.now() < limite;) {
    const resultat = await essayer();
    if (resultat) return resultat;
    await new Promise((reprendre) => setTimeout(reprendre, 50));
  }
  throw new Error(`${essayer} stays false`);
}

export class Site {
  dossier = mkdtempSync(join(tmpdir(), "site-"));
  serveur = new Programme(SERVEUR, join(this.dossier, "serveur"));
  web = new Programme(PROGRAMME, join(this.dossier, "web"));

  // `ecole` has settings of the published pages by their paths, `web` those of the web server as its file has them.
  constructor({ ecole = {}, web = "" }) {
    const reglages = `<ROOT><PARAMETRESSERVEURHTTP>${web}</PARAMETRESSERVEURHTTP></ROOT>`;
    writeFileSync(join(this.web.dossier, "CxServeurHttp.xcfg"), reglages);
    this.creerEcole(...Object.entries(ecole).flatMap((reglage) => ["--reglage", reglage.join("=")]));
  }

  // In place of the one that it has, if any.
  creerEcole(...parametres) {
    const sortie = execFileSync(ECOLE, [join(this.dossier, "Ecole.cmx"), ...parametres], { encoding: "utf8" });
    [, this.identifiant, this.motDePasse] = /identifiant (.+), mot de passe (\S+)/.exec(sortie);
  }

  get adresse() {
    return `http://127.0.0.1:${this.web.port}`;
  }

  // Older versions of Node do not read the raw deflate that browsers get.
  demander(adresse, options = {}) {
    return fetch(new URL(adresse, this.adresse), { ...options, headers: { "Accept-Encoding": "identity" } });
  }

  async estPublie() {
    return (await (await this.demander("/invite?FD=1")).text()).includes("Start (");
  }

  ouvrirServeur() {
    return this.serveur.lancer([join(this.dossier, "Ecole.cmx")], /127\.0\.0\.1:(\d+)\D/);
  }

  async ouvrirWeb() {
    await this.web.lancer(["-ST", String(this.serveur.port), "-SA", "127.0.0.1", "--"], /http:\/\/localhost:(\d+)\//);
    await patienter(() => this.estPublie());
  }

  async ouvrir() {
    await this.ouvrirServeur();
    await this.ouvrirWeb();
  }

  async tuer() {
    await Promise.all([this.serveur.tuer(), this.web.tuer()]);
  }

  async fermer() {
    await this.tuer();
    rmSync(this.dossier, { recursive: true });
  }
}
