import { useSearchParams } from 'react-router';

/** Of the draft from which the form was opened. */
export const useDraftUid = () => useSearchParams()[0].get('draftUid') || undefined;
