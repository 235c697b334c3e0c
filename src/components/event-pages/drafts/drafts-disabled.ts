/*
 * Settled once on load: drafts need both the flag and a bundle or superapp.
 */
import { isBundleOrSuperapp } from '@/config';
import { DRAFT_EVENT_ENABLED } from '@/config/constants';

export const draftsDisabled = !DRAFT_EVENT_ENABLED || !isBundleOrSuperapp();
