import { type FieldDefinitionNode, type InputValueDefinitionNode, Kind, parse, type TypeNode } from 'graphql';
import { calendarSchema } from '../../src/config/graphql-schema/calendar-schema.ts';

/** By the scalars that the schema has in their place. */
const enumerations: Readonly<Record<string, string>> = {
  Access: 'Access',
  AccessInput: 'Access',
  AttendeeRole: 'AttendeeRole',
  AttendeeStatus: 'AttendeeStatus',
  CalendarInviteType: 'CalendarInviteType',
  CalendarReactionStatus: 'CalendarReaction',
  CalendarType: 'CalendarType',
  ComponentType: 'ComponentType',
  DescType: 'DescType',
  EventSource: 'EventSource',
  ReactionStatus: 'AttendeeStatus',
  RecurrenceRange: 'RecurrenceRange',
  RecurrenceRangeShort: 'RecurrenceRange',
};
/** All other scalars are texts. */
const scalarTypes: Readonly<Record<string, string>> = {
  ...enumerations,
  Boolean: 'boolean',
  // An event with half a place gets as far as the check that refuses it.
  Coordinate: 'number | null',
  Int: 'number',
  Seconds: 'number',
};

/**
 * Every type of the calendar API for those who answer it. `QueryArguments` and the like hold what the fields of a type
 * can be given.
 */
export function printSchemaTypes(): string {
  const { definitions } = parse(calendarSchema);
  const names = new Set(
    definitions.flatMap((node) =>
      node.kind === Kind.OBJECT_TYPE_DEFINITION || node.kind === Kind.INPUT_OBJECT_TYPE_DEFINITION
        ? node.name.value
        : [],
    ),
  );

  const printType = (type: TypeNode): string => {
    if (type.kind === Kind.NON_NULL_TYPE) return printType(type.type);
    if (type.kind === Kind.NAMED_TYPE)
      return names.has(type.name.value) ? type.name.value : (scalarTypes[type.name.value] ?? 'string');
    const element = printType(type.type);
    return type.type.kind === Kind.NON_NULL_TYPE ? `${element}[]` : `(${element} | null)[]`;
  };
  // Clients send null or nothing for what is optional, and records leave out what was never asked for.
  const printMember = ({ name, type }: FieldDefinitionNode | InputValueDefinitionNode) =>
    type.kind === Kind.NON_NULL_TYPE
      ? `${name.value}: ${printType(type)};`
      : `${name.value}?: ${printType(type)} | null;`;
  const printArguments = ({ name, arguments: members = [] }: FieldDefinitionNode) =>
    members.length > 0 ? [`${name.value}: { ${members.map(printMember).join(' ')} };`] : [];

  const interfaces = definitions.flatMap((node) => {
    if (node.kind === Kind.INPUT_OBJECT_TYPE_DEFINITION)
      return printInterface(node.name.value, (node.fields ?? []).map(printMember));
    if (node.kind !== Kind.OBJECT_TYPE_DEFINITION) return [];
    const fields = node.fields ?? [];
    return [
      ...printInterface(node.name.value, fields.map(printMember)),
      ...printInterface(`${node.name.value}Arguments`, fields.flatMap(printArguments)),
    ];
  });
  return `${[
    '// Made from src/config/graphql-schema/calendar-schema.ts by the build: change that file, not this one.',
    `import type { ${[...new Set(Object.values(enumerations))].join(', ')} } from './enums';`,
    ...interfaces,
  ].join('\n\n')}\n`;
}

function printInterface(name: string, members: string[]): string[] {
  return members.length > 0 ? [`export interface ${name} {\n  ${members.join('\n  ')}\n}`] : [];
}
