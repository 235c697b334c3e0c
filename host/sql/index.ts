export { createSqlHandler, type SqlAnswer, type SqlHandler, type SqlRow } from './create-sql-handler';
