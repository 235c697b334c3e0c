import { HTTP_CODE_MAP, reverseCodes } from '../http-codes';

/** Statuses that the mail API never answers with. */
const FOREIGN_CODES = ['401', '407', '412', '416'];

export const codes: Readonly<Record<number, string>> = Object.fromEntries(
  Object.entries(HTTP_CODE_MAP).filter(([code]) => !FOREIGN_CODES.includes(code)),
);

export const statuses = reverseCodes(codes);
