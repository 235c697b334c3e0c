/*
 * Draws each export of the icon module as a component, captioned without its first 'Icon'
 * (Icon24Plane reads 24Plane), so that module must export nothing but components.
 */
import { Caption } from '@/kit';
import * as icons from '@/kit/icons';
import { Section } from '../section';

export function IconsSection() {
  return (
    <Section id="icons" title="Иконки">
      <div className="gallery__icons">
        {Object.entries(icons).map(([name, Icon]) => (
          <div key={name} className="gallery__icon">
            <Icon />
            <Caption level="3">{name.replace('Icon', '')}</Caption>
          </div>
        ))}
      </div>
    </Section>
  );
}
