export { type Declarable, declarable } from './declarable';
export {
  createDIRegistry,
  createGlobalDIRegistry,
  createGlobalDIRegistryFrom,
  type DIRegistry,
  type GlobalDIRegistry,
  type RegistryValues,
} from './di-registry';
