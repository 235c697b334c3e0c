/*
 * Serves the promo card as JSON, built anew for each request because its picture and help
 * addresses begin with the request's origin.
 */
import type { HostService } from '../server/host-context';
import { describeTogetherPromo } from './together-promo';

/** The documents of promo cards. */
export const promoService: HostService = {
  name: 'promos',
  register(app) {
    app.get('/host/promo/0.json', (request) =>
      request.json(describeTogetherPromo(new URL(request.req.url).origin)),
    );
  },
};
