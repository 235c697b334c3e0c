import { parse } from '@0no-co/graphql.web';
import { expect, it } from 'vitest';
import { print, visit } from './graphql';

it('visits what has only something to do on the way back', () => {
  const document = visit(parse('{ event @client { uid } }'), { Directive: { leave: () => null } });
  expect(print(document)).toBe(print(parse('{ event { uid } }')));
});
