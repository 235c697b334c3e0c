import type { Plugin } from 'vite';

const BLOCK_COMMENT = /^\s*\/\*\*[\s\S]*?\*\//gm;
const DYNAMIC_IMPORT = /\bimport\((["'][^"']+["'])\)/g;

/**
 * A test that sets flags imports its subject afresh while it runs. The first time that also compiles hundreds of files
 * and loads the libraries, for which a busy machine needs longer than a test may take. So its file imports the same
 * modules once beforehand, where no time is counted.
 */
export function preloadTestImports(): Plugin {
  return {
    name: 'calendar:preload-test-imports',
    transform: {
      filter: { id: /\.test\.tsx?$|\/testing\//, code: /\b(loadWithFlags|renderScreen|resetModules)\(/ },
      handler(code) {
        const imports = [...code.replace(BLOCK_COMMENT, '').matchAll(DYNAMIC_IMPORT)];
        return {
          code: [code, ...new Set(imports.map(([, path]) => `import ${path};`))].join('\n'),
          map: null,
        };
      },
    },
  };
}
