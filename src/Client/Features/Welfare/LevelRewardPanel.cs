namespace Kel;

/// <summary>
/// The reward of one level in a window of its own. Nothing opens it: levels are rewarded on a tab of the
/// welfare window.
/// </summary>
public sealed class LevelRewardPanel : Window
{
    public Label? Desc { get; private set; }

    public Label? ShowLevel { get; private set; }

    /// <summary>One slot for each reward.</summary>
    public SceneObject[] Rewards { get; private set; } = [];

    public override bool Init()
    {
        Desc = Object.Find("Desc")?.Get<Label>();
        ShowLevel = Object.Find("ShowLevel")?.Get<Label>();
        Rewards = [.. Enumerable.Range(0, 3).Select(place => Find($"RewardList/good{place}"))];
        return base.Init();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Btn_Close") Close();
    }
}
