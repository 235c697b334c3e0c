import { once } from 'es-toolkit';
import { buildSchema } from 'graphql';
import { calendarSchema } from '@/config/graphql-schema';

/** Built at its first use, and once for all logins. */
export const getExecutableSchema = once(() => buildSchema(calendarSchema));
