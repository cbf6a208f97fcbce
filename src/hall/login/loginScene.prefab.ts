import { comp, node, prefab } from '../../engine';
import { backdrop, entranceFrame, gameTitle } from '../../framework/ui/entranceKit';
import { button, input, progress, sheet, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { LoginWebComp } from './LoginWebComp';

const CARD_X = 318;

export default prefab('loginScene', () =>
  node('loginScene', { size: [1280, 720], comps: [comp(LoginWebComp)] }, [
    backdrop(),
    gameTitle({ x: -318, y: 130 }),
    node('card', { x: CARD_X, y: 18 }, [sheet('sheet', { size: [520, 500], title: '欢迎回来', close: false })]),
    node('layout', { x: CARD_X, y: 18 }, [
      input('accountEditBox', '账号', { size: [432, 66], y: 116, maxLength: 64 }),
      input('passwordEditBox', '密码', { size: [432, 66], y: 34, inputType: 'password', maxLength: 128 }),
      button('btnLogin', '登录', { kind: 'red', size: [432, 92], y: -64, fontSize: fontSize.heading }),
      button('btnRegister', '注册', { kind: 'jade', size: [208, 68], x: -112, y: -162 }),
      button('btnGuest', '游客进入', { kind: 'jade', size: [208, 68], x: 112, y: -162 }),
    ]),
    progress('progress_loading', { size: [432, 20], x: CARD_X, y: -256 }),
    text('lb_progress', '0%', { x: CARD_X + 244, y: -256, align: 'left', fontSize: fontSize.small, color: palette.soft }),
    text('lb_info', '', { x: CARD_X, y: -286, color: palette.soft }),
    entranceFrame(),
  ]),
);
