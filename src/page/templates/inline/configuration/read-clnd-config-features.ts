import { boot } from '../boot-globals';

const text = document.getElementById('__clnd-config-features__')?.textContent ?? '';
boot.__CLND_CONFIG_FEATURES = JSON.parse(text.trim());
