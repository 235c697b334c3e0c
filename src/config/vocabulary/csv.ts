/** Written first, so that spreadsheets read the file as UTF-8. */
export const CSV_BOM = '\uFEFF';
export const CSV_SEPARATOR = ';';
export const CSV_LINE_END = '\r\n';
export const CSV_QUOTE = '"';
export const CSV_ESCAPED_QUOTE = '""';
/** A value that holds one of them must be quoted. */
export const CSV_QUOTE_TRIGGERS: readonly string[] = ['\r', '\n', CSV_QUOTE, CSV_BOM];
/** Spreadsheets run such a value as a formula. The first character decides, whatever follows in further lines. */
export const CSV_FORMULA_GUARD = /^[=+\-@\t\r]/;
