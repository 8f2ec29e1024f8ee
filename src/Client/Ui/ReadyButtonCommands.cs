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

    private static readonly List<string> Expected = [];

    static ReadyButtonCommands() => FrameLoop.Resetting += Expected.Clear;

    /// <summary>
    /// <c>allow toast "WORDS"…</c>: a toast with such words tells of a success, or refuses for a reason
    /// that the script names.
    /// </summary>
    [RobotCommand("allow toast")]
    public static void AllowToast(RobotCall call) =>
        Expected.AddRange(Enumerable.Range(0, call.Count).Select(call.Text));

    /// <summary>
    /// <c>try buttons WINDOW[:PAGE]…</c>: opens each of these windows and clicks whatever looks usable in it
    /// and on its pages, the actions anew for each choice. All refusals together end the run. A question
    /// counts as an answer, and is declined.
    /// </summary>
    [RobotCommand("try buttons")]
    public static IEnumerator TryButtons(RobotCall call)
    {
        List<string> refusals = [];
        for (int i = 0; i < call.Count; i++) yield return TryWindow(call, call.Text(i), refusals);
        if (refusals.Count > 0)
            throw new RobotException($"these look usable and refuse:\n  {string.Join("\n  ", refusals)}");
    }

    private static IEnumerator TryWindow(RobotCall call, string link, List<string> refusals)
    {
        Dictionary<string, int> tries = [];
        HashSet<string> triedNow = [];
        int clicks = 0;
        bool isDone = false;
        while (clicks < MostClicks && !isDone)
        {
            if (Find(link) is not { } window || !UIManager.Instance.IsInFront(window))
            {
                yield return Return(call, link);
            }
            else if (Next(window, tries, triedNow) is { } next)
            {
                clicks++;
                call.Robot.Remark = $"click {clicks} in {link}: {next.Name}";
                yield return RobotCall.Stroke(next.Point, next.Point, 0);
                yield return RobotCall.Pause(AnswerSeconds);

                refusals.AddRange(Refusals(next.IsAction).Select(reason => $"{link}: {next.Name}: {reason}").Except(refusals));
                UINormalTips.Instance?.Close();
            }
            else
            {
                // Something inside the window may cover the rest. Where nothing does, this closes it.
                yield return RobotCall.Strike(Key.Escape);
                yield return RobotCall.Pause(AnswerSeconds);

                isDone = Find(link) is null;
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
        Control[] usable =
        [
            .. Rummaging.ReachableIn(window.Object)
                .Where(static found => !found.Area.Key.Contains(Key.Escape)
                    && found.Area.Get<Widget>() is not { LooksGrey: true }
                    && found.Area.Get<FollowsReadiness>()?.Ask() is not { IsReady: false }
                    && found.Area.Object.GetAbove<UIMoney>() is null)
                .Select(static found => new Control(found.Area, found.Point))
                .Where(control => !triedNow.Contains(control.Name)),
        ];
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

    private static IEnumerable<string> Refusals(bool wasAction)
    {
        if (wasAction && UICommonGoto.Instance is { Object.IsShown: true })
            yield return "it shows the ways to get what is missing";

        List<string> told = [.. UINormalTips.Instance?.Shown ?? []];
        if (wasAction && WindowMessageTips.Instance?.Current is { Text: var text } question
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
