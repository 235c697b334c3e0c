export { handleRequest } from './controller';
export { endWithJson } from './end-with-json';
export { initParvoServer } from './init-parvo-server';
export type { ApiHandler, PageComponent } from './server-module';
export { type PageContext, withParvo, withParvoAPI } from './with-parvo';
