/*
 * Builds the SQL text for one table whose rows hold a record as JSON plus columns for keys,
 * indexed and typed members, and turns rows back into records. A selection by keys, or by range
 * and search, first becomes WHERE conditions; then the general select, count, delete or update
 * method completes the statement. Values are written into the text as literals, so they have to go
 * through the literal helpers. The list of extra columns, fixed by the constructor, decides
 * whether a member is stored in and read from its column or the JSON.
 */
import { isObject, isPlainObject, isString } from '@/foundation/guards';
import { getIndexKeyPath, type Key, type KeySource } from '../key-range';
import { getByPath, omitPaths, setByPath } from '../member-path';
import { getRequiredPaths } from '../required-fields';
import type { SearchGroup } from '../search-pattern';
import { type ColumnType, type ColumnTypes, type TableSchema, toPaths } from '../table-schema';
import type { Fields, QueryOptions } from '../table-store';
import { joinConditions } from './join-conditions';
import { type ColumnExpressions, getSelectByQuerySearchCondition, isOneOf } from './search-conditions';
import { formatSQLValue, toIdentifier, toJsonLiteral, toJsonPathLiteral, toLiteral } from './sql-literals';
import type { SqlNameTransformer } from './sql-name-transformer';

const DATA_COLUMN = '"data"';

/**
 * JSON is kept as text and booleans as 0 or 1, which is what formatSQLValue writes and
 * restoreColumn reads.
 */
const SQL_TYPES: Readonly<Record<ColumnType, string>> = {
  TEXT: 'TEXT',
  INTEGER: 'INTEGER',
  REAL: 'REAL',
  NUMERIC: 'NUMERIC',
  JSON: 'TEXT',
  BOOLEAN: 'INTEGER',
};

type SelectionBounds = Pick<QueryOptions<object>, 'index' | 'fields' | 'limit' | 'offset' | 'orderBy'>;

export interface IndexSelection extends SelectionBounds {
  readonly keys: readonly KeySource[];
}

export interface QuerySelection extends SelectionBounds {
  readonly lower?: Key;
  readonly lowerOpen?: boolean;
  readonly upper?: Key;
  readonly upperOpen?: boolean;
  readonly search?: SearchGroup;
}

/**
 * Conditions are finished SQL, not values. Empty ones are dropped, and if none remain the
 * statement covers the whole table.
 */
export interface Selection extends SelectionBounds {
  readonly where?: string | readonly string[];
  readonly operator?: 'AND' | 'OR';
}

export interface InsertSelection {
  readonly values: readonly object[];
  readonly orReplace?: boolean;
}

/**
 * An undefined member changes nothing. Null is written as null to a text or number column; in the
 * JSON part it removes the member, as json_patch follows JSON merge patch.
 */
export interface WithReplacements {
  readonly replacements: object;
}

export interface QueryBuilderInit {
  readonly name: string;
  readonly schema: TableSchema<object>;
  readonly nameTransformer: SqlNameTransformer;
}

function toStatement(...parts: readonly string[]): string {
  return `${parts.filter((part) => part !== '').join(' ')};`;
}

function getConditions({ where = [], operator = 'AND' }: Selection): string {
  const conditions = isString(where) ? [where] : where;
  return joinConditions(
    conditions.filter((condition) => condition !== ''),
    operator,
  );
}

function getWhereSQLFragment(selection: Selection): string {
  const conditions = getConditions(selection);
  return conditions && `WHERE ${conditions}`;
}

/** U+FFFF ends a range of texts: browsers have none after it. SQLite has, since it compares whole code points. */
function toBoundLiteral(value: unknown): string {
  // A bound of ab plus U+FFFF would miss ab followed by U+1F600, which SQLite sorts after it; with
  // U+10FFFF it is included.
  return toLiteral(isString(value) ? value.replace(/\uffff/g, '\u{10ffff}') : value);
}

/** A compound key is bounded column by column, which is exact while all but the last are fixed. */
function getBoundConditions(
  paths: readonly string[],
  bound: Key,
  operator: '<' | '>',
  isOpen: boolean,
): string[] {
  // A compound bound needs a value for every path: a missing one is written as null, and a
  // comparison with null matches no row.
  const values = Array.isArray(bound) ? bound : [bound];
  const columns = paths.map((path, position) => ({
    name: toIdentifier(path),
    literal: toBoundLiteral(values[position]),
  }));
  if (paths.length === 1 && isOpen)
    return columns.map(({ name, literal }) => `(${name} ${operator} ${literal})`);
  const conditions = columns.map(({ name, literal }) => `(${name} ${operator}= ${literal})`);
  if (!isOpen) return conditions;
  // An open compound bound keeps the inclusive comparisons and takes out the bound itself: for a
  // and b above ['x', 5] that is ("a" >= 'x'), ("b" >= 5) and NOT (("a" == 'x') AND ("b" == 5)).
  // With strict signs on every column, 'x' with 6 would be lost.
  const isBound = columns.map(({ name, literal }) => `(${name} == ${literal})`).join(' AND ');
  return [...conditions, `NOT (${isBound})`];
}

/**
 * Writes the statements of one table and reads its rows back. A row is a record as JSON, without the members
 * that have a column of their own: keys, index members and whatever else the schema gives a type.
 */
export class SQLQueryBuilder implements ColumnExpressions {
  readonly rawTable: string;
  readonly table: string;
  readonly notNullColumns: readonly string[];
  readonly extraColumns: readonly string[];
  private readonly schema: TableSchema<object>;
  private readonly dtypes: ColumnTypes;
  private readonly nameTransformer: SqlNameTransformer;

  constructor({ name, schema, nameTransformer }: QueryBuilderInit) {
    if (!schema.dtypes) throw new Error(`SQL datatypes not provided for table ${name}. Call '.setDtypes()'`);
    this.rawTable = name;
    this.table = nameTransformer.transformTableName(name);
    this.schema = schema;
    this.dtypes = schema.dtypes;
    this.nameTransformer = nameTransformer;
    this.notNullColumns = getRequiredPaths(schema);
    // Required members come first and the set drops repeats. Inserts name their columns in this
    // order, so a table that has them in another order still works.
    this.extraColumns = [...new Set([...this.notNullColumns, ...Object.keys(schema.dtypes)])];
  }

  /**
   * Takes the physical name as it is, unquoted, and needs no schema, so it can drop tables no
   * builder is made for.
   */
  static makeDropAnyTableSQLString(physicalName: string): string {
    return toStatement('DROP TABLE', physicalName);
  }

  makeCreateTableSQLStatements({ ifNotExists = false } = {}): string[] {
    const condition = ifNotExists ? 'IF NOT EXISTS' : '';
    const columns = this.extraColumns.map((path) => {
      const isRequired = this.notNullColumns.includes(path);
      return `${toIdentifier(path)} ${SQL_TYPES[this.getColumnType(path)]}${isRequired ? ' NOT NULL' : ''}`;
    });
    const keyColumns = toPaths(this.schema.primaryKey).map(toIdentifier).join(',');
    const definition = [`${DATA_COLUMN} JSON NOT NULL`, ...columns, `PRIMARY KEY (${keyColumns})`].join(',');
    const indexes = Object.entries(this.schema.indexes ?? {}).map(([name, { keyPath, unique }]) =>
      toStatement(
        'CREATE',
        unique ? 'UNIQUE' : '',
        'INDEX',
        condition,
        this.nameTransformer.transformIndexName(this.rawTable, name),
        'ON',
        this.table,
        `(${toPaths(keyPath).map(toIdentifier).join(',')})`,
      ),
    );
    // The table comes first, since its indexes need it; the statements must run in this order.
    return [toStatement('CREATE TABLE', condition, this.table, `(${definition})`), ...indexes];
  }

  makeDropTableSQLString(): string {
    return SQLQueryBuilder.makeDropAnyTableSQLString(this.table);
  }

  makeInsertValuesSQLString({ values, orReplace = false }: InsertSelection): string {
    if (values.length === 0) throw new Error(`can not insert zero values to ${this.rawTable}`);
    const columns = [DATA_COLUMN, ...this.extraColumns.map(toIdentifier)].join(',');
    const rows = values.map((record) => {
      // The literals follow the order of the column list above. A missing member becomes null, or
      // 0 in a BOOLEAN column, and null is refused by the columns marked NOT NULL.
      const literals = this.extraColumns.map((path) =>
        formatSQLValue(getByPath(record, path), this.getColumnType(path)),
      );
      return `(${[toJsonLiteral(omitPaths(record, this.extraColumns)), ...literals].join(',')})`;
    });
    const verb = orReplace ? 'INSERT OR REPLACE INTO' : 'INSERT INTO';
    return toStatement(verb, this.table, `(${columns})`, 'VALUES', rows.join(','));
  }

  makeSelectSQLString(selection: Selection): string {
    const fields = this.getFieldsFragment(selection.fields);
    return toStatement(
      `SELECT ${fields} FROM`,
      this.table,
      getWhereSQLFragment(selection),
      this.getSelectionBoundSQLFragment(selection),
    );
  }

  makeSelectByIndexSQLString(selection: IndexSelection): string {
    return this.makeSelectSQLString({ ...selection, where: this.getSelectByIndexWhereFragment(selection) });
  }

  makeSelectByQuerySQLString(selection: QuerySelection): string {
    return this.makeSelectSQLString({ ...selection, where: this.getSelectByQueryWhereFragment(selection) });
  }

  /** All that match: an offset would skip the one row that holds the count. */
  makeCountSQLString({ where, operator }: Selection): string {
    return toStatement(
      'SELECT COUNT(*) as ROWS_COUNT FROM',
      this.table,
      getWhereSQLFragment({ where, operator }),
    );
  }

  makeCountByIndexSQLString(selection: IndexSelection): string {
    return this.makeCountSQLString({ ...selection, where: this.getSelectByIndexWhereFragment(selection) });
  }

  makeCountByQuerySQLString(selection: QuerySelection): string {
    return this.makeCountSQLString({ ...selection, where: this.getSelectByQueryWhereFragment(selection) });
  }

  /**
   * SQLite takes ORDER BY and LIMIT in DELETE and UPDATE only if it was built with the option for
   * it, so bounds here depend on the native side.
   */
  makeDeleteSQLString(selection: Selection): string {
    return toStatement(
      'DELETE FROM',
      this.table,
      getWhereSQLFragment(selection),
      this.getSelectionBoundSQLFragment(selection),
    );
  }

  makeDeleteByIndexSQLString(selection: IndexSelection): string {
    return this.makeDeleteSQLString({ ...selection, where: this.getSelectByIndexWhereFragment(selection) });
  }

  makeDeleteByQuerySQLString(selection: QuerySelection): string {
    return this.makeDeleteSQLString({ ...selection, where: this.getSelectByQueryWhereFragment(selection) });
  }

  makeDeleteAllRowsSQLString(): string {
    return toStatement('DELETE FROM', this.table);
  }

  /** Changes and answers only rows that come out different, unless no fields are asked for. */
  makeUpdateSQLString(selection: Selection & WithReplacements): string {
    const { replacements, fields = '*' } = selection;
    const assignments: string[] = [];
    const changes: string[] = [];
    // Members without a column are patched inside the JSON; an empty patch is left out, so the
    // data column stays untouched.
    const patch = omitPaths(replacements, this.extraColumns);
    if (Object.keys(patch).length > 0) {
      const patched = `json_patch(${DATA_COLUMN}, ${toJsonLiteral(patch)})`;
      assignments.push(`${DATA_COLUMN} = ${patched}`);
      // Plain <> is enough here: the data column is NOT NULL.
      changes.push(`${DATA_COLUMN} <> ${patched}`);
    }
    for (const path of this.extraColumns) {
      const value = getByPath(replacements, path);
      if (value === undefined) continue;
      const literal = formatSQLValue(value, this.getColumnType(path));
      assignments.push(`${toIdentifier(path)} = ${literal}`);
      // Unlike "<>" this also sees a change from or to NULL.
      changes.push(`${toIdentifier(path)} IS NOT ${literal}`);
    }
    // SET may not be empty, so with nothing to replace the column is assigned to itself.
    if (assignments.length === 0) assignments.push(`${DATA_COLUMN} = ${DATA_COLUMN}`);

    // An empty field list means no RETURNING, and then the comparison with the new values is
    // dropped as well.
    const isAnswered = fields === '*' || fields.length > 0;
    // Each group gets brackets because changes are joined with OR inside an AND: without them a
    // row with another key but a different size would be updated, too.
    const conditions = [getConditions(selection), isAnswered ? changes.join(' OR ') : ''];
    return toStatement(
      'UPDATE',
      this.table,
      'SET',
      assignments.join(','),
      getWhereSQLFragment({ where: conditions.map((condition) => condition && `(${condition})`) }),
      isAnswered ? `RETURNING ${this.getFieldsFragment(fields)}` : '',
      this.getSelectionBoundSQLFragment(selection),
    );
  }

  makeUpdateByIndexSQLString(selection: IndexSelection & WithReplacements): string {
    return this.makeUpdateSQLString({ ...selection, where: this.getSelectByIndexWhereFragment(selection) });
  }

  makeUpdateByQuerySQLString(selection: QuerySelection & WithReplacements): string {
    return this.makeUpdateSQLString({ ...selection, where: this.getSelectByQueryWhereFragment(selection) });
  }

  restoreMainJsonObject(row: Readonly<Record<PropertyKey, unknown>>): Record<string, unknown> {
    try {
      // A row of selected fields has no data column, and the record then starts empty.
      const { data = {}, ...columns } = row;
      const record: unknown = isString(data) ? JSON.parse(data) : data;
      if (!isPlainObject(record)) throw new TypeError('The row holds no record');
      // Columns come after the JSON and win over it. An aliased field such as name.first is set at
      // its path, beside what the data already has there.
      for (const [path, value] of Object.entries(columns)) this.restoreColumn(record, path, value);
      return record;
    } catch (cause) {
      const error = new Error('[database] [SQLQueryBuilder#restoreMainJsonObject] Restore object failed');
      error.cause = cause;
      throw error;
    }
  }

  /**
   * Searches use this as well, through the ColumnExpressions interface, so that a member is looked
   * for in the place where inserts put it.
   */
  getColumnByPath(path: string): string {
    if (this.extraColumns.includes(path)) return toIdentifier(path);
    return `json_extract(${DATA_COLUMN}, ${toJsonPathLiteral(path)})`;
  }

  getJsonArrayColumnByPath(path: string): string {
    if (this.extraColumns.includes(path)) return `json_each(${toIdentifier(path)})`;
    return `json_each(${DATA_COLUMN}, ${toJsonPathLiteral(path)})`;
  }

  private restoreColumn(record: Record<string, unknown>, path: string, value: unknown): void {
    const type = this.dtypes[path];
    if (type === 'JSON') {
      // An SQL null means the member was missing and leaves it out; a stored null is the text
      // 'null' and parses back to null.
      if (isString(value) && value !== '') setByPath(record, path, JSON.parse(value));
      return;
    }
    // Null in a BOOLEAN column stays null, since only numbers are converted. Fields without a type
    // are kept as they come.
    setByPath(record, path, type === 'BOOLEAN' && typeof value === 'number' ? value !== 0 : value);
  }

  private getColumnType(path: string): ColumnType {
    const type = this.dtypes[path];
    if (!type) throw new Error(`dtype not provided for column ${toIdentifier(path)} in ${this.rawTable}`);
    return type;
  }

  private getFieldsFragment(fields: Fields = '*'): string {
    if (fields === '*') return '*';
    if (fields.length === 0)
      throw new Error(`cannot construct query to ${this.rawTable} with zero length fields`);
    return fields
      .map((path) => {
        const column = this.getColumnByPath(path);
        // The alias carries the path, by which restoreMainJsonObject puts the value back into
        // place.
        return this.extraColumns.includes(path) ? column : `${column} AS ${toIdentifier(path)}`;
      })
      .join(',');
  }

  private getKeyPaths(index: string | undefined): readonly string[] {
    return toPaths(index === undefined ? this.schema.primaryKey : getIndexKeyPath(this.schema, index));
  }

  private getSelectByIndexWhereFragment({ keys, index }: IndexSelection): string {
    // Refused because a lost condition would turn a delete or update by keys into one of all rows.
    if (keys.length === 0) {
      throw new Error(`cannot construct WHERE selection on ${this.rawTable} with zero length keys`);
    }
    const paths = this.getKeyPaths(index);
    const [path = ''] = paths;
    if (paths.length === 1) return isOneOf(toIdentifier(path), keys);
    const conditions = keys.map((key) => {
      const members = paths.map((member) => {
        // A key object is read by path: {a: 1, b: 2} gives ("a" = 1 AND "b" = 2). A plain value is
        // compared with every column of the key.
        const value = isObject(key) ? key[member] : key;
        return `${toIdentifier(member)} = ${toLiteral(value)}`;
      });
      return `(${members.join(' AND ')})`;
    });
    return joinConditions(conditions, 'OR');
  }

  private getSelectByQueryWhereFragment(selection: QuerySelection): string[] {
    const { index, lower, lowerOpen = false, upper, upperOpen = false, search } = selection;
    const paths = this.getKeyPaths(index);
    return [
      ...(lower === undefined ? [] : getBoundConditions(paths, lower, '>', lowerOpen)),
      ...(upper === undefined ? [] : getBoundConditions(paths, upper, '<', upperOpen)),
      search ? getSelectByQuerySearchCondition(search, this) : '',
    ];
  }

  private getSelectionBoundSQLFragment({ index, orderBy, limit, offset }: SelectionBounds): string {
    const parts: string[] = [];
    if (orderBy) {
      const direction = orderBy === 'desc' ? 'desc' : 'asc';
      const columns = this.getKeyPaths(index).map((path) => `${toIdentifier(path)} ${direction}`);
      parts.push(`ORDER BY ${columns.join(',')}`);
    }
    // SQLite knows OFFSET only after a LIMIT, and -1 means no limit: an offset of 10 alone gives
    // LIMIT -1 OFFSET 10.
    if (limit !== undefined || offset !== undefined) {
      const isLimited = limit !== undefined && limit !== Number.POSITIVE_INFINITY;
      parts.push(`LIMIT ${isLimited ? toLiteral(limit) : -1}`);
    }
    if (offset !== undefined) parts.push(`OFFSET ${toLiteral(offset)}`);
    return parts.join(' ');
  }
}
