import { type DocumentNode, Kind, parse } from '@0no-co/graphql.web';
import { getOrCreate } from '@/foundation/functions';

const documents = new Map<string, DocumentNode>();

/**
 * The build puts this in the place of the client library's `gql`, whose parser is seven times the size and on the road
 * to the first view. It takes a text, or a template of texts and documents; equal texts give the same document.
 */
export function gql(text: string | readonly string[], ...parts: (DocumentNode | string)[]): DocumentNode {
  const toText = (part: DocumentNode | string = '') =>
    typeof part === 'string' ? part : part.loc?.source.body;
  const source = [text].flat().reduce((whole, piece, index) => whole + piece + toText(parts[index]), '');
  return getOrCreate(documents, source, () => parseWhenRead(source));
}

/** A start loads dozens of operations and sends a handful. */
function parseWhenRead(source: string): DocumentNode {
  let parsed: DocumentNode | undefined;
  const getParsed = () => {
    parsed ??= dropRepeatedFragments(parse(source));
    return parsed;
  };
  return {
    kind: Kind.DOCUMENT,
    get definitions() {
      return getParsed().definitions;
    },
    get loc() {
      return getParsed().loc;
    },
  };
}

function dropRepeatedFragments({ kind, definitions, loc }: DocumentNode): DocumentNode {
  const names = definitions.map((part) => part.kind === Kind.FRAGMENT_DEFINITION && part.name.value);
  const isKept = (_: unknown, index: number) => !names[index] || names.indexOf(names[index]) === index;
  return { kind, definitions: definitions.filter(isKept), loc };
}

/** The rest of what that library offers; nobody calls it. */
export {
  /** @public */ noop as disableExperimentalFragmentVariables,
  /** @public */ noop as disableFragmentWarnings,
  /** @public */ noop as enableExperimentalFragmentVariables,
  /** @public */ noop as resetCaches,
} from 'es-toolkit';
