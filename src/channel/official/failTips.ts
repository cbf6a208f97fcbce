import type { LoginFailure } from '../StoreLogin';

export type LoginProvider = 'wechat' | 'apple' | 'alipay';

interface ProviderTexts {
  name: string;
  /** What the server's refusal is called when it gave no reason. */
  plainRefusal: string;
  cancelled: string;
  cancelCode: number;
  /** Failures that only this provider knows. */
  own?: (failure: LoginFailure) => string | false;
  /** All that nothing else is known of. */
  rest?: (failure: LoginFailure) => string;
}

const withCode = (word: string, code: number): string => (code === -1 ? '' : `（${word}=${code}）`);
const reason = (detail: string): string => (detail ? `：${detail}` : '');
const isMissing = ({ stage, detail }: LoginFailure): boolean => stage === 'install' || /not installed/i.test(detail);

const plain = (name: string, { stage, detail, code }: LoginFailure): string =>
  [`${name}登录失败`, stage && `[${stage}]`, detail, code === -1 ? '' : `(code=${code})`].filter(Boolean).join(' ');

function wechat(failure: LoginFailure): string | false {
  const { stage, detail, code } = failure;
  if (isMissing(failure) || code === 3) return '未安装微信，请先安装微信后重试';
  if (stage === 'sendReq' || code === 4 || code === -3) return '无法拉起微信，请检查开放平台包名/签名是否与当前包一致';
  if (stage === 'init' || code === 2)
    return /appid|placeholder/i.test(detail) ? '微信 AppId 未配置或无效' : '微信 SDK 初始化失败，请检查 AppId 配置';
  if (code === -4) return '微信授权失败（可能是签名/包名与开放平台不一致，errCode=-4）';
  if (stage !== 'auth') return false;
  return code === -5 ? '当前微信版本不支持授权登录' : `微信授权失败${reason(detail)}${withCode('errCode', code)}`;
}

function alipay(failure: LoginFailure): string | false {
  if (isMissing(failure)) return '未安装支付宝，请先安装后重试';
  return failure.stage === 'config' && '支付宝登录参数未配置';
}

const providers: Record<LoginProvider, ProviderTexts> = {
  wechat: {
    name: '微信',
    plainRefusal: 'WxAppLoginAck failed',
    cancelled: '已取消微信授权',
    cancelCode: -2,
    own: wechat,
  },
  apple: {
    name: 'Apple ',
    plainRefusal: 'AppleLoginAck failed',
    cancelled: '已取消 Apple 登录',
    cancelCode: 1001,
  },
  alipay: {
    name: '支付宝',
    plainRefusal: 'AlipayLoginAck failed',
    cancelled: '已取消支付宝授权',
    cancelCode: 6001,
    own: alipay,
    rest: ({ stage, detail, code }) =>
      stage === 'auth' ? `支付宝授权失败${reason(detail)}${withCode('code', code)}` : `支付宝登录失败${reason(detail)}`,
  },
};

/** What the player reads after a failed login. */
export function loginFailTip(provider: LoginProvider, { stage, detail, code }: LoginFailure): string {
  const failure = { stage, detail: detail.trim(), code };
  const { name, plainRefusal, cancelled, cancelCode, own, rest } = providers[provider];
  // the server's codes aren't the provider's
  if (stage === 'server') {
    const why = failure.detail === plainRefusal ? '' : failure.detail;
    return why ? `${name}登录失败：${why}${withCode('code', code)}` : `${name}登录失败：服务器校验未通过`;
  }
  if (stage === 'cancel' || code === cancelCode) return cancelled;
  const special = own?.(failure);
  if (special) return special;
  if (stage === 'parseResult') return `${name}登录结果异常，请重试`;
  if (stage === 'nativeCall' || stage === 'channel') return `${name}登录不可用${reason(failure.detail)}`;
  return rest?.(failure) ?? plain(name, failure);
}
