/*
 * Builds the survey page: a row of stars, a comment that appears once a star is chosen, and a word
 * of thanks. The markup is put together once, when the module loads, and only the theme and the
 * presence of the script differ between requests. In the browser the script talks to the embedding
 * window by messages and posts the answers to the survey service. The window learns from these
 * messages how large the frame should be and when to remove it.
 */
import { html, raw } from 'hono/html';
import { renderPage } from './render-page';

/**
 * The ids are written into the script that sends the answers, and the service lists the same
 * objects, so a change here reaches both.
 */
export const questions = {
  rating: { id: 1, type: 'stars', title: 'Вам удобно в Календаре?' },
  comment: { id: 2, type: 'text', title: 'Что нам стоит улучшить?' },
};

/**
 * The position gives the mark: the first word belongs to 1, the last to 5. Another word would add
 * a star, but the texts that say "5" are written out and would have to follow.
 */
const GRADES = ['Плохо', 'Так себе', 'Нормально', 'Хорошо', 'Отлично'];

/**
 * Stands in the body, after the shared styles, and so overrides their variables. The radio buttons
 * are invisible but lie over the whole star, and the drawing lets the pointer through, so a click
 * or a key reaches a real input.
 */
const styles = `
  :root { --star: #f5a623; --tint: #e6eeff; --bad: #c62f35; overflow: hidden }
  .dark { --paper: #2a2e36; --fill: #3a3f49; --star: #ffc247; --tint: #2d3d63; --bad: #ff8a8a }
  main { padding: 16px }
  header { padding-right: 36px }
  h1 { font-size: 17px; outline: 0 }
  svg { display: block; fill: none; stroke: currentColor; stroke-linecap: round; stroke-linejoin: round }
  #close { position: absolute; top: 6px; right: 6px; padding: 12px; border-radius: 50%; background: none; color: var(--quiet) }
  #stars { display: flex; justify-content: center }
  #stars label { position: relative; flex: 0 1 60px; color: var(--quiet) }
  #stars input { position: absolute; width: 100%; height: 100%; margin: 0; opacity: 0; cursor: pointer }
  #stars svg { width: 100%; height: 48px; padding: 4px; border-radius: 12px; pointer-events: none }
  #stars input:focus-visible + svg { outline: 2px solid var(--accent) }
  #stars .lit svg { fill: var(--star); stroke: var(--star) }
  #failure { color: var(--bad); font-size: 14px }
  textarea::placeholder { color: var(--quiet) }
  #thanks { display: flex; gap: 12px; align-items: center; padding-right: 28px }
  #thanks svg { flex: none; padding: 12px; border-radius: 50%; background: var(--tint); color: var(--ink) }
`;

/**
 * The index starts at 0 and the value at 1. The word travels in data-grade, from which the script
 * copies it under the heading.
 */
const star = (grade: string, index: number) => html`<label>
  <input type="radio" name="rating" value="${index + 1}" aria-label="${index + 1} из 5" data-grade="${grade}" />
  <svg viewBox="0 0 24 24" stroke-width="1.1" aria-hidden="true">
    <path d="M12 2.8l2.9 5.9 6.5 1-4.7 4.5 1.1 6.5-5.8-3.1-5.8 3.1 1.1-6.5-4.7-4.5 6.5-1z" />
  </svg>
</label>`;

/**
 * The closing button stands outside the form, so pressing it does not send anything; the one
 * inside has no type and therefore submits. The thanks heading has a tabindex only so that the
 * script can move the focus to it.
 */
const body = html`<style>${raw(styles)}</style>
<main>
  <form class="stack">
    <header>
      <h1 id="question">${questions.rating.title}</h1>
      <p class="quiet" id="grade" aria-live="polite">Оцените от 1 до 5</p>
    </header>
    <div id="stars" role="radiogroup" aria-labelledby="question">${GRADES.map(star)}</div>
    <div class="stack" id="details" hidden>
      <textarea name="comment" rows="2" maxlength="1000" aria-label="${questions.comment.title}"
        placeholder="${questions.comment.title}"></textarea>
      <p id="failure" role="alert" hidden>Не удалось отправить. Попробуйте ещё раз</p>
      <button class="main" id="send">Отправить</button>
    </div>
  </form>
  <div id="thanks" hidden>
    <svg width="48" height="48" viewBox="0 0 24 24" stroke-width="2" aria-hidden="true"><path d="M5 12.5l4.5 4.5L19 7.5" /></svg>
    <div><h1 tabindex="-1">Спасибо за ответ!</h1><p class="quiet">Он поможет нам стать лучше</p></div>
  </div>
  <button id="close" aria-label="Закрыть опрос">
    <svg width="20" height="20" viewBox="0 0 20 20" stroke-width="1.8" aria-hidden="true"><path d="M5 5l10 10M15 5L5 15" /></svg>
  </button>
</main>`;

/**
 * The embedder's origin comes from the query: messages are addressed to it, and a theme is taken
 * only from the parent at that origin. Choosing 3 lights the stars of index 0, 1 and 2. An answer
 * counts as saved when the status inside the JSON is 200; a lost network or an unreadable reply
 * gives false, which shows the failure and leaves the form for another try. After success the page
 * asks to be closed in three seconds. The observer reports the height again whenever the content
 * grows or shrinks.
 */
const script = `
  const query = new URLSearchParams(location.search);
  const embedder = query.get('origin');
  const tell = (action, params) => parent.postMessage({ type: 'feedback-evt', action, params }, embedder);
  const find = (selector) => document.querySelector(selector);
  const form = find('form');

  addEventListener('message', ({ source, origin, data }) => {
    if (source !== parent || origin !== embedder || data?.type !== 'feedback-evt' || data.action !== 'setTheme') return;
    document.documentElement.className = data.params.darkMode ? 'dark' : '';
  });
  addEventListener('keydown', ({ key }) => key === 'Escape' && tell('close'));
  find('#close').onclick = () => tell('close');

  find('#stars').onchange = ({ target }) => {
    [...find('#stars').children].forEach((label, index) => label.classList.toggle('lit', index < target.value));
    find('#grade').textContent = target.dataset.grade;
    find('#details').hidden = false;
  };

  const save = () => fetch('/host/survey/survey/answer', {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({
      survey_id: Number(query.get('id')),
      project: query.get('project'),
      email: query.get('email'),
      client_id: query.get('clientId'),
      answers: [
        { id: ${questions.rating.id}, value: Number(form.rating.value) },
        { id: ${questions.comment.id}, value: form.comment.value.trim() },
      ],
    }),
  }).then((response) => response.json()).then(({ status }) => status === 200, () => false);

  form.onsubmit = async (event) => {
    event.preventDefault();
    find('#send').disabled = true;
    const isSaved = await save();
    find('#send').disabled = false;
    find('#failure').hidden = isSaved;
    if (!isSaved) return;
    form.hidden = true;
    find('#thanks').hidden = false;
    find('#thanks h1').focus();
    tell('submit');
    setTimeout(() => tell('close'), 3000);
  };

  const tellSize = () => tell('setSize', { width: 320, height: find('main').offsetHeight });
  new ResizeObserver(tellSize).observe(find('main'));
  tell('appLoaded');
  tellSize();
  document.fonts.ready.then(() => tell('surveyLoaded'));
`;

/** One rating and a comment. A silent page stands for one whose script has not arrived. */
export function renderSurveyPage({ isDark, isSilent }: { isDark: boolean; isSilent: boolean }) {
  // A silent page still has its markup, but the embedder hears neither "appLoaded" nor a size from
  // it.
  return renderPage({ title: 'Опрос', body, script: isSilent ? '' : script, isDark });
}
