/** The stores and platforms the game is delivered through. The numbers are neither stored nor sent. */
export enum ChannelID {
  Develop,
  Web,
  WeChat,
  Oppo,
  Huawei,
  Vivo,
  Honor,
  Mi,
  Official,
  TB,
  QQ,
}
