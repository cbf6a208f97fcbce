/** Libraries read who the browser is while they load; where there is none they get an empty answer. */
const scope = globalThis as { navigator?: unknown; performance?: unknown };
scope.navigator ??= { userAgent: '', platform: '', maxTouchPoints: 1 };
/** Not every platform has its own clock for frames. */
scope.performance ??= { now: () => Date.now() };
