/** What a screen reader calls the provider's frames. */
const FRAME_TITLE = 'Вход в аккаунт';

export function createProviderFrame(): HTMLIFrameElement {
  const frame = document.createElement('iframe');
  frame.title = FRAME_TITLE;
  frame.setAttribute('scrolling', 'no');
  frame.style.border = '0';
  return frame;
}
