/*
 * Checks a finished event for title length, order of times, coordinates and call link, and throws
 * the error of the first rule it breaks. An edit is patched first and validated afterwards, so the
 * rules judge the outcome of all its patches together, and a refused edit returns no record.
 */
import { isString } from '@/foundation/guards';
import { isUrl } from '@/foundation/links';
import type { Geo } from '../api/schema.generated';
import type { EventDeps } from '../config/offline-config';
import type { UserMoment } from '../dates/user-moment';
import {
  NegativeLengthEventError,
  TitleTooLongError,
  UrlFormatError,
  WrongCoordinatesError,
  ZeroLengthFullDayEventError,
} from '../errors/invalid-event-errors';
import type { EventRecord } from '../events/event-record';
import { applyPatchesStamped, type EventPatch } from './apply-patches';

/**
 * Null passes, so a half-given place has to be caught by the caller.
 */
function isWithin(degrees: number | null, limit: number): boolean {
  return degrees === null || Math.abs(degrees) <= limit;
}

/**
 * Both are null or neither is: latitude 1 with longitude null fails. The limits themselves are
 * allowed.
 */
function isPlace({ latitude, longitude }: Geo): boolean {
  return (latitude === null) === (longitude === null) && isWithin(latitude, 90) && isWithin(longitude, 180);
}

/** The event itself, or the first reason to refuse it. */
export function validateEvent(record: EventRecord, { TITLE_MAX_SIZE }: EventDeps): EventRecord {
  const { title, fromTs, toTs, fullDay, location, call } = record;
  if (isString(title) && title.length > TITLE_MAX_SIZE) throw new TitleTooLongError();
  // Equal times pass here; only a full day needs some length.
  if (fromTs > toTs) throw new NegativeLengthEventError();
  if (fullDay && fromTs === toTs) throw new ZeroLengthFullDayEventError();
  if (location?.geo && !isPlace(location.geo)) throw new WrongCoordinatesError();
  if (call && !isUrl(call)) throw new UrlFormatError(call);
  return record;
}

/** Every edit that comes from the user goes this way. */
export function applyEventPatchAndValidate(
  record: EventRecord,
  patches: readonly EventPatch[],
  { deps, moment }: { deps: EventDeps; moment: UserMoment },
): EventRecord {
  return validateEvent(applyPatchesStamped(record, patches, moment), deps);
}
