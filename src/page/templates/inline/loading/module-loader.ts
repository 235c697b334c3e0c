/** A loader of AMD modules for the plug-in scripts that the page fetches at run time. */
export interface ModuleLoader {
  require: LoaderRequire;
  define: LoaderDefine;
}

export interface LoaderRequire {
  /** The module of that name, which must be there already. */
  (name: string): unknown;
  (names: string[], onLoad?: (...modules: unknown[]) => void, onError?: (error: LoaderError) => void): void;
  config(config: LoaderConfig): void;
  toUrl(name: string): string;
  /** The configured address of each package, as the package resolver wrote it. */
  paths: Record<string, string>;
  /** Hears of failures that the caller of `require` does not handle. */
  onError(error: LoaderError): void;
}

interface LoaderDefine {
  (name: string, dependencies: string[], factory: unknown): void;
  (dependencies: string[], factory: unknown): void;
  (name: string, factory: unknown): void;
  (factory: unknown): void;
  amd: object;
}

interface LoaderConfig {
  baseUrl?: string | undefined;
  paths?: Record<string, string>;
  /** The script that defines several modules at once, and their names. */
  bundles?: Record<string, string[]>;
  onNodeCreated?: (script: HTMLScriptElement) => void;
}

export interface LoaderError extends Error {
  requireType: 'scripterror' | 'define';
  requireModules: string[];
}

interface Definition {
  dependencies: string[];
  factory: unknown;
}

const scriptMark = 'data-requiremodule';

export function createModuleLoader(page: Document): ModuleLoader {
  const definitions = new Map<string, Definition>();
  const modules = new Map<string, unknown>();
  const scripts = new Map<string, Promise<void>>();
  const scriptOfModule = new Map<string, string>();
  let baseUrl = './';
  let onNodeCreated: LoaderConfig['onNodeCreated'];

  const define: LoaderDefine = Object.assign(
    (...parts: unknown[]) => {
      const factory = parts.pop();
      const dependencies = Array.isArray(parts[parts.length - 1]) ? parts.pop() : undefined;
      // A module without a name is called as the script was asked for.
      const name = parts.pop() ?? page.currentScript?.getAttribute(scriptMark);
      if (typeof name !== 'string' || definitions.has(name)) return;
      definitions.set(name, {
        dependencies: isNames(dependencies) ? dependencies : getUsual(factory),
        factory,
      });
    },
    { amd: {} },
  );

  const loadScript = (name: string): Promise<void> => {
    const known = scripts.get(name);
    if (known) return known;
    const loading = new Promise<void>((resolve, reject) => {
      const script = page.createElement('script');
      script.async = true;
      script.src = require.toUrl(name);
      script.setAttribute(scriptMark, name);
      script.onload = () => resolve();
      script.onerror = () => {
        // The next `require` may try again.
        scripts.delete(name);
        reject(createError(`Script error for "${name}"`, 'scripterror', [name]));
      };
      onNodeCreated?.(script);
      page.head.append(script);
    });
    scripts.set(name, loading);
    return loading;
  };

  /** Sees to it that the module and all it needs are defined. */
  const prepare = async (name: string, seen: Set<string>): Promise<void> => {
    if (seen.has(name) || modules.has(name)) return;
    seen.add(name);
    if (!definitions.has(name)) await loadScript(scriptOfModule.get(name) ?? name);
    const needed = definitions.get(name)?.dependencies.filter((dependency) => !isOwn(dependency)) ?? [];
    await Promise.all(needed.map((dependency) => prepare(dependency, seen)));
  };

  const run = (name: string): unknown => {
    if (modules.has(name)) return modules.get(name);
    const definition = definitions.get(name);
    if (!definition) return undefined;
    const { dependencies, factory } = definition;
    const module = { id: name, exports: {} };
    // Two modules that need each other: the second sees what the first has exported so far.
    modules.set(name, module.exports);
    const own: Record<string, unknown> = { require, exports: module.exports, module };
    try {
      const needed = dependencies.map((dependency) =>
        isOwn(dependency) ? own[dependency] : run(dependency),
      );
      const value = typeof factory === 'function' ? factory(...needed) : factory;
      const isExporting = dependencies.includes('exports') || dependencies.includes('module');
      modules.set(name, value === undefined && isExporting ? module.exports : value);
    } catch (error) {
      modules.delete(name);
      throw isLoaderError(error) ? error : createError(String(error), 'define', [name]);
    }
    return modules.get(name);
  };

  const require: LoaderRequire = Object.assign(
    (
      wanted: string | string[],
      onLoad?: (...loaded: unknown[]) => void,
      onError?: (error: LoaderError) => void,
    ): unknown => {
      if (typeof wanted === 'string') {
        if (!definitions.has(wanted)) throw new Error(`Module "${wanted}" has not been loaded yet`);
        return run(wanted);
      }
      const seen = new Set<string>();
      Promise.all(wanted.map((name) => prepare(name, seen)))
        .then(() => wanted.map(run))
        .then(
          (loaded) => onLoad?.(...loaded),
          (error: LoaderError) => (onError ?? require.onError)(error),
        )
        // An error of the caller's own function is the page's, not the loader's.
        .catch((error) => {
          setTimeout(() => {
            throw error;
          });
        });
      return undefined;
    },
    {
      paths: {},
      config(config: LoaderConfig) {
        baseUrl = config.baseUrl || baseUrl;
        onNodeCreated = config.onNodeCreated ?? onNodeCreated;
        Object.assign(require.paths, config.paths);
        for (const [script, names] of Object.entries(config.bundles ?? {})) {
          for (const name of names) scriptOfModule.set(name, script);
        }
      },
      toUrl(name: string) {
        const [first = '', ...rest] = name.split('/');
        const path = require.paths[name] ?? [require.paths[first] ?? first, ...rest].join('/');
        const url = /^(?:\w+:|\/)/.test(path) ? path : baseUrl + path;
        return /\.js$|\?/.test(url) ? url : `${url}.js`;
      },
      onError(error: LoaderError) {
        throw error;
      },
    },
  );

  return { require, define };
}

function isOwn(dependency: string): boolean {
  return dependency === 'require' || dependency === 'exports' || dependency === 'module';
}

/** What a factory gets that names no dependencies. */
function getUsual(factory: unknown): string[] {
  return typeof factory === 'function' ? ['require', 'exports', 'module'].slice(0, factory.length) : [];
}

function isNames(value: unknown): value is string[] {
  return Array.isArray(value);
}

function isLoaderError(error: unknown): error is LoaderError {
  return error instanceof Error && 'requireModules' in error;
}

function createError(
  message: string,
  requireType: LoaderError['requireType'],
  requireModules: string[],
): LoaderError {
  return Object.assign(new Error(message), { requireType, requireModules });
}
