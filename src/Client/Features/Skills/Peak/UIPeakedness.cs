/*
 * Shows the peak level, the points held and those that the next level brings, with the skills they
 * buy, which the embedded PassiveSkills lists and sells. Opening the page fills that list from the
 * player's learned skills. The reset button asks for confirmation and names the fee, and only then
 * is the request sent. A successful answer fills the list and the numbers again and keeps the
 * chosen skill.
 */
using com.proto;

namespace Kel;

internal enum PeakText
{
    ResetQuestion = 700231,
    NothingLearnt = 700232,
}

/// <summary>The page of the character window on which peak points buy skills, and are taken back.</summary>
public sealed class UIPeakedness : Window
{
    private PassiveSkills Skills => field ??= Find<PassiveSkills>("Skills");

    private static Player Me => Player.MainPlayer;

    /// <summary>For all points that are spent.</summary>
    private static Amount ResetFee
    {
        get
        {
            // The first table gives the price of one point, the second all points granted up to
            // this level; what is granted less what is held has been spent. With 10 granted, 4
            // held and a price of 5, the fee is 5 * 6 = 30. If either table gives nothing, the fee
            // is the default Amount, with item 0.
            if (Amount.Of(PeakresetTemplateData.GetCost(Me.Level)) is not [var each, ..]
                || Amount.Of(PeakresetTemplateData.GetTotalReward(Me.Level)) is not [var given, ..]) return default;

            return each with { Count = each.Count * (given.Count - Me.GetGoodsNum(GoodsId.PeakPoints)) };
        }
    }

    protected override bool HearsWhileOpen => true;

    public override bool Init()
    {
        // The fee is worked out inside the condition, so it follows level and points after Init.
        // Having learnt nothing is tested before the fee.
        Find("Btn_Demotion").Offer(() => Readiness.When(Skills.HasLearnt, PeakText.NothingLearnt).Then(Readiness.Holding(ResetFee)));
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        // A click on its lit tab opens it again.
        bool wasOpen = Object.ActiveSelf;
        // Comes after wasOpen is read, as opening makes the object active.
        base.Open(args);
        ShowSkills(wasOpen);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Btn_Demotion") DemotionPoint();
    }

    public void OnResPassiveSkillMessage(int skillId, int level) => Skills.OnLearnt(skillId, level);

    [Hears(nameof(DelegateManager.UpdateMoney))]
    public void OnBaseInfoChange()
    {
        const string Points = "PeakednessInfo";
        Write($"{Points}/CurLevel/Value", $"{Me.PeakLevel}");
        // Left blank when the table has no reward for the next level.
        Write($"{Points}/NextPoint/Value", Amount.Of(RoleLevelTemplateData.GetNextPeakReward(Me.Level + 1)) is [var next, ..] ? $"{next.Count}" : "");
        Write($"{Points}/HavePoint/Value", $"{Me.GetGoodsNum(GoodsId.PeakPoints)}");
    }

    // A new level brings points.
    [On]
    private void OnLevelChanged(LevelChanged _) => OnBaseInfoChange();

    public void ReqPeakResetMessage() => new ReqPeakResetMessage().Send();

    [MessageHandler]
    public void OnResPeakResetMessage(ResPeakResetMessage msg)
    {
        // The levels are not taken from the message; ShowSkills reads them again from the player.
        if (msg.success) ShowSkills(keepsChosen: true);
        else UINormalTips.ShowNormalTip("洗点失败，请联系GM或稍后再试！");
    }

    private void ShowSkills(bool keepsChosen)
    {
        Skills.Show(SkillTemplate.UsedAtThePeak, static id => Me.GetLearnedSkill(id)?.q_skill_level ?? 0, "[FFFFFFFF]", keepsChosen);
        OnBaseInfoChange();
    }

    private void DemotionPoint()
    {
        Amount fee = ResetFee;
        // Item 0 marks the default fee, for which no goods name is looked up.
        WindowMessageTips.Confirm(
            PeakText.ResetQuestion.Format(fee.Count, fee.ItemId == 0 ? "" : Helper.GoodsName(fee.ItemId)), ReqPeakResetMessage);
    }
}
