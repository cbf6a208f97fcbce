/** Libraries read who the browser is while they load; where there is none they get an empty answer. */
const scope = globalThis as Record<string, any>;
scope.navigator ??= { userAgent: '', platform: '', maxTouchPoints: 1 };
/** Android's engine knows no languages. */
scope.Intl ??= {};
/** Not every platform has its own clock for frames. */
scope.performance ??= { now: () => Date.now() };
/** What a frame is told of the time differs between phones in its unit and its beginning. */
const nextFrame = scope.requestAnimationFrame;
scope.requestAnimationFrame = (draw: FrameRequestCallback): number => nextFrame(() => draw(performance.now()));
