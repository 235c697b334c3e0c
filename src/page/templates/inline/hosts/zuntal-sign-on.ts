import { boot } from '../boot-globals';
import { signOnWithMessenger } from './sign-on-with-messenger';

const { props } = JSON.parse(document.getElementById('__SSR_DATA__')?.textContent ?? '');

void signOnWithMessenger({
  ...props.pageOptions.pageTemplateExtraParams,
  bridge: boot.ZuntalBridge,
  pageUrl: location.href,
  sendStatistic: (name, dwh) => boot.vexor?.sendImmediately(name, { dwh }),
  navigate: (url) => location.assign(url),
});
