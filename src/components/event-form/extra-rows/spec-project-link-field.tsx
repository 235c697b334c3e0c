/*
 * Shows a link for an event that belongs to a special project. Link and title are looked up in the
 * settings by project key, and the event's own title stands in for a missing one. Rendering and
 * clicks are both reported under names that start with the form's mode.
 */
import { memo, useEffect } from 'react';
import { FormField } from '@/components/controls';
import type { EventFormMode } from '@/components/form-model';
import { SPEC_PROJECT_INFO } from '@/config/constants';
import { SpecProjectKind } from '@/engagement/special-projects';
import { isString } from '@/foundation/guards';
import { Link } from '@/kit';
import { Icon24ExternalLink, Icon24Star } from '@/kit/icons';
import { AppLogger } from '@/telemetry/logger';
import { getVexor } from '@/telemetry/radar';
import styles from './extra-rows.module.css';

interface SpecProjectLinkFieldProps {
  specProject: string;
  eventTitle: string;
  formType?: EventFormMode;
}

/**
 * An unknown project, an absent setting and a value that is no string all come out as `undefined`,
 * so callers need one check.
 */
function readSetting(specProject: string, name: string): string | undefined {
  const value = SPEC_PROJECT_INFO[specProject]?.[name];
  return isString(value) ? value : undefined;
}

export const SpecProjectLinkField = memo(function SpecProjectLinkField({
  specProject,
  eventTitle,
  formType = 'create',
}: SpecProjectLinkFieldProps) {
  const specProjectLink = readSetting(
    specProject,
    specProject === SpecProjectKind.ZIRE ? 'linkZireCreateEvent' : 'link',
  );
  // `??` falls back only on `undefined` here: a title configured as an empty string would stay
  // empty.
  const title = readSetting(specProject, 'title') ?? eventTitle;

  useEffect(() => {
    AppLogger.get().info('[SpecProjectLinkField#useEffect] spec project info', {
      specProjectLink,
      title,
      specProject,
      formType,
    });
    getVexor().send(`${formType}_link_spec_render`, { dwh: { name: specProject } });
  }, [specProjectLink, title, specProject, formType]);

  // This return has to stay below the effect, since React needs the same hooks in the same order
  // at each render.
  if (!specProjectLink) return null;

  // In `create` mode the event is named `create_click_link_special_project`; the log line adds the
  // project's key to it.
  const sendRadarOnClick = () => {
    const name = `${formType}_click_link_special_project`;
    getVexor().send(name, { dwh: { name: specProject } });
    AppLogger.get().info('[SpecProjectLinkField#sendRadarOnClick] vexor send', {
      name: `${name}_${specProject}`,
    });
  };

  return (
    <FormField icon={<Icon24Star />}>
      <Link
        className={styles.link}
        href={specProjectLink}
        target="_blank"
        rel="noopener noreferrer"
        onClick={sendRadarOnClick}
      >
        {title} <Icon24ExternalLink width={16} height={16} className={styles.external} />
      </Link>
    </FormField>
  );
});
