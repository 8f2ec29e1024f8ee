namespace Kel;

/// <summary>
/// The corner of the mini-map, with the lines, the ways off a map, the features' buttons and a battle's score.
/// </summary>
[Undrawn("btn_MainMenu")]
public sealed partial class UITopRight : UIController
{
    private const string HookSprite = "guajianniu";
    private const float SettleSeconds = 0.2f;

    private SceneObject Btn_Hide => field ??= Find("topRight/HadeBtn");
    private SceneObject ShowButton => field ??= Find("topRight/ShowRightBtn");
    private SceneObject Btn_LeaveDungeon => field ??= Find("RightButtonGroup/Btn_LeaveDungeon");
    private SceneObject Btn_ExitStation => field ??= Find("RightButtonGroup/Btn_ExitStation");
    private SceneObject returnBtn => field ??= Find("topRight/Btn_returning");
    private SceneObject topRightRoot => field ??= Find("topRight");
    private SceneObject RightActiveBtnPanel => field ??= Find(ButtonPanel);
    private TweenPosition RestBtnGroup_Aima => field ??= Find<TweenPosition>("RestBtnGroup");
    private TweenPosition RightActiveBtnAnim => field ??= Find<TweenPosition>(ButtonPanel);
    private Sprite onhookIconSprite => field ??= Find<Sprite>("topRight/Btn_onHook/icon");
    private Sprite onhookRotateSprite => field ??= Find<Sprite>("topRight/Btn_onHook/rotate");
    private BattleScore BattleScorePanel => field ??= Find<BattleScore>("BattleScorePanel");

    private Func<bool> _isSameMap = static () => false;

    private static bool HasFullScreen => Helper.Instance.GetMainUIShow();

    /// <summary>Out in the world one returns to town. Any other map is left, whether the buttons are folded or not.</summary>
    private static bool IsInWorld => HasFullScreen && ScreenSituation.Now.UnfoldsButtons;

    private static MapType CurMapType => (MapType)SceneManager.Instance.CurMapType;

    public override bool Init()
    {
        BindButtons();
        returnBtn.Offer(static () => WaysOut.ToTown);

        ShowButton.SetActiveScale(false);
        SetAutoFight(false);
        InitData();
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        DelegateManager.EnableSkillButton = EnableSkill;
        DelegateManager.DisableSkillButton = DisabaleSkill;
        DelegateManager.OnResBattleGroundIntegralHintMessage = OnResBattleGroundIntegralHintMessage;
        DelegateManager.SetBattleRemainTime = SetBattleRemainTime;

        InitData();
        ShowMiniMap();
        if (!Player.MainPlayer.IsRide) EnableSkill();
        SetAutoFight(Player.MainPlayer.IsAutoFight);
        UpdateButtons();
        if (Object.ActiveInHierarchy) StartRoutine(Helper.DelayToInvokeDo(SetToprightActive, SettleSeconds));
        btnGrid.ArrangeNextFrame = true;
    }

    public override void OnDestroy()
    {
        DelegateManager.EnableSkillButton -= EnableSkill;
        DelegateManager.DisableSkillButton -= DisabaleSkill;
        DelegateManager.OnResBattleGroundIntegralHintMessage -= OnResBattleGroundIntegralHintMessage;
        DelegateManager.SetBattleRemainTime -= SetBattleRemainTime;
        base.OnDestroy();
    }

    public override void Clear()
    {
        BattleScorePanel.SetActiveScale(false);
        BattleScorePanel.EndTime = 0;
    }

    public void InitData()
    {
        lineUI.SetActiveScale(false);
        ResetTopRightPos();
    }

    /// <summary>Unfolds or folds the groups of buttons, and shows the way off this map.</summary>
    public void OnSetTopRightButList(bool active)
    {
        if (active) RightActiveBtnPanel.SetActiveScale(true);
        ShowWayOut();
        Unfold(active);
    }

    public void SetTopRightRootScale(Vector3 scale) => topRightRoot.LocalScale = scale;

    /// <param name="on">Not believed: the player's own flag decides.</param>
    public void SetAutoFight(bool on)
    {
        onhookIconSprite.SpriteName = HookSprite;
        onhookRotateSprite.SetActiveScale(Player.MainPlayer.IsAutoFight);
    }

    public void SetBattleScorePanle(bool active)
    {
        BattleScorePanel.SetActiveScale(active);
        BattleScorePanel.Begin(hasSides: DungeonManager.Instance.CurrentType is not (DungeonType.TianTiJJC or DungeonType.DFZC));
    }

    public void SetBattleScore(int blue, int red) => BattleScorePanel.Show(blue, red);

    public void SetBattleRemainTime(long endTime) => BattleScorePanel.EndTime = endTime;

    private void OnResBattleGroundIntegralHintMessage(com.proto.ResBattleGroundIntegralHintMessage msg) =>
        SetBattleScore(msg.aSideNum, msg.bSideNum);

    // What the player has folded stays so until then, whatever has covered the main screen meanwhile.
    private void UnfoldOnNewMap()
    {
        if (_isSameMap()) return;

        _isSameMap = SceneManager.Instance.WhileHere();
        OnSetTopRightButList(IsInWorld);
    }

    private void EnableSkill() => onhookIconSprite.Color = Color.White;

    private void DisabaleSkill(bool disableMount) => EnableSkill();

    private void SetToprightActive()
    {
        if (HasFullScreen) RightActiveBtnPanel.SetActiveScale(true);
        ShowWayOut();
    }

    private void ShowWayOut()
    {
        bool isStation = CurMapType == MapType.PARTY;
        returnBtn.SetActiveScale(IsInWorld);
        Btn_LeaveDungeon.SetActiveScale(!IsInWorld && !isStation);
        Btn_ExitStation.SetActiveScale(isStation);
    }

    private void Unfold(bool unfold)
    {
        UIManager.Instance.IsShowTopRight = unfold;
        Btn_Hide.SetActiveScale(unfold);
        ShowButton.SetActiveScale(!unfold);
        if (unfold)
        {
            RightActiveBtnAnim.Reverse();
            RestBtnGroup_Aima.Reverse();
            RightActiveBtnAnim.Finished = static () => DelegateManager.OnTopRightButListTweenEnd?.Invoke();
        }
        else
        {
            RightActiveBtnAnim.Forward();
            RestBtnGroup_Aima.Forward();
        }
    }
}
