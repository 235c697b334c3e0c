export { handleRequest } from './controller';
export { endWithJson } from './end-with-json';
export { initParvoServer } from './init-parvo-server';
export type { ApiHandler, PageComponent, ServerModule } from './server-module';
export { createParvoTemplateDecorator, type PageContext, withParvo, withParvoAPI } from './with-parvo';
