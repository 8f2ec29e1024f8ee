namespace Kel;

/// <summary>One node of the realm's step: dark, next to be lit, or lit.</summary>
public sealed class UIHolyItem : ReportingCell
{
    private const int NodesPerStep = 10;
    private const float BurstSeconds = 3;

    /// <summary>From 1.</summary>
    public int itemIndex;

    private Sprite sprite => field ??= Find<Sprite>("UnActive");
    private Label label => field ??= Find<Label>("Label");

    /// <summary>What lighting it gives.</summary>
    private string ShowStr = "";

    /// <summary>False for the next node, which always shows what it gives.</summary>
    private bool bClick;

    public override void OnDisable() => WidgetEffects.Clear(sprite.Object);

    public void ShowTip(bool shown)
    {
        if (bClick) label.Text = shown ? ShowStr : "";
    }

    public void UpdatePanel(bool showActiveEffect)
    {
        if (HolyManager.Instance.GetRealmUpItemBylv(itemIndex) is { } row
            && HolyManager.Instance.GetRealmUpItemBylv(itemIndex - 1) is { } before)
        {
            // Both kinds of attack grow at once, and a player fights with one of them.
            AddonInfo? gain = DataManager.Instance.GetAddonInfoListByOcc(row.jjproperty, before.jjproperty)
                .Find(static gain => AddonInfo.GetAddonAtckValue(gain, Player.MainPlayer.Job) > 0);
            ShowStr = gain is null ? "" : $"{LanguageTemplateData.GetString(gain.type)}+{gain.max}";
        }

        int lit = Player.MainPlayer.Realm % NodesPerStep;
        bClick = itemIndex != lit + 1;
        label.Text = bClick ? "" : ShowStr;
        Find("Next").SetActive(!bClick);
        sprite.SpriteName = itemIndex <= lit ? "Icon_passages03" : bClick ? "Icon_passages01" : "Icon_passages02";
        sprite.Alpha = 0.815f;
        sprite.FitToPicture();
        if (itemIndex <= lit) sprite.PlayerUIEffect("L_UI_shengmingzhi", null, clearAll: true);
        else WidgetEffects.Clear(sprite.Object);

        if (itemIndex == lit && showActiveEffect)
        {
            UIManager.Instance.PlayUIEffect("L_UI_shengmingzhi_burst", Object, sprite, lastTime: BurstSeconds);
        }
    }
}
