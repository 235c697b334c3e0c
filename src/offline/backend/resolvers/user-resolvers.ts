import type { OfflineHolidayService } from '../users/offline-holiday-service';
import type { OfflineUserService } from '../users/offline-user-service';

export class UserResolver {
  constructor(private readonly service: OfflineUserService) {}

  getResolver() {
    return { user: () => this.service.getUser() };
  }
}

export class HolidayResolver {
  constructor(private readonly service: OfflineHolidayService) {}

  getResolver() {
    return {
      holidays: ({ from, to }: { from: string; to: string }) =>
        this.service.findHolidays({ interval: { from, to } }),
    };
  }
}
