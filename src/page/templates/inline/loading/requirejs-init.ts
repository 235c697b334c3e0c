import { boot } from '../boot-globals';

declare const $SHARED_MODULES: Record<string, string[]>;

const { requirejs, define } = boot;
if (requirejs && define) {
  requirejs.config({
    baseUrl: boot.__APP_CONFIG?.staticBaseUrl,
    bundles: $SHARED_MODULES,
    onNodeCreated: (script) => {
      script.crossOrigin = 'anonymous';
    },
  });
  requirejs.onError = (error) => {
    boot.coreLogger?.dispatchError(error, {
      reqjs: true,
      type: error.requireType,
      modules: error.requireModules,
    });
  };
  define('@korvalo/vexor', [], () => boot.vexor);
  requirejs(['@korvalo/vexor'], () => undefined);
}
