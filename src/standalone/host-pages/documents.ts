/** The two pages around their scripts. */

const head = `<!doctype html>
<html lang="ru">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, minimum-scale=1, initial-scale=1">
<style>html, body { margin: 0; padding: 0; border: 0 }</style>`;

/**
 * The script goes in unescaped, so a closing script tag inside it would end it early. It follows
 * the iframe, which therefore exists when it runs. The frame gives up its own margins: 2 × 16 =
 * 32px across, 2 × 14 = 28px down.
 */
export function renderAmpLetter(script: string): string {
  return `${head}
<style>
html, body { height: 100% }
#amp-content { display: block; width: calc(100% - 32px); height: calc(100% - 28px); margin: 14px 16px; border: 0; position: absolute }
</style>
<script src="file:///android_asset/amp-viewer_compressed.js"></script>
<body>
<iframe id="amp-content" src="about:blank" title="Письмо"></iframe>
<script>${script}</script>
</body>
</html>
`;
}

/** The web server that gives it out fills in what stands in double braces. */
export function renderConfirmation(script: string): string {
  // The script runs at once, so the library and the container must precede it.
  return `${head}
<link rel="shortcut icon" href="{{static_img_url}}favicon.ico">
<script src="/tovenka.min.js" nonce="{{request_id}}"></script>
<body>
<div id="container" style="margin-top: 30px"></div>
<script nonce="{{request_id}}">${script}</script>
</body>
</html>
`;
}
