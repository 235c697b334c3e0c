import { isString } from '@/foundation/guards';
import { isSearchGroup, type SearchLeaf, type SearchPattern, type ValueInPattern } from '../search-pattern';
import { getSearchWords } from '../search-words';
import { joinConditions } from './join-conditions';
import { escapeText, toJsonPathLiteral, toLiteral } from './sql-literals';

const NOWHERE = '(false)';
const COMPARISONS: ReadonlySet<string> = new Set(['>=', '<=', '>', '<']);

/** How a table's members are addressed in a statement. */
export interface ColumnExpressions {
  /** For messages. */
  readonly rawTable: string;
  getColumnByPath(path: string): string;
  getJsonArrayColumnByPath(path: string): string;
}

/** "%" and "_" are signs of the pattern language: in a text that a person typed they mean themselves. */
function contains(column: string, text: string): string {
  if (!/[%_]/.test(text)) return `${column} LIKE '%${escapeText(text)}%'`;
  return `${column} LIKE '%${escapeText(text.replace(/[\\%_]/g, '\\$&'))}%' ESCAPE '\\'`;
}

function containsSome(column: string, texts: readonly string[]): string {
  if (texts.length === 0) return NOWHERE;
  const conditions = texts.map((text) => contains(column, text));
  return `(${joinConditions(conditions, 'OR')})`;
}

/** SQLite folds the case of ASCII letters alone, so other alphabets are asked for in their usual forms. */
function getWrittenForms(word: string): string[] {
  return [word, word.toUpperCase(), word.charAt(0).toUpperCase() + word.slice(1)];
}

export function isOneOf(column: string, values: readonly unknown[]): string {
  return `${column} IN (${values.map(toLiteral).join(',')})`;
}

/** NULL equals nothing in SQL, so an absent member has to be asked for by name. */
function getValueInCondition(column: string, { available, not }: ValueInPattern): string {
  const values = available.filter((value) => value !== null && value !== undefined);
  const isNullAvailable = values.length < available.length;
  if (not) {
    const isNoneOf = `(${column} NOT IN (${values.map(toLiteral).join(',')}))`;
    return isNullAvailable ? `(${column} IS NOT NULL AND ${isNoneOf})` : `(${column} IS NULL OR ${isNoneOf})`;
  }
  return isNullAvailable ? `(${column} IS NULL OR ${isOneOf(column, values)})` : isOneOf(column, values);
}

function getLeafCondition(leaf: SearchLeaf, expressions: ColumnExpressions): string {
  switch (leaf.type) {
    case 'LIKE':
      return containsSome(expressions.getColumnByPath(leaf.path), getSearchWords(leaf.like));
    case 'NORM_LIKE': {
      const words = getSearchWords(String(leaf.like).toLowerCase());
      const forms = isString(leaf.like) ? words.flatMap(getWrittenForms) : words;
      return containsSome(`lower(${expressions.getColumnByPath(leaf.path)})`, [...new Set(forms)]);
    }
    case 'FULL_LIKE':
      return contains(expressions.getColumnByPath(leaf.path), leaf.like);
    case 'VALUE_IN':
      return getValueInCondition(expressions.getColumnByPath(leaf.path), leaf);
    case 'ARRAY_INCLUDES': {
      const item =
        leaf.itemPath === undefined
          ? 'value'
          : `json_valid(value) AND json_extract(value, ${toJsonPathLiteral(leaf.itemPath)})`;
      const items = expressions.getJsonArrayColumnByPath(leaf.path);
      const exists = `EXISTS (SELECT 1 FROM ${items} WHERE ${item} = ${toLiteral(leaf.value)})`;
      return leaf.not ? `NOT ${exists}` : exists;
    }
    case 'COMPARE':
      if (!COMPARISONS.has(leaf.operator)) return NOWHERE;
      return `${expressions.getColumnByPath(leaf.path)} ${leaf.operator} ${toLiteral(leaf.value)}`;
    default:
      throw new Error(
        `unknown search pattern - ${JSON.stringify(leaf)}, searching in ${expressions.rawTable}`,
      );
  }
}

/** The condition of a search tree; the empty text when every record fits. */
export function getSelectByQuerySearchCondition(
  pattern: SearchPattern,
  expressions: ColumnExpressions,
): string {
  if (!isSearchGroup(pattern)) return getLeafCondition(pattern, expressions);
  const conditions = pattern.patterns.map((part) => getSelectByQuerySearchCondition(part, expressions));
  const present = conditions.filter((condition) => condition !== '');
  // An empty group holds for every record, and so does whatever it is an alternative of.
  const holdsAlways = present.length === 0 || (pattern.type === 'OR' && present.length < conditions.length);
  return holdsAlways ? '' : `(${joinConditions(present, pattern.type)})`;
}
