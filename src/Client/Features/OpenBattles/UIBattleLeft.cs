namespace Kel;

public enum OpenBattleUiText
{
    Points = 700667,
    HelpTitle = 700919,
    TianYiHint = 781211,
    MeleeStatus = 781215,
    BeastHint = 781216,
    FinalRanking = 781220,
    FinalRankingHint = 781221,
    StatisticsHint = 781222,
    NoCamp = 1286005,
    Placed = 1286007,
    NoGuild = 1286136,
    Felled = 1286135,
}

/// <summary>
/// Takes the place of the quest list during TianYi and the melee: a title, and the panel of that battle.
/// </summary>
public sealed class UIBattleLeft : UIController
{
    private UITianYiBattleLeft TuiTianYiBattleLeft => field ??= Find<UITianYiBattleLeft>("TianYi");
    private UILuanDouBattleLeft TuiLuanDouBattleLeft => field ??= Find<UILuanDouBattleLeft>("LuanDou");
    private SceneObject GoBtnTips => field ??= Find("TopInfo/BtnTips");
    private Label LbTitle => field ??= Find<Label>("TopInfo/LbTitle");
    private int topTipsId;

    public void Show(BattleGroundType battleGroundType)
    {
        base.Show();
        if (battleGroundType == BattleGroundType.LuanDou) Swap(TuiTianYiBattleLeft, TuiLuanDouBattleLeft);
        if (battleGroundType == BattleGroundType.TianYi) Swap(TuiLuanDouBattleLeft, TuiTianYiBattleLeft);

        static void Swap(UIController hidden, UIController shown)
        {
            hidden.Hide();
            shown.Show();
        }
    }

    /// <summary>The panels go with it, or TianYi's would lead the player off after every later revival.</summary>
    public override void Hide(bool showLastWindow = true, bool hideBySelf = true)
    {
        base.Hide(showLastWindow, hideBySelf);
        TuiTianYiBattleLeft.Hide();
        TuiLuanDouBattleLeft.Hide();
    }

    public override void OnDestroy()
    {
        Hide();
        base.OnDestroy();
    }

    /// <param name="TopTipsId">The help text; 0 for none.</param>
    public void SetTopInfo(string TitleStr, bool showTipsBtn, int TopTipsId)
    {
        LbTitle.Text = TitleStr;
        topTipsId = TopTipsId;
        GoBtnTips.SetActiveScale(showTipsBtn);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name != "BtnTips" || topTipsId == 0) return;

        WindowMessageTips.Instance?.ShowMessageTip(
            LanguageTemplateData.GetString(topTipsId), title: OpenBattleUiText.HelpTitle.Format(), alignment: TextAlign.Left);
    }
}
