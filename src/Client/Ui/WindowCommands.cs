namespace Kel;

/// <summary>The robot's way to windows and dialogs that no button leads to yet.</summary>
internal static class WindowCommands
{
    /// <summary><c>link "ID|PAGE"</c></summary>
    [RobotCommand("link")]
    public static void Link(RobotCall call)
    {
        if (!UIManager.Instance.CommonGotoConfig(call.Text(0))) throw new RobotException("the link leads nowhere");
    }

    /// <summary><c>toast TEXT</c></summary>
    [RobotCommand("toast")]
    public static void Toast(RobotCall call) => UINormalTips.ShowNormalTip(call.Text(0));

    /// <summary><c>ask BUTTONS TEXT [GOODS [COUNT]]</c>: a message box, whose answer comes as a toast.</summary>
    [RobotCommand("ask")]
    public static void Ask(RobotCall call)
    {
        if (!Enum.TryParse(call.Text(0), out EMessageBtnType buttons))
            throw new RobotException($"there is no button set {call.Text(0)}");

        WindowMessageTips.Instance!.ShowMessageTip(
            buttons, call.Text(1), "Robot", static answer => UINormalTips.ShowNormalTip($"{answer}"),
            isshowicon: call.Count > 2, goodsid: (int)call.Number(2, 0), numstr: call.Count > 3 ? call.Text(3) : "");
    }

    /// <summary><c>prompt TITLE TEXT LIMIT</c>: the input box, whose text comes as a toast.</summary>
    [RobotCommand("prompt")]
    public static void Prompt(RobotCall call) =>
        WindowInputTips.Instance!.ShowInputTip(
            call.Text(0), call.Text(1), (int)call.Number(2), UINormalTips.ShowNormalTip);

    /// <summary><c>guide GROUP</c>: plays a guide, seen or not.</summary>
    [RobotCommand("guide")]
    public static void Guide(RobotCall call) =>
        (DelegateManager.OnTriggerNoviceGuide ?? throw new RobotException("the guide's window is not open"))((int)call.Number(0));

    /// <summary>
    /// <c>point PATH [TEXT-ID]</c>: tries out a guide step that marks this control and waits for its click.
    /// </summary>
    [RobotCommand("point")]
    public static void Point(RobotCall call) => WindowNoviceGuide.Instance!.Play(
    [
        new NoviceGuideGroupTemplate
        {
            OperatingTarget = call.Text(0), Dialogue = (int)call.Number(1, 0), GuiderPos = "0,-240,0", ArrowId = 1, NeedBlock = true,
        },
    ]);
}
