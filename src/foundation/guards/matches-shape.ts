import { isArray, isObject } from './type-guards';

type MemberTest = (value: unknown) => boolean;

export interface Shape {
  readonly [member: string]: MemberTest | Shape;
}

/** Tests a foreign value member by member; members that the shape does not name are ignored. */
export function matchesShape(value: unknown, shape: Shape): boolean {
  if (!isObject(value)) return false;
  return Object.entries(shape).every(([name, expected]) =>
    typeof expected === 'function' ? expected(value[name]) : matchesShape(value[name], expected),
  );
}

export function listOf(test: MemberTest): MemberTest {
  return (value) => isArray(value) && value.every(test);
}
