/** A skeleton's animation, played once. */
export interface SpineEffect {
  /** The skeleton's file. */
  url: string;
  anime: string;
  /** In the middle of the screen instead of at a seat. */
  isFullScreen?: boolean;
  speed?: number;
  scale?: number;
  /** Distance from the seat's place, by side. */
  offset?: Readonly<Record<number, readonly [x: number, y: number]>>;
  /** Animation of a light that lies below the effect at the own seat. */
  bgAnima?: string;
  /** Picture of a name that the skeleton shows in `slot`. */
  textImg?: string;
  slot?: string;
  /** What the skeleton shows in `slots`, where it has several to choose from. */
  attachment?: string;
  slots?: readonly string[];
}

/** A name that slides past a seat. */
export interface StaticImageEffect {
  imgPath: string;
  /** ms that it stands still */
  duration: number;
  /** A brush stroke behind it, from 1 to 3, as long as the name asks for. */
  fanLevel?: number;
  displayName?: string;
}

/** How an effect looks. An empty record shows nothing. */
export interface EffectConfig {
  spine?: SpineEffect;
  staticImage?: StaticImageEffect;
}

/** A fan that fills the screen. */
export const grandFan = (url: string, anime: string, more: Partial<SpineEffect> = {}): EffectConfig => ({
  spine: { url, anime, isFullScreen: true, ...more },
});

/** A name that lands beside a seat. */
export const flyingName = (textImg: string): EffectConfig => ({
  spine: { url: 'tongyongpaixing.json', anime: 'tongyongpaixing', slot: '@chengse_001', textImg },
});

export const slidingName = (imgPath: string, fanLevel?: number, displayName?: string, duration = 1023): EffectConfig => ({
  staticImage: { imgPath, fanLevel, displayName, duration },
});
