const features = Object.freeze({ 'network-status-provider': 'xhr' });

Object.defineProperty(window, '__DEFAULT_FEATURES__', { configurable: false, get: () => features });
