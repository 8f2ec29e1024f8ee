namespace Kel;

/// <summary>
/// What a button of the main menu or beside the mini-map opens. The button is a template in its feature's folder that
/// says which panel it joins, so no panel knows the features.
/// </summary>
public abstract class FeatureButton : Component
{
    /// <summary>What it opens. The build compares the names of the two.</summary>
    public UI_ID_ENUM Window;

    public abstract void Open();

    /// <summary>Lets the operator's statistics know of the click.</summary>
    protected static void Count(SubmitType click)
    {
        if (AllSDKManager.Instance.Exists())
        {
            AllSDKManager.Instance.SubmitData(click, new Dictionary<string, object> { ["ClickTimes"] = 1 });
        }
    }
}
