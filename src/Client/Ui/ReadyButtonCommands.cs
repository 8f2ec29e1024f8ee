using System.Collections;

namespace Kel;

/// <summary>Whether the windows keep what their buttons promise.</summary>
internal static class ReadyButtonCommands
{
    private const float AnswerSeconds = 0.5f;
    private const float OpeningPatience = 10;
    private const int MostClicks = 250;
    private const int PopUpsInFront = 3;

    /// <summary>
    /// How often an action is tried again, each time for another choice, and how many cells of a list are chosen.
    /// </summary>
    private const int TriesOfAKind = 6;

    /// <summary>A page has to be chosen again after the window has closed.</summary>
    private const int TriesOfAChoice = 2;

    /// <summary>The main screen stays however often Escape is struck.</summary>
    private const int IdleStrikes = 3;

    private static readonly List<string> Expected = [];
    private static bool _agrees;

    static ReadyButtonCommands() => FrameLoop.Resetting += Forget;

    private static MessageQuestion? Question => WindowMessageTips.Instance?.Current;

    /// <summary>
    /// <c>allow toast "WORDS"…</c>: a toast with such words tells of a success, or refuses for a reason
    /// that the script names.
    /// </summary>
    [RobotCommand("allow toast")]
    public static void AllowToast(RobotCall call) =>
        Expected.AddRange(Enumerable.Range(0, call.Count).Select(call.Text));

    /// <summary><c>agree to questions</c>: from here on, those to which a tried button leads are not declined.</summary>
    [RobotCommand("agree to questions")]
    public static void AgreeToQuestions(RobotCall call) => _agrees = true;

    /// <summary>
    /// <c>try buttons WINDOW[:PAGE]…</c>: opens each of these windows and clicks whatever looks usable in it
    /// and on its pages, the actions anew for each choice, and then in what opens in front of it. All refusals
    /// together end the run. A question counts as an answer, and is declined.
    /// </summary>
    [RobotCommand("try buttons")]
    public static IEnumerator TryButtons(RobotCall call)
    {
        List<string> refusals = [];
        for (int i = 0; i < call.Count; i++) yield return TryWindow(call, call.Text(i), refusals);
        if (refusals.Count > 0)
            throw new RobotException($"these look usable and refuse:\n  {string.Join("\n  ", refusals)}");
    }

    private static void Forget()
    {
        Expected.Clear();
        _agrees = false;
    }

    private static IEnumerator TryWindow(RobotCall call, string link, List<string> refusals)
    {
        Dictionary<string, int> tries = [];
        HashSet<string> triedNow = [];
        int clicks = 0;
        int idle = 0;
        while (clicks < MostClicks && idle < IdleStrikes)
        {
            Window? window = Find(link);
            Window? front = UIManager.Instance.FrontWindow();
            Control? next = window is null || front is null ? null
                : front == window ? Next(window, tries, triedNow)
                : front.uiData!.Layer > UILayer.Second && front is not WindowMessageTips ? NextAction(front, tries)
                : null;
            if (next is not null)
            {
                clicks++;
                idle = 0;
                call.Robot.Remark = $"click {clicks} in {link}: {next.Name}";
                yield return RobotCall.Stroke(next.Point, next.Point, 0);
                yield return RobotCall.Pause(AnswerSeconds);

                refusals.AddRange(Refusals(next.IsAction).Select(reason => $"{link}: {next.Name}: {reason}").Except(refusals));
                UINormalTips.Instance?.Close();
                if (!_agrees || Question is not { HasCancel: true, Text: var asked } || asked == RechargeText.AskToRecharge.Format()) continue;

                yield return RobotCall.Strike(Key.Enter);
                yield return RobotCall.Pause(AnswerSeconds);

                refusals.AddRange(Refusals(next.IsAction).Select(reason => $"{link}: {next.Name}: {asked}: {reason}").Except(refusals));
                UINormalTips.Instance?.Close();
            }
            else if (window is null || front != window)
            {
                yield return Return(call, link);
            }
            else
            {
                // Something inside the window may cover the rest. Where nothing does, this closes it, unless it is the main screen.
                yield return RobotCall.Strike(Key.Escape);
                yield return RobotCall.Pause(AnswerSeconds);

                idle = Find(link) is null ? IdleStrikes : idle + 1;
            }
        }

        call.Robot.Remark = null;
        Console.WriteLine($"{link}: {clicks} clicks");
    }

    /// <summary>Goes back to the window, at best without closing it, so that it keeps its page.</summary>
    private static IEnumerator Return(RobotCall call, string link)
    {
        for (int step = 0; step < PopUpsInFront && Find(link) is { } window && !UIManager.Instance.IsInFront(window); step++)
        {
            yield return RobotCall.Strike(Key.Escape);
            yield return RobotCall.Pause(AnswerSeconds);
        }

        if (Find(link) is { } still && UIManager.Instance.IsInFront(still)) yield break;

        yield return RoughHandlingCommands.CloseWindows(call);
        Open(link);

        // A countdown that ends with the opening claims at once, and closes the window.
        if (Find(link) is null && !UIManager.Instance.IsLoadingWindows) Open(link);
        yield return RobotCall.Until(() => Find(link) is not null ? null : $"{link} does not open", OpeningPatience);
        yield return RobotCall.Pause(AnswerSeconds);
    }

    private static Window? Find(string link) =>
        UIManager.Instance.GetActiveWindow(IdOf(link)) is { Object.ActiveSelf: true } window ? window : null;

    private static UI_ID_ENUM IdOf(string link) =>
        Enum.TryParse(link.Split(':')[0], out UI_ID_ENUM id)
            ? id
            : throw new RobotException($"there is no window {link}");

    private static void Open(string link)
    {
        string page = link.Split(':', 2).ElementAtOrDefault(1) ?? "";
        if (!UIManager.Instance.CommonGotoConfig((int)IdOf(link), page))
            throw new RobotException($"{link} can't be opened");
    }

    /// <summary>
    /// All actions for the present choice come first, then the choice that has been made least often.
    /// </summary>
    private static Control? Next(Window window, Dictionary<string, int> tries, HashSet<string> triedNow)
    {
        Control[] usable = [.. UsableIn(window).Where(control => !triedNow.Contains(control.Name))];
        Control? next = Array.Find(usable, control => control.IsAction && Count(control.Kind) < TriesOfAKind)
            ?? usable.Where(control => !control.IsAction && Count(control.Name) < TriesOfAChoice
                && (Count(control.Name) > 0 || Count(control.Kind) < TriesOfAKind)).MinBy(control => Count(control.Name));
        if (next is null) return null;

        if (!next.IsAction)
        {
            triedNow.Clear();
            if (Count(next.Name) == 0) tries[next.Kind] = Count(next.Kind) + 1;
        }

        triedNow.Add(next.Name);
        tries[next.Name] = Count(next.Name) + 1;
        return next;

        int Count(string name) => tries.GetValueOrDefault(name);
    }

    /// <summary>In a window that a click has opened in front, nothing but its actions is tried.</summary>
    private static Control? NextAction(Window popUp, Dictionary<string, int> tries)
    {
        Control? next = UsableIn(popUp).FirstOrDefault(control => control.IsAction && tries.GetValueOrDefault(control.Kind) < TriesOfAChoice);
        if (next is not null) tries[next.Kind] = tries.GetValueOrDefault(next.Kind) + 1;
        return next;
    }

    private static IEnumerable<Control> UsableIn(Window window) => Rummaging.ReachableIn(window.Object)
        .Where(static found => !found.Area.Key.Contains(Key.Escape)
            && found.Area.Get<Widget>() is not { LooksGrey: true }
            && found.Area.Get<FollowsReadiness>()?.Ask() is not { IsReady: false }
            && found.Area.Object.GetAbove<UIMoney>() is null)
        .Select(static found => new Control(found.Area, found.Point));

    private static IEnumerable<string> Refusals(bool wasAction)
    {
        if (wasAction && UICommonGoto.Instance is { Object.IsShown: true })
            yield return "it shows the ways to get what is missing";

        List<string> told = [.. UINormalTips.Instance?.Shown ?? []];
        if (wasAction && Question is { Text: var text } question
            && (question is { HasOk: true, HasCancel: false } || text == RechargeText.AskToRecharge.Format()))
        {
            told.Add(text);
        }

        foreach (string line in told.Where(line => !Expected.Exists(line.Contains)))
            yield return line.ReplaceLineEndings(" ");
    }

    private sealed class Control
    {
        private static readonly char[] Digits = [.. "0123456789"];

        public Control(HitArea area, Vector2 point)
        {
            Point = point;
            IsAction = area.Get<Sprite>() is { } sprite
                && sprite.SpriteName.StartsWith("btn_", StringComparison.Ordinal);
            string caption = string.Join(
                ' ', area.Object.GetAllBelow<Label>().Select(static label => Markup.Strip(label.Text).Trim(Digits)));
            string path = area.Object.Path[(UIManager.Instance.GetUIRoot().Path.Length + 1)..];
            Kind = IsAction ? $"{path} {caption}" : $"{area.Object.Parent?.Path}/{area.Object.Name.TrimEnd(Digits)}";
            Name = IsAction ? Kind : $"{path}[{area.Object.Parent?.Children.ToList().IndexOf(area.Object)}] {caption}";
        }

        public Vector2 Point { get; }

        /// <summary>A button does something; all else that can be clicked chooses something.</summary>
        public bool IsAction { get; }

        public string Kind { get; }

        public string Name { get; }
    }
}
