import '@divkitframework/divkit/dist/client.css';

// Several times the size of all other promo code: only ever reached through `import()`.
export { render } from '@divkitframework/divkit/client';
