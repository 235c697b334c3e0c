export { loadSharedModule } from './load-shared-module';
