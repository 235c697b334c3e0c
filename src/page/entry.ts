import { hydrateSsrApp } from './framework/hydrate-ssr-app';
import { initParvo } from './framework/init-parvo';
import type { PageMap } from './framework/routes';

const pages = import.meta.glob<PageMap[string]>('./**/*.tsx', { base: './pages', eager: true });

hydrateSsrApp(initParvo({ pages, config: { name: 'chronel' } }));
