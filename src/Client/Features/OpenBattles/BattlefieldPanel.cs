namespace Kel;

/// <summary>
/// What the panels of <see cref="UIBattleLeft"/> share: their row of the battlefield table, and the way to the fight.
/// </summary>
public abstract class BattlefieldPanel(BattleGroundType kind) : UIController
{
    private bool _isOver;

    protected BattlefieldTemplate? templateInfo { get; private set; }

    /// <summary>For whoever fights to the end.</summary>
    protected IEnumerable<ConfigGoodsInfo> Awards => PayGood.ListOf(templateInfo?.q_rewardshow)
        .Select(static award => new ConfigGoodsInfo { goodsId = award.index, goodsNum = award.nNumber });

    protected UIBattleLeft Host => Object.GetAbove<UIBattleLeft>()!;

    public sealed override void Show(params object?[] args)
    {
        // After a reconnect it is shown a second time.
        Listen(false);
        base.Show(args);
        if ((templateInfo = BattlefieldTemplateData.GetTemplate((int)kind)) is null)
        {
            Hide();
            return;
        }

        _isOver = false;
        Listen(true);
        ShowName();
        OnShown();
    }

    public sealed override void Hide(bool showLastWindow = true, bool hideBySelf = true)
    {
        Listen(false);
        base.Hide(showLastWindow, hideBySelf);
    }

    protected abstract void Listen(bool listens);

    protected abstract void OnShown();

    protected void ShowName()
    {
        if (templateInfo is { } row)
            Host.SetTopInfo(LanguageTemplateData.GetString(row.q_name1), showTipsBtn: true, row.q_languageId);
    }

    protected void EndFight()
    {
        _isOver = true;
        OpenBattleFields.StopFighting();
        WindowEffectCenter.Instance?.ShowFinishCountDown(0);
        DataManager.Instance.ComboRefTime = 0;
    }

    protected void GoAndFight()
    {
        Player player = Player.MainPlayer;
        if (templateInfo is null || _isOver || !player.IsAlive) return;

        // A task waits for the end of a stun. A plain run would end with it, and leave the player
        // standing among its enemies.
        Vector3 point = Helper.ConvertVector3(templateInfo.q_coordinate);
        player.AiTaskContainer.StartTask<TaskFindPath>(
            AITaskType.AutoFindPath, task => task.SetTask(player.MapModelID, point, null, () => player.SetAutoFight(AutoState.Fight)));
    }
}
