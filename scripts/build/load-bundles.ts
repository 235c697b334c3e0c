import type { Plugin } from 'vite';

/** Has the bundles fetch each other by `src/page/framework/load-bundle.ts`. Static imports stay the browser's affair. */
export function loadBundles(): Plugin {
  return {
    name: 'calendar:load-bundles',
    applyToEnvironment: ({ config }) => config.consumer === 'client',
    generateBundle: {
      // After the bundler has looked for `import()` itself, to fetch the styles beside each.
      order: 'post',
      handler(_options, files) {
        for (const file of Object.values(files)) {
          if (file.type === 'chunk') file.code = file.code.replace(/\bimport(?=\(["'`]\.\/)/g, 'loadBundle');
        }
      },
    },
  };
}
