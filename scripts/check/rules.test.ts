/*
 * Pins down the import rules and the style rules by feeding short made-up sources to the same
 * functions that the checking script calls. No source folder is read: paths, texts and front doors
 * are all given here, while the order of layers, the narrow folders and the side doors are the
 * project's real ones. A change to those lists can therefore fail a row.
 */
import { expect, it } from 'vitest';
import { findImportFaults } from './import-rules.mjs';
import { collectTokens, findUnknownClasses, findUnknownTokens } from './style-rules.mjs';

/**
 * Stands in for looking up an `index.ts`. `client/user` has a door, so
 * `@/client/user/user-service` is refused with a hint to import from `@/client/user`.
 */
const hasDoor = (folder: string) => ['client/user', 'components/views/grid', 'config'].includes(folder);

// Each row holds a file, its text and a part of the expected message, or `undefined` where the
// import is allowed. `config/constants` passes from `shell` as a side door, yet fails from
// `offline/backend`, whose narrower rule is asked first.
it.each([
  ['telemetry/a.ts', "import type { A } from '@/storage/bridge';", 'comes after telemetry'],
  ['telemetry/a.ts', "export { a } from '../storage/bridge';", 'comes after telemetry'],
  ['shell/a.ts', "import('@/components/views/day/day-page');", 'comes after shell'],
  ['shell/page-registry.ts', "import('@/components/views/day/day-page');", undefined],
  ['components/controls/a.ts', "import { a } from '@/components/event-form';", 'comes after'],
  ['shell/a.ts', "import { a } from '@/client/user/user-service';", 'past a front door'],
  ['components/views/day/a.ts', "import { a } from '../grid/cells/cell';", 'past a front door'],
  ['components/views/grid/cells/a.ts', "import { a } from '../geometry';", undefined],
  ['shell/a.ts', "import { A } from '@/config/constants';", undefined],
  ['offline/backend/a.ts', "import { A } from '@/config/constants';", 'also runs in the worker'],
  ['offline/backend/a.ts', "import { useState } from 'react';", 'also runs in the worker'],
  ['kit/a.ts', "import { noop } from '@/foundation/functions';", 'knows nothing of ours'],
  ['shell/a.ts', "import { a } from '@host/sql';", 'only tests'],
  ['shell/a.ts', "import { a } from '../../host/sql';", 'only tests'],
  ['shell/a.ts', "import { renderScreen } from './testing';", 'only tests'],
  ['telemetry/a.ts', "type A = import('@/storage/bridge').A;", 'comes after telemetry'],
  ['offline/backend/a.ts', "import { A } from '../../config/constants';", 'also runs in the worker'],
  ['components/views/a.ts', "import { a } from '@/components/event-pages/edit/a';", 'no front door'],
  ['components/new/a.ts', '', 'needs its place'],
])('%s: %s', (file, text, fault) => {
  const messages = findImportFaults(file, text, hasDoor).map(({ message }) => message);
  // Comparing whole lists means that a bad import must give exactly one message and a good one
  // none.
  expect(messages).toEqual(fault ? [expect.stringContaining(fault)] : []);
});

it('finds a misspelt class and a misspelt token', () => {
  // `.crad` stands only in a comment, so it must not count as a class; `--kesto--gab` must be told
  // although it has a fallback.
  const css =
    ':root { --kesto--gap: 1px } /* .crad */ .card { gap: var(--kesto--gap); margin: var(--kesto--gab, 0) }';
  const script = "import styles from './card.module.css';\nexport const names = [styles.card, styles.crad];";
  const files = new Map([['a/card.module.css', css]]);
  expect(findUnknownTokens(css, collectTokens(files))).toMatchObject([
    { message: expect.stringContaining('gab') },
  ]);
  expect(findUnknownClasses('a/card.tsx', script, files)).toMatchObject([
    { message: expect.stringContaining('crad') },
  ]);
});
