import { ackApiMsgToSchemaMap } from './def/answers';
import type { SchemaNode } from './def/answers/schema';
import type { Answer } from './def/MsgEnvelope';

type PlainObject = Record<string, unknown>;

const isPlainObject = (value: unknown): value is PlainObject => typeof value === 'object' && value !== null && !Array.isArray(value);

/** A default is never handed out itself: readers may change what they get. */
const freshDefault = (node: SchemaNode) =>
  isPlainObject(node.default) ? { ...node.default } : Array.isArray(node.default) ? [...node.default] : node.default;

/** An answer with every declared field present and no other. Answers without a schema come back as they are. */
export function handleServerResponse(name: string, ack: Answer): Answer {
  if (!Object.hasOwn(ackApiMsgToSchemaMap, name)) {
    console.error('未找到路由' + name + '对应的schema');
    return ack;
  }
  return applySchema(ack, ackApiMsgToSchemaMap[name as keyof typeof ackApiMsgToSchemaMap]) as Answer;
}

function applySchema(value: unknown, node: SchemaNode | null | undefined): unknown {
  if (typeof node !== 'object' || node === null) return {};
  if (node.type === 'object') return applyObject(value ?? freshDefault(node), node);
  if (node.type === 'array') {
    const entries = (Array.isArray(value) ? value : (freshDefault(node) ?? [])) as unknown[];
    return entries.map(entry => applySchema(entry, node.element));
  }
  return value ?? freshDefault(node);
}

function applyObject(source: unknown, node: SchemaNode): unknown {
  if (!isPlainObject(source)) return freshDefault(node);
  const { properties, additionalProperties } = node;
  if (!properties && !additionalProperties) return source;

  const result: PlainObject = {};
  for (const [key, field] of Object.entries(properties ?? {})) {
    result[key] = applySchema(Object.hasOwn(source, key) ? source[key] : undefined, field);
  }
  if (!additionalProperties) return result;
  for (const key of Object.keys(source)) {
    // assigning to this key would change the object's prototype
    if (key === '__proto__' || (properties && Object.hasOwn(properties, key))) continue;
    result[key] = applySchema(source[key], additionalProperties);
  }
  return result;
}
