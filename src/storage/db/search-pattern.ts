/** Conditions joined by AND or OR; without patterns it holds for every record. */
export interface SearchGroup {
  readonly type: 'AND' | 'OR';
  readonly patterns: readonly SearchPattern[];
}

/** The member contains one of the words. */
interface LikePattern {
  readonly type: 'LIKE';
  readonly path: string;
  readonly like: string;
}

/** As LIKE, whatever the letter case. */
interface NormLikePattern {
  readonly type: 'NORM_LIKE';
  readonly path: string;
  readonly like: string | number | boolean;
}

/** The member contains the whole text, blanks included. */
interface FullLikePattern {
  readonly type: 'FULL_LIKE';
  readonly path: string;
  readonly like: string;
}

/** The member is one of the values; with `not` it is none of them (an absent member is none of them). */
export interface ValueInPattern {
  readonly type: 'VALUE_IN';
  readonly path: string;
  readonly available: readonly unknown[];
  readonly not?: boolean;
}

/** The member is a list with an element (or an element's member at `itemPath`) equal to the value. */
interface ArrayIncludesPattern {
  readonly type: 'ARRAY_INCLUDES';
  readonly path: string;
  readonly itemPath?: string;
  readonly value: unknown;
  readonly not?: boolean;
}

interface ComparePattern {
  readonly type: 'COMPARE';
  readonly path: string;
  readonly operator: '>=' | '<=' | '>' | '<';
  readonly value: string | number;
}

export type SearchLeaf =
  LikePattern | NormLikePattern | FullLikePattern | ValueInPattern | ArrayIncludesPattern | ComparePattern;

export type SearchPattern = SearchGroup | SearchLeaf;

export function isSearchGroup(pattern: SearchPattern): pattern is SearchGroup {
  return pattern.type === 'AND' || pattern.type === 'OR';
}
