import { features, initClientFeatureFlags, resetFeaturesAccessors, setProjectConfig } from '@/config';
import {
  createRoutes,
  findRoute,
  type PageMap,
  type PageModule,
  type Route,
  type RouteMatch,
} from './routes';

export interface ParvoOptions<Module> {
  pages: PageMap<Module>;
  config: { name: string };
}

export interface Parvo<Module = PageModule> {
  routes: Route<Module>[];
  findRoute: (url: string) => RouteMatch<Module> | null;
}

/** Starts the page framework, once for each page and for each runtime of the page server. */
export function initParvo<Module>({ pages, config }: ParvoOptions<Module>): Parvo<Module> {
  setProjectConfig(config);
  features.onUpdate(resetFeaturesAccessors);
  // The page server has no document to take flags from: it imports them for each request.
  initClientFeatureFlags();
  const routes = createRoutes(pages);
  return { routes, findRoute: (url) => findRoute(routes, url) };
}
