import { getOrCreate } from '@/foundation/functions';

/** `/time ?out/.test(message)`: a pattern and the field that it looks at. */
interface Operand {
  pattern: RegExp;
  field: string;
}

type Token = Operand | string;

export interface RuleExpression {
  text: string;
  tokens: readonly Token[];
}

const operand = String.raw`\/((?:\\.|\[(?:\\.|[^\]\\])*\]|[^/\\[])+)\/([a-z]*)\.test\(\s*([\w$]+)\s*\)`;
const operator = String.raw`&&|\|\||[!()]|[^\s&|!()/]+|\S`;

const compiled = new Map<string, RuleExpression>();

/** Operands joined by "&&" and "||", which bind alike, from the left; "!" inverts the next operand. */
export function compileExpression(expression: string): RuleExpression {
  const text = expression.trim();
  return getOrCreate(compiled, text, () => {
    const tokens = [...text.matchAll(new RegExp(`${operand}|${operator}`, 'g'))].map(
      ([token, pattern, flags, field]): Token =>
        pattern && field ? { pattern: new RegExp(pattern, flags || 'i'), field } : token,
    );
    return { text, tokens };
  });
}

function matches({ pattern, field }: Operand, fields: Record<string, unknown>): boolean {
  const value = fields[field];
  return value !== undefined && value !== null && value !== false && String(value).search(pattern) >= 0;
}

/** Throws for an operator that stands in the wrong place. */
export function evaluateExpression({ text, tokens }: RuleExpression, fields: object): boolean {
  const values: Record<string, unknown> = { ...fields };
  let isTrue = true;
  let connective = '';
  let depth = 0;
  let isInverted = false;
  /** Depth of the group whose rest cannot change the result any more. */
  let skipped = 0;
  for (const [position, token] of tokens.entries()) {
    if (token === '(') {
      depth += 1;
      if (connective === '&&' && !isTrue) {
        connective = '';
        skipped = depth;
      }
    } else if (token === ')') {
      if (skipped === depth) skipped = 0;
      depth -= 1;
    } else if (skipped) {
      // Only its end counts.
    } else if (token === '!') {
      isInverted = !isInverted;
    } else if (typeof token === 'string') {
      const isConnective = token === '&&' || token === '||';
      if (connective || !isConnective || position === 0 || position === tokens.length - 1) {
        throw new SyntaxError(`Failed operation "${token}" (${position}): ${text}`);
      }
      if (token === '&&' || !isTrue) connective = token;
      else if (depth === 0) return true;
      else skipped = depth;
    } else if (!(token.field in values)) {
      isTrue = false;
    } else {
      isTrue = (connective === '||' || isTrue) && matches(token, values) !== isInverted;
      connective = '';
      isInverted = false;
    }
  }
  return isTrue;
}
