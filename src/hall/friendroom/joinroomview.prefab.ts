import { director, Label } from '../../engine';
import { convertMsg2ViewMsg, sdkconst } from '../../framework/sdkconst';
import { BaseWindow } from '../../framework/ui/BaseView';
import { button, dim, picture, pictureButton, sheet, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { screen, view } from '../../framework/ui/view';
import { row } from '../../framework/ui/widgets/line';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { EventId } from '../../network/def/EventDef';

const DIGITS = 6;
/** ms */
const ANSWER_TIMEOUT = 8000;
const KEY: [number, number] = [150, 70];

const slot = (place: number) =>
  picture(`slot${place}`, 'input_bg.png', { size: [74, 84] }, [
    text('digit', '', { family: 'title', fontSize: fontSize.title, color: palette.ink, y: 2 }),
  ]);
const keyPlace = (column: number, line: number) => ({ x: (column - 1) * (KEY[0] + 12), y: 38 - line * (KEY[1] + 10) });
const digitKey = (digit: number) =>
  button(`key${digit}`, String(digit), {
    kind: 'quiet',
    size: KEY,
    fontSize: 36,
    ...keyPlace((digit - 1) % 3, Math.floor((digit - 1) / 3)),
  });

const tree = () =>
  screen([
    dim(),
    sheet('sheet', { size: [600, 600], title: '加入房间' }, [
      row('slots', { y: 164, gap: 12 }, Array.from({ length: DIGITS }, (_, place) => slot(place)) as []),
      text('note', '', { y: 98, size: [560, 30], shrink: true, color: palette.inkSoft }),
      ...([1, 2, 3, 4, 5, 6, 7, 8, 9].map(digitKey) as []),
      button('clearBtn', '重输', { kind: 'jade', size: KEY, ...keyPlace(0, 3) }),
      button('key0', '0', { kind: 'quiet', size: KEY, fontSize: 36, ...keyPlace(1, 3) }),
      pictureButton('eraseBtn', 'btn_jade.png', { size: KEY, ...keyPlace(2, 3) }, [picture('sign', 'sign_erase.png', { y: 3 })]),
    ]),
  ]);

/** A player types the number that a friend has told him. With the last digit he is on his way. */
class JoinRoomView extends BaseWindow<typeof tree, void> {
  private number = '';
  /** The server is looking for the room. */
  private isAsking = false;

  override addEvent(): void {
    super.addEvent();
    const { sheet: pad, clearBtn, eraseBtn } = this.parts;
    for (let digit = 0; digit <= 9; digit++) this.tap(pad.node.getChildByName(`key${digit}`)!, () => this.type(this.number + digit));
    this.tap(clearBtn, this.show);
    this.tap(eraseBtn, () => this.type(this.number.slice(0, -1)));
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.FDTableMatchAck), () => this.isAsking && this.awaitAnswer('找到房间，正在进入…'));
    // a cover lies over the window while the table opens; where that fails, he can try again
    this.listen(EventId.START_CLIENT_ACK, this.show);
    // a refusal that names no request is told in a dialog
    this.listen(ApiMsgEnum.ErrorAck, ({ id }) => id === 0 && this.isAsking && this.show());
    director.on('key', this.onKey, this);
  }

  override removeEvent(): void {
    super.removeEvent();
    director.off('key', this.onKey, this);
  }

  private onKey(key: string): void {
    if (/^\d$/.test(key)) this.type(this.number + key);
    else if (key === 'Backspace') this.type(this.number.slice(0, -1));
  }

  override show(): void {
    sdkconst.timer.clear(this, this.onSilence);
    this.isAsking = false;
    this.type('');
  }

  private type(number: string): void {
    if (this.isAsking) return;
    this.number = number;
    for (const [place, { children }] of this.parts.slots.children.entries()) children[0]!.getComponent(Label)!.string = number[place] ?? '';
    if (number.length < DIGITS) return this.say('请输入六位房间号');
    this.isAsking = true;
    this.awaitAnswer('正在查找房间…');
    // by then he may be typing another one
    sdkconst.matchSystem.reqQueryTableinfo(Number(number), ({ reason }) => this.number === number && this.onFailed(reason));
  }

  /** The server has its time anew for each of its answers. */
  private awaitAnswer(words: string): void {
    this.say(words);
    sdkconst.timer.once(ANSWER_TIMEOUT, this, this.onSilence);
  }

  private onFailed(reason: string): void {
    this.show();
    this.say(reason, palette.redDeep);
  }

  /** The question or its answer went down with the connection. */
  private onSilence(): void {
    this.onFailed('服务器没有回应，请再试一次');
  }

  private say(words: string, color: string = palette.inkSoft): void {
    this.parts.note.string = words;
    this.parts.note.node.color = color;
  }
}

export default view('joinroomview', JoinRoomView, tree);
