export { createSqlHandler, type SqlAnswer, type SqlHandler, type SqlRow } from './create-sql-handler';
export { isRunning } from './database-file';
