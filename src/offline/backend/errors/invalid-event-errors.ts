/*
 * Errors for event input refused because of its content. Most give a set message and type
 * "invalid", with a reason that `refuse` keys by input field, so an error about a pair of bounds
 * or coordinates marks both. A value of the wrong form gets type "format" instead and carries the
 * value itself.
 */
import { GraphQLError } from 'graphql';

/** The fields named in the reason are what the client marks as wrong. */
function refuse(...fields: string[]) {
  return {
    extensions: { type: 'invalid', reason: Object.fromEntries(fields.map((field) => [field, 'invalid'])) },
  };
}

export class TitleTooLongError extends GraphQLError {
  constructor() {
    super('title is too long', refuse('title'));
  }
}

export class NegativeLengthEventError extends GraphQLError {
  constructor() {
    super('negative length event', refuse('event_from', 'event_to'));
  }
}

export class ZeroLengthFullDayEventError extends GraphQLError {
  constructor() {
    super('zero length fullday event', refuse('event_from', 'event_to'));
  }
}

export class WrongCoordinatesError extends GraphQLError {
  constructor() {
    super('wrong coordinates', refuse('location_geo_longitude', 'location_geo_latitude'));
  }
}

/**
 * The message shows `formatText`, the extensions hold the bare `format`. For the value abc,
 * UrlFormatError says: abc doesn't match format "url", with mismatch { format: 'url', value: 'abc'
 * }.
 */
class FormatMismatchError extends GraphQLError {
  constructor(value: string, format: string, formatText: string) {
    super(`${value} doesn't match format ${formatText}`, {
      extensions: { type: 'format', mismatch: { format, value } },
    });
  }
}

export class UrlFormatError extends FormatMismatchError {
  constructor(value: string) {
    super(value, 'url', '"url"');
  }
}
