import {
  androidAssetOrigin,
  counterHosts,
  iosPackageDirectory,
  keyboardExtensionHost,
  portalHosts,
} from './foreign-hosts';
import { Tag } from './tag';

/** As much of an error as tells who caused it. */
export interface ErrorTexts {
  message?: string;
  stack?: string;
  /** Address of the script. */
  source?: string;
}

interface ForeignErrorRule {
  test: (error: ErrorTexts) => boolean;
  tag: Tag;
}

function rule(tag: Tag, patterns: { message?: RegExp; stack?: RegExp }): ForeignErrorRule {
  return {
    test: ({ message = '', stack = '' }) =>
      (!patterns.message || patterns.message.test(message)) &&
      (!patterns.stack || patterns.stack.test(stack)),
    tag,
  };
}

/** The name before "@" is a function's: a script of that host stands elsewhere in the line. */
function createHostPattern(hosts: readonly string[]): RegExp {
  return new RegExp(`[^@]${hosts.join('|')}`);
}

const extensionPattern =
  /(?:^| \()(?:\S+@)?(?:(?:chrome|moz)(?:-extension)?|file|resource):|(?:miscellaneous|extension)_bindings/;
const ownBundlePattern = new RegExp(
  `^(?:${androidAssetOrigin}/bundles/|file:///.*${iosPackageDirectory}.*).+-superapp/`,
);

/** Errors that scripts of others cause in the page, or that are no fault: the first rule that matches holds. */
export const rules: Readonly<Record<string, ForeignErrorRule>> = {
  'unsafe-eval': rule(Tag.Ignore, { message: /unsafe-eval/ }),
  'usr-script': rule(Tag.Ext, { message: /GM_getTab/ }),
  'ns-error': rule(Tag.Ext, { message: /NS_ERROR_FAILURE/ }),
  trap: rule(Tag.ThirdParty, { stack: createHostPattern(counterHosts) }),
  'trap-ignore': rule(Tag.ThirdParty, { stack: createHostPattern(portalHosts) }),
  'ad-inj': rule(Tag.ThirdParty, { stack: /^getVibrantScript/ }),
  deadobj: rule(Tag.Ignore, { message: /TypeError[\s\S]*dead object|dead object[\s\S]*TypeError/ }),
  keybut: rule(Tag.Ignore, {
    message: /ReferenceError: \$ is not defined/,
    stack: new RegExp(keyboardExtensionHost),
  }),
  temp_widget_stats_net_err_ignore: rule(Tag.Ignore, { message: /Fetch widget stats network error/ }),
  'module-not-loaded': rule(Tag.Ignore, {
    message: /Module name \\?"(?:buffer|long)\\?" has not been loaded yet for context/,
  }),
  'get-module-failed': rule(Tag.Ignore, { message: /Get module ".*" failed/ }),
  'doc-get-elements': rule(Tag.Ext, {
    message: /node.getElementsByTagName is not a function/,
    stack: /HTMLDocument/,
  }),
  'some-network-error': rule(Tag.Ignore, { message: /some_network_error/ }),
  'class-reserved': rule(Tag.Ignore, { message: /SyntaxError: class is a reserved identifier/ }),
  'app-started': rule(Tag.Ignore, { message: /App started failed/ }),
  exts: {
    test: ({ stack = '', source = '' }) =>
      (extensionPattern.test(source) || extensionPattern.test(stack)) && !ownBundlePattern.test(source),
    tag: Tag.Ext,
  },
};

/** Whether the error is worth a crash report. */
export function isLoggingError(error: ErrorTexts): boolean {
  return !Object.values(rules).some(({ test }) => test(error));
}
