import { IS_BUNDLE } from '@/config';
import { hasKey } from '@/foundation/guards';
import { coreLoggerInlineSource } from '@/telemetry/errors/inline-source';
import { coreKeeperInlineSource, userKeeperInlineSource } from '@/telemetry/keeper/inline-source';
import { vexorInlineSource } from '@/telemetry/radar/inline-source';
import { tracerInlineSource } from '@/telemetry/tracer/inline-source';
import { element } from './html';
import themePlaceholderSuperapp from './inline/appearance/theme-placeholder-superapp.ts?inline-script';
import appConfigInit from './inline/configuration/app-config-init.ts?inline-script';
import appConfigOverrides from './inline/configuration/app-config-overrides.ts?inline-script';
import clndConfig from './inline/configuration/clnd-config.ts?inline-script';
import createClndConfig from './inline/configuration/create-clnd-config.ts?inline-script';
import createClndConfigFeatures from './inline/configuration/create-clnd-config-features.ts?inline-script';
import defaultFeatures from './inline/configuration/default-features.ts?inline-script';
import offlineBundleConfigs from './inline/configuration/offline-bundle-configs.ts?inline-script';
import readClndConfigFeatures from './inline/configuration/read-clnd-config-features.ts?inline-script';
import disableReflectDecorate from './inline/guards/disable-reflect-decorate.ts?inline-script';
import lockGetOwnPropertyDescriptor from './inline/guards/lock-get-own-property-descriptor.ts?inline-script';
import bridgeSetup from './inline/hosts/bridge-setup.ts?inline-script';
import externalRouter from './inline/hosts/external-router.ts?inline-script';
import zuntalBridge from './inline/hosts/zuntal-bridge.ts?inline-script';
import zuntalSignOnScript from './inline/hosts/zuntal-sign-on.ts?inline-script';
import cdnRetryInit from './inline/loading/cdn-retry-init.ts?inline-script';
import retryCdnInlineSource from './inline/loading/cdn-retry-script.ts?inline-script';
import requirejs from './inline/loading/requirejs.ts?inline-script';
import requirejsInit from './inline/loading/requirejs-init.ts?inline-script';
import scriptsLoadingChecker from './inline/loading/scripts-loading-checker.ts?inline-script';
import trebboInit from './inline/loading/trebbo-init.ts?inline-script';
import trebboInlineSource from './inline/loading/trebbo-script.ts?inline-script';
import coreKeeperInit from './inline/telemetry/core-keeper-init.ts?inline-script';
import coreLoggerInit from './inline/telemetry/core-logger-init.ts?inline-script';
import headInit from './inline/telemetry/head-init.ts?inline-script';
import tracerInit from './inline/telemetry/tracer-init.ts?inline-script';
import vexorStart from './inline/telemetry/vexor-start.ts?inline-script';
import { stringifyJsonForScriptContent } from './stringify-json-for-script-content';

interface InlineScript {
  /** What stack traces and error reports call the script. */
  name: string;
  /** Absent where the context of the template brings it. */
  source?: string;
}

/** Texts of scripts that come from elsewhere, under the names by which the templates get them. */
export const inlineSources = {
  vexorSource: vexorInlineSource,
  coreKeeperSource: coreKeeperInlineSource,
  coreLoggerSource: coreLoggerInlineSource,
  initTracerSource: tracerInlineSource,
  lockGetOwnPropertyDescriptorSource: lockGetOwnPropertyDescriptor,
  requirejsSource: requirejs,
  trebboSource: trebboInlineSource,
  createCdnRetrySource: retryCdnInlineSource,
};

/** Every boot script of the document that has an id or a name, in the order in which they run. */
const inlineScripts = {
  '__lock-descriptor__': { name: '/inline/lock-get-own-property-descriptor' },
  '__user-keeper__': { name: '/.parvo/inline/user-keeper', source: userKeeperInlineSource },
  '__offline-bundle-cfg-init__': {
    name: '/.parvo/inline/offline-bundle-configs',
    source: offlineBundleConfigs,
  },
  '__default-features__': { name: '/.parvo/inline/default-features', source: defaultFeatures },
  '__create-clnd-config-features__': {
    name: '/.parvo/inline/create-clnd-config-features',
    source: IS_BUNDLE ? createClndConfigFeatures : readClndConfigFeatures,
  },
  '__create-clnd-config__': { name: '/.parvo/inline/create-clnd-config', source: createClndConfig },
  '__clnd-config-init__': { name: '/inline/clnd-config', source: clndConfig },
  '__app-config-overrides__': { name: '/templates/inline/app-config-overrides', source: appConfigOverrides },
  headInit: { name: '/inline/head.init', source: headInit },
  // The client comes from the telemetry kit and makes itself the global `vexor`; the page configures it.
  __vexor__: { name: '/inline/vexor.min', source: vexorStart },
  '__theme-placeholder-superapp__': {
    name: '/templates/inline/theme-placeholder-superapp',
    source: themePlaceholderSuperapp,
  },
  '__disable-reflect-decorate__': {
    name: '/templates/inline/disable-reflect-decorate',
    source: disableReflectDecorate,
  },
  '__bridge-setup__': { name: '/templates/inline/bridge-setup', source: bridgeSetup },
  '__external-router__': { name: '/templates/inline/external-router', source: externalRouter },
  __app_config_init__: { name: '/inline/app-config.init', source: appConfigInit },
  __requirejs__: { name: '/inline/requirejs.min' },
  __require_init__: { name: '/inline/requirejs.init', source: requirejsInit },
  __trebbo__: { name: '/inline/trebbo.min' },
  __trebbo_init__: { name: '/inline/trebbo.init', source: trebboInit },
  '__core-keeper__': { name: '/inline/keeper.min' },
  '__core-keeper-init__': { name: '/inline/core-keeper-init', source: coreKeeperInit },
  '__core-logger__': { name: '/inline/logger.min' },
  '__core-logger-init__': { name: '/inline/core-logger-init', source: coreLoggerInit },
  __tracer__: { name: '/inline/tracer.min' },
  __tracer_init__: { name: '/inline/tracer.init', source: tracerInit },
  '__cdn-retry__': { name: '/inline/cdn-retry.init', source: cdnRetryInit },
  '__zuntal-bridge__': { name: '/.parvo/inline/zuntal-bridge', source: zuntalBridge },
  '__zuntal-auth__': { name: '/.parvo/inline/zuntal-rozir-auth', source: zuntalSignOnScript },
  '__scripts-loading-checker__': { name: '/inline/scripts-loading-checker', source: scriptsLoadingChecker },
} satisfies Record<string, InlineScript>;

/** Values for the names with a dollar sign that a script leaves open, such as `$IS_BUNDLE`. */
type ScriptValues = Record<`$${string}`, unknown>;

/** `library` is the text of a script from elsewhere, which goes before the script's own. */
export function renderInlineScript(
  id: keyof typeof inlineScripts,
  values?: ScriptValues,
  library = '',
): string {
  const { name, source = '' }: InlineScript = inlineScripts[id];
  const text = `${library}${fillScript(source, values)}\n//# sourceURL=${name}.js`;
  return element('script', { id: id.startsWith('__') ? id : undefined }, text);
}

/** In one pass: a value may come from a request, and must not be searched for further names. */
export function fillScript(source: string, values: ScriptValues = {}): string {
  for (const name of Object.keys(values)) {
    if (!source.includes(name)) throw new Error(`The script has no place for ${name}`);
  }
  return source.replace(/\$[A-Z][A-Z_]+\b/g, (name) => {
    if (!hasKey(values, name)) throw new Error(`The script needs a value for ${name}`);
    return stringifyJsonForScriptContent(values[name]) ?? 'undefined';
  });
}

/** A record that scripts of the page read by its id. The text is script-safe JSON already. */
export function renderJsonElement(id: string, json: string | null | undefined): string {
  return element('script', { id, type: 'application/json' }, json ?? 'null');
}
