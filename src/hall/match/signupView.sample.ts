import type { Sample } from '../../framework/ui/Sample';
import { convertMsg2ViewMsg, sdkconst } from '../../framework/sdkconst';
import { time } from '../../framework/timer/ZorvTime';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';

const match_data = {
  id: 211,
  name: '快速晋级赛',
  game_type: 'mjhzxl',
  match_type: 'schedule',
  serverid: 's',
  diamond: 0,
  online: 9,
  zone: '2',
};

const bonus = [
  { cond: 1, bonus_vals: { 1000: 20_000, 1001: 50, 1003: 5, 1005: 200, 3001: 1 }, cond_max: 0 },
  { cond: 2, bonus_vals: { 1000: 10_000, 1001: 20, 1003: 2 }, cond_max: 0 },
  { cond: 3, bonus_vals: { 1000: 6000, 1001: 10 }, cond_max: 0 },
  { cond: 4, bonus_vals: { 1000: 2000 }, cond_max: 10 },
];

const format_desc = [
  '16人参赛，共3轮，每轮积分重新计算。',
  '第1轮：瑞士移位，每桌1局，全场按积分排名，前10名晋级。',
  '第2轮：瑞士移位，每桌1局，全场按积分排名，前4名晋级。',
  '第3轮：定局积分，共1局，按积分决出名次。',
  '积分相同时，此前名次高者在前。',
  '人数不是4的倍数时，排名靠前的选手轮空。',
  '每2分钟一场，开赛前可随时取消报名。',
].join('\n');

/** Answers as a server would. */
function prepare(): void {
  const tell = (name: string, answer: object) =>
    sdkconst.timer.frameOnce(2, {}, () => sdkconst.msgCenter.notify(convertMsg2ViewMsg(name) as string, answer));
  sdkconst.matchSystem.MatchMetaReq = matchid =>
    tell(ApiMsgEnum.MatchMetaAck, {
      matchid,
      format_desc,
      next_start_ts: time.getCurrentSecond() + 95,
      start_mode: 'time',
      start_players: 16,
    });
  sdkconst.matchSystem.MatchBonusReq = matchid => tell(ApiMsgEnum.MatchBonusAck, { matchid, bonus_type: 'rank', bonus });
}

export default { data: { match_data }, prepare } satisfies Sample;
