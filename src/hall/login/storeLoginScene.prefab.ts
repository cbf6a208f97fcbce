import { node } from '../../engine';
import { backdrop, logo } from '../../framework/ui/entranceKit';
import { button, pictureButton } from '../../framework/ui/kit';
import { fontSize } from '../../framework/ui/palette';
import { screen, view } from '../../framework/ui/view';
import { loginStatus } from './loginStatus';
import { LoginStoreComp } from './LoginStoreComp';

/** Where the app's store signs the player in: nothing to type, and often nothing to press. */
export const tree = () =>
  screen([
    backdrop(),
    logo({ y: 150 }),
    node('layout', { y: -120 }, [
      button('btnLogin', '重新登录', { kind: 'red', size: [320, 88], fontSize: fontSize.heading, active: false }),
      pictureButton('btnWechat', 'z_weixindenglu.png', { active: false }),
      pictureButton('btnAlipay', 'alipay_login.png', { active: false }),
      pictureButton('btnApple', 'z_appledenglu.png', { active: false }),
    ]),
    ...loginStatus(-226),
  ]);

export default view('storeLoginScene', LoginStoreComp, tree);
