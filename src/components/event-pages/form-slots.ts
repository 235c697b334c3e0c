import type { EventFormSlots } from '@/components/event-form';
import { ATTACHES } from '@/config/constants';
import { lazyComponent } from '@/shell/lazy';
import { LocationConfroomsField } from './location/location-confrooms-field';

const Attaches = lazyComponent(async () => (await import('./attachments/field/attaches')).Attaches);
// Coming later than the form, it would push the rows under it from below the finger.
if (ATTACHES) void Attaches.preload();

/** The rows that the create and the edit page lend to the form. */
export const formSlots: EventFormSlots = {
  PlaceRow: LocationConfroomsField,
  InviteMessage: lazyComponent(
    async () => (await import('./attachments/letter/invite-message')).InviteMessage,
  ),
  InviteAttachesList: lazyComponent(
    async () => (await import('./attachments/letter/invite-attaches-list')).InviteAttachesList,
  ),
  Attaches,
  AttachWarning: lazyComponent(
    async () => (await import('./attachments/field/attach-warning')).AttachWarning,
  ),
};
