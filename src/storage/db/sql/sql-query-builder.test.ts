/*
 * Pins the exact SQL text that the builder writes for a small table, and the way rows turn back
 * into records. One builder has columns only for the key and the indexed member; the other gives
 * three more members columns of their own, which shows JSON paths beside plain columns. Names of
 * tables and indexes come from the real transformer, and the table's name is shortened on both
 * sides before comparing.
 */
import { describe, expect, it } from 'vitest';
import type { SearchPattern } from '../search-pattern';
import { TableSchema } from '../table-schema';
import { SqlNameTransformer } from './sql-name-transformer';
import { SQLQueryBuilder } from './sql-query-builder';

const nameTransformer = new SqlNameTransformer('calendar', 'offline');
const table = nameTransformer.transformTableName('queue');
const queueSchema = TableSchema.describe()
  .setPrimaryKey('uid')
  .setIndexes({ tsIdx: { keyPath: 'ts' } })
  .setDtypes({ uid: 'TEXT', ts: 'INTEGER' });
const builder = new SQLQueryBuilder({ name: 'queue', schema: queueSchema, nameTransformer });
const typed = new SQLQueryBuilder({
  name: 'queue',
  schema: queueSchema.setDtypes({
    uid: 'TEXT',
    ts: 'INTEGER',
    tags: 'JSON',
    isDone: 'BOOLEAN',
    size: 'REAL',
  }),
  nameTransformer,
});

/**
 * Leaves the bare condition: the builder puts a search into brackets, and these go with the SELECT
 * before and the semicolon after.
 */
function search(pattern: SearchPattern): string {
  const statement = builder.makeSelectByQuerySQLString({ search: { type: 'AND', patterns: [pattern] } });
  return statement.replace(`SELECT * FROM ${table} WHERE (`, '').replace(/\);$/, '');
}

// The log export and the native side know these statements; tables of earlier starts are found by their names.
describe('SQLQueryBuilder', () => {
  // The statements are built while tests are collected, so a builder that throws here stops the
  // whole file and not one case. Among the values, a null in a JSON column is stored as the text
  // 'null', whereas NaN in a REAL column becomes an SQL null.
  it.each<[string, string, string]>([
    [
      'a table',
      builder.makeCreateTableSQLStatements({ ifNotExists: true }).join(' '),
      `CREATE TABLE IF NOT EXISTS T ("data" JSON NOT NULL,"uid" TEXT NOT NULL,"ts" INTEGER NOT NULL,PRIMARY KEY ("uid")); ` +
        `CREATE INDEX IF NOT EXISTS ${nameTransformer.transformIndexName('queue', 'tsIdx')} ON T ("ts");`,
    ],
    [
      'records',
      builder.makeInsertValuesSQLString({ values: [{ uid: "a'1", ts: 5, name: 'x' }], orReplace: true }),
      `INSERT OR REPLACE INTO T ("data","uid","ts") VALUES ('{"name":"x"}','a''1',5);`,
    ],
    [
      'values of every type',
      typed.makeInsertValuesSQLString({
        values: [{ uid: 'a', ts: Infinity, tags: null, isDone: 1, size: Number.NaN }],
      }),
      `INSERT INTO T ("data","uid","ts","tags","isDone","size") VALUES ('{}','a',9e999,'null',1,null);`,
    ],
    [
      'the oldest record',
      builder.makeSelectByQuerySQLString({ index: 'tsIdx', orderBy: 'asc', limit: 1 }),
      'SELECT * FROM T ORDER BY "ts" asc LIMIT 1;',
    ],
    [
      'an offset alone',
      builder.makeSelectByQuerySQLString({ fields: ['uid', 'name.first'], offset: 10 }),
      `SELECT "uid",json_extract("data", '$.name.first') AS "name.first" FROM T LIMIT -1 OFFSET 10;`,
    ],
    [
      'a count, which no offset may skip',
      builder.makeCountByIndexSQLString({ keys: ['a', 'b'], orderBy: 'asc', limit: 1, offset: 1 }),
      `SELECT COUNT(*) as ROWS_COUNT FROM T WHERE "uid" IN ('a','b');`,
    ],
    [
      'a patch',
      builder.makeUpdateByIndexSQLString({ keys: ['a1'], replacements: { params: { n: 1 } } }),
      `UPDATE T SET "data" = json_patch("data", '{"params":{"n":1}}') WHERE ("uid" IN ('a1')) AND ("data" <> json_patch("data", '{"params":{"n":1}}')) RETURNING *;`,
    ],
    [
      'typed members, also from and to null',
      typed.makeUpdateByIndexSQLString({ keys: ['a1'], replacements: { tags: ['x'], size: null } }),
      `UPDATE T SET "tags" = '["x"]',"size" = null WHERE ("uid" IN ('a1')) AND ("tags" IS NOT '["x"]' OR "size" IS NOT null) RETURNING *;`,
    ],
    [
      'a change without an answer',
      builder.makeUpdateByIndexSQLString({ keys: ['a1'], fields: [], replacements: {} }),
      `UPDATE T SET "data" = "data" WHERE ("uid" IN ('a1'));`,
    ],
  ])('writes %s', (_name, statement, expected) => {
    expect(statement.split(table).join('T')).toBe(expected.split(table).join('T'));
  });

  // LIKE matches any of the words, FULL_LIKE the whole text with its % escaped. Cyrillic is looked
  // for in three spellings because SQLite's lower() by default folds ASCII letters alone. The path
  // a.b"'c has a step with quotes, which is written as a JSON string, and then its single quote is
  // doubled for the SQL literal.
  it.each<[string, SearchPattern, string]>([
    [
      'words',
      { type: 'LIKE', path: 'a', like: "it's on" },
      `(json_extract("data", '$.a') LIKE '%it''s%' OR json_extract("data", '$.a') LIKE '%on%')`,
    ],
    ['wildcards', { type: 'FULL_LIKE', path: 'uid', like: '5%' }, `"uid" LIKE '%5\\%%' ESCAPE '\\'`],
    [
      'Cyrillic forms',
      { type: 'NORM_LIKE', path: 'uid', like: 'Дом' },
      `(lower("uid") LIKE '%дом%' OR lower("uid") LIKE '%ДОМ%' OR lower("uid") LIKE '%Дом%')`,
    ],
    [
      'quotes in a path',
      { type: 'COMPARE', path: `a.b"'c`, operator: '>', value: 1 },
      `json_extract("data", '$.a."b\\"''c"') > 1`,
    ],
  ])('searches with %s', (_name, pattern, expected) => {
    expect(search(pattern)).toBe(expected);
  });

  it('reads rows back as the records were', () => {
    const row = {
      data: '{"name":{"last":"B"}}',
      uid: 'a',
      ts: 5,
      tags: null,
      isDone: 0,
      size: null,
      'name.first': 'A',
    };
    // The selected name.first joins the name from the data column. A null JSON column leaves no
    // member, yet a null REAL column stays as null, and 0 in a BOOLEAN column reads as false.
    expect(typed.restoreMainJsonObject(row)).toEqual({
      name: { first: 'A', last: 'B' },
      uid: 'a',
      ts: 5,
      isDone: false,
      size: null,
    });
    expect(() => typed.restoreMainJsonObject({ data: '{' })).toThrow('Restore object failed');
  });

  it('refuses tables that SQLite could not keep', () => {
    const init = { name: 'queue', nameTransformer };
    expect(() => new SQLQueryBuilder({ ...init, schema: TableSchema.describe() })).toThrow(
      "SQL datatypes not provided for table queue. Call '.setDtypes()'",
    );
    // A column without a type passes the constructor and is refused only once its type is needed.
    const untyped = new SQLQueryBuilder({ ...init, schema: queueSchema.setDtypes({ uid: 'TEXT' }) });
    expect(() => untyped.makeCreateTableSQLStatements()).toThrow(
      'dtype not provided for column "ts" in queue',
    );
  });

  it('keeps physical names apart, whatever the letter case', () => {
    // SQLite ignores the case of table names, so b and B must differ in more than that; b_0_c
    // tries a part that looks like several joined ones.
    const names = [
      new SqlNameTransformer('a', 'b').transformTableName('c'),
      new SqlNameTransformer('a', 'B').transformTableName('c'),
      new SqlNameTransformer('a', 'b_0_c').transformDbName(),
      new SqlNameTransformer('a', 'b').transformIndexName('c', 'd'),
      new SqlNameTransformer('a', 'user@mail.ru').transformTableName('c'),
    ];
    expect(new Set(names.map((name) => name.toLowerCase())).size).toBe(names.length);
    // The builder writes table and index names without quotes, so they must be plain identifiers.
    for (const name of names) expect(name).toMatch(/^[a-z]\w*$/);
  });
});
