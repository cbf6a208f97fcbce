import { lettersOn, palette, ramps, type RampName } from '../palette';
import { atlas, centred, type Picture } from '../pipeline/atlas';
import {
  at,
  box,
  clipped,
  darker,
  disc,
  down,
  fade,
  lighter,
  line,
  linear,
  oval,
  radial,
  shadowed,
  shape,
  word,
  type Ctx,
} from '../pipeline/draw';
import { coin, sycee } from './coins';
import { giftBox, heap, itemPictures, piggy, star } from './items';
import { block } from './surfaces';

/** A finished button: its surface and what stands on it. */
function buttonWith(name: string, text: string, ramp: RampName): Picture {
  const [width, height] = [250, 82];
  return {
    name,
    size: [width, height],
    draw: ctx => {
      block(ctx, width, height, ramps[ramp]);
      word(ctx, text, width / 2, (height - 9) / 2, { size: 34, ...lettersOn(ramp, 6), maxWidth: width - 44 });
    },
  };
}
const caption = (name: string, text: string, ink: string, edge = 'rgba(255,255,255,.75)'): Picture =>
  centred(name, 200, 52, ctx => word(ctx, text, 0, 0, { size: 36, fill: ink, lines: [[edge, 5]], maxWidth: 192 }));

// --- shop

export const drawShop = () =>
  atlas(
    'store_items',
    (['coin', 'sycee'] as const).flatMap(what =>
      [1, 2, 3, 4, 5, 6].map(level => centred(`store_item_${what}_${level}`, 150, 130, ctx => heap(ctx, what, level))),
    ),
    { scale: 1.25, colours: 256 },
  );

// --- wheel of fortune: cells lie between the multiples of 45 degrees, the first one right of the top

const wheelColours = ['#fff4d6', '#ffb65c', '#fff4d6', '#ff8a62', '#fff4d6', '#ffb65c', '#fff4d6', '#ff8a62'];
function wheelDisc(ctx: Ctx) {
  const r = 214;
  wheelColours.forEach((color, i) => {
    ctx.beginPath();
    ctx.moveTo(0, 0);
    ctx.arc(0, 0, r, (i * Math.PI) / 4 - Math.PI / 2, ((i + 1) * Math.PI) / 4 - Math.PI / 2);
    ctx.closePath();
    ctx.fillStyle = radial(ctx, 0, 0, r, lighter(color, 0.5), [0.55, color], darker(color, 0.08)) as never;
    ctx.fill();
    ctx.strokeStyle = 'rgba(170,80,20,.5)';
    ctx.lineWidth = 2;
    ctx.stroke();
  });
  disc(ctx, 0, 0, r - 2, undefined, 'rgba(150,60,10,.35)', 5);
}
function wheelRim(ctx: Ctx) {
  disc(ctx, 0, 0, 232, undefined, linear(ctx, 0, -240, 0, 240, '#ff8a62', '#d5382d', '#8f1a20'), 34);
  disc(ctx, 0, 0, 249, undefined, '#ffd87a', 3);
  disc(ctx, 0, 0, 215, undefined, '#ffd87a', 3);
  for (let i = 0; i < 24; i++)
    at(ctx, Math.sin((i * Math.PI) / 12) * 232, -Math.cos((i * Math.PI) / 12) * 232, () => {
      disc(ctx, 0, 0, 12, radial(ctx, 0, 0, 12, fade(i % 2 ? '#fff6cf' : '#ffd062', 0.8), fade('#ffd062', 0)));
      disc(ctx, 0, 0, 6.5, i % 2 ? '#ffffff' : '#ffe08a');
    });
}
function wheelArrow(ctx: Ctx) {
  const outline = 'M0-74L25-24Q44-10 44 12A44 44 0 1 1-44 12Q-44-10-25-24Z';
  shadowed(ctx, 'rgba(60,10,0,.6)', 6, 3, () => shape(ctx, outline, '#8f1a20'));
  shape(ctx, outline, down(ctx, -74, 56, '#ffb08a', '#ee4a33', '#a81f22'), '#ffe0a0', 3);
  disc(ctx, 0, 12, 33, down(ctx, -20, 46, '#fff6cf', '#ffcf55', '#ee9a28'), '#ffffff', 2);
}

const wheel: Picture[] = [
  centred('lucky_wheel_disc', 436, 436, wheelDisc),
  centred('lucky_wheel_rim', 510, 510, wheelRim),
  centred('lucky_wheel_arrow', 110, 170, ctx => at(ctx, 0, 10, () => wheelArrow(ctx))),
];
const wheelPrizes: Picture[] = Object.entries(itemPictures).map(([id, draw]) => centred(`lucky_wheel_${id}`, 76, 76, draw, 0.8));

// --- sign-in, meals, red packets, piggy bank, membership

function chest(ctx: Ctx, level: number, isOpen: boolean) {
  const [main, band] = [
    ['#b8763c', '#ffd062'],
    ['#7d9fc0', '#ffffff'],
    ['#e2452f', '#ffe08a'],
  ][level];
  if (isOpen) {
    shape(ctx, 'M-44-18L-36-50Q0-62 36-50L44-18Z', darker(main, 0.35), darker(main, 0.5), 2);
    disc(ctx, 0, -18, 40, radial(ctx, 0, -18, 40, 'rgba(255,240,170,.9)', 'rgba(255,240,170,0)'));
  }
  shadowed(ctx, 'rgba(40,16,0,.5)', 6, 3, () => box(ctx, -46, -14, 92, 52, 8, darker(main, 0.4)));
  box(ctx, -46, -14, 92, 52, 8, down(ctx, -14, 38, main, darker(main, 0.28)));
  if (!isOpen) {
    shape(ctx, 'M-46-10V-22Q-46-46-20-46H20Q46-46 46-22V-10Z', down(ctx, -46, -10, lighter(main, 0.3), main));
    line(ctx, 'M-46-11H46', darker(main, 0.45), 3);
  }
  for (const x of [-30, 30])
    box(ctx, x - 6, isOpen ? -14 : -45, 12, isOpen ? 52 : 83, 2, down(ctx, -45, 38, lighter(band, 0.3), band, darker(band, 0.25)));
  box(ctx, -12, -16, 24, 24, 6, down(ctx, -16, 8, '#fff6cf', '#ffcf55', '#c97f1e'), darker(band, 0.4), 1.4);
  disc(ctx, 0, -6, 4, '#6b3c08');
  if (isOpen)
    for (const [x, y] of [
      [-18, -18],
      [4, -24],
      [20, -16],
    ])
      at(ctx, x, y, () => coin(ctx, 11));
}

function bowlOf(ctx: Ctx, isDinner: boolean) {
  for (const x of [-22, 0, 22]) line(ctx, `M${x}-44Q${x + 9}-56 ${x}-66T${x}-88`, 'rgba(255,255,255,.65)', 5);
  if (isDinner) {
    // a steamer with dumplings
    for (const x of [-34, 0, 34]) {
      oval(ctx, x, -18, 21, 17, down(ctx, -36, 0, '#ffffff', '#efe3c8'));
      for (const angle of [-40, -14, 14, 40]) at(ctx, x, -30, () => line(ctx, 'M0 0V12', '#d9caa4', 1.6), { angle });
    }
    box(ctx, -68, -8, 136, 48, 10, linear(ctx, -68, 0, 68, 0, '#c98a48', '#f2c98a', '#c98a48'));
    for (const y of [6, 26]) line(ctx, `M-66 ${y}H66`, '#a2672c', 4);
  } else {
    oval(ctx, 0, -14, 64, 20, '#f6d08a');
    for (let i = -4; i <= 4; i++) line(ctx, `M${i * 13 - 8}-18Q${i * 13}-30 ${i * 13 + 8}-16`, '#fff1c8', 5);
    oval(ctx, 20, -22, 17, 10, '#ffffff');
    disc(ctx, 21, -23, 6.5, '#ffb23e');
    for (const [x, y] of [
      [-30, -20],
      [-22, -10],
      [-4, -26],
    ])
      oval(ctx, x, y, 8, 3.4, '#4fae5a', undefined, 0, x);
    shape(ctx, 'M-68-16Q-60 42-24 44H24Q60 42 68-16Q0 14-68-16Z', linear(ctx, -68, 0, 68, 0, '#e2452f', '#ff8f6b', '#c8281f'));
    line(ctx, 'M-52 14Q0 34 52 14', '#ffe08a', 4);
    line(ctx, 'M34-30L92-84M44-26L100-74', '#a2572a', 5);
  }
}

function redPacket(ctx: Ctx, isOpen: boolean) {
  shadowed(ctx, 'rgba(80,0,0,.55)', 10, 5, () => box(ctx, -66, -88, 132, 176, 16, '#8f1a20'));
  if (isOpen) {
    at(ctx, 0, -62, () => coin(ctx, 34));
    box(ctx, -66, -52, 132, 140, 16, down(ctx, -52, 88, '#ff7a55', '#d5302a'));
    shape(ctx, 'M-66-40Q0 26 66-40V-10Q0 54-66-10Z', '#b81f26');
    return;
  }
  box(ctx, -66, -88, 132, 176, 16, down(ctx, -88, 88, '#ff7a55', '#e2362c', '#b81f26'));
  shape(ctx, 'M-66-72Q-66-88-50-88H50Q66-88 66-72V-22Q0 34-66-22Z', down(ctx, -88, 10, '#ff9472', '#ea4030'));
  line(ctx, 'M-66-22Q0 34 66-22', '#ffd87a', 3);
  disc(ctx, 0, 4, 28, down(ctx, -24, 32, '#fff6cf', '#ffcf55', '#e0902a'), '#ffffff', 2);
  word(ctx, '开', 0, 4, { size: 34, fill: '#a2470f' });
}

/** A tube of bamboo with fortune sticks, one of them higher than the others. */
function signTube(ctx: Ctx) {
  const stick = (x: number, height: number, angle: number, isBest = false) =>
    at(
      ctx,
      x,
      -20,
      () => {
        const outline = `M-9 20V${-height}L0 ${-height - 12}L9 ${-height}V20Z`;
        shape(ctx, outline, linear(ctx, -9, 0, 9, 0, '#fff3cf', '#eec67c', '#c98f45'), '#9a6426', 1.4);
        if (isBest) word(ctx, '上', 0, -height + 14, { size: 17, fill: '#8f1a20' });
        if (isBest) word(ctx, '签', 0, -height + 34, { size: 17, fill: '#8f1a20' });
      },
      { angle },
    );
  for (const [x, height, angle] of [[-42, 62, -13], [-20, 84, -7], [20, 80, 7], [42, 58, 13], [-31, 70, -10], [31, 68, 10]]) stick(x!, height!, angle!); // prettier-ignore
  stick(2, 118, 3, true);
  const [half, top, foot] = [62, -28, 126];
  shadowed(ctx, 'rgba(40,20,0,.5)', 12, 6, () => box(ctx, -half, top, half * 2, foot - top, 16, '#5a3413'));
  box(ctx, -half, top, half * 2, foot - top, 16, linear(ctx, -half, 0, half, 0, '#8a5526', '#dba05c', '#b87a3a', '#6e4019'));
  oval(ctx, 0, top + 4, half, 13, '#6e4019', '#f0c58a', 3);
  for (const x of [-31, -20, 2, 20, 31]) line(ctx, `M${x - 7} ${top + 4}H${x + 7}`, '#e9bd74', 7);
  for (const y of [4, 104]) line(ctx, `M${-half + 2} ${y}Q0 ${y + 14} ${half - 2} ${y}`, '#ffd87a', 5);
  box(ctx, -30, 22, 60, 72, 10, down(ctx, 22, 94, '#ff7a55', '#d5302a', '#a81f22'), '#ffd87a', 3);
  word(ctx, '签', 0, 58, { size: 42, fill: '#fff3c4' });
}

/** What stands above the coins of a card. */
const memberTexts: [file: string, text: string][] = [
  ['15000', '月卡立得'],
  ['45000', '季卡立得'],
  ['150000', '年卡立得'],
];
const pieces: Picture[] = [
  ...(['2day', '3day', '6day'] as const).flatMap((name, level) => [
    centred(`seven_day_sign_icon_${name}`, 116, 116, ctx => at(ctx, 0, 8, () => chest(ctx, level, false))),
    centred(`seven_day_sign_icon_${name}_n`, 116, 116, ctx => at(ctx, 0, 8, () => chest(ctx, level, true))),
  ]),
  centred('meal_lunch', 230, 190, ctx => at(ctx, 0, 32, () => bowlOf(ctx, false))),
  centred('meal_dinner', 230, 190, ctx => at(ctx, 0, 32, () => bowlOf(ctx, true))),
  centred('lucky_sign_tube', 240, 330, ctx => at(ctx, 0, 20, () => signTube(ctx))),
  centred('icon_points', 52, 52, ctx => star(ctx, 23, down(ctx, -23, 20, '#a8ffdc', '#27b48a', '#0c7657'), '#ffffff', 2)),
  centred('red_packet', 160, 200, ctx => redPacket(ctx, false)),
  centred('red_packet_open', 160, 210, ctx => at(ctx, 0, 8, () => redPacket(ctx, true))),
  centred('gift_big', 200, 190, ctx => giftBox(ctx), 2.6),
  centred('gift_pile', 320, 240, ctx => {
    at(ctx, -78, 46, () => giftBox(ctx, '#8a5be0'), { scale: 1.5 });
    at(ctx, 80, 48, () => giftBox(ctx, '#27b48a'), { scale: 1.5 });
    at(ctx, 0, 18, () => giftBox(ctx), { scale: 2.2 });
    for (const [x, y, r] of [
      [-130, -40, 11],
      [126, -52, 14],
      [-70, -76, 9],
      [78, -92, 8],
    ])
      at(ctx, x, y, () => star(ctx, r, '#fff3c4', '#ffcf55', 2));
  }),
  centred('bankrupt_aid', 240, 200, ctx => {
    disc(ctx, 0, 10, 96, radial(ctx, 0, 10, 96, 'rgba(255,224,130,.8)', 'rgba(255,224,130,0)'));
    at(ctx, 0, 14, () => heap(ctx, 'coin', 5), { scale: 1.4 });
  }),
  centred('ice_break', 300, 230, ctx => {
    disc(ctx, 0, 0, 112, radial(ctx, 0, 0, 112, 'rgba(255,224,130,.85)', 'rgba(255,224,130,0)'));
    at(ctx, 0, 30, () => sycee(ctx, 74));
    word(ctx, '1元', 0, -52, {
      size: 78,
      fill: down(ctx, -90, -14, '#ffffff', '#fff0b8', '#ffc94f'),
      lines: [
        ['#fff6d8', 20],
        ['#c8281f', 13],
      ],
      shadow: ['rgba(80,0,0,.5)', 6, 4],
    });
  }),
];

const bank: Picture[] = [
  centred('piggy_bank_pig', 320, 300, ctx => at(ctx, 0, 8, () => piggy(ctx)), 3.2),
  { name: 'piggy_bank_btn_yello_h', size: [250, 82], draw: ctx => block(ctx, 250, 82, ramps.gold) },
  { name: 'piggy_bank_btn_yello_n', size: [250, 82], draw: ctx => block(ctx, 250, 82, ramps.quiet) },
  caption('piggy_bank_btn_text_6ykq_h', '6元开启', '#8a3a10'),
  caption('piggy_bank_btn_text_6ykq_n', '6元开启', palette.white, palette.restingEdge),
  caption('piggy_bank_btn_text_18ykq_h', '18元开启', '#8a3a10'),
  caption('piggy_bank_btn_text_18ykq_n', '18元开启', palette.white, palette.restingEdge),
];

const member: Picture[] = [
  buttonWith('super_vip_btn_ykt', '已开通', 'quiet'),
  buttonWith('ui_super_member_btn_30', '30元开通', 'jade'),
  buttonWith('ui_super_member_btn_78', '78元开通', 'jade'),
  buttonWith('ui_super_member_btn_298', '298元开通', 'jade'),
  ...memberTexts.map(([file, text]) =>
    centred(`ui_super_member_text_coin_${file}`, 260, 70, ctx => word(ctx, text, 0, 0, { size: 36, fill: '#cf2b2b' })),
  ),
  {
    name: 'super_member_card',
    size: [320, 200],
    draw: ctx => {
      shadowed(ctx, 'rgba(30,0,60,.6)', 12, 6, () => box(ctx, 8, 8, 304, 180, 22, '#2c1257'));
      clipped(
        ctx,
        () => ctx.roundRect(8, 6, 304, 180, 22),
        () => {
          ctx.fillStyle = linear(ctx, 0, 0, 320, 190, '#8d5fe6', '#5a2fae', '#2f1566') as never;
          ctx.fillRect(0, 0, 320, 200);
          for (const [x, r] of [
            [260, 120],
            [300, 80],
          ])
            disc(ctx, x, 40, r, 'rgba(255,255,255,.08)');
          shape(ctx, 'M-10 150L130-10H180L30 210Z', 'rgba(255,255,255,.1)');
        },
      );
      box(ctx, 9.2, 7.2, 301.6, 177.6, 21, undefined, linear(ctx, 0, 0, 320, 190, '#fff3c4', '#d99a3a', '#fff3c4'), 3);
      at(ctx, 254, 98, () => itemPictures[1004](ctx), { scale: 1.35 });
      word(ctx, '超级会员', 30, 62, { size: 40, fill: down(ctx, 40, 84, '#ffffff', '#ffe08a'), align: 'left', lines: [['#3a1a78', 7]] });
      line(ctx, 'M32 104H150', fade('#ffd87a', 0.6), 2);
      for (const [i, size] of [9, 12, 9].entries()) at(ctx, 52 + i * 38, 132, () => star(ctx, size, '#ffd062', '#fff3c4', 1.5));
    },
  },
];

export const drawActivities = () => [
  ...atlas('activity_pieces', [...pieces, ...wheelPrizes], { scale: 1.25, colours: 256 }),
  ...atlas('lucky_wheel', wheel, { scale: 1, colours: 256 }),
];
export const drawPiggyBank = () => atlas('piggy_bank', bank, { scale: 1.25, colours: 256 });
export const drawMembership = () => atlas('super_member', member, { scale: 1.25, colours: 256 });

// --- logins of the stores

function loginButton(name: string, text: string, colours: [string, string, string], sign: (ctx: Ctx) => void, isPressed = false): Picture {
  const shade = (color: string) => (isPressed ? darker(color, 0.16) : color);
  const [light, mid, deep] = colours.map(shade);
  return {
    name,
    size: [320, 88],
    draw: ctx => {
      at(ctx, 0, isPressed ? 4 : 0, () => {
        block(ctx, 320, isPressed ? 84 : 88, { light, mid, deep, lip: darker(deep, 0.45), ink: darker(deep, 0.4) });
        at(ctx, 62, 39, () => sign(ctx));
        word(ctx, text, 186, 39, { size: 34, fill: '#ffffff', lines: [[darker(deep, 0.25), 5]] });
      });
    },
  };
}
const bubbles = (ctx: Ctx) => {
  oval(ctx, -6, -4, 18, 15, '#ffffff');
  shape(ctx, 'M-18 4L-20 14L-8 9Z', '#ffffff');
  oval(ctx, 12, 7, 14, 12, '#ffffff', '#35b34a', 2);
};
const purse = (ctx: Ctx) => {
  box(ctx, -20, -14, 40, 30, 6, '#ffffff');
  box(ctx, 6, -4, 18, 11, 5, '#ffd062');
  disc(ctx, 13, 1.5, 2.6, '#1c5fc0');
};
const fruit = (ctx: Ctx) => {
  shape(ctx, 'M0-8C-8-14-20-8-18 6C-16 18-8 22 0 18C8 22 16 18 18 6C20-8 8-14 0-8Z', '#ffffff');
  shape(ctx, 'M2-10Q2-20 12-21Q12-11 2-10Z', '#ffffff');
};
const green: [string, string, string] = ['#9ae6a0', '#45c45a', '#23923a'];
const azure: [string, string, string] = ['#a9d4ff', '#4aa0f2', '#1c66c4'];
const graphite: [string, string, string] = ['#83898f', '#484e55', '#23272c'];

export const drawLoginButtons = () =>
  atlas(
    'login_buttons',
    [
      loginButton('z_weixindenglu', '微信登录', green, bubbles),
      loginButton('z_weixindenglu_h', '微信登录', green, bubbles, true),
      loginButton('alipay_login', '支付宝登录', azure, purse),
      loginButton('z_appledenglu', 'Apple登录', graphite, fruit),
      loginButton('z_appledenglu_h', 'Apple登录', graphite, fruit, true),
    ],
    { colours: 256 },
  );
