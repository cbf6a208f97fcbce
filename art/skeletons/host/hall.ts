/*
 * Plays one idle loop of 8 in which the host breathes, looks about, waves and laughs, then comes
 * back to rest while its lantern sways. The bones come from addHost, and the keys here end on the
 * values they start with, so the loop closes; the cycle periods of 2 and 4 divide 8 for the same
 * reason.
 */
import { Rig } from '../rig';
import { addHost, blink, breathe, cycle, feel, swing } from './figure';

/** The host of the hall with its lantern. It stands on the skeleton's origin, 470 high. */
function hallHost(): Rig {
  const rig = new Rig('hall_host', 1.5, 0);
  addHost(rig, { lantern: true });

  const end = 8;
  const idle = rig.clip('idle');
  breathe(idle, end);
  swing(idle, end);
  blink(idle, end, 1.1, 2.7, 5.15, 6.6, 6.9);
  // The eyes turn calm at 5.22, just when the blink from 5.15 has them closed (5.15 + 0.07), which
  // hides the swap. Move both times together.
  feel(idle, [0, 'calm'], [2.77, { eyes: 'calm', mouth: 'laugh' }], [3.2, 'laugh'], [5.22, 'calm']);

  // greets, leaning towards the one it greets, and comes back to rest
  const wave: [number, number, ('inOut' | 'out' | 'back')?][] = [];
  // Forearm angles alternate between 44 and 8 from 3.1 to 4.6. The hand trails by 0.08 and bends
  // against them around their middle, 26: 44 gives -10.8, 8 gives 10.8.
  for (let i = 0; i < 6; i++) wave.push([3.1 + i * 0.3, i % 2 ? 8 : 44]);
  idle.turn('near_arm', [0, 0], [1.2, 4], [2.3, 0], [2.5, -12], [3, 88, 'back'], [4.9, 84], [5.5, -5], [5.9, 0], [7, 4], [end, 0]);
  idle.turn('near_fore', [0, 0], [1.3, 6], [2.4, 0], [2.6, -18], ...wave, [5.1, 30], [5.6, 0], [7.1, 6], [end, 0]);
  idle.turn(
    'near_hand',
    [0, 0],
    [2.6, 0],
    ...wave.map(([time, angle]): [number, number] => [time + 0.08, (26 - angle) * 0.6]),
    [5.4, 0],
    [end, 0],
  );
  idle.turn('body', [0, 0], [1.1, -0.8], [2.4, 0], [3.05, 3.2], [4, 2.2], [4.8, 3], [5.6, -0.6], [6.2, 0], [end, 0]);
  idle.turn('hat', [0, 0], [2.5, 0], [3.15, -5], [3.5, 1.5], [4.8, 0], [5.7, 3], [6.2, 0], [end, 0]);
  idle.move(
    'face',
    [0, [0, 0]],
    [0.6, [0, 0]],
    [0.9, [5, 1]],
    [1.9, [5, 1]],
    [2.3, [0, 0]],
    [3, [-5, 3]],
    [4.9, [-5, 3]],
    [5.5, [0, 0]],
    [6.3, [3, -2]],
    [7.3, [3, -2]],
    [end, [0, 0]],
  );

  idle.turn('far_arm', ...cycle<number>(4, end, [0, 0], [2, 4], [4, 0]));
  idle.turn('lantern_string', ...cycle<number>(2, end, [0, -7], [1, 7], [2, -7]));
  idle.alpha('lantern_glow', ...cycle<number>(2, end, [0, 0.8], [0.7, 1], [1.4, 0.72], [2, 0.8]));
  return rig;
}

export default { hall_host: hallHost };
