/*
 * Joins a client to the local server and checks how functions open there: which of the client's
 * claims the server stores, whether the level guides point at rows of the limit table, and which
 * function the HUD previews after the connection was dropped. Each test enters the world first and
 * then acts through server commands, client calls or the tables.
 */
using Kel.LocalServer;

namespace Kel.Tests;

public sealed class UnlockOnServerTests : ClientTest
{
    private const int WorldChannel = 121;
    private const int LastSkill = 103;
    private const int FirstCharge = 259;

    [Fact]
    public void The_server_keeps_what_was_unlocked_but_nothing_ahead_of_level_and_main_line()
    {
        EnterWorld();
        Character saved = Server.Get<RoleFeature>().Players.Single(player => player.Session is not null).Character;
        Assert.DoesNotContain(WorldChannel, saved.OpenedFunctions);

        DataManager.Instance.SendFunctionValues(LastSkill);
        DataManager.Instance.SendFunctionValues(FirstCharge);
        Server.Execute("level 3");
        // The claims for 103 and 259 go out before the level rises, and nothing is compared until
        // 121 has been saved. A check made at once could pass merely because the server had not
        // handled anything yet.
        RunUntil(() => saved.OpenedFunctions.Contains(WorldChannel));
        Assert.Empty(saved.OpenedFunctions.Intersect([LastSkill, FirstCharge]));
    }

    [Fact]
    public void Every_guide_to_a_function_has_one_that_opens()
    {
        EnterWorld();
        Assert.All(
            NoviceGuideTemplateData.Rows.Where(static guide => guide.TriggerType == (int)GuideTriggerType.Level),
            static guide => Assert.NotNull(FunctionLimitTemplateData.FindTemplate(guide.TriggerData)));
    }

    [Fact]
    public void What_opened_during_an_outage_is_no_longer_previewed()
    {
        EnterWorld();
        Assert.Equal("破晓刺", Preview());

        Server.Execute("drop");
        Server.Execute("quest 1001010");
        RunUntil(() => GameApp.Account.SelectPlayer!.functionId > 0);
        Seconds(1);
        Assert.Equal("锻造", Preview());

        static string Preview() => TextOf(WindowMain.Instance!.uiFunctionNotice!, "Content/TitleLabel");
    }
}
