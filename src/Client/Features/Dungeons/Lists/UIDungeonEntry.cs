/*
 * Shows a dungeon's title and texts with a button for each choice of the menu, and sends the
 * chosen one to the server. Open takes the menu and keeps it in _menu, and FillButton gives each
 * button its position in that list. A click and the countdown both end in Choose, which uses the
 * position to find the choice, so the list's order must not change while the window is open.
 */
using com.proto;

namespace Kel;

/// <summary>The choices at a dungeon's entrance. After five seconds the first that can be pressed is taken.</summary>
public sealed class UIDungeonEntry : Window
{
    private const int Seconds = 5;
    private const int CaptionColor = 101;
    private const float UnrollDelay = 0.5f;
    private const float UnrollSeconds = 0.7f;

    /// <summary>The menu that has opened the window: another may arrive meanwhile.</summary>
    private ResMenuChoicesMessage _menu = new();
    private GridLayout ButtonGrid => field ??= Find<GridLayout>("InfoContent/BtnGrid");

    public override void Open(params object?[] args)
    {
        base.Open(args);
        _menu = GameObjectManager.Instance.menuChoicesRes ?? new();
        if (InstanceTemplateData.FindTemplate(_menu.contentID) is not { } row)
        {
            Close();
            return;
        }

        Find<Label>("InfoContent/Lb_title").Text = row.q_name;
        Find<Label>("InfoContent/Lb_Des/Lb_value").Text = TextOf(row.q_info);
        Find<Label>("InfoContent/Lb_Tips/Lb_value").Text = TextOf(row.q_hint);
        Find("InfoContent/Lb_Tips").SetActive(TextOf(row.q_hint) != "");
        ButtonGrid.ShowCells(Find("InfoContent/Btn_Model"), _menu.menuChoices.Index(), FillButton);
        ButtonGrid.Centre();
        Unroll();

        // With choices gray, open, open this is 1, and the second button shows the countdown. With
        // none open it is -1, which is no valid index, and AnswerIn gets 0 seconds.
        int first = _menu.menuChoices.FindIndex(static choice => !choice.gray);
        AnswerIn(first < 0 ? 0 : Seconds, () => Choose(first), left =>
            ButtonGrid.Object.Children[first].Write("Lb_time", DungeonUiText.AutoChoice.Format(left)));
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Btn_Close") Close();
        else if (name == "BtnItem" && obj?.Get<UICommonItem>() is { } button) Choose(button.Index);
    }

    /// <summary>
    /// The template holds the number of a text as a string; what isn't a number gives an empty
    /// text, and for the hint that hides its whole block.
    /// </summary>
    private static string TextOf(string id) =>
        int.TryParse(id, out int number) ? LanguageTemplateData.GetString(number) : "";

    private static void FillButton(SceneObject cell, (int Index, MenuChoice Choice) entry)
    {
        (int index, MenuChoice choice) = entry;
        UICommonItem button = cell.GetOrAdd<UICommonItem>();
        // _OnClick knows the buttons by this name.
        cell.Name = "BtnItem";
        button.index_ = index;
        // Given as a function, so that the reason is worked out when asked for, by which time the
        // dungeons may have been listed.
        cell.Offer(() => choice.gray ? WhyClosed(choice.modelID) : Readiness.Ready);
        var caption = button.Find<Label>("Lb_text");
        caption.Text = choice.label != "" ? choice.label : LanguageTemplateData.GetString(choice.labelID);
        caption.Color = ColorTemplateData.GetColorById(CaptionColor);
        button.Find<Label>("Lb_time").Text = "";
    }

    /// <summary>
    /// The server only says that it is closed; the reason is known once the dungeons have been listed.
    /// </summary>
    private static Readiness WhyClosed(int dungeon) =>
        DungeonManager.Entry(dungeon).Then(Readiness.Not(NotReadyText.Locked));

    private void Unroll()
    {
        Find<TweenAlpha>("InfoContent").Restart();
        foreach (string side in (string[])["L", "R"])
        {
            var paper = Find<Sprite>($"EffectBg/L_UI_juanzhou/2/Bg{side}");
            // A motion left from the last opening would go on filling the sprite after it is set
            // to 0.
            Motions.Kill(paper);
            paper.FillAmount = 0;
            Motions.Fill(paper, 1, UnrollSeconds).Delayed(UnrollDelay);

            // Paper and rod share delay and duration, so that they move together: both start after
            // 0.5 seconds and end at 1.2.
            var rod = Find<TweenPosition>($"EffectBg/L_UI_juanzhou/2/Icon{side}");
            rod.Delay = UnrollDelay;
            rod.Duration = UnrollSeconds;
            rod.Restart();
        }
    }

    private void Choose(int index)
    {
        MsgManager.Instance.SendReqMenuChoice(_menu.menuChoices[index], _menu.server);
        QuestManager.Instance.NeedAutoMasterQuest = true;
        Close();
    }
}
