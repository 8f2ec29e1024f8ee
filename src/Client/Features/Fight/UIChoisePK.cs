/*
 * Shows a button for each PK mode that the map allows and passes the choice to MsgManager, which
 * asks the server. Opening fills the buttons from PKStateTemplateData, and a click is read by the
 * button's name. A second choice within ten seconds is refused with a notice.
 */
namespace Kel;

/// <summary>The list of PK modes that the map allows, under the portrait.</summary>
[Undrawn("Btn_petUp", "Btn_ttUp")]
public sealed class UIChoisePK : Window
{
    private const string ModeButton = "Btn_Choise";
    private const int Modes = 6;
    private const int WaitSeconds = 10;
    private const int Margin = 15;

    /// <summary>Shortcuts that close the list once their function is unlocked.</summary>
    private static readonly Dictionary<string, int> Shortcuts = new()
    {
        ["Btn_qiang"] = 2,
        ["Btn_xq"] = 4,
        ["Btn_skillUp"] = 29,
        ["Btn_zqUp"] = 1,
    };

    private readonly SceneObject[] btnPk = new SceneObject[Modes];
    private GridLayout uiGrid => field ??= Find<GridLayout>("table");
    private Sprite bgSprite => field ??= Find<Sprite>("bg");

    /// <summary>Of the last choice, on the server's clock; 0 for none.</summary>
    private long clickTime;

    public override bool Init()
    {
        for (int mode = 1; mode <= Modes; mode++) btnPk[mode - 1] = Find($"table/{ModeButton}{mode}");
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        ShowBtnPkstate();
        WindowMain.Instance?.SetparentMain(Object, MainSubPanel.UITopLeft);
    }

    /// <summary>
    /// Close leaves clickTime alone, so the wait goes on when the list is closed and opened again.
    /// </summary>
    public override void Clear() => clickTime = 0;

    /// <summary>The next map allows other modes, or none to choose from.</summary>
    [On]
    private void OnMapLeaving(MapLeaving _) => Close();

    public override void _OnClick(string name, SceneObject? obj)
    {
        // The mode is the number that ends the name: Btn_Choise3 gives 3.
        if (name.StartsWith(ModeButton, StringComparison.Ordinal))
            Choose(PackedText.IntOrZero(name[ModeButton.Length..]));
        else if (name is "Btn_petUp" or "Btn_ttUp") FightTexts.NotOpenYet.Toast();
        else if (name is "Btn_Close" or "bg") Close();
        else if (Shortcuts.TryGetValue(name, out int function) && DataManager.Instance.FunctionCanUse(function))
            Close();
    }

    public void ShowBtnPkstate()
    {
        Dictionary<int, int> allowed = PKStateTemplateData.PKStates;
        for (int mode = 1; mode <= Modes; mode++)
        {
            SceneObject button = btnPk[mode - 1];
            PKStateTemplate? row = PKStateTemplateData.FindTemplate(mode);
            // An empty PKStates means that the map sets no limit. A mode without a row is hidden
            // in either case.
            button.SetActiveScale(row is not null && (allowed.Count == 0 || allowed.ContainsValue(mode)));
            if (row is null) continue;

            button.Part<Sprite>("Icon").SpriteName = row.Icon;
            button.Write("Name", PKStateTemplateData.GetPKColor(mode));
            button.Write("Label", LanguageTemplateData.GetString(row.StringID));
            button.Find("Current").SetActiveScale(mode == (int)Player.MainPlayer.PkStateType);
        }

        uiGrid.Arrange();
        // Measured after Arrange, since the height depends on how many buttons are shown.
        bgSprite.Height = (int)Helper.Instance.CaculateWidgetHeight(uiGrid.Object) + Margin;
    }

    public void ChangePK(int type)
    {
        // Picking the current mode sends nothing, but still closes the list.
        if (type != (int)Player.MainPlayer.PkStateType) MsgManager.Instance.SendPKModel(type);
        Close();
    }

    private void Choose(int mode)
    {
        // In milliseconds. After 3400 the notice says 7, as 3400 / 1000 is cut to 3. A clickTime
        // of 0 skips the wait.
        long waited = GameApp.ServerTime - clickTime;
        if (clickTime != 0 && waited <= WaitSeconds * 1000)
        {
            UINormalTips.ShowNormalTip(FightTexts.PkModeWait.Format(WaitSeconds - waited / 1000));
            return;
        }

        // The wait starts with the choice itself, even if ChangePK finds nothing to send.
        clickTime = GameApp.ServerTime;
        ChangePK(mode);
    }
}
