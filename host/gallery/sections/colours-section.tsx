/*
 * Draws a swatch for each listed colour token: text colours tint the caption itself, the others
 * fill its background. The lists hold only the varying part of a token's name, and the render adds
 * the prefix and suffix of its group. A new colour therefore needs just an entry in the right
 * list.
 */
import { Caption } from '@/kit';
import { Section } from '../section';

const SURFACES = ['content', 'secondary', 'tertiary', 'accent_tint', 'positive_tint', 'negative_tint'];
const EVENT_TINTS = [
  'main_sky',
  'sky',
  'light_sky',
  'sea',
  'mint',
  'lime',
  'yellow',
  'orange',
  'pink',
  'purple',
  'violet',
];
const TEXTS = ['primary', 'secondary', 'tertiary', 'accent', 'positive', 'negative'];

/**
 * Builds a CSS variable reference, so the browser resolves the colour and a theme change needs no
 * render: color_text_accent becomes var(--kesto--color_text_accent).
 */
const token = (name: string) => `var(--kesto--${name})`;

export function ColoursSection() {
  return (
    <Section id="colours" title="Цвета">
      <div className="gallery__swatches">
        {TEXTS.map((name) => (
          <Caption key={name} className="gallery__swatch" style={{ color: token(`color_text_${name}`) }}>
            text_{name}
          </Caption>
        ))}
        {SURFACES.map((name) => (
          <Caption
            key={name}
            className="gallery__swatch"
            style={{ background: token(`color_background_${name}`) }}
          >
            {name}
          </Caption>
        ))}
        {EVENT_TINTS.map((name) => (
          <Caption
            key={name}
            className="gallery__swatch"
            style={{ background: token(`calendar_color_background_${name}_tint`) }}
          >
            {name}_tint
          </Caption>
        ))}
      </div>
    </Section>
  );
}
