/**
 * Builds the HTML of the sample letters, made to be awkward on a phone: tables that do not wrap,
 * blocks of fixed width, nested quotes and a form. Small helpers return fragments, and the letters
 * are put together from them once, when the module loads. The constants and `firstLetter`
 * therefore have to stand above the letters that use them. The keys of the finished record are the
 * ids that the inbox links to.
 */
const months = ['Январь', 'Февраль', 'Март', 'Апрель', 'Май', 'Июнь'];
const expenses = ['Аренда', 'Серверы', 'Командировки', 'Обучение', 'Реклама'];

function renderTable(): string {
  // `nowrap` keeps the cells from shrinking, which makes the table overflow a narrow screen
  // instead of breaking its lines.
  const cell = 'padding: 10px 14px; border-bottom: 1px solid #dfe3ea; white-space: nowrap';
  const head = ['Статья', ...months].map((name) => `<th style="${cell}; background: #eef2fb">${name}</th>`);
  const rows = expenses.map((name, row) => {
    // The sums look irregular yet are the same at each load, as no random number is involved. For
    // row 1 and column 2 it is 120 + 85 + (4 * 2 * 17) % 90 = 251, so the cell shows 251 thousand.
    const sums = months.map((_, column) => (120 + row * 85 + (((row + 3) * column * 17) % 90)) * 1000);
    const cells = sums.map(
      (sum) => `<td style="${cell}; text-align: right">${sum.toLocaleString('ru')} ₽</td>`,
    );
    return `<tr><td style="${cell}">${name}</td>${cells.join('')}</tr>`;
  });
  return `<table style="border-collapse: collapse; margin-top: 12px"><tr>${head.join('')}</tr>${rows.join('')}</table>`;
}

/**
 * The address stands in `data-src`, so the browser loads nothing by itself until a script turns it
 * into `src`. `picture` has to be one of the names that `drawLandscape` knows.
 */
function renderRoute(picture: string, title: string, text: string): string {
  return `<img data-src="/cgi-bin/letterpart?name=${picture}" alt="" style="display: block; border-radius: 12px">
    <h3 style="margin: 14px 0 4px">${title}</h3><p style="margin: 0 0 24px">${text}</p>`;
}

/**
 * `earlier` goes inside the blockquote after the text, so older letters nest deeper, as in a real
 * exchange.
 */
function quote(author: string, text: string, earlier = ''): string {
  return `<blockquote style="margin: 8px 0 0; padding-left: 10px; border-left: 2px solid #c4cde0">
    <p style="color: #5d6675">${author} пишет:</p>${text}${earlier}</blockquote>`;
}

/**
 * The oldest letter of the thread, with a wide block and the table, ends up two quotes deep.
 */
const firstLetter = quote(
  'Ольга',
  `<div style="width: 640px">Коллеги, собрала расходы на запуск. Посмотрите до четверга, пожалуйста.</div>${renderTable()}`,
);

/** As strangers write them: made for a wide screen. */
export const sampleLetters: Readonly<Record<string, string>> = {
  thread: `<p>Анна, привет!</p><p>Четверг подходит. Встречу поставил в календарь, таблицу обсудим там же.</p><p>Олег</p>
    <div class="mail-quote-collapse">${quote('Анна', '<p>Предлагаю запускаться в четверг, после обеда.</p>', firstLetter)}</div>`,
  table: `<p>Добрый день!</p><p>Высылаем бюджет на первое полугодие.</p>${renderTable()}<p>Вопросы ждём до пятницы.</p>`,
  newsletter: `<div style="width: 600px; margin: 0 auto"><h2>Куда поехать в выходные</h2>
    ${renderRoute('lake', 'К лесному озеру', 'Двенадцать километров по сосновому бору и чай на берегу.')}
    ${renderRoute('hills', 'По холмам на закате', 'Короткий подъём, с которого видно три деревни и реку.')}
    ${renderRoute('night', 'Ночёвка под звёздами', 'Палатки и телескоп берём на себя.')}</div>`,
  form: `<p>Помогите выбрать блюдо недели.</p>
    <form action="/host/help/poll" style="display: grid; gap: 14px; justify-items: start">
      <label><input type="radio" name="dish" value="soup" checked> Тыквенный суп</label>
      <label><input type="radio" name="dish" value="pie"> Пирог с капустой</label>
      <textarea name="wish" aria-label="Пожелания" placeholder="Пожелания" style="width: 520px; height: 70px; padding: 10px; border: 1px solid #c9ced8; border-radius: 10px; font: inherit"></textarea>
      <button style="padding: 11px 20px; border: 0; border-radius: 10px; color: #fff; background: #2a5fd0; font: inherit">Отправить</button>
    </form>`,
};

export const ampLetter = `<h2>Заказ № 4817 собран</h2><p>Две книги ждут вас в лавке на Покровке до воскресенья.</p>
  <p><a href="/host/help/order">Открыть заказ</a></p>`;
