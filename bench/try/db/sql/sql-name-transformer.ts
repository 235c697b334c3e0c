/**
 * Letters, digits and "_" alone make a name that needs no quotes. SQLite takes "A" and "a" for the same
 * letter in names, so capitals are written as codes like everything else.
 */
function encodeName(name: string): string {
  return name.replace(/[^a-z0-9]/g, (character) => `_${character.charCodeAt(0).toString(16)}_`);
}

/** The names under which a logical database keeps its tables among those of all others. */
export class SqlNameTransformer {
  private readonly prefix: readonly string[];

  constructor(namespace: string, database: string) {
    this.prefix = [namespace, database];
  }

  transformDbName(): string {
    return this.join();
  }

  transformTableName(table: string): string {
    return this.join(table);
  }

  transformIndexName(table: string, index: string): string {
    return this.join(table, index);
  }

  /** No code is 0, so the separator cannot be part of a name. */
  private join(...names: string[]): string {
    return `db_${[...this.prefix, ...names].map(encodeName).join('_0_')}`;
  }
}
