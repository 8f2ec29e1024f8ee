namespace Kel;

// What the rest of the game asks of single panels. A panel or tracker that the template lacks is passed over.
public sealed partial class WindowMain
{
    /// <summary>The left panel shows the wedding feast in place of the quests.</summary>
    public bool isMarring;

    private UIQuestTrackNew? Tracker => uiLeft?.uiQuestTrack;

    public static void ShowChapterUI(bool show) => DelegateManager.OnSetChapterBaseUI?.Invoke(show);

    public static void UpdateChapterUI() => DelegateManager.UpdateChapterBaseUI?.Invoke();

    public void SetSkillData() => uiBottomRight?.SetSkillData();

    public void OnResetSkill() => uiBottomRight?.ResetSkill();

    public void SetSkillButtonUse(bool canUse, int skillid) => uiBottomRight?.SetSkillButtonUse(canUse, skillid);

    public void HideFountionUI() => uiBottomRight?.HideFountionUI();

    public void ShowSelectHead() => uiTop?.ShowSelectHeadInfo();

    public void HideSelectHead() => uiTop?.HideHeadInfo();

    public void OnShowRightBtnClick() => uiTopRight?.OnSetTopRightButList(true);

    public void UpdateComboShow() => uiLeft?.UpdateComboShow();

    public void UpdateDungeonExp(long addNum) => Tracker?.uiDungeon?.SetTotalExp(addNum);

    public void UpdateDungeonGold(long addNum) => Tracker?.uiDungeon?.SetTotalGold(addNum);

    public void AddDungeonDeadAmount() => Tracker?.uiDungeon?.UpdateDeathMountUI();

    public void UpdateMarringExp(long addNum) => Tracker?.uiMarring?.UpdateExp(addNum);

    /// <param name="state">One of <see cref="AutoState"/>.</param>
    public void SetAutoIcon(int state)
    {
        UIOnHookTips.Instance?.SetAutoIcon(state);
        uiBottomRight?.SetAutoIcon(state);
        uiTopRight?.SetAutoFight(state == AutoState.Fight);
        Player.MainPlayer.IsOnHook = AutoState.IsOnHook(state);
    }

    public void ShowMarringUI()
    {
        if (Tracker?.uiMarring is not { } feast) return;

        isMarring = true;
        feast.UpdateMarringUI();
    }

    public void CloseMarringUI(bool clearData)
    {
        if (Tracker?.uiMarring is not { } feast) return;

        // Also for a guest who left before the end, or the next feast would begin with this one's numbers.
        if (clearData && (isMarring || MsgManager.Instance.marringData is not null)) feast.ClearData();
        isMarring = false;
    }
}
