using com.proto;

namespace Kel;

/// <summary>What the panels of the forge draw and read alike.</summary>
internal static class ForgeLook
{
    public const int MaxStars = 30;
    public const string SuccessSound = "ui_qianghauchenggong";
    public const string IconFlash = "E_mingzi_kuang";

    /// <summary>The colour of a price that the player can pay, where it isn't white.</summary>
    public const string Enough = "00FF00";

    private static readonly Vector3 CurrencyPlace = new(0, 346, 0);

    /// <summary>The record that stands for the item now: a sort or a reconnect replaces them all.</summary>
    public static Goods Latest(this Goods item) => Player.MainPlayer.GetGoods(item.ID) ?? item;

    public static int Slot(this Goods item) => item.GoodsBaseInfo?.q_Equiptype ?? 0;

    /// <summary>Without the kind of attack that the player's occupation doesn't use.</summary>
    public static IEnumerable<AddonInfo> UsefulAddons(this GoodsTemplate stone) =>
        stone.additionIndex.Values.Where(addon => ((EGOODS_ADDON_PRO)addon.type, Player.MainPlayer.Job)
            is not ((EGOODS_ADDON_PRO.MAGIC_ATTACK, 1) or (EGOODS_ADDON_PRO.ATTACK, 2 or 3)));

    /// <summary>The number in a name such as "equipItem3".</summary>
    public static int NumberAfter(this string name, string prefix) => PackedText.IntOrZero(name[prefix.Length..]);

    /// <summary>Switches the object's toggle on, and those of its siblings off.</summary>
    public static void Choose(this SceneObject entry) =>
        Helper.Instance.SetToggle(entry.Get<Toggle>(), true, entry.Parent);

    public static void SetBtnState(this Sprite button, bool isEnabled) =>
        Helper.Instance.SetBtnState(isEnabled, button.Object.Part<Label>("Label"), button);

    /// <summary>Plays the tween of a drop-down list or a menu's branch forth or back.</summary>
    public static void Unfold(this SceneObject entry, bool isOpen)
    {
        TweenScale tween = entry.Part<TweenScale>("Tween");
        if (isOpen) tween.Forward();
        else tween.Reverse();
    }

    public static bool IsUnfolded(this SceneObject entry) =>
        entry.Find("Tween").IsActiveSelf() && !entry.Part<TweenScale>("Tween").IsReversed;

    /// <summary>Shuts it at once, for an entry that is about to stand for something else.</summary>
    public static void SnapShut(this SceneObject entry)
    {
        TweenScale tween = entry.Part<TweenScale>("Tween");
        tween.Restart();
        tween.Enabled = false;
    }

    /// <summary>The head of a tab's right side.</summary>
    public static void ShowHead(this SceneObject head, GoodsTemplate row)
    {
        head.Part<Sprite>("equipIcon").SpriteName = row.c_icon;
        head.Part<Sprite>("equipPlate").SpriteName = GoodsManager.GetPlateIconName(row.s_quality);
        head.Part<Sprite>("bg").SpriteName = Helper.GetIconBgNameByQuality(row.s_quality);
        head.Write("equipName", ForgeTexts.Name.Format());
        head.Part<Label>("equipName/equipNameValue").ShowNameOf(row);
    }

    /// <summary>Shows a row of random attributes in the colours of the attribute's quality.</summary>
    public static void ShowRandom(this SceneObject row, UpAddonRandom attribute, string value)
    {
        row.SetActiveScale(true);
        foreach ((string path, string text) in (ReadOnlySpan<(string, string)>)[
            ("attLabel", LanguageTemplateData.GetString(attribute.type)),
            ("attLabel/value", $"+ {value}"),
        ])
        {
            Label label = row.Part<Label>(path);
            label.SetActiveScale(true);
            label.Text = text;
            label.Effect = LabelEffect.Shadow;
            label.Color = Helper.Instance.GetNameColorByQuality(attribute.quality);
            label.EffectColor = Helper.Instance.GetNameOutLineColorByQuality(attribute.quality);
        }
    }

    /// <summary>The faint stone that tells a hole's colour; null for what is no kind of hole.</summary>
    public static string? HoleMark(int holeType) => holeType switch
    {
        HoleType.Green => "Goods_101008",
        HoleType.Red => "Goods_101109",
        HoleType.Blue => "Goods_101907",
        HoleType.Yellow => "Goods_101507",
        HoleType.Purple => "",
        HoleType.Any => "Goods_101311",
        _ => null,
    };

    public static void ShowCurrencies(Window window, UI_ID_ENUM id) => window.ShowCurrencies(id, CurrencyPlace);
}

/// <summary>A hole takes the gems whose sub-type has its number.</summary>
public static class HoleType
{
    public const int Green = 701;
    public const int Red = 702;
    public const int Blue = 703;
    public const int Yellow = 704;
    public const int Purple = 705;

    /// <summary>Any gem, or a bloodstone, whose sub-type it is.</summary>
    public const int Any = 706;
}
