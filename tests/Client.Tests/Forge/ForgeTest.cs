/*
 * Gives the forge tests a character prepared with gear and materials, and helpers that open a tab,
 * press controls and pick from the bag. The constructor runs before each test; Tab then opens the
 * forge and chooses the robe's row through Press. PickInBag needs a bag window that is already
 * open, which Incinerator waits for.
 */
namespace Kel.Tests;

/// <summary>A swordsman of level 40 in a purple robe and purple boots, with materials for everything.</summary>
public abstract class ForgeTest : GoodsTest
{
    protected const int Robe = 1306043;
    protected const int Sand = 1400002, Dust = 1400003, Silk = 1400005;
    protected const int GreenGem = 1701001, RedGem = 1702001, Bloodstone = 1706001;

    protected ForgeTest()
    {
        foreach (string line in (string[])[
            "level 40",
            $"wear {Robe}",
            "wear 1309043",
            $"give {GoodsId.Money} 9000",
            $"give {GoodsId.BoundGem} 100",
        ])
        {
            Server.Execute(line);
        }

        foreach (int kind in (int[])[Stone, Sand, Dust, Silk]) Give(kind, 50);
        Seconds(5);
    }

    protected static Goods Worn => Me.GetEquip(EquipPos.CLOTHES)!;

    /// <summary>A tab with the robe chosen.</summary>
    protected static T Tab<T>(EForgeType type) where T : Window
    {
        T tab = Open<UIForge>(UI_ID_ENUM.UI_Forge, type, (int)EquipPos.CLOTHES).Object.GetBelow<T>()!;
        // A tab without a shown row for the robe is returned as it is, with nothing pressed.
        if (tab.Object.GetAllBelow<UIEquipItem>().Find(cell => cell.Object.IsShown && cell.equipData == Worn) is { } row) Press(row, ".");
        return tab;
    }

    /// <summary>Clicks, and lets the server answer.</summary>
    protected static void Press(Component view, string path)
    {
        SceneObject control = path == "." ? view.Object : view.Find(path);
        Assert.True(control.IsShown, path);
        // A toggle in a group is set on whatever its value, while one without a group flips. The
        // value is set before OnClick, so that the handler reads the new state.
        if (control.Get<Toggle>() is { HandlesClicks: true } toggle) toggle.Value = toggle.Group != 0 || !toggle.Value;
        control.Get<UIEventSend>()!.OnClick();
        Frames(6);
    }

    protected static void Confirm() => Press(WindowMessageTips.Instance!, "Box/btn_ok");

    protected static UIIncinerator Incinerator(string tab)
    {
        UIIncinerator window = Open<UIIncinerator>(UI_ID_ENUM.UI_Incinerator);
        RunUntil(() => UIPackage.Instance?.Object.IsShown == true);
        Press(window, $"switchPanel/{tab}");
        return window;
    }

    protected static void PickInBag(int kind)
    {
        Item_PackageBox cell = UIPackage.Instance!.Object.GetAllBelow<Item_PackageBox>()
            .First(cell => cell.Object.IsShown && cell.goodsItem?.goodindex == kind);
        Robot.Play($"click UIPackage/*/{cell.Name}");
        Frames(2);
    }
}
