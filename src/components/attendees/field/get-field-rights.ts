/*
 * Turns plain facts about the user and the event into flags for the header and the picker. It
 * keeps no state and calls no hooks, so the same facts give the same flags, which is what lets the
 * table test cover it without rendering.
 */
import { Access, ATTENDEE_CHIPS_SHOW_LIMIT } from '@/config';
import {
  COPY_ALL_ATTENDEES,
  OPTIONAL_ATTENDEES,
  SHOW_ATTENDEES_RIGHTS_SETTINGS,
  SHOW_EXPORT_ATTENDEES_TO_CSV_BUTTON,
} from '@/config/constants';

const ALL_CHIPS = 9999;

export interface FieldFacts {
  access: Access;
  isOwner: boolean;
  isTask: boolean;
  isConfroom: boolean;
  attendeesCanInvite: boolean;
  attendeesCount: number;
  /** Everybody is known: only then can a change be told from what has not been loaded. */
  isLoaded: boolean;
  isFreeBusyViewVisible: boolean;
  isPlannerOpen: boolean;
}

/** What the user may do to the attendees, and which controls that takes. */
export function getFieldRights({ access, isOwner, isTask, isConfroom, isLoaded, ...facts }: FieldFacts) {
  // A task looks at ownership alone, so `attendeesCanInvite` does not help its performer. For an
  // event, read access shuts out everybody, the owner included.
  const mayInvite = isTask ? isOwner : access !== Access.READ && (isOwner || facts.attendeesCanInvite);
  // Stays true while people are still loading; `allowToAdd` waits for `isLoaded` as well. Deleting
  // does not build on this but asks for full access, so a guest with write access may add people
  // and still not remove them.
  const isEditable = !isConfroom && mayInvite;
  const isScheduling = facts.isFreeBusyViewVisible || facts.isPlannerOpen;

  return {
    showHeaderComponent: facts.attendeesCount > 1 && !isConfroom,
    header: {
      showAttendeesCanInviteSwitch: SHOW_ATTENDEES_RIGHTS_SETTINGS && access === Access.FULL && !isTask,
      showCopyAttendeesToClipboard: COPY_ALL_ATTENDEES,
      showCopyAttendeesToCSV: COPY_ALL_ATTENDEES && SHOW_EXPORT_ATTENDEES_TO_CSV_BUTTON && !isTask,
    },
    picker: {
      isEditable,
      alwaysShowOrganizer: access === Access.READ,
      allowToAdd: isEditable && isLoaded,
      allowToDelete: !isConfroom && access === Access.FULL && isLoaded,
      showVisibilityButton: isScheduling,
      needToAutofocus: isScheduling,
      showRequireButtonInMenu: OPTIONAL_ATTENDEES && !isTask && isOwner,
      showRequireButtonInChip: OPTIONAL_ATTENDEES && isScheduling && isOwner,
      showOptionalBadgeInChip: OPTIONAL_ATTENDEES,
      showFreeBusyVisibleState: facts.isFreeBusyViewVisible,
      chipsShowLimit: isScheduling ? ALL_CHIPS : ATTENDEE_CHIPS_SHOW_LIMIT,
    },
  };
}
