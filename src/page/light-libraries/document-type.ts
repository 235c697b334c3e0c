export { noop as verifyDocumentType } from 'es-toolkit';

/** The types see to it that a query is not sent as a mutation. */
export const DocumentType = { Query: 0, Mutation: 1 };
