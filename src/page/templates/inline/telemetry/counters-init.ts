import { boot } from '../boot-globals';

declare const $COUNTER: { id: string; email?: string; scriptUrl: string };

const { id, email, scriptUrl } = $COUNTER;
const scriptId = 'topkorvalo-code';

boot._topkorvalo ??= [];
if (email) boot._topkorvalo.push({ id, type: 'setUserID', userid: email });
boot._topkorvalo.push({ id, type: 'pageView', start: Date.now() });

if (String(boot.opera) === '[object Opera]') document.addEventListener('DOMContentLoaded', loadCounter);
else loadCounter();

function loadCounter(): void {
  if (document.getElementById(scriptId)) return;
  const script = document.createElement('script');
  script.id = scriptId;
  script.async = true;
  script.src = scriptUrl;
  document.querySelector('script')?.before(script);
}
