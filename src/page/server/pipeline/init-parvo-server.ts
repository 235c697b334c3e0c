import { initParvo, type Parvo } from '../../framework/init-parvo';
import type { PageMap } from '../../framework/routes';
import { isParvoEnv } from '../context';
import type { BundlesInfo, ProjectConfig } from '../render';
import { setParvoController } from './controller';
import { createMiddleware, type Middleware } from './middleware';
import type { ServerModule } from './server-module';

interface ParvoServerOptions {
  pages: PageMap<ServerModule>;
  config: ProjectConfig;
  bundles?: BundlesInfo;
}

/** Starts the framework as the page does, and adds what answers requests. */
export function initParvoServer({
  pages,
  config,
  bundles,
}: ParvoServerOptions): Parvo<ServerModule> & { middleware: Middleware } {
  const parvo = initParvo({ pages, config });
  const middleware = createMiddleware(parvo, config, bundles);
  if (isParvoEnv()) {
    for (const name of ['parvo', config.parvoKey || config.name || 'parvo-next']) {
      setParvoController(name, middleware);
    }
  }
  return { ...parvo, middleware };
}
