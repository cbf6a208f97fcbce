import { palette } from '../palette';
import { clipped, disc, down, linear, oval, radial, shadowed, shape, word, type Ctx } from '../pipeline/draw';

/* The two currencies, drawn around the origin at a size given by their radius. */

export function coin(ctx: Ctx, r: number, sign = '币') {
  shadowed(ctx, 'rgba(60,30,0,.5)', r * 0.16, r * 0.08, () => disc(ctx, 0, r * 0.05, r * 0.97, '#b56a14'));
  disc(ctx, 0, r * 0.07, r * 0.96, '#b56a14');
  disc(ctx, 0, 0, r * 0.96, linear(ctx, 0, -r, 0, r, '#fff3c4', palette.gold, '#f0a432'));
  disc(ctx, 0, 0, r * 0.78, linear(ctx, 0, -r, 0, r, '#f2ae3c', '#ffd97c', '#ffe9a8'));
  disc(ctx, 0, 0, r * 0.72, radial(ctx, -r * 0.2, -r * 0.3, r, '#ffe493', '#f7ba48'));
  word(ctx, sign, 0, r * 0.03, { size: r * 1.02, fill: '#fff6d2' });
  word(ctx, sign, 0, 0, { size: r * 1.02, fill: '#9c5608' });
  clipped(
    ctx,
    () => ctx.arc(0, 0, r * 0.96, 0, 7),
    () => shape(ctx, `M${-r * 0.9} ${r * 0.1}L${r * 0.1} ${-r}L${r * 0.42} ${-r}L${-r * 0.72} ${r * 0.42}Z`, 'rgba(255,255,255,.28)'),
  );
}

/** The boat-shaped ingot. */
export function sycee(ctx: Ctx, r: number) {
  ctx.save();
  ctx.scale(r / 24, r / 24);
  shadowed(ctx, 'rgba(60,30,0,.45)', 4, 2, () => shape(ctx, hull, '#a85c10'));
  shape(ctx, hull, down(ctx, -8, 18, [0, '#ffe28f'], [0.45, '#f8b840'], [1, '#c9711a']));
  shape(ctx, 'M-23-6C-16-11-9-9-7-6C-4-1 4-1 7-6C9-9 16-11 23-6C18 1 9 5 0 5C-9 5-18 1-23-6Z', down(ctx, -10, 6, '#fff2bd', '#ffd265'));
  oval(ctx, 0, -5.5, 11.5, 8.5, down(ctx, -14, 4, [0, '#fffbe2'], [0.4, '#ffe08a'], [1, '#f0a431']));
  oval(ctx, -3, -9, 4.6, 2.6, 'rgba(255,255,255,.85)', undefined, 0, -0.3);
  shape(ctx, 'M-19 3C-14 10-7 14 1 14.6', undefined, 'rgba(255,255,255,.6)', 2);
  ctx.restore();
}
const hull = 'M-23-6C-21 7-13 17 0 17C13 17 21 7 23-6C18-1 9 3 0 3C-9 3-18-1-23-6Z';
