/*
 * Shows gained titles one after another, each with a countdown that ends in a request to wear it.
 * Announce queues a title and opens the window only for the first. Wear, reached by the close
 * button or the countdown, sends the request, takes the shown title off the queue and opens the
 * next one or closes.
 */
namespace Kel;

/// <summary>Shows a new title for a moment, and then has it worn.</summary>
public sealed class UIGetTitle : Window
{
    private const int maxTime = 3;

    /// <summary>Titles gained together take turns. The first is the one on show.</summary>
    private static readonly Queue<int> Waiting = [];

    private Widget TitlePos => field ??= Find<Widget>("content/titlePos");
    private Label Fight => field ??= Find<Label>("content/titleFight");
    private Label TimeLabel => field ??= Find<Label>("content/time");
    private int curTime;
    private int titleID;

    static UIGetTitle() => FrameLoop.Resetting += Waiting.Clear;

    public static void Announce(int title)
    {
        Waiting.Enqueue(title);
        // A count of 1 means that no other title is on show. If the window can't open, the queue
        // is emptied, as otherwise the count would stay above 1 and no later title would open it.
        if (Waiting.Count == 1 && !UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_GetTitle, title)) Waiting.Clear();
    }

    public static void ForgetWaiting() => Waiting.Clear();

    public override void Open(params object?[] args)
    {
        base.Open(args);
        curTime = maxTime;
        if (args is [int title, ..]) titleID = title;
        UpdateUI();
        // Shows 3 at once; the following ticks show 2 and 1, and the one after finds 0 and wears
        // the title.
        SetTime();
        StartTimer(nameof(SetTime), SetTime, 1, 1);
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        CancelTimer(nameof(SetTime));
        // Titles still waiting are dropped with the window, so that the next one announced counts
        // as the first again.
        Waiting.Clear();
        base.Close(showLastWindow, hideBySelf);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "closeBtn") Wear();
    }

    private void UpdateUI()
    {
        if (TitleTemplateData.GetTemplate(titleID) is not { } row) return;

        TitleLooks.Play(TitlePos, row);
        Fight.Text = TitleText.Power.Format(TitleLooks.GetTotalFightValue(row.titleAddonDic.Values));
    }

    private void SetTime()
    {
        // While something more pressing has the screen, the count waits with the window.
        if (!Object.IsShown) return;

        if (curTime <= 0) Wear();
        else TimeLabel.Text = TitleText.WornIn.Format(curTime--);
    }

    private void Wear()
    {
        MsgManager.Instance.ReqShowOrHideTitle(titleID, TitleWish.Wear);
        // The shown title has to leave the queue before the next is peeked at. If the queue was
        // emptied meanwhile, the window just closes.
        if (Waiting.TryDequeue(out _) && Waiting.TryPeek(out int next)) Open(next);
        else Close();
    }
}
