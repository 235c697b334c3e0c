import { features, initClientFeatureFlags, resetFeaturesAccessors, setProjectConfig } from '@/config';
import { createRoutes, findRoute, type PageMap, type RouteMatch } from './routes';

export interface ParvoOptions {
  pages: PageMap;
  config: { name: string };
}

export interface Parvo {
  findRoute: (url: string) => RouteMatch | null;
}

/** Starts the page framework, once for each page. */
export function initParvo({ pages, config }: ParvoOptions): Parvo {
  setProjectConfig(config);
  features.onUpdate(resetFeaturesAccessors);
  initClientFeatureFlags();
  const routes = createRoutes(pages);
  return { findRoute: (url) => findRoute(routes, url) };
}
