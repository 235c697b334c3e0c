import { long, picture, renderRows, repeat, short } from './texts';

const operations = [
  ['Дата', 'Проведено', 'Описание операции', 'Категория', 'Карта', 'Сумма', 'Комиссия', 'Остаток'],
  ...['Пекарня «Корка»', 'Перевод Марине К.', 'Аптека на Садовой', 'Проездной'].map((name, row) => [
    `${10 + row}.03.2027`,
    `${11 + row}.03.2027 09:4${row}`,
    name,
    'Повседневное',
    '•• 4417',
    `−${row + 1} 240,00 ₽`,
    '0,00 ₽',
    `${48 - row} 310,55 ₽`,
  ]),
];

/** What banks, shops and carriers send by themselves. */
export const papers = {
  statement: `<p>Выписка по счёту за март.</p><table cellspacing="0" cellpadding="6" border="1" style="border-collapse:collapse;font-size:12px;white-space:nowrap">${renderRows(operations)}</table><p>${short}</p>`,

  /** The sentences around the list keep their width, and only the list is scrolled. */
  statementFramed: `<table width="100%"><tr><td>${long}</td></tr><tr><td><table border="1" style="font-size:12px;white-space:nowrap">${renderRows(operations)}</table></td></tr></table>`,

  statementColumns: `<table width="980" style="table-layout:fixed;width:980px;font:13px Arial"><colgroup><col width="90"><col width="140"><col width="230"><col width="120"><col width="80"><col width="110"><col width="90"><col width="120"></colgroup>${renderRows(operations, 'align="left"')}</table>
    <table width="980"><tr><td align="left">Итого списано</td><td align="right"><b>12 400,00 ₽</b></td></tr></table>`,

  /** A payment's reference is too long for its column, and the sums beside it do not give way. */
  statementReferences: `<div style="width:794px"><table width="100%" style="table-layout:fixed">${repeat(2, () => `<tr><td style="white-space:nowrap">10.03.2027</td><td>Оплата ПО_СЧЁТУ_№000045/2027-ДОГ.ПОСТАВКИ ${short}</td><td style="white-space:nowrap">−12 450,00 ₽</td><td style="white-space:nowrap">105 220,40 ₽</td></tr>`)}</table></div>`,

  tillRoll: `<pre style="font-size:12px">${[
    'ООО «КОРКА»            КАССОВЫЙ ЧЕК №0187',
    'Хлеб ржаной        2 x 64,00      =128,00',
    'Булочка с маком    3 x 45,00      =135,00',
    '-----------------------------------------',
    'ИТОГ                              =263,00',
  ].join('\n')}</pre>`,

  receipt: `<table align="center" width="420" style="border:1px dashed #999;font-size:13px"><tr><td colspan="2" align="center"><b>Чек № 5512</b></td></tr>
    ${renderRows([
      ['Наименование', 'Сумма'],
      ['Подписка на месяц, продление до 14.04.2027', '299,00'],
      ['НДС 20%', '49,83'],
    ])}
    <tr><td colspan="2">Проверить: <a href="#">https://chek.example/v2/check?fn=9960440302817733&amp;fd=0000187421&amp;fp=3318840912&amp;t=20270314T1842&amp;s=29900</a></td></tr></table>`,

  order: `<style>.order{width:560px;margin:0 auto}.order td{font-size:14px;padding:8px 0;border-bottom:1px solid #eee}.sum{white-space:nowrap;text-align:right}</style><div class="order"><h3>Заказ собран</h3><table width="100%">
    ${repeat(3, (row) => `<tr><td width="90"><img src="${picture}" width="80" height="38" alt=""></td><td>Набор акварельных красок, 24 цвета, в деревянном ящике, ${row + 1} шт.</td><td class="sum">${row + 2} 150 ₽</td></tr>`)}</table></div>`,

  boardingPass: `<table width="680" cellpadding="0" cellspacing="0" style="font-family:Arial;border:1px solid #ccd"><tr><td width="500" style="padding:16px"><table width="100%"><tr>
    ${['SVO', '→', 'KZN'].map((code) => `<td style="font-size:40px;line-height:44px">${code}</td>`).join('')}</tr><tr><td style="font-size:11px;white-space:nowrap">14 мар, 07:25, терминал B</td><td></td><td style="font-size:11px;white-space:nowrap">14 мар, 09:05</td></tr></table></td>
    <td width="180" style="padding:16px;border-left:1px dashed #ccd;font-size:12px">Место <b>17C</b><br>Выход <b>24</b><br>Посадка до 07:05</td></tr></table><p>${long}</p>`,

  trainTickets: `<table align="left" width="320" style="width:320px"><tr><td style="border:1px solid #000;padding:8px">Туда: вагон 7, место 21, нижнее</td></tr></table><table align="left" width="320" style="width:320px"><tr><td style="border:1px solid #000;padding:8px">Обратно: вагон 3, место 8, верхнее</td></tr></table><br clear="all"><p>${short}</p>`,

  utilityBill: `<table width="100%" border="0"><tr><td valign="top" width="400"><table width="400" border="1" style="font-size:12px">${renderRows(
    [
      ['Услуга', 'Тариф', 'Объём', 'К оплате'],
      ['Холодная вода', '52,77', '6,2 м³', '327,17'],
      ['Электричество, день', '6,99', '118 кВт·ч', '824,82'],
    ],
  )}</table></td>
    <td valign="top" width="300"><table width="300"><tr><td style="font-size:12px">Плательщик: Белова О. И.<br>Лицевой счёт 7730014425<br>${short}</td></tr></table></td></tr></table>`,

  parcel: `<div style="width:600px;font-size:0">${['Принят', 'Отправлен', 'В пути', 'В городе', 'Вручён'].map((step) => `<div style="display:inline-block;width:120px;font-size:13px;text-align:center;border-top:4px solid #4a8">${step}</div>`).join('')}</div><p>${short}</p>`,

  survey: `<p>Посоветуете ли вы нас друзьям?</p><table cellspacing="4"><tr>${repeat(11, (mark) => `<td width="44" height="44" align="center" bgcolor="#eef2fb"><a href="#" style="display:block;width:44px;line-height:44px">${mark}</a></td>`)}</tr><tr><td colspan="5">Точно нет</td><td colspan="6" align="right">Обязательно</td></tr></table>`,

  timetable: `<table border="1" width="900" style="border-collapse:collapse">${renderRows([
    ['Урок', 'Понедельник', 'Вторник', 'Среда', 'Четверг', 'Пятница', 'Суббота'],
    ...['Алгебра', 'Литература', 'География'].map((subject, row) => [
      String(row + 1),
      ...Array<string>(6).fill(`${subject}, каб. 3${row}`),
    ]),
  ])}</table>`,

  invitation: `<table style="border:1px solid #dadce0;border-radius:8px"><tr><td style="padding:16px"><h2 style="margin:0;font-size:20px">Разбор квартала</h2><table><tr><td style="white-space:nowrap;vertical-align:top"><i>Когда</i></td><td>ср 17 мар. 2027 15:00 – 16:30 (Москва)</td></tr><tr><td><i>Где</i></td><td>Переговорная «Байкал», 4 этаж, левое крыло</td></tr></table>
    <table cellspacing="0"><tr>${['Приду', 'Не приду', 'Возможно', 'Предложить другое время'].map((answer) => `<td style="white-space:nowrap;padding:8px 14px;border:1px solid #dadce0"><a href="#">${answer}</a></td>`).join('')}</tr></table></td></tr></table>`,

  party: `<div style="width:700px;height:300px;background:#ffd9b8 url(${picture}) center/cover;text-align:center"><div style="padding:60px 150px;font:italic 26px Georgia">Оля и Игорь ждут вас в субботу, в четыре часа, в саду у реки</div></div>`,
  /** A table by its styles alone. */
  form: `<div style="display:table;width:620px">${repeat(3, (row) => `<div style="display:table-row"><div style="display:table-cell;padding:8px">Поле ${row}</div><div style="display:table-cell;padding:8px">${short}</div></div>`)}</div>`,

  priceList: `<p>Цены с 1 апреля:</p><pre>${[
    'Наименование                Фасовка   Опт, ₽   Розница, ₽',
    'Мука ржаная обдирная        25 кг      980,00     1 240,00',
    'Сахар-песок                 50 кг    2 950,00     3 400,00',
    'Масло подсолнечное          5 л        540,00       690,00',
  ].join('\n')}</pre><p>${long}</p>`,

  invoice: `<div style="width:760px;font:13px Arial"><table width="100%"><tr><td width="60%"><b>Счёт № 418 от 17 марта 2027 г.</b><br>Поставщик: ООО «Северный двор»</td><td align="right"><img src="${picture}" width="160" height="75" alt=""></td></tr></table>
    <table width="100%" border="1" cellpadding="5" style="border-collapse:collapse">${renderRows([
      ['№', 'Товары, работы, услуги', 'Кол-во', 'Ед.', 'Цена', 'Сумма'],
      ['1', 'Настройка и сопровождение учёта, март', '1', 'усл.', '18 500,00', '18 500,00'],
      ['2', 'Картридж для принтера, чёрный, повышенной ёмкости', '4', 'шт.', '3 120,00', '12 480,00'],
    ])}</table><table align="right"><tr><td>Итого:</td><td align="right"><b>30 980,00</b></td></tr><tr><td>В том числе НДС:</td><td align="right">5 163,33</td></tr></table><p style="clear:both">${short}</p></div>`,

  voucher: `<center><fieldset style="width:560px"><legend>Ваучер № 20714</legend><dl><dt>Гостиница</dt><dd>«У озера», Набережная, 4</dd><dt>Условия</dt><dd>${long}</dd></dl></fieldset></center>`,
} satisfies Record<string, string>;
