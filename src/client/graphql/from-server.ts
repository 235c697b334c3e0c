import { IS_SERVER_FIRST_FLAG } from '@/client/http';
import { OFFLINE_FIRST } from '@/config/constants';

/**
 * The context of an operation that has to know what others have just done. Offline mode's own copy may not, nor the answer
 * to an equal question of somebody whom the copy is enough for.
 */
export const FROM_SERVER = { [IS_SERVER_FIRST_FLAG]: true, queryDeduplication: !OFFLINE_FIRST };
