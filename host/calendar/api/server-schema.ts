import { type GraphQLSchema, isScalarType, valueFromASTUntyped } from 'graphql';
import {
  Access,
  AttendeeRole,
  AttendeeStatus,
  CalendarReaction,
  CalendarType,
  DescType,
  EventSource,
  getExecutableSchema,
  RecurrenceFreq,
  RecurrenceRange,
} from '@/offline/backend';
import { refuse } from './server-errors';

const isMoment = (value: unknown) => typeof value === 'string' && !Number.isNaN(Date.parse(value));

const isOneOf = (values: readonly string[]) => (value: unknown) =>
  typeof value === 'string' && values.includes(value);

/**
 * The page's own backend lets everything through that a newer server may come up with. The server itself knows what
 * it takes; what it let pass here would lie in everybody's calendars.
 */
const checks: Readonly<Record<string, (value: unknown) => boolean>> = {
  Time: isMoment,
  Date: isMoment,
  AccessInput: isOneOf([Access.READ, Access.WRITE]),
  AttendeeRole: isOneOf(Object.values(AttendeeRole)),
  CalendarReactionStatus: isOneOf(Object.values(CalendarReaction)),
  CalendarType: isOneOf(Object.values(CalendarType)),
  DescType: isOneOf(Object.values(DescType)),
  EventSource: isOneOf(Object.values(EventSource)),
  ReactionStatus: isOneOf(Object.values(AttendeeStatus)),
  RecurrenceFreq: isOneOf(Object.values(RecurrenceFreq)),
  RecurrenceRange: isOneOf(Object.values(RecurrenceRange)),
  RecurrenceRangeShort: isOneOf(Object.values(RecurrenceRange)),
  ReminderType: isOneOf(['email', 'web_push', 'push', 'sms', 'zuntal']),
  WeekDayName: isOneOf(['MO', 'TU', 'WE', 'TH', 'FR', 'SA', 'SU']),
};

/** The API's schema, which refuses values that make no sense. */
export function getServerSchema(): GraphQLSchema {
  const schema = getExecutableSchema();
  for (const [name, isValid] of Object.entries(checks)) {
    const type = schema.getType(name);
    if (!isScalarType(type)) continue;
    const parse = (value: unknown) => {
      if (isValid(value)) return value;
      throw refuse(`${JSON.stringify(value)} doesn't match format "${name}"`, 'format');
    };
    type.parseValue = parse;
    type.parseLiteral = (node, variables) => parse(valueFromASTUntyped(node, variables));
  }
  return schema;
}
