import { randomInt, randomUUID } from 'node:crypto';
import type { HostService } from '../host-context';

/** The company's intranet, but for its bookings of rooms, which the calendar's server knows. */
export const intranetService: HostService = {
  name: 'intranet',
  register(app) {
    // A fault of the kind "body" asks for authorisation instead.
    app.get('/intranet/confroom/api/get_tesmar_call_link/', (request) =>
      request.json({
        join_link: `https://calls.korvalo.example/tesmar/${randomUUID().slice(0, 8)}`,
        short_credentials: {
          id: String(randomInt(100_000_000, 1_000_000_000)),
          password: String(randomInt(1000, 10_000)),
        },
      }),
    );
  },
};
