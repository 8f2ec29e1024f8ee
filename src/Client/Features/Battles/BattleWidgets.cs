using com.proto;

namespace Kel;

/// <summary>What the battleground windows have in common.</summary>
internal static class BattleWidgets
{
    private const string MeritShop = "7";

    public static string Exploit =>
        Helper.Instance.SetNummberFormat(Player.MainPlayer.GetGoodsNum(GoodsId.Exploit), showType: 1);

    public static string HoursOf(BattleGroundBaseInfoTemplate row) =>
        row is BattlefieldTemplate { hoursText: not 0 } field ? LanguageTemplateData.GetString(field.hoursText)
        : Helper.Instance.TimeFormatTransForBattle(row.q_startTime, timeNewline: true) is { Length: > 0 } hours ? hours
        : BattleUiText.AlwaysOpen.Format();

    public static void OpenMeritShop() => UIManager.Instance.CommonGotoConfig((int)UI_ID_ENUM.UI_Mall, MeritShop);

    /// <summary>An escort keeps the player from going anywhere.</summary>
    public static Readiness Unescorted => Readiness.When(!Player.MainPlayer.isEscort, BattleUiText.Escorting);

    /// <summary>Neither an escort nor an instance holds the player.</summary>
    public static Readiness FreeToGo => Unescorted.Then(DungeonManager.Outside);

    /// <summary>For battles that one walks into: the guild's hall lets go of those who set out for them.</summary>
    public static Readiness FreeToMarch => ClansmanManager.IsInHall ? Unescorted : FreeToGo;

    public static bool TellIfHeld()
    {
        UINormalTips.ShowNormalTip(FreeToGo.Reason);
        return !FreeToGo.IsReady;
    }

    /// <summary>The points within their dan, on a bar with a "Label".</summary>
    public static void ShowPoints(Slider bar, BattleGround record)
    {
        bar.Value = record.integralMaxLimit == 0 ? 1 : (float)record.battleGroundNum / record.integralMaxLimit;
        bar.Object.Write("Label", $"{record.battleGroundNum}/{record.integralMaxLimit}");
    }

    public static void ShowEmblem(Picture picture, int dan) =>
        Helper.SetTexture(picture, $"{dan}_txt", isMakePixelPerfect: false);
}
