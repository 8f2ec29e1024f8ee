namespace Kel;

/// <summary>The left edge: the trackers, and the count of hits in a row.</summary>
public sealed partial class UILeft : UIController
{
    public UIQuestTrackNew? uiQuestTrack;

    private SceneObject _combo = null!;
    private Label _comboCount = null!;

    public override bool Init()
    {
        uiQuestTrack = Object.GetBelow<UIQuestTrackNew>(includeInactive: true);
        _combo = Find("Combo");
        _comboCount = Find<Label>("Combo/Count");
        BindMap();
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        uiQuestTrack?.Open();
        FollowMap(true);
        ChageUIShowUI(update: false);
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        base.Close(showLastWindow, hideBySelf);
        FollowMap(false);
    }

    public override void OnDestroy()
    {
        DelegateManager.SetLeftTaskPanelEnable -= SetTaskPanelEnable;
        FollowMap(false);
        base.OnDestroy();
    }

    public void UpdateComboShow()
    {
        int hits = DataManager.Instance.ComboNum;
        _combo.SetActiveScale(hits > 0);
        if (hits > 0) _comboCount.Text = NumberTexts.Plain(hits);
    }
}
