/*
 * Plays logins, role handling, reconnects and restarts against a local server through
 * HeadlessClient connections and checks the answers. Connect gives a bare connection, InLobby one
 * that is logged in, and InWorld or At one whose role stands on a map. Refusal and Take then read
 * what the server sent, while Server.Execute and Server.Advance set its state and its time. Some
 * tests also stop the server or read its records, and there the order of saving, closing and
 * reading decides the result.
 */
using System.Text;
using com.proto;

namespace Kel.LocalServer.Tests;

public sealed class LoginTests : ServerTest
{
    [Fact]
    public void An_account_opens_only_with_its_password_which_is_kept_nowhere()
    {
        HeadlessClient client = Connect();
        client.LogIn("watchman");
        Assert.Equal(ErrorCode.NoSuchAccount, Refusal(client));
        client.LogIn("watchman", "short", register: true);
        Assert.Equal(ErrorCode.MalformedAccount, Refusal(client));
        client.LogIn("watchman", register: true);
        Assert.NotEmpty(client.Account!.serverlist);

        HeadlessClient other = Connect();
        // Differs from the registered name only in its capital, so account names must be compared
        // without regard to case.
        other.LogIn("Watchman", register: true);
        Assert.Equal(ErrorCode.AccountTaken, Refusal(other));
        other.LogIn("watchman", "another-password");
        Assert.Equal(ErrorCode.WrongPassword, Refusal(other));
        // The password is right and only the proof in stoken is not, so the password alone opens
        // nothing.
        other.Send(new Login_ReqTokenLoginMessage { username = "watchman", token = HeadlessClient.Password, stoken = "guess" });
        Assert.Equal(ErrorCode.BadProof, Refusal(other));
        Assert.Null(other.Account);

        // The refusals have left this connection usable. Its login now reaches the same account
        // and pushes the first client out.
        other.LogIn("watchman");
        Assert.Equal(client.Account.userID, other.Account!.userID);
        Assert.Equal(ErrorCode.LoggedInElsewhere, Refusal(client));

        // The server is closed before its files are read. Latin1 maps each byte to one character,
        // so plain text can be found even in binary files, and finding the account name shows that
        // the search reaches the account's record.
        Disconnect();
        Server.Dispose();
        string kept = string.Concat(Directory.GetFiles(Folder["server"]).Select(file => File.ReadAllText(file, Encoding.Latin1)));
        Assert.Contains("watchman", kept);
        Assert.DoesNotContain(HeadlessClient.Password, kept + string.Concat(Logged.Lines));
    }

    [Fact]
    public void Guessing_ends_the_connection()
    {
        HeadlessClient client = Connect();
        // Stops at the first closed connection, so the server may cut the guessing off anywhere up
        // to the twentieth attempt.
        for (int guess = 0; guess < 20 && !client.IsClosed; guess++) client.LogIn($"nobody{guess}");
        Assert.True(client.IsClosed);
    }

    /// <summary>
    /// One character is too short and seven are too long. The full-width ｗａｔｃｈ collides with Watch,
    /// so width and case are folded before names are compared. Invisible fillers, a compatibility
    /// ideograph and a Cyrillic letter that looks like M are forbidden. 半窗月 is taken although no
    /// role made here bears it. The last two rows fail for job 4 and for sex 7, not for their
    /// names.
    /// </summary>
    [Theory]
    [InlineData("甲", 1, 2, ErrorCode.NameLength)]
    [InlineData("一二三四五六七", 1, 2, ErrorCode.NameLength)]
    [InlineData("a'[b]", 1, 2, ErrorCode.NameForbidden)]
    [InlineData("半窗月", 1, 2, ErrorCode.NameTaken)]
    [InlineData("提灯", 1, 2, ErrorCode.NameTaken)]
    [InlineData("ｗａｔｃｈ", 1, 2, ErrorCode.NameTaken)]
    [InlineData("\uFFA0\uFFA0\uFFA0", 1, 2, ErrorCode.NameForbidden)]
    [InlineData("提灯\u3164", 1, 2, ErrorCode.NameForbidden)]
    [InlineData("提\uF9D1灯", 1, 2, ErrorCode.NameForbidden)]
    [InlineData("更楼驿站", 1, 2, ErrorCode.NameForbidden)]
    [InlineData("葛伯", 1, 2, ErrorCode.NameForbidden)]
    [InlineData("一号ＧＭ", 1, 2, ErrorCode.NameForbidden)]
    [InlineData("G\u041C", 1, 2, ErrorCode.NameForbidden)]
    [InlineData("牧灵人", 4, 2, ErrorCode.OccupationClosed)]
    [InlineData("无名氏", 1, 7, ErrorCode.OccupationClosed)]
    public void A_role_that_breaks_the_rules_is_not_made(string name, int job, int sex, ErrorCode error)
    {
        // These two roles supply taken names for the cases above, and the final count of 2 shows
        // that the refused request added none.
        InWorld("提灯");
        InWorld("Watch");
        HeadlessClient client = InLobby();
        client.Send(new ReqCreateCharacterMessage { name = name, job = job, sex = sex });

        Assert.Equal(error, Refusal(client));
        Assert.Equal(2, Server.Get<RoleFeature>().Players.Count);
    }

    /// <summary>
    /// Sigma holds the letters gm, which are refused in 一号ＧＭ, but here they lie inside a longer
    /// Latin word.
    /// </summary>
    [Fact]
    public void A_harmless_name_may_hold_a_forbidden_word_within_a_longer_one() => Assert.NotEqual(0, InWorld("Sigma").RoleId);

    [Fact]
    public void Only_its_owner_plays_or_deletes_a_role()
    {
        HeadlessClient owner = InWorld();
        // With outType 1 the role leaves the world but the connection stays logged in, so the
        // owner can still delete it below.
        owner.Send(new Login_ReqLoginOutGameMessage { outType = 1 });
        HeadlessClient thief = InLobby();
        // The thief sends the owner's userid, so the server must go by the account of the
        // connection and not by the one in the message.
        thief.Send(new ReqSelectPlayerMessage { userid = owner.Account!.userID, playerid = owner.RoleId });
        thief.Send(new ReqDeletePlayerMessage { userid = owner.Account.userID, playerid = owner.RoleId });
        Assert.Equal(ErrorCode.NoSuchRole, Refusal(thief));
        Assert.NotEqual(0, thief.Take<ResDeletePlayerMessage>().Single().state);

        owner.Send(new ReqDeletePlayerMessage { playerid = owner.RoleId });
        // Asks for the role list anew. Earlier lists may be among the messages taken, so only the
        // last one counts.
        owner.Send(new ReqSelectServerMessage { serverID = HeadlessClient.FirstServer });
        Assert.Equal(0, owner.Take<ResDeletePlayerMessage>().Single().state);
        Assert.Empty(owner.Take<ResPlayerListMessage>()[^1].playerlist);
    }

    [Fact]
    public void A_full_server_admits_only_its_own_and_a_closed_one_nobody()
    {
        HeadlessClient resident = InWorld();
        // The newcomer is turned away, while the resident, who has a role here, can leave and
        // enter again.
        Server.Execute("state 1 full");
        Assert.Equal(ErrorCode.ServerFull, Refusal(InLobby()));
        resident.Send(new Login_ReqLoginOutGameMessage { outType = 1 });
        resident.Send(new ReqSelectPlayerMessage { playerid = resident.RoleId });
        resident.LoadMap();

        Server.Execute("state 1 maintenance");
        Assert.NotEmpty(resident.Take<ResKickoutPlayerMessage>().Single().reason);
        Assert.Equal(ErrorCode.ServerInMaintenance, Refusal(InLobby("account-提灯", register: false)));
    }

    /// <summary>
    /// One second lies within the time for which a dropped role lingers, the other value five
    /// seconds past it. Both must resume at the same place.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(RoleFeature.LingerMilliseconds / 1000 + 5)]
    public void A_reconnect_needs_the_token_and_resumes_where_the_role_stood(int secondsAway)
    {
        HeadlessClient first = At(600, 100, 100);
        first.Dispose();
        Server.Advance(secondsAway);
        var login = new Login_ReqTokenLoginMessage();
        login.stoken = LoginProof.ForReconnect(login);
        var request = new ReqReconnectMessage
        {
            login = login,
            userid = first.Account!.userID,
            playerid = first.RoleId,
            loginToken = "guess",
        };

        HeadlessClient second = Connect();
        second.Send(request);
        Assert.Single(second.Take<ResKickoutPlayerMessage>());

        // The wrong token has not used up the connection: it sends the same request again, now
        // with the token of the first login.
        request.loginToken = first.Account.loginToken;
        second.Send(request);
        Assert.True(second.Take<ResPlayerInfoMessage>().Single().reconnected);
        ResEnterMapMessage entry = second.LoadMap();
        Assert.Equal((600, new Vector3(100, 0, 100)), (entry.mapModelID, entry.position!.ToPoint()));
        Assert.NotNull(PlayerOf(second).Session);
    }

    [Fact]
    public void A_restart_throws_nobody_out_who_is_back_within_minutes()
    {
        HeadlessClient first = At(600, 100, 100);
        HeadlessClient late = InWorld("看客");
        HeadlessClient gone = InWorld("过客");
        // This client logs out by itself and so gives up its login, while the other two are cut
        // off by the restart.
        gone.Send(new Login_ReqLoginOutGameMessage());
        Restart();

        HeadlessClient back = Reconnect(first);
        Assert.True(back.Take<ResPlayerInfoMessage>().Single().reconnected);
        Assert.Equal(new Vector3(100, 0, 100), back.LoadMap().position!.ToPoint());
        Assert.Single(Reconnect(gone).Take<ResKickoutPlayerMessage>());

        // The connection may drop at the very moment at which those who stayed away lose their login.
        Pass(595, back);
        // The drop comes after 595 seconds and the return 10 later, 605 in all. Whoever had come
        // back keeps the login across that point; whoever never did has lost it.
        back.Dispose();
        Server.Advance(10);
        Assert.True(Reconnect(first).Take<ResPlayerInfoMessage>().Single().reconnected);
        Assert.Single(Reconnect(late).Take<ResKickoutPlayerMessage>());
    }

    [Fact]
    public void A_character_that_cannot_be_saved_does_not_keep_the_others_from_it()
    {
        Character first = PlayerOf(InWorld("提灯")).Character;
        Character second = PlayerOf(InWorld("看客")).Character;
        PassSecondAndSave();
        (first.Level, second.Level) = (7, 7);
        // JSON has no number for NaN, so this record cannot be written.
        first.Player!.Position = new Vector3(float.NaN);
        PassSecondAndSave();
        first.Player.Position = Vector3.Zero;

        Assert.Single(Logged.Faults);
        Logged.Clear();
        // The first record still holds level 1 from the earlier save and the second the new 7, so
        // a failed write leaves the old state in place.
        Assert.Equal([1, 7], Server.Database.Query(
            "SELECT state ->> 'Level' FROM records WHERE state ->> 'UserId' > 0 ORDER BY key", row => row.GetInt32(0)));
    }

    [Fact]
    public void A_killed_server_has_kept_all_but_the_last_second()
    {
        Server.Execute("newcomers guided");
        HeadlessClient client = At(600, 100, 100);
        client.Send(
            new ReqPersonAttributeChangeMessage { attr = new AttributeChanged { type = 3, changevalue = 2, functionValue = { 201 } } });
        client.Send(new ReqPersonAttributeChangeMessage { attr = new AttributeChanged { type = 26, changevalue = 100 } });
        // Claims level 60, but level 1 is read back below: a client cannot raise its own level.
        client.Send(new ReqPersonAttributeChangeMessage { attr = new AttributeChanged { type = 1, value1 = 60, changevalue = 60 } });
        Server.Execute("clock +40d");
        PassSecondAndSave();
        client.Move(new Vector3(103, 0, 100));
        PassSecondAndSave();

        // The files as a kill would leave them: nothing closed, the write-ahead log not folded in.
        Directory.CreateDirectory(Folder["killed"]);
        // The pattern takes the database and its side files together. The copy must come before
        // the shutdown, which could fold the log in and hide a loss.
        foreach (string file in Directory.GetFiles(Folder["server"], "server.db*")) File.Copy(file, Folder[$"killed/{Path.GetFileName(file)}"]);
        Disconnect();
        Server.Dispose();
        Server = Start(Folder["killed"]);
        // The clock was moved on by 40 days after the login, so this holds only if the time last
        // seen is renewed while the role is in the world.
        Assert.True(Of(client).LastSeenAt > Server.Now - Calendar.Day);

        HeadlessClient back = InLobby("account-提灯", register: false);
        back.Send(new ReqSelectPlayerMessage { playerid = client.RoleId });
        ResPlayerInfoMessage info = back.Take<ResPlayerInfoMessage>().Single();
        PlayerAttribute role = info.playerAttribute!;
        Assert.Equal(("提灯", 1, 2), (role.name, role.level, role.functionId));
        Assert.Equal((201, 100), (role.functionValue.Single(), role.noviceGuideValue.Single()));
        Assert.Equal((600, 103), (role.mapModelID, info.position!.x));
    }
}
