import { createRoot } from 'react-dom/client';
import '@fontsource/golos-text/400.css';
import '@fontsource/golos-text/500.css';
import '@fontsource/golos-text/600.css';
import { Gallery } from './gallery';

const root = document.getElementById('gallery');
if (root) createRoot(root).render(<Gallery />);
