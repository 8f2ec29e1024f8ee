using System.Data.Common;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using com.proto;

namespace Kel.LocalServer;

public enum LoginText
{
    LoginExpired = 1050001,
    KickedByOperator = 1050002,
    ClosedForMaintenance = 1050003,
    ServerStops = 1050007,
}

/// <summary>Who is at the other end: registration, login, reconnect, logout and the heartbeat.</summary>
public sealed class LoginFeature : Feature
{
    private const string RegistrationChannel = "100";
    private const int GateId = 1;
    private const int MaxFailedLogins = 10;
    private const int BackToRoleChoice = 1;

    // A client that lost its server tries for some 20 seconds, and longer while its machine sleeps.
    private const long LongestAbsence = 10 * Calendar.Minute;

    /// <summary>The accounts whose login is from before the server's start, and has not been taken up since.</summary>
    private readonly HashSet<long> _leftOver = [];

    private AccountStore _accounts = null!; // made in Start

    private RoleFeature Roles => Server.Get<RoleFeature>();
    private OpenLogins Logins => Server.State<OpenLogins>();

    public override void Start() => _accounts = new AccountStore(Server.Database);

    // Whoever played when the server stopped may go on; a login that nobody takes up again ends.
    [On]
    private void OnStarted(Started _)
    {
        _leftOver.UnionWith(Logins.Keys);
        Server.After(LongestAbsence, () =>
        {
            foreach (long userId in _leftOver) Logins.Remove(userId);
        });
    }

    /// <summary>Sends the client back to its login page, where it shows the reason.</summary>
    public void Kick(Session session, LoginText reason)
    {
        LogOut(session);
        session.Send(new ResKickoutPlayerMessage { reason = Server.Text((int)reason), reasonID = (int)reason });
    }

    [Handles(SessionState.Any)]
    private void OnHeartbeat(Session session, Login_HeartBeatMessage request) =>
        session.Send(new Login_HeartBeatMessage { id = request.id, systime = Server.Now });

    [Handles(SessionState.Any)]
    private void OnLogin(Session session, Login_ReqTokenLoginMessage request)
    {
        if (session.IsLoggingIn) return;

        LogOut(session);
        if (session.FailedLogins >= MaxFailedLogins)
        {
            session.Refuse(ErrorCode.TooManyAttempts);
            session.Close("too many failed logins");
            return;
        }
        if (!SameSecret(request.stoken, LoginProof.ForLogin(request)))
        {
            Fail(session, ErrorCode.BadProof);
            return;
        }

        var account = _accounts.Find(request.username);
        bool registers = request.channel == RegistrationChannel;

        // The quick login names the account after the device, and makes it on first use.
        bool isNewGuest = account is null && request.username == request.imei;
        if (registers && account is not null) Fail(session, ErrorCode.AccountTaken);
        else if (registers || isNewGuest) Register(session, request.username, request.token);
        else if (account is null) Fail(session, ErrorCode.NoSuchAccount);
        else CheckSlowly(session, () => account.Password.Matches(request.token) ? account : null, ErrorCode.WrongPassword);
    }

    [Handles(SessionState.Anonymous)]
    private void OnReconnect(Session session, ReqReconnectMessage request)
    {
        if (session.IsLoggingIn) return;

        if (request.login is null
            || !SameSecret(request.login.stoken, LoginProof.ForReconnect(request.login))
            || !Logins.TryGetValue(request.userid, out var login)
            || !login.Accepts(request.loginToken)
            || login.RoleId == 0
            || login.RoleId != request.playerid)
        {
            Kick(session, LoginText.LoginExpired);
            return;
        }

        // The client often notices a dead connection before we do.
        if (SessionOf(login.UserId) is { } old)
        {
            old.Login = null;
            old.Close("it has reconnected");
        }
        session.Login = login;
        _leftOver.Remove(login.UserId);
        Roles.Resume(session, login.RoleId);
    }

    [Handles(SessionState.Any)]
    private void OnLogout(Session session, Login_ReqLoginOutGameMessage request)
    {
        if (request.outType == BackToRoleChoice) Roles.StopPlaying(session);
        else LogOut(session);
    }

    [ConsoleCommand("account", "makes an account")]
    private void MakeAccount(string name, string password)
    {
        if (!IsWellFormed(name, password)) throw new ConsoleException("A name has 3 to 64 characters, a password 6 to 64.");
        if (_accounts.Create(name, PasswordHash.Of(password, Server.Options.Driven)) is null)
            throw new ConsoleException($"'{name}' exists already.");
    }

    private void Register(Session session, string name, string password)
    {
        if (!IsWellFormed(name, password)) Fail(session, ErrorCode.MalformedAccount);
        else
        {
            CheckSlowly(
                session,
                () => _accounts.Create(name, PasswordHash.Of(password, Server.Options.Driven)),
                ErrorCode.AccountTaken);
        }
    }

    /// <summary>Finds the account in the background, since hashing takes long, and so may the file.</summary>
    private void CheckSlowly(Session session, Func<Account?> find, ErrorCode otherwise)
    {
        session.IsLoggingIn = true;
        Server.InBackground(FindOrExplain, result =>
        {
            session.IsLoggingIn = false;
            if (session.IsClosed) return;

            if (result.Account is { } account) Admit(session, account);
            else if (result.Refusal == ErrorCode.ServerFault) session.Refuse(ErrorCode.ServerFault);
            else Fail(session, result.Refusal);
        });

        (Account? Account, ErrorCode Refusal) FindOrExplain()
        {
            try
            {
                return (find(), otherwise);
            }
            catch (Exception error)
            {
                // Whatever it is, the client is to hear of it, and to have another try.
                Log.Fault($"Server: the accounts can't be used: {(error is DbException ? error.Message : error)}");
                return (null, ErrorCode.ServerFault);
            }
        }
    }

    private void Admit(Session session, Account account)
    {
        if (SessionOf(account.Id) is { } other)
        {
            CutOff(other);
            other.Refuse(ErrorCode.LoggedInElsewhere);
        }
        session.Login = Logins[account.Id] = new AccountLogin(account.Id);
        _leftOver.Remove(account.Id);

        var reply = new Login_ResTokenLoginMessage
        {
            account = account.Name,
            userID = account.Id,
            gateID = GateId,
            loginToken = session.Login.IssueToken(),
        };
        Server.Get<ServerListFeature>().ListServers(reply);
        reply.roleinfos.AddRange(Roles.BestRolePerServer(account.Id));
        session.Send(reply);
    }

    private void LogOut(Session session)
    {
        if (session.Login is not { } login) return;

        Roles.StopPlaying(session);
        Logins.Remove(login.UserId);
        session.Login = null;
    }

    /// <summary>
    /// As if its connection had been lost, which may well be so without a word. Its role stands as it is, for the next login to go on with.
    /// </summary>
    private void CutOff(Session session)
    {
        Server.Raise(new Disconnected(session));
        session.Player = null;
        session.Login = null;
    }

    private Session? SessionOf(long userId) => Server.Sessions.FirstOrDefault(session => session.Login?.UserId == userId);

    private static void Fail(Session session, ErrorCode error)
    {
        session.FailedLogins++;
        session.Refuse(error);
    }

    private static bool IsWellFormed(string name, string password) =>
        name.Length is >= 3 and <= 64
        && password.Length is >= 6 and <= 64
        && !name.Any(letter => char.IsControl(letter) || char.IsWhiteSpace(letter));

    private static bool SameSecret(string given, string expected) =>
        CryptographicOperations.FixedTimeEquals(MemoryMarshal.AsBytes(given.AsSpan()), MemoryMarshal.AsBytes(expected.AsSpan()));

    /// <summary>By account.</summary>
    private sealed class OpenLogins : Dictionary<long, AccountLogin>;
}
