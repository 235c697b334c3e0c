const CALL_INFO_SEPARATOR = '---------------------------';

// Stored descriptions are recognised by these words, so they do not follow the interface's texts.
const ID_LABEL = 'ID звонка: ';
const PASSWORD_LABEL = 'Код доступа: ';

const LINE_BREAK = String.raw`\r?\n|<br\s*/?>`;
const BETWEEN_LINES = String.raw`(?:${LINE_BREAK}|</p>\s*<p>)`;
const BLOCK_LINES = [
  CALL_INFO_SEPARATOR,
  `${ID_LABEL}[^\n<]*`,
  `${PASSWORD_LABEL}[^\n<]*`,
  CALL_INFO_SEPARATOR,
];

/** Only the four lines as they are written here: people draw lines of hyphens too. */
const LINES = BLOCK_LINES.join(BETWEEN_LINES);
const BLOCK = `${LINES}(${LINE_BREAK})?`;

/** The lines of a description with a call's id and access code. */
export function toCallInfo(id: string, password: string): string[] {
  return [CALL_INFO_SEPARATOR, `${ID_LABEL}${id}`, `${PASSWORD_LABEL}${password}`, CALL_INFO_SEPARATOR];
}

export function readCallInfo(description: string): string[] | undefined {
  return new RegExp(LINES).exec(description)?.[0].split(new RegExp(BETWEEN_LINES));
}

export function removeCallInfo(description: string): string {
  // The editor puts the block into a paragraph of its own, which without it would be an empty line.
  return description.replace(new RegExp(`<p>${BLOCK}</p>|${BLOCK}`), '');
}

/** Also in place of another call's. */
export function writeCallInfo(description: string, lines: readonly string[], isRich: boolean): string {
  const pattern = new RegExp(BLOCK);
  const block = lines.join(isRich ? '<br/>' : '\n');
  if (pattern.test(description)) {
    return description.replace(pattern, (_old, lineBreak: string | undefined) => block + (lineBreak ?? ''));
  }
  return description ? `${block}\n${description}` : block;
}
