/**
 * What a deployment decides, given when the client is built as VITE_<NAME> in the environment or an .env file.
 * Everything here ships to players: no server secrets.
 */
const env: Record<string, string | undefined> = import.meta.env ?? {};

export const settings = {
  /** Socket address of the game server; a path stands for the server that the page came from. */
  serverAddress: env.VITE_SERVER_ADDRESS || '/ws',
  /** Chat-bot webhook that takes error reports, with its access token; empty sends none. */
  errorReportHook: env.VITE_ERROR_REPORT_HOOK || '',
  /** Address of the folder with the players' avatars, ending with "/"; empty where there is none. */
  avatarHost: env.VITE_AVATAR_HOST || '',
  /** App id of the mini-game that links of the hall lead to. */
  partnerAppId: env.VITE_PARTNER_APP_ID || '',
  /** Picture of the cards that players share from the platform's menu: its address, and its id on that platform. */
  shareImage: env.VITE_SHARE_IMAGE || '',
  shareImageId: env.VITE_SHARE_IMAGE_ID || '',
  /** Where players write for help; empty says that there is no such address yet. */
  serviceEmail: env.VITE_SERVICE_EMAIL || '',
  /** Pages of privacy policy and service agreement. With one of them nobody signs in before he has agreed. */
  privacyPolicy: env.VITE_PRIVACY_POLICY || '',
  serviceAgreement: env.VITE_SERVICE_AGREEMENT || '',
  /** Unit of the rewarded videos that activities offer; empty offers none. */
  rewardAdUnit: env.VITE_REWARD_AD_UNIT || '',
  /** Android package of the official app. */
  officialPackageId: env.VITE_OFFICIAL_PACKAGE || '',
  /** What the Alipay login is asked with, signed by the merchant; empty where there is no such login. */
  alipayAuthInfo: env.VITE_ALIPAY_AUTH_INFO || '',
  /** For guests of the official app whose account was stored without a password. */
  guestPassword: env.VITE_GUEST_PASSWORD || '708192',
  /** Data source and key of the mini-game's ad attribution; empty reports nothing. */
  attributionId: env.VITE_ATTRIBUTION_ID || '',
  attributionKey: env.VITE_ATTRIBUTION_KEY || '',
  /** The two lines of publishing notices below the first screen. */
  publishingNotices: [env.VITE_PUBLISHING_NOTICE_1 || '', env.VITE_PUBLISHING_NOTICE_2 || ''],
};
