import { long, picture, renderRows, repeat, short } from './texts';

const names = ['Анна', 'Олег', 'Марина', 'Пётр'];

/** The answers of a long exchange, the latest outermost. */
function nest(depth: number, draw: (level: number, inner: string) => string): string {
  return Array.from({ length: depth }, (_, index) => depth - index).reduce(
    (inner, level) => draw(level, inner),
    '',
  );
}
const getName = (level: number) => names[level % names.length] ?? '';

const sheet = renderRows(
  [
    ['Проект', 'Ответственный', 'Срок', 'Бюджет', 'Потрачено', 'Комментарий'],
    ...['Сайт', 'Витрина', 'Склад'].map((name, row) => [
      name,
      'Белов О. А.',
      `0${row + 1}.04.2027`,
      '450 000',
      '312 500',
      'ждём подписи',
    ]),
  ],
  "nowrap valign=bottom style='border:solid windowtext 1.0pt;padding:0cm 5.4pt 0cm 5.4pt;height:15.0pt'",
);

const officeHead = (name: string) =>
  `<div style='border:none;border-top:solid #E1E1E1 1.0pt;padding:3.0pt 0cm 0cm 0cm'><p class=MsoNormal><b>From:</b> ${name} &lt;${'team.long.address'}@korvalo.example&gt;<br><b>Sent:</b> Wednesday, March 17, 2027 3:04 PM<br><b>To:</b> ${names.map((to) => `${to} &lt;office@korvalo.example&gt;`).join('; ')}<br><b>Subject:</b> RE: План запуска<o:p></o:p></p></div>`;
const officeStyle =
  '<style>p.MsoNormal{margin:0cm;font-size:11.0pt;font-family:"Calibri",sans-serif}div.WordSection1{page:WordSection1}</style>';

/** What people write, with what their programs make of it. */
export const threads = {
  webMail: `<div dir="ltr">Да, так и сделаем.</div><br>${nest(30, (level, inner) => `<div class="gmail_quote"><div dir="ltr" class="gmail_attr">ср, 17 мар. 2027 г. в 1${level % 10}:20, ${getName(level)} &lt;<a href="#">office@korvalo.example</a>&gt;:<br></div><blockquote class="gmail_quote" style="margin:0px 0px 0px 0.8ex;border-left:1px solid rgb(204,204,204);padding-left:1ex"><div>${short}</div>${inner}</blockquote></div>`)}`,

  cite: `<div>Согласна.</div>${nest(9, (level, inner) => `<blockquote type="cite"><div>17 марта 2027 г., в 1${level}:05, ${getName(level)} написал:</div><div>${short}</div>${inner}</blockquote>`)}`,

  forwarded: `<p>См. ниже.</p><div>---------- Forwarded message ---------<br>От: <b>Ольга</b> &lt;office@korvalo.example&gt;<br>Subject: Fwd: Fwd: Сметы</div>${nest(4, (level, inner) => `<blockquote style="margin:0 0 0 40px;border:none;padding:0px"><p>${getName(level)}: ${short}</p>${inner || `<table border="1" style="white-space:nowrap">${sheet}</table>`}</blockquote>`)}`,

  office: `${officeStyle}<div class=WordSection1><p class=MsoNormal>Коллеги, ${long}<o:p></o:p></p><p class=MsoListParagraph style='margin-left:36.0pt;text-indent:-18.0pt'>1.<span style='font:7.0pt "Times New Roman"'>&nbsp;&nbsp;&nbsp;&nbsp;&nbsp; </span>${short}</p>
    <table class=MsoTableGrid border=1 cellspacing=0 cellpadding=0 width=0 style='width:467.5pt;border-collapse:collapse'>${sheet}</table>${repeat(2, (index) => `${officeHead(getName(index))}<p class=MsoNormal>${short}</p>`)}</div>`,

  /** Each answer stands further in, by its paragraphs alone. */
  officeIndents: `${officeStyle}<p class=MsoNormal style='margin-left:-14.2pt'>${long}</p>${repeat(7, (level) => `<p class=MsoNormal style='margin-left:${36 * level}.0pt'>${short}</p><p class=MsoListParagraph style='margin-left:${36 * (level + 1)}.0pt;text-indent:-18.0pt'>${level}. ${short}</p>`)}`,

  spreadsheet: `${officeStyle}<p class=MsoNormal>Таблица:</p><table border=0 cellspacing=0 cellpadding=0 width=1088 style='width:816.0pt;border-collapse:collapse'>${sheet}</table>`,

  wordPage: `<div style="width:595.3pt;padding:2cm;text-align:justify"><p>${long}</p><p>${long}</p></div>`,

  signature: `<p>Спасибо, жду!</p><table cellpadding="0" cellspacing="0"><tr><td style="padding-right:14px;border-right:2px solid #2a5fd0"><img src="${picture}" width="120" height="56" alt=""></td><td style="padding-left:14px;font-size:13px;white-space:nowrap"><b>Марина Кольцова</b><br>Руководитель отдела сопровождения<br>+7 495 000-00-00, доб. 1187</td></tr></table><p style="font-size:10px;color:#999">${long}</p>`,

  unbrokenSpaces: `<div>${long.replaceAll(' ', '&nbsp;')}</div>`,

  plainText: `<pre>${`${long} ${long}`.replace(/(.{60,72}) /g, '$1\n')}\n\n&gt; ${short}\n&gt;&gt; ${short}\n-- \nПётр</pre>`,

  crashReport: `<p>Сборка № 1841 не прошла.</p><pre style="background:#f6f8fa;padding:12px;white-space:pre">${repeat(4, (line) => `    at ru.example.calendar.sync.QueueWorker$Companion.replay(QueueWorker.kt:${line}1) ~[calendar-sync-4.18.2-SNAPSHOT.jar:na] on host build-7.example\n`)}</pre><p><code style="white-space:nowrap">./gradlew :calendar:sync:connectedCheck --tests "ru.example.calendar.sync.QueueWorkerTest"</code></p>`,

  resetLink: `<p>Чтобы задать новый пароль, откройте ссылку:</p><p><a href="#">https://id.example/restore/${'aZ3kQ9x'.repeat(24)}</a></p><p>${short}</p>`,

  screenshot: `<p>Вот что я вижу:</p><p><img src="${picture}" width="1600" height="747" alt=""></p><div><img src="${picture}" style="width:1200px" alt=""></div><table><tr><td><img src="${picture}" alt=""></td></tr><tr><td>${long}</td></tr></table>`,

  outline: nest(9, (level, inner) => `<ul><li>${getName(level)}: ${short}${inner}</li></ul>`),

  arabic: `<div dir="rtl" lang="ar"><p>مرحبا، هذا جدول المواعيد للأسبوع القادم ونرجو مراجعته قبل يوم الخميس.</p><table width="640" border="1"><tr>${repeat(4, (day) => `<td width="160">الاجتماع رقم ${day + 1} في القاعة الكبيرة</td>`)}</tr></table><p>شكرا لكم</p></div>`,

  hebrew: `<div dir="rtl" lang="he"><table border="1" style="white-space:nowrap"><tr>${repeat(5, (day) => `<td>פגישת צוות מספר ${day + 1}</td>`)}</tr></table><blockquote><blockquote><div style="width:500px">שלום לכולם, הפגישה נדחתה לשבוע הבא ונשלח עדכון בהקדם.</div></blockquote></blockquote></div>`,

  japanese: `<div style="font-size:15px">${'来週の会議は水曜日の午後三時から始まります。'.repeat(6)}</div><div style="white-space:nowrap">${'場所は四階の大会議室です。'.repeat(4)}</div>`,

  webTemplate: `<style>.row{margin:0 -15px}.col{padding:0 15px}.wide{position:relative;left:40px;width:100%}</style><div class="row"><div class="col">${long}</div></div><div class="wide">${short}</div><div style="margin-left:220px;width:200px">${short}</div>`,
  /** Space on both sides of each answer. */
  paddedReplies: nest(
    12,
    (level, inner) =>
      `<div style="margin:10px;padding:10px 15px;border:1px solid #ccd"><p>${getName(level)}: ${long}</p>${inner}</div>`,
  ),

  paddedQuotes: `<p>Хорошо.</p>${nest(8, (level, inner) => `<blockquote style="margin:0;padding:0 20px;border-left:3px solid #c4cde0"><p>${getName(level)}: ${long}</p>${inner}</blockquote>`)}`,

  quotesInCells: nest(
    6,
    (level, inner) =>
      `<table width="100%" cellpadding="10" style="border-left:2px solid #2a5fd0"><tr><td>${getName(level)}: ${long}${inner}</td></tr></table>`,
  ),

  /** Photos give way to what they stand in, and must keep their shape there. */
  photos: `${['blockquote', 'div style="padding:25px"', 'li'].map((tag) => `<${tag}><p>${short}</p><img src="${picture}" width="600" height="280" style="max-width:100%" alt=""></${tag.split(' ')[0]}>`).join('')}
    <table width="100%" cellpadding="20"><tr><td><img src="${picture}" width="600" height="280" style="max-width:100%" alt=""></td></tr></table><img src="${picture}" style="width:100%;height:280px" alt="">`,

  portrait: `<p>До встречи!</p><div style="display:flex"><img src="${picture}" width="300" height="140" style="max-width:40%;border-radius:50%" alt=""><div style="padding-left:12px"><b>Марина Кольцова</b><br>Руководитель отдела сопровождения</div></div>`,

  /** The phone's own traces in what it has answered. */
  fittedBefore: `<p>Пересылаю.</p><blockquote><span class="korvalo-span-scaling-wrapper" style="display:block;overflow:hidden;width:328px;height:40px;margin:0!important;padding:0!important"><table class="zoom-out" width="280" style="transform:scale(0.4);transform-origin:0px 0px"><tr><td>${long}</td></tr></table></span></blockquote><p>${short}</p>`,
} satisfies Record<string, string>;
