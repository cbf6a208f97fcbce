/** Events the hall and the table's friend-room views tell each other. */
export const NotifyEvent = {
  HIDE_FANPAI_LAYER: 'notify_hide_fanpai_layer',
  HIDE_ONLINE_STATE: 'notify_hide_online_state',
  /** with the user id of a player whose trust state changed, or nothing */
  REFRESH_FD_TRUST: 'notify_refresh_fd_trust',
} as const;
