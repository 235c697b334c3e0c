/*
 * Offers buttons that send ready-made messages in either direction, and a form that steers the web
 * view to a fragment. Page samples are spoken through the host view with all their arguments;
 * phone samples are delivered by app with the first argument only. Both act on the view given by
 * the panel.
 */
import { useState } from 'react';
import type { NativeApp } from '../native-app';
import { pageSamples, phoneSamples, type Sample } from './samples';
import type { SectionProps } from './section-props';
import { WebViewAddresses } from './web-view-addresses';

export function SampleMessages({ app, view }: SectionProps) {
  // Percent-encoded: the path inside is /day/.
  const [fragment, setFragment] = useState('#path=%2Fday%2F');
  return (
    <div className="section samples">
      <h2>From the page to the phone</h2>
      {Object.entries(pageSamples).map(([title, samples]) => (
        <div className="group" key={title}>
          <h3>{title}</h3>
          <SampleButtons samples={samples} onSend={(sample) => sendFromPage(app, view, sample)} />
        </div>
      ))}
      <h2>From the phone to the page</h2>
      <SampleButtons samples={phoneSamples} onSend={({ name, args }) => app.deliver(view, name, args()[0])} />
      <h2>Open web views</h2>
      <WebViewAddresses app={app} />
      <form
        className="row"
        onSubmit={(event) => {
          // Without this the browser would submit the form itself and load the host page again,
          // losing its state.
          event.preventDefault();
          app.steer(view, fragment);
        }}
      >
        <input
          className="field"
          aria-label="Fragment of the page's address"
          value={fragment}
          onChange={(event) => setFragment(event.target.value)}
        />
        <button type="submit" className="push">
          Go to
        </button>
      </form>
    </div>
  );
}

interface SampleButtonsProps {
  samples: readonly Sample[];
  onSend: (sample: Sample) => void;
}

function SampleButtons({ samples, onSend }: SampleButtonsProps) {
  return (
    <div className="buttons">
      {samples.map((sample) => (
        <button
          key={sample.title}
          type="button"
          className="push"
          title={sample.name}
          onClick={() => onSend(sample)}
        >
          {sample.title}
        </button>
      ))}
    </div>
  );
}

/** Goes the way of a real message, so that everything between notices it. */
function sendFromPage(app: NativeApp, view: string, { name, args }: Sample): void {
  // When the view has no host view, the chain stops before args() runs and nothing is sent. The
  // result of say is not waited for.
  void app.getHostView(view)?.say(name, ...args());
}
