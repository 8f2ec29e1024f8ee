using com.proto;

namespace Kel.Tests;

/// <summary>A role of level 30 in the town of the local server, without announcements and guides.</summary>
public abstract class RelicTest : ClientTest
{
    protected const int Lamp = 1904001, Gourd = 1902001, Mirror = 1901002;
    protected const int Wings = 1101, Treasure = 1301;

    protected static MagicWeaponManager Weapons => MagicWeaponManager.Instance;

    protected static UIManager Windows => UIManager.Instance;

    /// <summary>Lets the answers arrive, and closes the showcase that they may have opened.</summary>
    protected static void Settle()
    {
        Seconds(0.5f);
        Windows.CloseWindow(UI_ID_ENUM.UI_Exhibition);
    }

    protected static void ActivateArtifact(int id)
    {
        new ReqArtifactOperMessage { type = 1, id = id }.Send();
        Settle();
    }

    protected static void Wear(int id, bool isOn = true)
    {
        new ReqArtifactWearMessage { wearType = isOn ? 1 : 2, otherId = id }.Send();
        Settle();
    }

    protected void Begin()
    {
        EnterWorld();
        GameApp.Account.SelectPlayer!.functionValue.AddRange(FunctionLimitTemplateData.Rows.Select(function => function.functionID));
        Server.Execute("level 30");
        Travel(600);
    }

    protected void Travel(int map)
    {
        Server.Execute($"@提灯 teleport {map}");
        RunUntil(() => SceneManager.Instance is { IsLoadingScene: false } scenes && scenes.CurMapModelID == map);
        Seconds(1.5f);
    }

    /// <returns>The id of the last of them.</returns>
    protected long Gain(int item, int count = 1)
    {
        Server.Execute($"@提灯 give {item} {count}");
        Settle();
        return Player.MainPlayer.GetGoodList(item)[^1].ID;
    }
}
