import type { HostService } from './host-context';

/** The company's intranet, as far as the calendar asks it. */
export const intranetService: HostService = {
  name: 'intranet',
  register(app) {
    // Every event that came from here is the booking of a room, and the user's to change.
    app.get('/intranet/calendars/event/info/', (request) => {
      const uid = request.req.query('calendar_uid');
      return uid
        ? request.json({ can_edit: true, content_type: 'confroom.booking', id: uid })
        : request.json({}, 404);
    });
  },
};
