import { dot, long, picture, repeat, short } from './texts';

const button = (text: string) =>
  `<table cellpadding="0" cellspacing="0" border="0"><tr><td bgcolor="#2a5fd0" style="border-radius:4px;padding:12px 28px"><a href="#" style="color:#ffffff;font-size:14px;text-decoration:none;white-space:nowrap">${text}</a></td></tr></table>`;

const preheader =
  '<div style="display:none;font-size:1px;line-height:1px;max-height:0;max-width:0;opacity:0;overflow:hidden">Скидки до воскресенья</div>';

const goods = ['Чайник «Полынь»', 'Плед из шерсти', 'Лампа настольная', 'Ваза высокая'];

/** Tables in tables, as editors for marketing write them: no two tools agree on where the width stands. */
export const newsletters = {
  nested: `${preheader}<table width="100%" cellpadding="0" cellspacing="0" border="0" bgcolor="#f2f4f8"><tr><td align="center" style="padding:20px 0">
    <table width="600" cellpadding="0" cellspacing="0" border="0" bgcolor="#ffffff" style="width:600px">
      <tr><td><img src="${picture}" width="600" height="280" alt="" style="display:block"></td></tr>
      <tr><td style="font-size:0;line-height:0;height:24px">&nbsp;</td></tr>
      <tr><td style="padding:0 32px;font:bold 22px/28px Arial,sans-serif">Весна в мастерской</td></tr>
      <tr><td style="padding:8px 32px 24px;font:14px/20px Arial,sans-serif;color:#444">${long}</td></tr>
      <tr><td style="padding:0 32px"><table width="536" cellpadding="0" cellspacing="0"><tr>
        ${repeat(2, (index) => `<td width="260" valign="top" style="font:13px/18px Arial,sans-serif;padding-right:8px"><b>${goods[index]}</b><br>${short}</td>`)}
      </tr></table></td></tr>
      <tr><td align="center" style="padding:24px">${button('Записаться на занятие')}</td></tr>
      <tr><td style="padding:16px 32px;font:11px/14px Arial,sans-serif;color:#888">Вы получили это письмо, потому что были у нас в гостях. <a href="#">Отписаться</a></td></tr>
    </table></td></tr></table>`,

  responsive: `<style>.box{width:640px}.col{width:50%;float:left}@media only screen and (max-width:640px){.box{width:100%!important}.col{width:100%!important;float:none!important}}</style>
    <table class="box" align="center" cellpadding="0" cellspacing="0"><tr><td>
      <div class="col"><h2>Книга недели</h2><p>${long}</p></div><div class="col"><h2>Автор в гостях</h2><p>${short}</p></div></td></tr></table>`,

  hybrid: `<table width="100%" role="presentation"><tr><td style="text-align:center;font-size:0">
    ${repeat(3, (index) => `<div style="display:inline-block;width:100%;max-width:200px;min-width:200px;vertical-align:top"><table width="100%"><tr><td style="font-size:14px;line-height:20px;padding:10px"><b>${goods[index]}</b><br>${short}</td></tr></table></div>`)}
    </td></tr></table>`,

  /** The card lies over the foot of the picture. */
  overlay: `<img src="${picture}" width="600" height="280" alt=""><table width="560" align="center" style="margin-top:-60px;background:#fff"><tr><td>${long}</td></tr></table>`,

  fixedHeights: `<h2 style="height:30px;overflow:hidden">Весенняя встреча всех наших выпускников</h2><ul style="padding:0">${repeat(2, (index) => `<li style="height:24px;line-height:24px;margin-left:-20px">${goods[index]}: ${short}</li>`)}</ul>`,

  pictureBeside: `<img src="${picture}" width="280" height="130" align="left" style="margin:0 20px 10px 0" alt=""><div>${long}</div>`,

  shop: `<center><table width="700" align="center" style="min-width:700px;font-family:Arial"><tr>
    ${repeat(4, (index) => `<td width="175" align="center" style="padding:6px;border:1px solid #eee"><img src="${picture}" width="160" height="75" alt=""><div style="height:36px;font-size:12px;line-height:18px">${goods[index]}</div><s style="font-size:11px">4 990 ₽</s> <b style="font-size:16px">3 490 ₽</b>${button('Купить')}</td>`)}
    </tr></table></center>`,

  /** The width belongs to a class of a block, and the table inside has none of its own. */
  builder: `<style>.c{width:600px}.c td{padding:4px}</style><div class="c"><table><tr><td>${long}</td></tr><tr><td>${long}</td></tr></table></div>
    <div class="c"><table width="100%"><tr><td width="33%">${short}</td><td width="67%">${long}</td></tr></table></div>`,

  cards: `<div style="min-width:720px;background:#eef2fb;padding:16px">${repeat(3, (index) => `<div style="display:flex;width:688px;margin-bottom:12px;background:#fff"><img src="${picture}" style="width:180px;height:84px;flex:none" alt=""><div style="width:480px;padding:12px"><b>${goods[index]}</b><br>${short}</div></div>`)}</div>`,

  slices: `<table cellpadding="0" cellspacing="0" border="0" style="border-collapse:collapse"><tr>${repeat(3, () => `<td><img src="${picture}" width="300" height="140" alt="" style="display:block"></td>`)}</tr><tr><td colspan="3" style="font:15px Arial">${long}</td></tr></table>`,
  /** The columns stand below each other on a phone, each with its own space around it. */
  stacked: `<style>.col{width:50%;vertical-align:top}@media (max-width:600px){.col{display:block;width:100%;padding:20px}}</style>
    <table width="100%" cellpadding="0" cellspacing="0"><tr><td class="col" bgcolor="#eef2fb"><h3>${goods[0]}</h3><p>${long}</p></td><td class="col"><h3>${goods[1]}</h3><p>${long}</p></td></tr></table>`,

  stackedWide: `<style>.all{width:620px}.half{width:48%;float:left;padding:0 1%}@media (max-width:620px){.all,.half{width:100%}.half{float:none;padding:18px}}</style>
    <table class="all" cellspacing="0"><tr><td>${repeat(2, (index) => `<table class="half" align="left"><tr><td><b>${goods[index]}</b><br>${long}</td></tr></table>`)}</td></tr></table>`,

  /** Whatever the tool calls its blocks, their space comes on top of the full width. */
  padded: `<section style="width:100%;padding:24px;background:#eef2fb"><h2 style="width:100%;padding:0 12px">Весна в мастерской</h2><p style="width:100%;padding:12px;border:1px solid #ccd">${long}</p>
    <a href="#" style="display:block;width:100%;padding:14px;background:#2a5fd0;color:#fff;text-align:center">Записаться на занятие</a></section>`,

  articles: `<main style="width:640px;margin:0 auto"><article style="padding:30px"><header style="width:580px"><h1>Письмо редактора</h1></header><p style="width:580px;font-size:15px">${long}</p><figure style="width:580px"><img src="${picture}" width="580" height="271" alt=""><figcaption>${short}</figcaption></figure></article></main>`,

  grid: `<div style="display:grid;grid-template-columns:300px 300px;gap:20px;width:620px">${repeat(4, (index) => `<div style="padding:10px;background:#eef2fb"><b>${goods[index]}</b><p>${short}</p></div>`)}</div>`,

  /** As wide as the screen, and so no wider than it: only their texts have no room. */
  shares: ['display:grid;grid-template-columns:repeat(3,1fr)', 'display:flex']
    .map(
      (style) =>
        `<div style="${style};gap:12px">${repeat(3, (index) => `<div style="flex:1"><b>${goods[index]}</b><p>${long}</p></div>`)}</div>`,
    )
    .join(''),

  twoColumns: `<table width="600" align="center" cellpadding="0" cellspacing="0"><tr><td width="290" valign="top" style="font:14px/20px Arial;padding-right:10px">${long}</td><td width="290" valign="top" style="font:14px/20px Arial;padding-left:10px">${long}</td></tr></table>`,

  threeColumns: `<table width="640" cellpadding="8"><tr>${repeat(3, (index) => `<td width="33%" valign="top" style="font-size:13px"><img src="${picture}" width="190" height="89" alt=""><br><b>${goods[index]}</b><br>${long}</td>`)}</tr></table>`,

  /** A rule, a field and a picture as wide as on a desk. */
  wideExtras: `<p>${long}</p><hr width="700"><p>${short}</p><input size="90" value="Ваш отзыв"><br><img src="${dot}" width="700" height="4" alt=""><div style="width:720px;height:1px;background:#99a"></div><button style="width:480px;padding:12px">Отправить отзыв</button><select style="width:600px"><option>Всё понравилось</option></select><p>${short}</p>`,

  smallPrint: `<div style="font-size:9px;color:#667">${long} <a href="#">Отписаться</a></div><p><font size="1">${short}</font></p>`,

  /** The links lie on parts of the picture. */
  imageMap: `<img src="${picture}" width="600" height="280" usemap="#shop" alt=""><map name="shop"><area shape="rect" coords="0,0,300,280" href="#left" alt="Платья"><area shape="rect" coords="300,0,600,280" href="#right" alt="Пальто"></map><p>${short}</p>`,
} satisfies Record<string, string>;
