/*
 * Shows groups of feature keys as checkboxes over a record that the caller owns, and hands back a
 * new record on each change.
 */
import { occasionalFeatures } from '../../server/occasional-features';

type Features = Record<string, unknown>;

/** What would get in the way if it were always on. */
export function OccasionalFeatures({
  features,
  onChange,
}: {
  features: Features;
  onChange: (next: Features) => void;
}) {
  // Ticking overrides keys that are already set, while clearing drops them whatever their values
  // are; keys outside the group stay.
  const toggle = (keys: Features, isOn: boolean) =>
    onChange(
      isOn
        ? { ...features, ...keys }
        : Object.fromEntries(Object.entries(features).filter(([key]) => !(key in keys))),
    );

  return Object.values(occasionalFeatures).map(({ label, keys }) => (
    <label key={label}>
      <input
        type="checkbox"
        checked={Object.keys(keys).every((key) => key in features)}
        onChange={(event) => toggle(keys, event.target.checked)}
      />{' '}
      {label}
    </label>
  ));
}
