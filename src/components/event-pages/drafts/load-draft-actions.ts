/**
 * With drafts switched off nobody needs them. A form asks for them as it opens, since a page without a network may have
 * no way to their code.
 */
export const loadDraftActions = () => import('./draft-actions');
