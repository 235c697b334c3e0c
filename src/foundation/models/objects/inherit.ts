import { hasOwn } from './has-own';

type Constructor = abstract new (...args: never[]) => object;
type ConcreteConstructor = new (...args: never[]) => object;
type Members = Record<string, unknown>;

/** What `inherit` adds to every class that it makes. */
export interface Inherited {
  /** The class that this one was made from. */
  parent?: Constructor;
  /** The member table of the class. */
  fn: Record<string, unknown>;
  extend(members: object): Constructor & Inherited;
}

/**
 * Makes a subclass from a record of members. An overriding function finds the one it replaces in its `parent`.
 * An own `constructor` takes the place of the inherited one; with a native class as base it reaches that by
 * `return Reflect.construct(Subclass.parent, args, new.target)`. With the members alone a base class is made.
 */
export function inherit<B extends Constructor>(base: B, members: object): B & Inherited;
export function inherit(members: object): ConcreteConstructor & Inherited;
export function inherit(baseOrMembers: Constructor | object, members?: object): unknown {
  if (typeof baseOrMembers !== 'function' || !members) return createBaseClass(baseOrMembers as Members);

  const base = baseOrMembers as ConcreteConstructor;
  const subclass = ownConstructor(members) ?? class extends base {};
  if (Object.getPrototypeOf(subclass) !== base) {
    Object.setPrototypeOf(subclass, base);
    subclass.prototype = Object.create(base.prototype, {
      constructor: { value: subclass, writable: true, configurable: true },
    });
  }
  defineHidden(subclass, 'parent', base);
  defineHidden(subclass, 'fn', subclass.prototype);
  addMembers(subclass.prototype, members, base.prototype);
  return applyInherit(subclass);
}

/** Gives a class its `extend`, unless it has one. */
function applyInherit<C extends Constructor>(target: C): C & Inherited {
  if (!('extend' in target)) {
    defineHidden(target, 'extend', function extend(this: Constructor, members: object) {
      return inherit(this, members);
    });
  }
  return target as C & Inherited;
}
inherit.apply = applyInherit;

function createBaseClass(members: Members): Constructor & Inherited {
  // A plain function: the member table of a native class cannot be exchanged.
  function emptyClass(): void {}
  const created = ownConstructor(members) ?? (emptyClass as unknown as ConcreteConstructor);
  created.prototype = members;
  defineHidden(created, 'fn', members);
  return applyInherit(created);
}

function ownConstructor(members: object): ConcreteConstructor | undefined {
  if (!hasOwn(members, 'constructor')) return undefined;
  return members.constructor as ConcreteConstructor;
}

function addMembers(prototype: object, members: object, baseMembers: object): void {
  const { constructor: _own, ...descriptors } = Object.getOwnPropertyDescriptors(
    members,
  ) as PropertyDescriptorMap;
  Object.defineProperties(prototype, descriptors);
  for (const [key, { value }] of Object.entries(descriptors)) {
    const replaced: unknown = typeof value === 'function' ? Reflect.get(baseMembers, key) : undefined;
    if (replaced !== undefined) defineHidden(value, 'parent', replaced);
  }
}

function defineHidden(target: object, key: string, value: unknown): void {
  Object.defineProperty(target, key, { value, writable: true, configurable: true });
}
