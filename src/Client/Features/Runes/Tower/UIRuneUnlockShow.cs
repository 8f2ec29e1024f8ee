/*
 * Shows the runes unlocked by the floor in RuneTowerUnlockFloor, then closes on the button or
 * after five seconds. That floor must be set before HasUnlockRune is read, because the property
 * fills the shared UnlockList as it answers. Open notes the current instance and starts the
 * countdown. Close compares the instance again and goes on to the dungeon's result only if it is
 * still the same one.
 */
using System.Collections;

namespace Kel;

/// <summary>The runes that a floor has unlocked. It stands before the result of the climb for a few seconds.</summary>
public sealed class UIRuneUnlockShow : Window
{
    private const int ShownSeconds = 5;

    /// <summary>The floor that is being climbed; the player's own number is the highest one cleared.</summary>
    public static int RuneTowerUnlockFloor;

    private static readonly List<GoodsTemplate> UnlockList = [];

    private GridLayout Runes => field ??= Find<GridLayout>("RuneGrid");
    private Label CloseText => field ??= Find<Label>("Btn_Close/Lb_text");

    /// <summary>The instance whose result waits behind it; 0 for none.</summary>
    private long _instance;

    /// <summary>
    /// Reading this rebuilds UnlockList each time. The list stays empty if the floor has no
    /// template or its isopenunlockui is not set, and OfType drops goods whose template is missing.
    /// </summary>
    public static bool HasUnlockRune
    {
        get
        {
            UnlockList.Clear();
            if (RuneTowerTemplateData.FindTemplate(RuneTowerUnlockFloor) is { isopenunlockui: true } floor)
                UnlockList.AddRange(Helper.GetConfigGoods(floor.unlockinfo).Select(goods =>
                    GoodsTemplateData.FindTemplate(goods.goodsId)).OfType<GoodsTemplate>());

            return UnlockList.Count > 0;
        }
    }

    /// <summary>
    /// Gives 0 without a role and does not touch the scene's message then.
    /// </summary>
    private static long Instance => GoodsManager.HasRole ? SceneManager.Instance.msgScene.instanceID : 0;

    public override void Open(params object?[] args)
    {
        base.Open(args);
        _instance = Instance;
        SetRunePackageList();
        StopAllRoutines();
        StartRoutine(CountDown());
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        // Worked out before _instance is cleared. 0 does not count as a match, and a different id
        // means the player has moved on. A second Close finds 0 and so does not open the result
        // again.
        bool resultWaits = _instance != 0 && _instance == Instance;
        _instance = 0;
        StopAllRoutines();
        base.Close(showLastWindow, hideBySelf);
        if (resultWaits) UIManager.Instance.OpenWindow(UI_ID_ENUM.UIDungeonFinsh);
    }

    public void SetRunePackageList()
    {
        if (!HasUnlockRune) return;

        Runes.ShowKinds(UnlockList, withEffect: false);
        // Shifts the grid left by half the width of its cells and keeps its other coordinates:
        // three cells 100 wide give -150.
        Runes.Object.LocalPosition = Runes.Object.LocalPosition with { X = -Runes.CellWidth * UnlockList.Count / 2 };
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Btn_Close") Close();
    }

    private IEnumerator CountDown()
    {
        for (int left = ShownSeconds; left > 0; left--)
        {
            CloseText.Text = $"{RuneText.Confirm.Format()}({left})";
            yield return Yielders.WaitForSeconds(1);
        }

        // Reached after five waits of a second each, while the label counted from 5 down to 1.
        Close();
    }
}
