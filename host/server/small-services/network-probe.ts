import type { HostService } from '../host-context';

/** The page takes any answer from the API's address for a sign of a working network. */
export const networkProbe: HostService = {
  name: 'network probe',
  register(app) {
    app.get('/host/api', (request) => request.body(null, 204));
  },
};
