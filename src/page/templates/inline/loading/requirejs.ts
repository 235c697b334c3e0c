import { boot } from '../boot-globals';
import { createModuleLoader } from './module-loader';

const { require, define } = createModuleLoader(document);

Object.assign(boot, { require, requirejs: require, define });
