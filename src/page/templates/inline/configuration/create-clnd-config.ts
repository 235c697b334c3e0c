import { boot } from '../boot-globals';
import * as bootAppSources from './boot-app-sources';
import { getClndConfigOfFeatures } from './clnd-config-of-features';

Object.assign(window, bootAppSources);

if (!boot.__CLND_CONFIG_FEATURES) throw new Error('The calendar configuration features are missing');
boot.__CLND_CONFIG_NEW = getClndConfigOfFeatures(boot.__CLND_CONFIG_FEATURES);
