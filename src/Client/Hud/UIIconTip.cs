namespace Kel;

/// <summary>What a tap on the icon does.</summary>
internal enum IconTipText
{
    Dig = 1110046,
    PlantFlag = 1110047,
}

/// <summary>One clickable icon that a feature puts on the main screen, and takes away again.</summary>
public sealed class UIIconTip : WindowSingleton<UIIconTip>
{
    // The values of iconTipType whose icons belong to a place.
    public const int Treasure = 2;
    public const int GuildFlag = 100;

    public string iconName = "";
    public string iconBgName = "";
    public int iconTipType = 1;

    private Action? iconTipCallBack;
    private Vector3 localPos;
    private Sprite iconBgSprite => field ??= Find<Sprite>("iconBtn/iconBG");
    private Sprite iconSprite => field ??= Find<Sprite>("iconBtn/icon");

    /// <summary>Takes the icon away if it is of that type, and leaves any other.</summary>
    public static void Withdraw(int type)
    {
        if (Instance is { Object.ActiveSelf: true } tip && tip.iconTipType == type) tip.Close();
    }

    /// <param name="args">As <see cref="UIManager.ShowIconTips"/> passes them.</param>
    public override void Open(params object?[] args)
    {
        if (args is [string icon, string background, var callback, int type, string position])
        {
            iconName = icon;
            iconBgName = background;
            iconTipCallBack = callback as Action;
            iconTipType = type;
            localPos = Helper.ConvertVector3(position);
        }

        // At every opening, since the main window forgets its guests on the return to the login.
        WindowMain.Instance?.SetparentMain(Object, MainSubPanel.UIBottom);
        base.Open(args);
        iconBgSprite.SpriteName = iconBgName;
        iconSprite.SpriteName = iconName;
        Find<Label>("iconBtn/Label").Text = iconTipType switch
        {
            Treasure => IconTipText.Dig.Format(),
            GuildFlag => IconTipText.PlantFlag.Format(),
            _ => "",
        };
        Object.LocalPosition = localPos;
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "iconBtn") iconTipCallBack?.Invoke();
    }
}
