const CHANGE = /^\s*(?:UPDATE|DELETE\s+FROM)\s+("(?:[^"]|"")*"|[^\s;]+)/i;
const CLAUSE = /\b(?:WHERE|RETURNING|ORDER\s+BY|LIMIT)\b/iy;
/** A doubled quote reads as the end of one text and the start of the next, which comes to the same here. */
const QUOTED = /'[^']*'|"[^"]*"/y;

function matchAt(pattern: RegExp, text: string, position: number): string | undefined {
  pattern.lastIndex = position;
  return pattern.exec(text)?.[0];
}

/** Cuts before each clause. Texts, quoted names and whatever stands in brackets may hold the same words. */
function splitClauses(statement: string): string[] {
  const parts: string[] = [];
  let start = 0;
  let depth = 0;
  let position = 0;
  while (position < statement.length) {
    const character = statement.charAt(position);
    const token = matchAt(QUOTED, statement, position) ?? character;
    if (character === '(') depth += 1;
    if (character === ')') depth -= 1;
    if (depth === 0 && matchAt(CLAUSE, statement, position)) {
      parts.push(statement.slice(start, position));
      start = position;
    }
    position += token.length;
  }
  return [...parts, statement.slice(start)];
}

/**
 * The native database knows ORDER BY and LIMIT on UPDATE and DELETE, this build of SQLite takes them for
 * syntax errors: it gets a change of the rows that a SELECT with the same clauses finds.
 */
export function rewriteLimitedChange(statement: string): string {
  const table = CHANGE.exec(statement)?.[1];
  if (!table) return statement;
  const [change = '', ...clauses] = splitClauses(statement.replace(/;\s*$/, ''));
  const take = (keyword: RegExp): string => clauses.filter((clause) => keyword.test(clause)).join('');
  const bounds = take(/^(?:ORDER|LIMIT)/i);
  if (!bounds) return statement;
  return `${change}WHERE rowid IN (SELECT rowid FROM ${table} ${take(/^WHERE/i)}${bounds}) ${take(/^RETURNING/i)}`;
}
