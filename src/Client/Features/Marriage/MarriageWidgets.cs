namespace Kel;

/// <summary>What the marriage windows show and ask alike.</summary>
internal static class MarriageWidgets
{
    /// <summary>0 while the player is single.</summary>
    public static long PartnerId => Player.MainPlayer.Attribute.marryPerson;

    /// <summary>Null also for a spouse who is not among the friends.</summary>
    public static RelationObject? Partner => Friend(PartnerId);

    /// <summary>
    /// The first bride price also holds what is common to all: the conditions, the lawn and its hours.
    /// </summary>
    public static MarryTemplate? Customs => MarryTemplateData.Rows is [var first, ..] ? first : null;

    public static RelationObject? Friend(long id) =>
        id == 0 ? null : GameObjectManager.Instance.FriendCache.GetValueOrDefault(id);

    public static void ShowRules(MarriageUiText rules) =>
        WindowMessageTips.Instance?.ShowMessageTip(rules.Format(), isAutoHight: true, title: MarriageUiText.Rules.Format());

    /// <summary>Fills a block of a portrait and a name.</summary>
    public static void ShowPerson(this SceneObject block, string headIcon, string name)
    {
        block.Part<Sprite>("Head/Icon").SpriteName = headIcon;
        block.Part<Label>("Name").Text = name;
    }

    public static void ShowPerson(this SceneObject block, int job, int sex, string name) =>
        block.ShowPerson(Helper.Instance.GetHeadIconByOcc(job, sex), name);

    public static void ShowMe(this SceneObject block) =>
        block.ShowPerson(Player.MainPlayer.Job, Player.MainPlayer.Gender, Player.MainPlayer.DisName);

    /// <summary>
    /// Plays a title on the widget, or hides the widget and answers false for one that the table lacks.
    /// </summary>
    public static bool ShowTitle(this Widget widget, int title)
    {
        TitleTemplate? row = TitleTemplateData.FindTemplate(title);
        widget.SetActiveScale(row is not null);
        if (row is not null) TitleLooks.Play(widget, row);
        return row is not null;
    }

    /// <summary>Of several lawns, to the first.</summary>
    public static void RunToLawn()
    {
        if (Customs?.findingPosCache is not { Count: > 0 } lawns) return;

        UIManager.Instance.ClearTheWay();
        (int map, Vector3 lawn) = lawns.First();
        Player.MainPlayer.RunTo(map, lawn, Player.MainPlayer.StopMove);
    }
}
