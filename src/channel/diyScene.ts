/** A whole number above 0; 0 for everything else, whatever a link may hold. */
export const positive = (text: string | undefined): number => {
  const number = /^\d+$/.test(text ?? '') ? Number(text) : 0;
  return Number.isSafeInteger(number) ? number : 0;
};

/** What the code of an organisation's match carries: game, match and organisation, joined by "_". Null when parts are missing. */
export function readDiyScene(scene: string): { game: string; match: number; organisation: number } | null {
  const [game, match, organisation] = scene.split('_');
  return organisation === undefined ? null : { game, match: positive(match), organisation: positive(organisation) };
}

/** The organisation that a link names, 0 for none. With a scene only that counts. */
export const organisationOf = ({ scene, diy_org_id }: Record<string, string>): number =>
  scene ? (readDiyScene(scene)?.organisation ?? 0) : positive(diy_org_id);
