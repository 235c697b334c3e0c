/** The page that the native side builds around a letter. `scripts` are its own objects and the renderer. */
export function renderLetterPage(letter: string, scripts: string): string {
  return `<!doctype html>
<html lang="ru">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1, minimum-scale=1">
<title>Письмо</title>
<style>body { margin: 0; font: 16px/1.45 Roboto, sans-serif; color: #1a1d23; background: #fff }</style>
${scripts}
<body style="padding: 4px 16px 16px">
<div id="mail-padding-wrapper"><div id="mail-scale-wrapper">${letter}</div></div>
</body>
</html>`;
}
