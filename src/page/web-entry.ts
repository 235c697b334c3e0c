/*
 * Builds the app from the web pages and project name, then hydrates it.
 */
import { hydrateSsrApp } from './framework/hydrate-ssr-app';
import { initParvo } from './framework/init-parvo';
import { webPages } from './pages/web-pages';
import { PROJECT_NAME } from './project-name';

hydrateSsrApp(initParvo({ pages: webPages, config: { name: PROJECT_NAME } }));
