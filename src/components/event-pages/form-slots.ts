import type { EventFormSlots } from '@/components/event-form';
import { lazyComponent } from '@/shell/lazy';
import { LocationConfroomsField } from './location/location-confrooms-field';

/** The rows that the create and the edit page lend to the form. */
export const formSlots: EventFormSlots = {
  PlaceRow: LocationConfroomsField,
  InviteMessage: lazyComponent(
    async () => (await import('./attachments/letter/invite-message')).InviteMessage,
  ),
  InviteAttachesList: lazyComponent(
    async () => (await import('./attachments/letter/invite-attaches-list')).InviteAttachesList,
  ),
  Attaches: lazyComponent(async () => (await import('./attachments/field/attaches')).Attaches),
  AttachWarning: lazyComponent(
    async () => (await import('./attachments/field/attach-warning')).AttachWarning,
  ),
};
