/*
 * Holds the label of the loading skeleton and the alternative text of a picture.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = {
  ...defineMessages('pageSkeleton', {
    loading: 'Загружается...',
  }),
  pictureAlt: { id: 'JZzhUw==', defaultMessage: 'Календарь' },
};
