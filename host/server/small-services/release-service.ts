import type { HostService } from '../host-context';

/** Says which build is published: the one that the packaged document names. A fault switch publishes another. */
export const releaseService: HostService = {
  name: 'release manifest',
  register(app) {
    app.get('/srv-st/', (request) => request.json({ build: 'undefined', buildTime: 1 }));
  },
};
