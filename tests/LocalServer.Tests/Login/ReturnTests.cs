/*
 * Raises a question to the bride, breaks or replaces her connection, and checks whether she is
 * asked again. Ask brings a question about and IsAsked looks for it among the messages of the
 * current Bride client, so Bride must be reassigned after each return. Reconnect resumes with the
 * old login, while Return logs in anew beside a connection that may still be open. The remaining
 * tests cover an offer made during a return and a dungeon run that outlives its first connection.
 */
using com.proto;

namespace Kel.LocalServer.Tests;

/// <summary>Whoever comes back finds everything as it stands, and is asked again what still waits for an answer.</summary>
public sealed class ReturnTests : CoupleTest
{
    private const int Kiln = 1011;
    private const int Salve = 1211027;

    /// <summary>
    /// A new value needs a case in Ask, which otherwise raises nothing, and an arm in IsAsked,
    /// whose default arm looks for a friendship request.
    /// </summary>
    public enum Question { Match, Roll, Guild, Team, Proposal, Gems, Friendship }

    /// <summary>
    /// Looked up at each use, because Bride is replaced whenever she comes back.
    /// </summary>
    private Player Courted => PlayerOf(Bride);

    /// <summary>
    /// Gems is left out, since that question lapses on a reconnect and has its own test.
    /// </summary>
    [Theory]
    [InlineData(Question.Match)]
    [InlineData(Question.Roll)]
    [InlineData(Question.Guild)]
    [InlineData(Question.Team)]
    [InlineData(Question.Proposal)]
    [InlineData(Question.Friendship)]
    public void What_waits_for_an_answer_is_asked_again_after_an_outage_and_after_a_new_login(Question question)
    {
        Ask(question);
        Assert.True(IsAsked(question));

        Bride = Reconnect(Bride);
        Bride.LoadMap();
        Assert.True(IsAsked(question));

        // The server has not noticed that the line is dead.
        Bride = Return("阿妹");
        // After a new login the pending request is found in the relation list, which the client
        // has to ask for.
        if (question == Question.Friendship) Bride.Send(new ReqRelationListMessage { type = RelationType.Apply });
        Assert.True(IsAsked(question));

        // A mere change of map must not repeat the question. IsAsked has already taken the earlier
        // messages, so only a new one would count.
        Server.Execute("@阿妹 teleport 601");
        Bride.LoadMap();
        Assert.False(IsAsked(question));
    }

    [Fact]
    public void A_question_about_gems_lapses_with_the_window_that_would_say_what_they_pay_for()
    {
        Ask(Question.Gems);
        Assert.True(IsAsked(Question.Gems));
        Bride = Reconnect(Bride);
        Bride.LoadMap();
        Assert.False(IsAsked(Question.Gems));
    }

    [Fact]
    public void What_falls_while_a_player_is_coming_back_is_offered_once()
    {
        // The offer is made after the reconnect but before the map is loaded. Sending it both at
        // once and on loading would give two lists, and IsAsked accepts only one.
        Player player = Courted;
        Bride = Reconnect(Bride);
        Server.Get<RollFeature>().Offer([player], [new Amount(Salve, 1)]);
        Bride.LoadMap();
        Assert.True(IsAsked(Question.Roll));
    }

    [Fact]
    public void A_new_login_after_a_silent_loss_goes_on_in_the_dungeon()
    {
        Server.Execute($"@阿妹 dungeon {Kiln}");
        MapLine run = Courted.Line!;
        // Keeps hold of the old connection, which stays open while Bride moves to the new one.
        HeadlessClient silent = Bride;
        silent.LoadMap();

        Bride = Return("阿妹");
        Assert.Same(run, Courted.Line);
        Assert.Equal(ErrorCode.LoggedInElsewhere, Refusal(silent));

        // What the old connection still sends moves nobody.
        silent.Send(new ReqQuitInstanceMessage { id = run.Id });
        silent.Dispose();
        // Waits until the linger time has passed, so that a removal set off by the old
        // connection's end would show.
        Server.Advance(RoleFeature.LingerMilliseconds / 1000 + 5);
        Assert.Same(run, Courted.Line);
    }

    private void Ask(Question question)
    {
        HeadlessClient[] both = [Groom, Bride];
        switch (question)
        {
            case Question.Match:
                Server.Execute("@阿郎 level 30");
                Server.Execute("@阿妹 level 30");
                // Both sides have to sign up before a match can be found, and the five seconds
                // that follow leave time for it.
                foreach (HeadlessClient client in both) client.Send(new ReqBattleGroundMappingMessage { battleGroundModelId = 1, mappingState = 1 });
                Server.Advance(5);
                break;
            case Question.Roll:
                Server.Get<RollFeature>().Offer([PlayerOf(Groom), Courted], [new Amount(Salve, 1)]);
                break;
            case Question.Guild:
                Server.Execute("@阿郎 guild 听更小筑");
                Groom.Send(new ReqUnionBaseMessage { baseType = UnionBase.INVITE, param1 = "阿妹" });
                break;
            case Question.Team:
                Groom.Send(new ReqClickInteractMessage { type = InteractType.InviteTeam, targetID = Bride.RoleId });
                break;
            case Question.Proposal:
                Propose(Groom, Bride);
                break;
            case Question.Gems:
                Server.Execute($"@阿妹 give {ItemIds.Gems} 1000");
                // The callback is empty because the test needs the question alone and never
                // answers it.
                Server.Get<BoundGemFeature>().TryPay(Courted, new Amount(ItemIds.BoundGems, 2 * Price + 1), static () => { });
                break;
            case Question.Friendship:
                Adult("路人", RoleRules.Female);
                Server.Execute("@阿妹 apply 路人");
                break;
        }
    }

    /// <summary>
    /// Takes the messages it inspects, so a second call sees only what has arrived since. Exactly
    /// one must be there, which makes a doubled question fail like a missing one.
    /// </summary>
    private bool IsAsked(Question question) => question switch
    {
        Question.Match => Bride.Take<ResBattleGroundMappingMessage>().Count == 1,
        Question.Roll => Bride.Take<ResPushRollsMessage>() is [{ equip.Count: 1, countDown: > 0 }],
        Question.Guild => Bride.Take<ResUnionInviteMessage>().Count == 1,
        Question.Team => Bride.Take<ResClickInteractMessage>().Count == 1,
        Question.Proposal => News(Bride).SequenceEqual([MarriageNews.Proposal]),
        Question.Gems => Bride.Take<ResBindGoldDifiMessage>().Count == 1,
        _ => Bride.Take<ResClickInteractMessage>().Count == 1
            || Bride.Take<ResRelationListMessage>().Exists(static list => list is { type: RelationType.Apply, playerSnaps.Count: 1 }),
    };
}
