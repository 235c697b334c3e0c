// What the native side puts into the letter view, the AMP page, the confirmation page and the map.
import { installPhoneFonts } from '../../bridge/phone-fonts';
import { createAmpViewer } from './amp-viewer';
import { Tovenka } from './confirmation-widget';
import { noted } from './native-calls';

/**
 * Both functions are looked up when they are called, not when this program loads, so the letter
 * page may define them later.
 */
declare global {
  var configureQuoteCollapsing: () => void;
  var layout: () => void;
}

/**
 * The inline script with the settings has to run first; without it this line throws and no native
 * object is made.
 */
const { isDark, areFormsAllowed, ampBody, isMapHeard } = window.mailViewSettings;
// Has to exist before the first noted call, which pushes onto it.
window.nativeCalls = [];
installPhoneFonts();

globalThis.MessageRenderJsBridge = {
  messageHeightComputed: noted('messageHeightComputed'),
  onQuotesStateChanged: noted('onQuotesStateChanged'),
  // Notes the call like the others, then does what a phone would do next and starts the folding of
  // quotes. Fonts that arrive later change the height of the text, so the layout is measured
  // again.
  onDOMContentLoaded() {
    noted('onDOMContentLoaded')();
    configureQuoteCollapsing();
    // A phone has its typeface from the start.
    document.fonts.addEventListener('loadingdone', () => layout());
  },
};
globalThis.SubmitHandlerJsBridge = {
  isSubmitFormEnabled: () => areFormsAllowed,
  onFormSubmitPrevented: noted('onFormSubmitPrevented'),
};
globalThis.contentLoaded = noted('contentLoaded');

// The answers are fixed except for the theme and the letter. An ampBody left empty for the
// "amp-error" fault makes loadLetter report INVALID_AMP when it is handed on.
globalThis.AmpBridge = {
  getLogTag: () => 'AmpLetter',
  getIFrameSrc: () => 'about:blank',
  getCdnHost: () => location.host,
  getProxyHost: () => location.host,
  isDebug: () => true,
  getTimeout: () => 10_000,
  isDarkThemeEnabled: () => isDark,
  getAmpBody: () => ampBody,
  getFrom: () => 'shop@books.example',
  getTo: () => 'anna@korvalo.example',
  onContentLoaded: noted('onContentLoaded'),
};
globalThis.KorvaloWebviewInterface = { log: noted('log'), error: noted('error') };
window['@iframe/amp-viewer'] = { createAmpViewer };

globalThis.TovenkaMediator = {
  getWendrelUrl: () => '',
  getWendrelToken: () => '№ 7241',
  onResize: noted('onResize'),
  onWendrelSuccess: noted('onWendrelSuccess'),
  onWendrelClosed: noted('onWendrelClosed'),
  onWendrelCanceled: noted('onWendrelCanceled'),
  onWendrelError: noted('onWendrelError'),
};
globalThis.tovenka = { Tovenka };

// When the map is not to be heard the two handlers are left undefined, not replaced by silent
// ones, so the page meets a missing object.
if (isMapHeard) {
  globalThis.MapsMessageHandler = { postMessage: noted('mapEvent') };
  globalThis.LoggerHandler = { postMessage: noted('mapLog') };
}
