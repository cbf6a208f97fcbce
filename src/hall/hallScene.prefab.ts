import { Button, comp, Layout, node, prefab, SafeArea, Skeleton, Sprite, Widget, type Node } from '../engine';
import { AdaptBgComp } from '../framework/components/AdaptBgComp';
import { picture, pictureButton, redDot, stretch, text } from '../framework/ui/kit';
import { fontSize, palette } from '../framework/ui/palette';
import { FastPlayBtn } from './FastPlayBtn';
import { GameNode } from './GameNode';
import { HallArrangement } from './HallArrangement';
import { COLUMN, entry, gameTile, GAMES, GAMES_Y, LARGE_TILE, largeTile } from './hallKit';
import { HallScene } from './HallScene';
import { Drift, Gleam, RiseIn, Sway } from './motion';
import { TopLeft } from './TopLeft';
import { TopRight } from './TopRight';

const lantern = (edges: Partial<Widget>, scale: number, period: number): Node =>
  picture('lantern', 'hall_lantern.png', { anchor: [0.5, 1], scale, comps: [comp(Widget, edges), comp(Sway, { period })] });

const scenery = (): Node =>
  node('scenery', { size: [1280, 720], comps: [stretch()] }, [
    picture('cloud1', 'hall_cloud.png', { x: -260, y: 150, opacity: 120, comps: [comp(Drift, { speed: 7 })] }),
    picture('cloud2', 'hall_cloud.png', { x: 330, y: 210, scale: 0.7, opacity: 90, comps: [comp(Drift, { speed: 4 })] }),
    lantern({ left: -24, top: 0 }, 1, 5.2),
    lantern({ left: 356, top: 0 }, 0.76, 4.3),
  ]);

const host = (): Node =>
  node('host', {}, [
    picture('moon', 'hall_moon.png', { x: 70, y: 360, scale: 1.1 }),
    node('figure', { comps: [comp(Skeleton, { defaultAnimation: 'idle', file: 'hall_host.json' })] }),
  ]);

const amount = (name: string, icon: string, label: string, add: string, width: number, x: number): Node =>
  picture(name, 'panel_pill.png', { size: [width, 46], x, y: -32 }, [
    picture('icon', icon, { x: -width / 2 + 16 }),
    text(label, '0', { bold: true, align: 'left', size: [width - 92, 30], shrink: true, color: '#fff3cf', x: -width / 2 + 46 }),
    pictureButton(add, 'btn_add.png', { x: width / 2 - 22, y: -1 }),
  ]);

const playerBar = (): Node =>
  node('TopLeft', { size: [680, 92], anchor: [0, 1], comps: [comp(Widget, { left: 20, top: 12 }), comp(TopLeft)] }, [
    picture('ImgName', 'panel_pill.png', { size: [278, 76], x: 139, y: -42 }, [
      node('headbtn', { size: [278, 76], comps: [comp(Button)] }),
      node('HeadNode', { size: [84, 84], x: -98, comps: [comp(Button, { transition: 'scale' })] }, [
        node('MaskHead', {}, [node('ImgHead', { size: [64, 64], comps: [comp(Sprite, { sizeMode: 'custom', round: true })] })]),
        node('ImgFrame', { scale: 0.73, comps: [comp(Sprite)] }),
      ]),
      text('TextName', '', { bold: true, align: 'left', x: -50, y: 13, fontSize: 21 }),
      text('TextID', '', { align: 'left', x: -50, y: -16, fontSize: fontSize.small, color: palette.soft }),
      node('vipLevel', { x: 92, y: -16, scale: 0.84, comps: [comp(Sprite), comp(Button, { transition: 'scale' })] }, [
        node('level_text', { x: 28, comps: [comp(Sprite)] }),
        redDot({ x: 42, y: 14 }, 'redflag'),
      ]),
    ]),
    amount('ImgGoldBG', 'icon_coin.png', 'TextGold', 'btnAddGold', 196, 408),
    amount('ImgYuanbaoBG', 'icon_sycee.png', 'TextYuanbao', 'btnAddYuanbao', 164, 606),
  ]);

const row: Partial<Layout> = { type: 'horizontal', resizeMode: 'container', spacingX: 4 };

const activityBar = (): Node =>
  node('TopRight', { size: [420, 96], anchor: [1, 1], comps: [comp(Widget, { top: 10 }), comp(TopRight), comp(Layout, row)] }, [
    entry('Btn1yRecharge', 'icon_first_charge.png', '一元礼包', { active: false, y: -48 }),
    entry('BtnNewUserWelfare', 'icon_new_user.png', '新手礼', { active: false, y: -48 }),
    entry('BtnPiggyBank', 'icon_piggy.png', '存钱罐', { y: -48 }),
    entry('BtnSuperVip', 'icon_super_vip.png', '会员', { y: -48 }),
    entry('BtnWelfare', 'icon_welfare.png', '福利', { y: -48 }),
    entry('BtnActivity', 'icon_activity.png', '活动', { y: -48 }),
    entry('BtnDdz', 'icon_more_game.png', '更多游戏', { active: false, y: -48 }),
  ]);

const smallTile = (name: string, file: string, place: number): Node => gameTile(name, file, [176, 120], -281 + (place * 562) / 3, -167);

const games = (): Node =>
  node('GameNode', { size: GAMES, y: GAMES_Y, comps: [comp(GameNode), comp(RiseIn)] }, [
    largeTile(LARGE_TILE.x, LARGE_TILE.y),
    gameTile('BtnMiddle1', 'hallscene_xzmj_middle.png', [374, 153], 182, 150.5),
    gameTile('BtnMiddle2', 'hallscene_tdhmj_middle.png', [374, 153], 182, -16.5),
    smallTile('BtnSmall1', 'hallscene_dzmj_small.png', 0),
    smallTile('BtnSmall2', 'hallscene_xlmj_small.png', 1),
    smallTile('BtnSmall3', 'hallscene_hebmj_small.png', 2),
    smallTile('BtnFD', 'hallscene_friend_room.png', 3),
  ]);

/** The one thing to do here. Drawn for the height of the kit's buttons and enlarged, so that its ends stay round. */
const quickPlay = (): Node => {
  const scale = 94 / 72;
  const ink = { y: 4, outline: { color: '#a92a1f', width: 3 } };
  const face = [comp(Sprite, { file: 'btn_red.png', sizeMode: 'custom', type: 'sliced' }), comp(Button, { transition: 'sink' })];
  return node('fastplay', { size: [COLUMN[0] / scale, 72], y: -COLUMN[1] / 2 + 47, scale, comps: [...face, comp(FastPlayBtn)] }, [
    picture('gleam', 'glow_soft.png', { size: [210, 54], y: 5, comps: [comp(Gleam, { reach: 210 })] }),
    text('des', '快速开始', { family: 'title', fontSize: 38, ...ink }),
    text('lbl_match_name', '', { fontSize: 17, bold: true, align: 'left', ...ink }),
  ]);
};

export default prefab('hallScene', () =>
  node('hallScene', { size: [1280, 720], comps: [comp(HallScene)] }, [
    picture('bg', 'bg_hall.webp', { size: [1600, 720], comps: [comp(AdaptBgComp)] }),
    scenery(),
    node('frame', { size: [1280, 720], comps: [comp(SafeArea), comp(HallArrangement)] }, [
      host(),
      node('ButtomLeft', { size: [80, 96], comps: [comp(Widget, { left: 14, bottom: 12 })] }, [entry('BtnMall', 'icon_shop.png', '商城')]),
      text('TextVer', '', {
        align: 'left',
        fontSize: fontSize.note,
        color: palette.soft,
        opacity: 170,
        comps: [comp(Widget, { left: 108, bottom: 12 })],
      }),
      node('column', { size: COLUMN }, [games(), quickPlay()]),
      playerBar(),
      activityBar(),
    ]),
  ]),
);
