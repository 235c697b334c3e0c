/*
 * Turns a map of page files into a table of routes and finds the route for an address.
 * `createRoutes` makes a pattern of the file name, derives a regular expression and a priority
 * from it, and sorts by priority. `findRoute` reduces the address to a bare path and goes through
 * the whole table, relying on that ascending order.
 */
import type { ComponentType } from 'react';

export interface PageModule {
  default?: ComponentType<Record<string, unknown>>;
}

/** The page modules by their file, such as "./shared/[token].tsx". */
export type PageMap<Module = PageModule> = Record<string, Module>;

export interface Route<Module = PageModule> {
  pattern: string;
  matcher: { regexp: RegExp; params: string[] };
  ctrl: Module;
  priority: number;
}

export interface RouteMatch<Module = PageModule> {
  route: Route<Module>;
  params: Record<string, string>;
  pathname: string;
}

const exactSegment = /^[a-z\d_-]+$/i;
const parameterSegment = /^\[([a-z\d_-]+)\]$/i;
const restSegment = /^\[\.{3}[a-z\d_-]+\]$/i;

/** The route table, with the routes that take precedence at its end. */
export function createRoutes<Module>(pages: PageMap<Module>): Route<Module>[] {
  // The sort is stable: of two matching routes with equal priority, the one later in the map wins.
  return Object.entries(pages)
    .map(([file, ctrl]) => {
      const pattern = toPattern(file);
      return { pattern, matcher: createMatcher(pattern), ctrl, priority: getPriority(pattern) };
    })
    .sort((a, b) => a.priority - b.priority);
}

export function findRoute<Module>(routes: Route<Module>[], url: string): RouteMatch<Module> | null {
  const pathname = toPathname(url);
  const params: Record<string, string> = {};
  let found: Route<Module> | null = null;
  for (const route of routes) {
    const values = route.matcher.regexp.exec(pathname);
    if (!values) continue;
    // No stop at the first hit, since a later match has at least the same priority and replaces
    // this one.
    found = route;
    route.matcher.params.forEach((name, index) => {
      params[name] = values[index + 1] ?? '';
    });
  }
  return found && { route: found, params, pathname };
}

function toPattern(file: string): string {
  // `./help/index.ts` becomes `///help///`, and shrinking the runs of slashes leaves `/help/`.
  return `/${file.replace(/^\.|\/index|\.tsx?$/gi, '/')}/`.replace(/\/+/g, '/');
}

function createMatcher(pattern: string): Route['matcher'] {
  const params: string[] = [];
  let path = '';
  // The empty segments at both ends add nothing, so `/` gives `^/?$`.
  for (const segment of pattern.split('/')) {
    const name = parameterSegment.exec(segment)?.[1];
    if (name) {
      path += '/([^/\\s]+)';
      params.push(name);
    } else if (exactSegment.test(segment)) {
      path += `/${segment}`;
    } else if (restSegment.test(segment)) {
      // Not captured, so a rest has no entry in `params`. It needs at least one character and
      // therefore leaves `/` to the index page.
      path += '/\\S+';
    }
  }
  return { regexp: new RegExp(`^${path}/?$`, 'i'), params };
}

/** An exact segment outweighs a parameter and that a rest, and the later it stands, the more it counts. */
function getPriority(pattern: string): number {
  // The weights stay below 16, so earlier segments cannot make up for a later one.
  return pattern.split('/').reduceRight((priority, segment) => priority * 16 + getWeight(segment), 0);
}

function getWeight(segment: string): number {
  if (exactSegment.test(segment)) return 8;
  if (parameterSegment.test(segment)) return 4;
  return restSegment.test(segment) ? 2 : 0;
}

function toPathname(url: string): string {
  // The slash added at the end falls behind a query and is cut off with it: `//help//?x=1` ends as
  // `/help/`. What is empty without its host counts as `/`.
  const [path = ''] = `/${url.replace(/^https?:\/\/[^/?]*/, '') || '/'}/`.split('?');
  return path.replace(/\/+/g, '/');
}
