/** Remote keys of what interrupts, or takes the place of something else: no profile has them, the panel has switches. */
export const occasionalFeatures = {
  callPlugin: {
    label: "Video calls through the vendor's plug-in",
    keys: { 'trueconf-plugin-enabled': true, 'calls-v3': 'zuntal,trueconf' },
  },
};
