/*
 * Plays social features with a client that has entered the world of a local server. Server.Execute
 * and the whisper feature cause events on the server side, and the tests then poll the client's
 * managers and windows with RunUntil, since answers take some frames to arrive. The later tests
 * cut the connection at a chosen moment and check that mail, whispers, friend requests and
 * half-typed text are right afterwards.
 */
namespace Kel.Tests;

public sealed class SocialOnServerTests : ClientTest
{
    [Fact]
    public void The_model_of_every_bot_tells_its_sex()
    {
        EnterWorld();
        Assert.All(Server.Roster.Bots, bot => Assert.Equal(bot.Sex, Helper.Instance.GetSexByModelID(bot.ModelId)));
    }

    [Fact]
    public void The_news_of_a_wedding_leads_to_its_lawn()
    {
        EnterWorld();
        (int map, Vector3 lawn) = MarryTemplateData.FindTemplate(1)!.findingPosCache.First();
        // The player is brought to the lawn's map first, so only a walk within one map remains.
        Server.Execute($"teleport {map}");
        RunUntil(() => SceneManager.Instance.CurMapModelID == map, seconds: 30);
        Seconds(3);
        QuickLinks.UserQuickJump(65, "");
        // The player's height is set to 0 before measuring, so the ground level does not count
        // towards the 3 units.
        RunUntil(() => Vector3.Distance(Player.MainPlayer.Position with { Y = 0 }, lawn) < 3, seconds: 60);
    }

    [Fact]
    public void A_shared_place_is_walked_to_unless_it_cannot_be_read()
    {
        EnterWorld();
        Player me = Player.MainPlayer;
        int map = SceneManager.Instance.CurMapModelID;
        Vector3 start = me.Position;
        // A place reads map^x^z. These are empty, one part short, without a usable number and
        // without a map number.
        foreach (string place in (string[])["", $"{map}^1", $"{map}^NaN^3", "渡^1^3"]) Follow(place);
        QuickLinks.UserQuickJump(70, "{\"str\":");
        Seconds(1);
        // The positions must be exactly equal: not even one step may be taken.
        Assert.Equal(start, me.Position);

        Open<UIMail>(UI_ID_ENUM.UIMail);
        // The invariant culture keeps a decimal point in the numbers whatever the machine's
        // language. The goal lies 3 units away, and passing 2 is enough.
        Follow(FormattableString.Invariant($"{map}^{start.X}^{start.Z + 3}"));
        Assert.False(UIManager.Instance.isActiveWindow(UI_ID_ENUM.UIMail));
        RunUntil(() => me.Position.Z > start.Z + 2);

        static void Follow(string place) => QuickLinks.UserQuickJump(70, new QuickLinkTarget(0, place).ToJson());
    }

    [Fact]
    public void What_came_while_the_connection_was_cut_is_there_afterwards()
    {
        EnterWorld();
        // The mail list is asked for before the cut, so that answer cannot hold the letter sent
        // later.
        MailManager.Instance.OnReqMailListMessage();
        Server.Execute("drop 2");
        Seconds(0.5f);
        Server.Execute("mail 1410001");
        Server.Execute("apply 闻磬");
        Server.Get<LocalServer.WhisperFeature>().Whisper(Server.Roster.Named("闻磬")!, Server.Players[0], "在吗");

        RunUntil(() => ChatManagerNew.Instance.unReadDic.Count == 1 && GameObjectManager.Instance.friendApplyList.Count == 1, seconds: 30);
        Open<UIMail>(UI_ID_ENUM.UIMail);
        RunUntil(() => MailManager.Instance.GetMailList().Count == 1);
    }

    [Fact]
    public void A_letter_that_was_emptied_as_the_connection_died_offers_nothing_more()
    {
        EnterWorld();
        Server.Execute("mail 1410001");
        Open<UIMail>(UI_ID_ENUM.UIMail);
        RunUntil(() => MailManager.Instance.GetMailList() is [{ goodsList.Count: 1 }]);

        Server.Execute("mute");
        // The goods are taken between the two commands; afterwards the letter itself must still be
        // listed, but with nothing in it.
        MailManager.Instance.OnReqModifyMailMessage([MailManager.Instance.GetMailList()[0].mailID], MailOperation.Take);
        Seconds(0.5f);
        Server.Execute("drop");
        RunUntil(() => MailManager.Instance.GetMailList() is [{ goodsList.Count: 0 }], seconds: 30);
    }

    [Fact]
    public void What_is_being_typed_to_one_partner_does_not_reach_another_after_an_outage()
    {
        EnterWorld();
        foreach (string name in (string[])["闻磬", "半窗月"])
            Server.Get<LocalServer.WhisperFeature>().Whisper(Server.Roster.Named(name)!, Server.Players[0], "在吗");
        Seconds(0.5f);
        UISocial window = Open<UISocial>(UI_ID_ENUM.UI_Social);
        Seconds(0.5f);
        long first = window.Find<UISocialContactChat>("Box/Main/Chat").player!.id;
        // Any partner but the one shown at first will do, so falling back to that first one is
        // noticed.
        SceneObject other = window.Object.GetAllBelow<UISocialPlayerItem>().First(row => row.playerData!.id != first).Object;
        window._OnClick("playerItem", other);
        long chosen = window.Find<UISocialContactChat>("Box/Main/Chat").player!.id;
        Assert.NotEqual(first, chosen);
        window.Find<TextInput>("Box/Main/Chat/Sprite_input").Value = "只说给你听";

        Server.Execute("drop");
        Seconds(10);
        // The chat is looked up afresh, so the check holds even if the outage replaced the window.
        UISocialContactChat chat = UISocial.Instance!.Find<UISocialContactChat>("Box/Main/Chat");
        Assert.Equal((chosen, "只说给你听"), (chat.player!.id, chat.Find<TextInput>("Sprite_input").Value));
    }
}
