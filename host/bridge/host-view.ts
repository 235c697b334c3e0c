/** A message as the script of the native bridge notes it. */
export interface ViewMessage {
  /** Tells a web view's documents apart: a later one has a higher time. */
  loadedAt?: number;
  /** `out` goes from the page to the native side. */
  direction: 'out' | 'in';
  name: string;
  args: unknown[];
  path: 'legacy' | 'current';
}

/** The native side's hold on one web view: a member of its window. */
export interface HostView {
  /** The name of the web view. It stays the same over reloads. */
  readonly id: string;
  /** Sends the page a message. */
  deliver(type: string, payload?: unknown): void;
  /** Sends a message as if the page had: it goes the way that the page's messages go. */
  say(name: string, ...args: unknown[]): Promise<unknown>;
  /** Runs a function of the page that a toolbar or a dialog named, such as "remoteLayoutHandler3()". */
  callRouter(name: string, ...args: unknown[]): void;
  /** A web view that another one covers is hidden, though the browser still takes it for visible. */
  setHidden(isHidden: boolean): void;
  /** Fulfilled when the server has every message of this document. */
  settled(): Promise<void>;
}

/** The phone around a web view, when there is one. */
export interface PhoneOfViews {
  /** A new document begins to load in a web view. */
  startDocument(view: string): void;
  takeMessage(view: string, message: ViewMessage): void;
  isOnline(): boolean;
}

/** What the server tells the script of the native bridge in front of it. */
export interface BridgeConfig {
  /** Every message that the native side offers. */
  offered: string[];
  /** Those that the server answers; a name that ends in "::" stands for all that begin with it. */
  answered: string[];
  /** Offered, but calling them fails. */
  throwing: string[];
}

/** Body of a POST to "/host/bridge/messages", which notes them. */
export interface MessagesPost {
  view: string;
  messages: ViewMessage[];
  /** With these two a message may be posted again, and counts once. */
  documentId?: string;
  /** How many messages of the document came before the first of these. */
  offset?: number;
}

/** Body of a POST to "/host/bridge/answers". */
export interface AnswerPost {
  view: string;
  message: ViewMessage;
  /** It has yet to be noted. */
  isNew?: boolean;
  /** What has to be noted first, if that may not have happened yet. */
  before?: MessagesPost;
}

declare global {
  interface Window {
    hostBridgeConfig?: BridgeConfig;
    hostView?: HostView;
    hostPhone?: PhoneOfViews;
  }
}
