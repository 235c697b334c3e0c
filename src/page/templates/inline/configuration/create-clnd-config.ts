import { boot } from '../boot-globals';
import {
  BootAppSource,
  PROJECT_ID_NEW_WEB,
  PROJECT_ID_WEB_OTHER,
  PROJECT_ID_WEB_TOUCH,
  PROJECT_ID_WEBVIEW_TOUCH,
  PROJECT_ID_ZUNTAL_DESKTOP,
  TOPKORVALO_DISABLED_SOURCES,
  TOPKORVALO_ID_BY_SOURCE,
  VEXOR_PROJECT,
} from './boot-app-sources';
import { getClndConfigOfFeatures } from './clnd-config-of-features';

Object.assign(window, {
  BootAppSource,
  PROJECT_ID_NEW_WEB,
  PROJECT_ID_WEB_OTHER,
  PROJECT_ID_WEB_TOUCH,
  PROJECT_ID_WEBVIEW_TOUCH,
  PROJECT_ID_ZUNTAL_DESKTOP,
  TOPKORVALO_DISABLED_SOURCES,
  TOPKORVALO_ID_BY_SOURCE,
  VEXOR_PROJECT,
});

if (!boot.__CLND_CONFIG_FEATURES) throw new Error('The calendar configuration features are missing');
boot.__CLND_CONFIG_NEW = getClndConfigOfFeatures(boot.__CLND_CONFIG_FEATURES);
