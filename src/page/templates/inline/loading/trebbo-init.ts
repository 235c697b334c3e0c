import { boot } from '../boot-globals';

const { __APP_CONFIG: app, __MARVESTO_LOCAL: local } = boot;
if (app && local?.versions) {
  boot.trebbo?.({ appName: app.name, env: app.mode, lang: app.locale, local, url: app.trebboUrls });
}
