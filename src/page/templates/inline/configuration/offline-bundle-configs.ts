import { watchScriptErrors } from '../loading/script-loading';

declare const $BUNDLE_CONFIG_BASE: string;

watchScriptErrors();

// Written scripts hold up the parser, so what the native side injects is there before the next script runs.
for (const name of ['ostrel.js', 'app-config.js']) {
  document.write(`<script src="${$BUNDLE_CONFIG_BASE}${name}?_=${Date.now()}"></script>`);
}
