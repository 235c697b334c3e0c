/**
 * Holds the texts of the cloud licence dialog, written out as plain pairs of id and
 * defaultMessage. The dialog joins upload, about and free into one paragraph in that order, so
 * each has to be a whole sentence. The agreement text breaks off at its nbsp, and license goes on
 * from there as the link.
 */
export const messages = {
  title: { id: 'cloudTerms.title', defaultMessage: 'Сохраняйте файлы в Облаке' },
  upload: {
    id: 'cloudTerms.upload',
    defaultMessage: 'Загружайте файлы в Облако, чтобы прикреплять их к Заметке.',
  },
  about: {
    id: 'cloudTerms.about',
    defaultMessage:
      'Облако Korvalo — это надёжное хранилище, доступное вам в любой точке мира с компьютера и телефона. В нём есть место для всего: фото, видео, музыки и документов.',
  },
  free: { id: 'cloudTerms.free', defaultMessage: '8 ГБ хранилища доступны бесплатно.' },
  confirm: { id: 'cloudTerms.confirm', defaultMessage: 'Создать Облако' },
  cancel: { id: 'cloudTerms.cancel', defaultMessage: 'Отменить' },
  close: { id: 'cloudTerms.close', defaultMessage: 'Закрыть' },
  agreement: {
    id: 'cloudTerms.agreement',
    defaultMessage: 'Нажимая на эту кнопку, вы принимаете условия{nbsp}',
  },
  license: { id: 'cloudTerms.license', defaultMessage: 'Лицензионного соглашения' },
} as const;
