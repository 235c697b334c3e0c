import type { EventPatch } from './apply-patches';

/** What an update changes besides the input: who takes part, what they answered, who leads. */
export interface ExtraPatches {
  attendee?: EventPatch;
  reactEvent?: EventPatch;
  changeOrganizer?: EventPatch;
}

export function extraPatchesOf({ attendee = {}, reactEvent = {}, changeOrganizer = {} }: ExtraPatches) {
  return [attendee, reactEvent, changeOrganizer];
}
