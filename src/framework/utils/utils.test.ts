import { expect, it } from 'vitest';
import { HeadlessHost, setHost } from '../../host';
import { StorageUtil } from './StorageUtil';
import { Base642Json, Json2Base64, StringToUint8Array, Uint8ArrayToString } from './StringUtil';

it('carries any text through Base64 and UTF-8', () => {
  const value = { a: '中文🀄👨‍👩‍👧', b: [1, null] };
  expect(Json2Base64({ a: '中' })).toBe('eyJhIjoi5LitIn0=');
  expect(Base642Json(Json2Base64(value))).toEqual(value);
  expect(Uint8ArrayToString(StringToUint8Array(value.a))).toBe(value.a);
  for (const broken of ['', 'no base64!', 'YWJj']) expect(Base642Json(broken)).toBeFalsy();
});

it('stores values as text and reads broken ones as nothing', () => {
  setHost(new HeadlessHost());
  expect(StorageUtil.getLocalData('seen', false)).toBe(false);
  StorageUtil.setLocalData('seen', true);
  StorageUtil.setLocalData('count', 0);
  expect([StorageUtil.getLocalData('seen', false), StorageUtil.getLocalData('count', 5)]).toEqual(['true', '0']);
  StorageUtil.setLocalData_Json('shown', { day: 3 });
  expect(StorageUtil.getLocalData_Json('shown')).toEqual({ day: 3 });
  expect([StorageUtil.getLocalData_Json('seen'), StorageUtil.getLocalData_Json('missing')]).toEqual([null, null]);
});
