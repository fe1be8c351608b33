import {frameOf, type FrameKind} from './frames'
import {agent, candidate, client, recruiter} from './profiles'

jest.mock('../text/random', () => ({uniqueId: () => 'new'}))
jest.useFakeTimers({now: 0})

const me = {
  token: 'T',
  userId: 'me',
  userName: 'I',
  avatarUrl: 'pic',
  channelNo: 'mine',
  sno: 's1',
  deviceInfo: '',
  selfPhone: '',
  groupIdList: [],
}
const dialog = {sid: 7, sno: 's7', fid: 'one', toId: 'two', channelNo: 'web'}

const profiles = {agent, candidate, client, recruiter}

// The servers have known these frames for long, each side with its own oddities.
test.each<[keyof typeof profiles, FrameKind, Record<string, unknown>, string]>([
  [
    'agent',
    'tokenCheck',
    {},
    '{"lwp":"/reg","header":{"flowId":"new","token":"T"},"body":{"type":9001,"flowId":"new","deviceId":"xxx","userType":2}}',
  ],
  [
    'candidate',
    'tokenCheck',
    {},
    '{"lwp":"/reg","header":{"flowId":"new","token":"T"},"body":{"type":9001,"flowId":"new","channelNo":"mine","userType":1,"hasValidSession":false,"deviceId":"app"}}',
  ],
  [
    'agent',
    'text',
    {body: '{}'},
    '{"lwp":"/sendNormalMessage","body":{"sno":"s7","fid":"me","ftype":1,"toId":"one","type":10001,"body":"{}","createTime":"1970-01-01 08:00:00","updateTime":"1970-01-01 08:00:00","flowId":"new","channelNo":"web","markread":0,"sid":7}}',
  ],
  [
    'client',
    'text',
    {body: '{}'},
    '{"lwp":"/sendNormalMessage","body":{"sno":"s1","fid":"me","ftype":0,"toId":"two","type":10001,"body":"{}","createTime":0,"updateTime":0,"flowId":"new","channelNo":"mine","markread":0}}',
  ],
  [
    'client',
    'video',
    {body: '{}'},
    '{"lwp":"/sendNormalMessage","body":{"sno":"s7","fid":"me","ftype":0,"toId":"two","type":10008,"body":"{}","createTime":0,"updateTime":0,"flowId":"new","channelNo":"mine","markread":0},"header":{"flowId":"new","token":""}}',
  ],
  [
    'client',
    'card',
    {body: '{}'},
    '{"lwp":"/sendNormalMessage","body":{"sno":"s7","channelNo":"mine","fid":"me","ftype":0,"toId":"two","type":10006,"createTime":0,"updateTime":0,"flowId":"new","body":"{}","markread":0},"code":0,"errorMsg":"错误内容"}',
  ],
  [
    'agent',
    'receipt',
    {id: undefined},
    '{"lwp":"/sendFunctionMessage","header":{"flowId":"new","token":"T"},"body":{"sno":"s7","fid":"me","type":20002,"flowId":"new","ftype":1,"channelNo":"web","sid":7,"id":0}}',
  ],
  [
    'recruiter',
    'receipt',
    {id: undefined},
    '{"lwp":"/sendFunctionMessage","header":{"flowId":"new","token":"T"},"body":{"sno":"s7","fid":"me","type":20002,"flowId":"new","ftype":1,"channelNo":"web","sid":7,"toId":"one"}}',
  ],
  [
    'client',
    'receipt',
    {id: 5},
    '{"lwp":"/sendFunctionMessage","body":{"sno":"s7","fid":"me","type":20002,"flowId":"new","channelNo":"web","ftype":0,"toId":"two","id":5,"markread":0,"sid":7}}',
  ],
  [
    'candidate',
    'receipt',
    {id: 5},
    '{"lwp":"/sendFunctionMessage","body":{"sno":"s7","fid":"me","type":20002,"flowId":"new","channelNo":"web","ftype":0,"toId":"two","id":5,"sid":7}}',
  ],
])('the %s sends %s', (name, kind, given, expected) =>
  expect(JSON.stringify(frameOf(kind, {profile: profiles[name], me, dialog}, given))).toBe(expected),
)
