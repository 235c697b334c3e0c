/*
 * Answers the schema's fields for the user and for holidays, each from its own service. The
 * service is asked anew at every call, and the two bounds of the holiday query become one
 * interval.
 */
import type { OfflineHolidayService } from '../users/offline-holiday-service';
import type { OfflineUserService } from '../users/offline-user-service';
import type { ResolverMap } from './resolver-map';

export class UserResolver {
  constructor(private readonly service: OfflineUserService) {}

  getResolver(): ResolverMap {
    return { user: () => this.service.getUser() };
  }
}

export class HolidayResolver {
  constructor(private readonly service: OfflineHolidayService) {}

  getResolver(): ResolverMap {
    return {
      holidays: ({ from, to }) => this.service.findHolidays({ interval: { from, to } }),
    };
  }
}
