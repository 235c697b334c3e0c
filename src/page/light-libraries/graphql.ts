import { type ASTNode, visit as walk } from '@0no-co/graphql.web';
import { mapValues, noop } from 'es-toolkit';

export { BREAK, Kind, print } from '@0no-co/graphql.web';

type Visit = (node: ASTNode) => unknown;

/** The light walker takes a visitor that has only `leave`, as the client's for directives has, for a function. */
export function visit<N extends ASTNode>(
  root: N,
  visitors: Record<string, Visit | { enter?: Visit; leave?: Visit }>,
): N {
  return walk(
    root,
    mapValues(visitors, (visitor) => (typeof visitor === 'object' ? { enter: noop, ...visitor } : visitor)),
  );
}
