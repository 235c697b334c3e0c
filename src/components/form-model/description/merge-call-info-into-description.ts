import { FORMATTED_EVENT_DESCRIPTION_ENABLED } from '@/config/constants';
import { escapeHtml } from './escape-html';

export interface CallInfo {
  id?: string | number | null;
  password?: string | number | null;
}

export const CALL_INFO_SEPARATOR = '---------------------------';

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
const BLOCK = `${BLOCK_LINES.join(BETWEEN_LINES)}(${LINE_BREAK})?`;

/** Writes, replaces or removes the lines with a call's id and access code. */
export function mergeCallInfoIntoDescription(
  description: string,
  callInfo?: CallInfo | null,
  isRich = FORMATTED_EVENT_DESCRIPTION_ENABLED,
): string {
  // The editor puts the block into a paragraph of its own, which without it would be an empty line.
  if (!callInfo?.id || !callInfo.password) {
    return description.replace(new RegExp(`<p>${BLOCK}</p>|${BLOCK}`), '');
  }

  const lines = [
    CALL_INFO_SEPARATOR,
    `${ID_LABEL}${callInfo.id}`,
    `${PASSWORD_LABEL}${callInfo.password}`,
    CALL_INFO_SEPARATOR,
  ];
  const pattern = new RegExp(BLOCK);
  const block = isRich ? lines.map(escapeHtml).join('<br/>') : lines.join('\n');
  if (pattern.test(description)) {
    return description.replace(pattern, (_old, lineBreak: string | undefined) => block + (lineBreak ?? ''));
  }
  return description ? `${block}\n${description}` : block;
}
