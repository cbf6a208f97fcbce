/** Decoration categories; also the keys of every map of equipped decorations. */
export enum DecoCategory {
  AVATAR_FRAME = 1,
  MJ_TABLE = 2,
  MJ_TILE_BACK = 3,
  POKER_TABLE = 4,
  POKER_TILE_BACK = 5,
}

export enum DecoState {
  LOCKED = 0,
  UNLOCKED = 1,
  EQUIPPED = 2,
}

export interface DecoDisplayItem {
  id: number;
  /** Sprite of the list cell. */
  smallIcon: string;
  previewIcon: string;
  /** Head of the sprite names of a table cloth or tile back. */
  faceKey?: string;
  name: string;
  description: string;
  /** Offset of the frame sprite from the avatar, in pixels. */
  frameOffsetX?: number;
  frameOffsetY?: number;
  enabled?: boolean;
}

const BY_VIP = 'VIP等级提升获得';

const cloth = (id: number, faceKey: string, name: string, description = BY_VIP): DecoDisplayItem => ({
  id,
  smallIcon: `${faceKey}play_bg_table_s.png`,
  previewIcon: `${faceKey}play_bg_table_m.png`,
  faceKey,
  name,
  description,
});

const back = (id: number, faceKey: string, name: string, description = BY_VIP): DecoDisplayItem => {
  const icon = `zb_${faceKey}bottom_cover_9.png`;
  return { id, smallIcon: icon, previewIcon: icon, faceKey, name, description };
};

const frame = (
  id: number,
  icon: string,
  name: string,
  description: string,
  frameOffsetX: number,
  frameOffsetY: number,
): DecoDisplayItem => ({
  id,
  smallIcon: icon,
  previewIcon: icon,
  name,
  description,
  frameOffsetX,
  frameOffsetY,
});

export const MJ_TABLE_DISPLAY: readonly DecoDisplayItem[] = [
  cloth(1, 'face_1_', '经典牌桌', '默认牌桌'),
  cloth(2, 'face_3_', '夏日海滩'),
  cloth(3, 'face_5_', '财运亨通'),
  cloth(4, 'face_4_', '龙吟九霄'),
];

export const MJ_TILE_BACK_DISPLAY: readonly DecoDisplayItem[] = [
  back(1, 'face_1_', '经典牌背', '默认牌背'),
  back(2, 'face_4_', '夏日海滩'),
  back(3, 'face_6_', '财运亨通'),
  back(4, 'face_7_', '龙吟九霄'),
];

export const AVATAR_FRAME_DISPLAY: readonly DecoDisplayItem[] = [
  frame(1, 'txk_m_01.png', '经典头像框', '默认头像框', -1, -2),
  frame(5, 'headbox_vip.png', 'VIP专属', 'VIP获得', 0, 0),
  frame(2, 'headbox_xiarihaitan.png', '夏日海滩', BY_VIP, 0, -1),
  frame(3, 'headbox_caiyunhengtong.png', '财运亨通', BY_VIP, 0, 2),
  frame(4, 'headbox_longyinjiuxiao.png', '龙吟九霄', BY_VIP, 0, 7),
];

/** Of each category: everybody has it, whether the server lists it or not, and wears it when nothing else. */
export const DEFAULT_DECO = 1;

/** `held`: what the server's list says of it. `worn`: the one that the player wears, 0 for none. */
export function decoStateOf(id: number, held: DecoState, worn: number): DecoState {
  if (held === DecoState.LOCKED && id !== DEFAULT_DECO) return DecoState.LOCKED;
  return id === (worn || DEFAULT_DECO) ? DecoState.EQUIPPED : DecoState.UNLOCKED;
}

const DEFAULT_FACE = 'face_1_';

const tables = new Map<number, readonly DecoDisplayItem[]>([
  [DecoCategory.AVATAR_FRAME, AVATAR_FRAME_DISPLAY],
  [DecoCategory.MJ_TABLE, MJ_TABLE_DISPLAY],
  [DecoCategory.MJ_TILE_BACK, MJ_TILE_BACK_DISPLAY],
]);

export function getDecoDisplayItem(category: number, id: number): DecoDisplayItem | undefined {
  return tables.get(category)?.find(item => item.id === id);
}

function getDefaultItem(category: number): DecoDisplayItem | undefined {
  return getDecoDisplayItem(category, DEFAULT_DECO) ?? tables.get(category)?.[0];
}

/** Like `getDecoDisplayItem`, with a blank entry for a decoration this version doesn't know. */
export function getDecoDisplayConfig(category: number, id: number): DecoDisplayItem {
  return getDecoDisplayItem(category, id) ?? { id, smallIcon: '', previewIcon: '', faceKey: '', name: `装扮${id}`, description: '' };
}

/** True for a decoration that this version doesn't know. */
export const isDecoEnabled = (category: number, id: number): boolean => getDecoDisplayItem(category, id)?.enabled !== false;

export function getAllDecoIds(category: number, includeDisabled = false): number[] {
  return (tables.get(category) ?? [])
    .map(item => item.id)
    .filter(id => includeDisabled || isDecoEnabled(category, id))
    .sort((a, b) => a - b);
}

export function getAvatarFrameRes(frameId: number): string {
  const { smallIcon } = getDecoDisplayConfig(DecoCategory.AVATAR_FRAME, frameId);
  return smallIcon || getDefaultItem(DecoCategory.AVATAR_FRAME)?.smallIcon || '';
}

export function getAvatarFrameOffset(frameId: number): { x: number; y: number } {
  const item = getDecoDisplayItem(DecoCategory.AVATAR_FRAME, frameId);
  return { x: item?.frameOffsetX ?? 0, y: item?.frameOffsetY ?? 0 };
}

export function getFaceKeyByDecoId(category: number, id: number): string {
  return getDecoDisplayItem(category, id)?.faceKey || getDefaultItem(category)?.faceKey || DEFAULT_FACE;
}
