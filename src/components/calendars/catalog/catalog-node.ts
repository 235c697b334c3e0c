export const CatalogNodeType = { CHAPTER: 'CHAPTER', FOLDER: 'FOLDER', FILTER: 'FILTER' } as const;
export type CatalogNodeType = (typeof CatalogNodeType)[keyof typeof CatalogNodeType];

export const CATALOG_PATH_SEPARATOR = '|';

export interface PublicCalendar {
  uid: string;
  title: string;
  color: string;
  image?: string | null;
  catalogPath?: string | null;
  alternativePaths?: readonly string[] | null;
}

interface CatalogNodeData {
  name: string;
  iconUrl: string | undefined;
  /** Only where a calendar's path ends. */
  calendars?: PublicCalendar[];
}

export class CatalogNode {
  /** The names are the server's: "constructor" must not be found before it is added. */
  readonly children: Record<string, CatalogNode> = Object.create(null);
  readonly path: readonly string[];
  /** Out of sight of selectors, which compare by content and would go round between parent and child for ever. */
  readonly #parent: CatalogNode | undefined;

  constructor(
    parent?: CatalogNode,
    readonly type?: CatalogNodeType,
    readonly data?: CatalogNodeData,
  ) {
    this.path = parent && data ? [...parent.path, data.name] : [];
    this.#parent = parent;
  }

  get parent(): CatalogNode | undefined {
    return this.#parent;
  }
}

export function joinCatalogPath(path: readonly string[]): string {
  return path.join(CATALOG_PATH_SEPARATOR);
}

/** The node itself if it is a folder, else the first folder above it, else the root. */
export function findNearestFolder(node: CatalogNode): CatalogNode {
  return node.type === CatalogNodeType.FOLDER || !node.parent ? node : findNearestFolder(node.parent);
}

/** A path that breaks off leads to the nearest folder above the break. */
export function findCatalogNode(root: CatalogNode, path: readonly string[]): CatalogNode {
  let node = root;
  for (const name of path) {
    const child = node.children[name];
    if (!child) return findNearestFolder(node);
    node = child;
  }
  return node;
}
