using System.Security.Cryptography;
using System.Text;

namespace com.proto;

/// <summary>
/// The <c>stoken</c> of a login or reconnect request. Both ends must use the same two keys, which are settings
/// (environment variables). Neither keys nor proofs may be logged.
/// </summary>
public static class LoginProof
{
    private static readonly string LoginKey = Setting("KEL_LOGIN_PROOF_KEY", "5d1f0c7a93be4e62a8d47b10c9f3e6a4");
    private static readonly string ReconnectKey = Setting(
        "KEL_RECONNECT_PROOF_KEY", "b82e6f49d07c41a5963e1ad8f52c70db");

    public static string ForLogin(Login_ReqTokenLoginMessage login) => Compute(login, LoginKey);

    public static string ForReconnect(Login_ReqTokenLoginMessage login) => Compute(login, ReconnectKey);

    public static string Compute(Login_ReqTokenLoginMessage login, string key)
    {
        string text = FormattableString.Invariant($"{login.channel},{login.servertime},{login.imei},{key}");
        return Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(text)));
    }

    private static string Setting(string name, string unset) =>
        Environment.GetEnvironmentVariable(name) is { Length: > 0 } value ? value : unset;
}
