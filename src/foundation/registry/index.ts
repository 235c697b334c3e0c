export { declarable } from './declarable';
export {
  createDIRegistry,
  createGlobalDIRegistry,
  type RegistryValues,
} from './di-registry';
