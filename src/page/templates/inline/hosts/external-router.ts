import { boot } from '../boot-globals';

boot.ExternalRouter = boot.ExternalRouter || {};
