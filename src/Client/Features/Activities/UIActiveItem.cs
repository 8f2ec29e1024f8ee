/*
 * Draws one activity of the calendar: its progress, what stands in the way of taking part, and its
 * category flag. UIActivityNew hands each row its record through SetData, and Initui combines that
 * with the template row. The take button is handled here, while other clicks go on to
 * UIActivityNew, which opens the details.
 */
using com.proto;

namespace Kel;

/// <summary>One row of the calendar.</summary>
public sealed class UIActiveItem : UIController
{
    public ActivityInfo? activeData;

    private ActivityTemplate? xmlData;

    public void SetData(ActivityInfo info)
    {
        TryInit();
        activeData = info;
        Initui();
    }

    public void Initui()
    {
        var plate = Find<Sprite>("plate");
        // This comes before the early return, so that a row without a template doesn't keep an
        // earlier effect.
        WidgetEffects.Clear(plate.Object);
        if (activeData is not { } activity
            || (xmlData = ActivityTemplateData.FindTemplate(activity.modelID) ?? xmlData) is not { } row)
            return;

        Find<Label>("count").Text = row.q_activenum == 0
            ? $"[3B1d0c]{ActivityText.Unlimited.Format()}[-]"
            : Progress(ActivityText.Times, activity.count, row.q_activenum);
        Find("progress").SetActive(row.q_activenum != 0);
        // Math.Max keeps an unlimited activity, whose q_activenum is 0, from dividing by zero; its
        // bar is hidden anyway. With a limit, 3 of 5 gives 0.6.
        Find<Slider>("progress").Value = (float)activity.count / Math.Max(1, row.q_activenum);
        Find<Label>("active").Text = Progress(ActivityText.Liveness, activity.active, row.q_give_max_active);
        Find("active").SetActive(row.q_give_max_active != 0);
        Find<Sprite>("icon").ShowFitted(row.q_icon);

        bool isUsedUp = activity.IsUsedUp(row);
        // Being used up outranks the other obstacles: the row then shows the finished mark and no
        // condition text.
        string obstacle = isUsedUp ? "" : ObstacleOf(activity);
        bool canTake = !isUsedUp && obstacle == "";
        Find("finished").SetActive(isUsedUp);
        Find("takeBtn").SetActive(canTake);
        Find("takeBtn").Offer(() => Activities.WayTo(row));
        Find<Label>("condition").Text = obstacle;

        string name = LanguageTemplateData.GetString(row.q_namelan);
        // ObstacleOf reports an activity outside its hours, so one that can be taken and has hours
        // is running now.
        bool isOn = canTake && activity.HasHours();
        Find<Label>("name").Text = isOn ? $"[764820]{name}[-][ff0000]({ActivityText.Running.Format()})[-]" : name;
        if (isOn) plate.PlayerUIEffect(GlobalConfigTemplateData.GetStr("goingActivityEffect"));
        ShowFlag(activity.type);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "takeBtn") TakeActive();
        else UIActivityNew.Instance?._OnClick(name, obj);
    }

    public void TakeActive() => Activities.TakePart(xmlData);

    /// <summary>
    /// The outer colour holds for the caption and the limit, the inner one for the number reached.
    /// </summary>
    private static string Progress(ActivityText caption, int reached, int most) =>
        $"[3B1d0c]{caption.Format()}[009944]{reached}[-]/{most}[-]";

    /// <summary>
    /// The hours are checked before the level, so a player who is too low sees the hours until the
    /// activity runs. An empty string means no obstacle.
    /// </summary>
    private static string ObstacleOf(ActivityInfo activity)
    {
        if (activity.HasHours() && !activity.IsRunning())
            return Helper.Instance.TimeFormatTrans(activity.timeLimit, timeNewline: true, weekNewline: true);

        return Player.MainPlayer.Level < activity.level ? $"{activity.level}{ActivityText.LevelOpens.Format()}" : "";
    }

    private void ShowFlag(int category)
    {
        if (category is < ActivityCategory.Daily or > ActivityCategory.CrossServer) return;

        Find<Sprite>("flag").SpriteName = category == ActivityCategory.Daily ? "Icon_jiaobiao_b" : "Icon_jiaobiao_r";
        // The flag texts are found by distance from the daily category: Daily gives DailyFlag
        // itself, the next category the text after it. The texts must therefore keep the order of
        // the categories.
        Find<Label>("flag/Label").Text = (ActivityText.DailyFlag + (category - ActivityCategory.Daily)).Format();
    }
}
