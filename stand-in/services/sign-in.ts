/*
 * Signs users in to the agent portal and the motor system, and lets them renew a password.
 * `authenticateUser` returns a record that includes a user name and password for the motor system,
 * and `loginUserDetails` then expects these in its headers. A user whose password has expired gets
 * a message instead of the record until `changePassword` clears the mark. Portal refusals are sent
 * as messages in the reply, while a failed motor sign-in gets an empty object.
 */
import { Call, need, Refusal, refusing, Routes } from '../core';
import { agent, motorName, User, userByLogin } from '../users';

const EXPIRED = 'Password is expired, Please change your password';
const WRONG = 'Invalid user name or password';
const ONE_TIME_PASSWORD = '123456';
const PORTAL = 'POST /api/portal/portalservices/login';
const MOTOR = 'POST /api/portal/vivodservices';

const inErrMsg = ({ message }: Refusal) => ({ errMsg: message });

export const SIGN_IN: Routes = {
  [`${PORTAL}/authenticateUser`]: refusing(
    inErrMsg,
    ({ body }: Call<{ userName: string; pwd: string }>) => {
      need(body, 'userName', 'pwd');
      // The login id is in Base64 here, whereas the other portal routes take it as plain text.
      const user = userByLogin(plain(body.userName));
      // For an unknown login id the left side is undefined and never equals the decoded string, so
      // both mistakes get the same message.
      if (user?.password !== plain(body.pwd)) throw new Refusal(WRONG);
      return portalRecord(user);
    },
  ),

  [`${PORTAL}/forgotPassword`]: refusing(
    inErrMsg,
    ({ body }: Call<{ loginId: string; emailId: string }>) => {
      need(body, 'loginId', 'emailId');
      // Only the address in the request is put in lower case, so the user's own `emailId` has to
      // be in lower case to match.
      if (userByLogin(body.loginId)?.emailId !== body.emailId.toLowerCase()) {
        throw new Refusal('No user has this login id and e-mail address');
      }
      return { errMsg: ' ' };
    },
  ),

  [`${PORTAL}/changePassword`]: refusing(
    ({ message }) => ({ errMsgList: [message] }),
    ({ body }: Call<ChangePassword>) => {
      need(body, 'loginId', 'currPwd', 'changePwd', 'confirmPwd');
      const user = userByLogin(body.loginId);
      const password = plain(body.changePwd);
      // Comes before the rules for the new password. It also rules out an unknown user, so `user`
      // is defined from here on.
      if (user?.password !== plain(body.currPwd)) {
        throw new Refusal('The current password is not correct');
      }
      if (password !== plain(body.confirmPwd)) throw new Refusal('The new passwords differ');
      // Counts decoded characters, not the longer Base64 text: 'Welcome' has 7 and is refused.
      if (password.length < 8) throw new Refusal('The new password needs at least 8 characters');
      if (password === user.password) throw new Refusal('The new password was used before');
      // Stores the decoded password, because `authenticateUser` compares decoded text. With
      // `expired` cleared, `portalRecord` returns the full record again.
      Object.assign(user, { password, expired: false, status: 'Y' } satisfies Partial<User>);
      return { errMsgList: null };
    },
  ),

  'POST /api/backend/login/validatePWDExpiryOTP': refusing(
    inErrMsg,
    ({ body }: Call<{ userName: string; otp: string }>) => {
      need(body, 'userName', 'otp');
      if (!userByLogin(body.userName)?.expired || body.otp !== ONE_TIME_PASSWORD) {
        throw new Refusal('The one-time password is not correct');
      }
      return { errMsg: null };
    },
  ),

  [`${MOTOR}/loginUserDetails`]: ({ headers }) => {
    const user = userByMotorName(headers['username']);
    const known = user && headers['password'] === motorPassword(user);
    // The headers hold text, so 'null' is a word here and not a missing value. `known` is a
    // constant that includes the test of `user`, so TypeScript knows that `user` is defined below.
    if (!known || headers['windowsusername'] !== 'null' || headers['seqcryplaw'] !== 'No')
      return {};
    return { username: motorName(user), wpwd: 'accepted', partyCode: user.partyCode };
  },

  [`${MOTOR}/getUserBlockData`]: ({ body }: Call<{ userName: string }>) => {
    need(body, 'userName');
    return 'Not blocked';
  },

  [`${MOTOR}/getModuleDetails`]: ({ body }: Call<{ userName: string }>) => {
    need(body, 'userName');
    const roles = userByMotorName(body.userName)?.roles ?? [];
    // Entries at odd positions become numbers: `['A', '7', 'B', '9']` is sent as `['A', 7, 'B',
    // 9]`. The order of `roles` therefore matters.
    return roles.map((role, at) => (at % 2 ? Number(role) : role));
  },

  'GET /api/backend/masterservice/Services/MasterData/getApiKey': ({ query }) =>
    agent(query['agentcode'] ?? '') ?? { errMsg: 'Unknown agent code' },
};

interface ChangePassword {
  loginId: string;
  currPwd: string;
  changePwd: string;
  confirmPwd: string;
}

/**
 * Returns the agent portal's data about a user. Optional fields, such as the login id, are left
 * out.
 */
function portalRecord(user: User) {
  // Reached only after the password was found correct, so a wrong password never reveals that it
  // has expired.
  if (user.expired) return { errMsg: EXPIRED };
  return {
    status: user.status,
    userName: user.name,
    quorvelUserId: `Q${user.agentId}`,
    emailId: user.emailId,
    agencyCode: user.agentId,
    zividoCredentials: {
      username: motorName(user),
      password: Buffer.from(motorPassword(user), 'latin1').toString('base64'),
    },
  };
}

/** Decodes a login id or password, which is sent in Base64 with one byte for each character. */
function plain(encoded: string): string {
  return Buffer.from(encoded, 'base64').toString('latin1');
}

function motorPassword(user: User): string {
  return `motor-${user.agentId}`;
}

/**
 * Motor user names are the login id with an 'm' in front: 'magent' leads to 'agent'. The default
 * covers a missing header, which finds no user.
 */
function userByMotorName(name = ''): User | undefined {
  return name.startsWith('m') ? userByLogin(name.slice(1)) : undefined;
}
