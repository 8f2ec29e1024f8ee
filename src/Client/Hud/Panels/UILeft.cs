namespace Kel;

/// <summary>The left edge: the trackers, and the count of hits in a row.</summary>
public sealed partial class UILeft : UIController
{
    public UIQuestTrackNew? uiQuestTrack;

    private ComboShow Combo => field ??= Find<ComboShow>("Combo");

    // A new map may come while a story covers the main screen.
    protected override bool HearsWhileOpen => true;

    public override bool Init()
    {
        uiQuestTrack = Object.GetBelow<UIQuestTrackNew>(includeInactive: true);
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        uiQuestTrack?.Open();
        UpdateChapterBaseUI();
        ChageUIShowUI(update: false);
    }

    public void UpdateComboShow() => Combo.UpdateCombo();
}
