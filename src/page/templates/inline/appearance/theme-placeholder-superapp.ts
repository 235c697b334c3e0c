import { createStyleElement } from '@/foundation/page';
import { boot } from '../boot-globals';

try {
  const theme =
    boot.__INJECTED_APP_CONFIG__?.config?.theme || new URLSearchParams(location.search).get('theme');
  if (theme) paint(theme === 'dark' ? '#19191A' : '#ffffff');
} catch {
  // The stylesheets paint the page a moment later.
}

function paint(color: string): void {
  const meta = document.createElement('meta');
  meta.name = 'theme-color';
  meta.content = color;
  const style = createStyleElement();
  style.textContent = `body{background-color:${color}}`;
  document.head.append(meta, style);
}
