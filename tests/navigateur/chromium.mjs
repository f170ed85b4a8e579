// Drives a Chromium without a screen, through the pipe that it offers to its developers.
import { spawn } from "node:child_process";
import { mkdtempSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";

const kAttente = 15000;

export async function ouvrirChromium() {
  const profil = mkdtempSync(join(tmpdir(), "chromium-"));
  const processus = spawn(
    "chromium",
    [
      "--headless=new",
      "--no-sandbox",
      "--disable-gpu",
      "--disable-dev-shm-usage",
      "--no-first-run",
      "--hide-scrollbars",
      "--remote-debugging-pipe",
      `--user-data-dir=${profil}`,
      "about:blank",
    ],
    { stdio: ["ignore", "ignore", "ignore", "pipe", "pipe"] },
  );
  const [, , , vers, depuis] = processus.stdio;
  const attentes = new Map();
  const ecouteurs = new Set();
  let numero = 0;
  let reste = "";
  depuis.setEncoding("utf8").on("data", (texte) => {
    const messages = (reste + texte).split("\0");
    reste = messages.pop();
    for (const message of messages.map(JSON.parse)) {
      const attente = attentes.get(message.id);
      attentes.delete(message.id);
      if (!attente) ecouteurs.forEach((ecouteur) => ecouteur(message));
      else if (message.error) attente.abandonner(new Error(message.error.message));
      else attente.reprendre(message.result);
    }
  });
  const commander = (method, params = {}, sessionId = undefined) =>
    new Promise((reprendre, abandonner) => {
      attentes.set(++numero, { reprendre, abandonner });
      vers.write(`${JSON.stringify({ id: numero, method, params, sessionId })}\0`);
    });

  return {
    // A page of its own visitor, as wide as a phone or a screen.
    async ouvrirPage(url, { largeur = 1280, hauteur = 800, mobile = false, sombre = false } = {}) {
      const { browserContextId } = await commander("Target.createBrowserContext");
      const { targetId } = await commander("Target.createTarget", { url: "about:blank", browserContextId });
      const { sessionId } = await commander("Target.attachToTarget", { targetId, flatten: true });
      const page = new Page((methode, parametres) => commander(methode, parametres, sessionId));
      ecouteurs.add((message) => message.sessionId === sessionId && page.noter(message));
      for (const domaine of ["Page", "Runtime", "Network", "Log"]) await page.commander(`${domaine}.enable`);
      await page.commander("Emulation.setDeviceMetricsOverride", {
        width: largeur,
        height: hauteur,
        deviceScaleFactor: mobile ? 2 : 1,
        mobile,
      });
      await page.commander("Emulation.setTouchEmulationEnabled", { enabled: mobile });
      if (sombre)
        await page.commander("Emulation.setEmulatedMedia", {
          features: [{ name: "prefers-color-scheme", value: "dark" }],
        });
      await page.aller(url);
      return page;
    },
    async fermer() {
      const fin = new Promise((reprendre) => processus.once("exit", reprendre));
      await commander("Browser.close").catch(() => {});
      await fin;
      rmSync(profil, { recursive: true, force: true, maxRetries: 5 });
    },
  };
}

class Page {
  erreurs = [];
  octets = 0; // received since the page was opened
  #requetes = new Set(); // not answered yet

  constructor(commander) {
    this.commander = commander;
  }

  noter({ method, params }) {
    if (method === "Runtime.exceptionThrown")
      this.erreurs.push(params.exceptionDetails.exception?.description ?? params.exceptionDetails.text);
    if (method === "Log.entryAdded" && params.entry.level === "error")
      this.erreurs.push(`${params.entry.text} ${params.entry.url ?? ""}`);
    if (method === "Network.requestWillBeSent") this.#requetes.add(params.requestId);
    if (method === "Network.loadingFinished" || method === "Network.loadingFailed")
      this.#requetes.delete(params.requestId);
    if (method === "Network.loadingFinished") this.octets += params.encodedDataLength;
  }

  async aller(url) {
    await this.commander("Page.navigate", { url });
    await this.attendre("document.readyState === 'complete'");
  }

  async evaluer(expression) {
    const { result, exceptionDetails } = await this.commander("Runtime.evaluate", {
      expression,
      returnByValue: true,
      awaitPromise: true,
    });
    if (exceptionDetails) throw new Error(exceptionDetails.exception?.description ?? exceptionDetails.text);
    return result.value;
  }

  // Until it asks the server for nothing more.
  async attendreCalme() {
    for (let tours = 0; tours < 10; tours = this.#requetes.size === 0 ? tours + 1 : 0) {
      await new Promise((reprendre) => setTimeout(reprendre, 20));
    }
  }

  // Until the expression is true; answers its value.
  async attendre(expression) {
    for (const limite = Date.now() + kAttente; Date.now() < limite;) {
      // A page that is just being left cannot answer.
      const valeur = await this.evaluer(`(() => { try { return ${expression}; } catch { return false; } })()`).catch(
        () => false,
      );
      if (valeur) return valeur;
      await new Promise((reprendre) => setTimeout(reprendre, 20));
    }
    throw new Error(
      `${expression} stays false; the page shows: ${await this.evaluer("document.body.innerText")}\n${this.erreurs.join("\n")}`,
    );
  }

  // The first element that matches, once its text holds this one.
  async cliquer(selecteur, texte = "") {
    const element = `[...document.querySelectorAll(${JSON.stringify(selecteur)})].find((e) => e.textContent.includes(${JSON.stringify(texte)}))`;
    await this.attendre(`${element} !== undefined`);
    await this.evaluer(`${element}.click()`);
  }

  async taper(selecteur, texte) {
    await this.attendre(`document.querySelector(${JSON.stringify(selecteur)}) !== null`);
    await this.evaluer(`document.querySelector(${JSON.stringify(selecteur)}).focus()`);
    await this.commander("Input.insertText", { text: texte });
  }

  async touche(key) {
    const parametres = {
      key,
      code: key,
      windowsVirtualKeyCode: { Enter: 13, Escape: 27, Tab: 9, ArrowDown: 40 }[key],
      ...(key === "Enter" && { text: "\r" }),
    };
    await this.commander("Input.dispatchKeyEvent", { type: "keyDown", ...parametres });
    await this.commander("Input.dispatchKeyEvent", { type: "keyUp", ...parametres });
  }

  async photographier(fichier) {
    const { data } = await this.commander("Page.captureScreenshot");
    writeFileSync(fichier, data, "base64");
  }

  // The page as it would leave the printer.
  async imprimer() {
    const { data } = await this.commander("Page.printToPDF", { preferCSSPageSize: true, printBackground: true });
    return Buffer.from(data, "base64");
  }
}
