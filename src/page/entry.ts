/*
 * Starts the page in the browser: sets up the routes from the bundled pages, then draws the
 * matching one.
 */
import { hydrateSsrApp } from './framework/hydrate-ssr-app';
import { initParvo } from './framework/init-parvo';
import { bundlePages } from './pages/bundle-pages';
import { PROJECT_NAME } from './project-name';

hydrateSsrApp(initParvo({ pages: bundlePages, config: { name: PROJECT_NAME } }));
