import { node } from '../../engine';
import { backdrop, logo } from '../../framework/ui/entranceKit';
import { button, input, sheet } from '../../framework/ui/kit';
import { fontSize } from '../../framework/ui/palette';
import { screen, view } from '../../framework/ui/view';
import { loginStatus } from './loginStatus';
import { LoginWebComp } from './LoginWebComp';

const CARD_Y = -52;

export const tree = () =>
  screen([
    backdrop(),
    logo({ y: 246 }),
    sheet('card', { size: [508, 392], y: CARD_Y, close: false }),
    node('layout', { y: CARD_Y }, [
      input('accountEditBox', '账号（没有就点“游客进入”）', { size: [432, 62], y: 138, maxLength: 64 }),
      input('passwordEditBox', '密码', { size: [432, 62], y: 64, inputType: 'password', maxLength: 128 }),
      button('btnLogin', '登录', { kind: 'red', size: [432, 88], y: -28, fontSize: fontSize.heading + 4 }),
      button('btnRegister', '注册', { kind: 'jade', size: [208, 66], x: -112, y: -124, fontSize: fontSize.lead }),
      button('btnGuest', '游客进入', { kind: 'jade', size: [208, 66], x: 112, y: -124, fontSize: fontSize.lead }),
    ]),
    ...loginStatus(-300),
  ]);

export default view('loginScene', LoginWebComp, tree);
