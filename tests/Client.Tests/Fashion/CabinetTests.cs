/*
 * Checks the cabinet window with goods and fashions placed directly on the local server: breaking
 * surplus fragments down into silk, and raising the cabinet's level with that silk. Each test
 * waits with RunUntil for the server's state to reach the window before it clicks or compares.
 */
using Kel.LocalServer;

namespace Kel.Tests;

public sealed class CabinetTests : GoodsTest
{
    private const int Silk = 1471010;

    [Fact]
    public void Only_the_ticked_surplus_is_broken_down_though_the_artifact_window_was_never_open()
    {
        // The two surpluses of 2 and 3 fragments are worth 20 silk together, 4 for each fragment.
        // Unticking the first takes 8 away and leaves 12.
        foreach ((int fashion, int fragment, int count) in ((int, int, int)[])[(3401, 1453001, 2), (3402, 1453002, 3)])
        {
            OnServer.Artifacts[fashion] = new OwnedArtifact { Star = 5 };
            Give(fragment, count);
        }

        UIHouseCabinet window = Open<UIHouseCabinet>(UI_ID_ENUM.UI_HouseCabint);
        RunUntil(() => TextOf(window, "resolve/getLabel/num") == "20");
        Seconds(0.5f);
        window.Find("resolve/dragContainer/Panel/Grid").Children[0].Get<UIEventSend>()!.OnClick();
        Seconds(0.5f);
        Assert.Equal(
            ("12", false), (TextOf(window, "resolve/getLabel/num"), window.Find<Toggle>("resolve/selectAll").Value));
        Assert.False(UIManager.Instance.isActiveWindow(UI_ID_ENUM.UIGoodsTipNew));

        window._OnClick("resolveBtn", null);
        RunUntil(() => Player.MainPlayer.GetGoodsNum(Silk) == 12);
        // The unticked fragments must survive, which shows that the request named only the ticked
        // ones.
        Assert.Equal(2, Player.MainPlayer.GetGoodsNum(1453001));
        Assert.Contains("12/2", TextOf(window, "upConsume/attValue"));
    }

    [Fact]
    public void The_cabinet_rises_when_all_it_takes_is_there_and_else_its_button_says_what_is_missing()
    {
        // Silk alone covers the price of 2 but not the collection value of 20, so the click must
        // name that value and spend nothing.
        Give(Silk, 2);
        UIHouseCabinet window = Open<UIHouseCabinet>(UI_ID_ENUM.UI_HouseCabint);
        RunUntil(() => TextOf(window, "upConsume/attValue").Contains("2/2"));
        Click(window, "upHCLevelBtn");
        Seconds(0.5f);
        Assert.Contains("珍藏值满20后可升级", UINormalTips.Instance!.Shown);
        Assert.Equal(2, Player.MainPlayer.GetGoodsNum(Silk));

        // Nothing but its own window needs to be opened for that.
        window.Close();
        // The fashions supply the missing collection value, and 28 more silk makes 30, enough to
        // climb several levels to 5.
        foreach (int fashion in (int[])[3411, 3412, 3413, 3414]) OnServer.Fashions.Add(fashion);
        Give(Silk, 28);
        window = Open<UIHouseCabinet>(UI_ID_ENUM.UI_HouseCabint);
        RunUntil(() => !window.Find<Sprite>("upHCLevelBtn").LooksGrey);
        Robot.Play("click fast UI_HouseCabint/upHCLevelBtn");
        RunUntil(() => FashionManager.Instance.treLevel == 5);

        window.Close();
        OnServer.CabinetLevel = 8;
        window = Open<UIHouseCabinet>(UI_ID_ENUM.UI_HouseCabint);
        RunUntil(() => FashionManager.Instance.treLevel == 8);
        // At level 8 no further price is asked, and the label must read 0/0.
        Assert.Equal("[724833]0/0[-]", TextOf(window, "upConsume/attValue"));
    }
}
