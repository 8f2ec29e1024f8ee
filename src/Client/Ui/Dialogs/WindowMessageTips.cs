using System.Collections;
using com.proto;

namespace Kel;

/// <summary>The message box. Questions wait their turn.</summary>
public sealed partial class WindowMessageTips : WindowSingleton<WindowMessageTips>, IStandsFor
{
    private const int UnionInviteText = 727110;
    private const int DeclineText = 727111;
    private const int JoinText = 727112;

    private readonly List<MessageQuestion> _questions = [];
    private readonly List<MessageQuestion> _unasked = [];
    private readonly Dictionary<string, EBtnType> _ticked = [];
    private MessageBoxFace Face => field ??= Find<MessageBoxFace>("Box");

    /// <summary>The question that the player sees.</summary>
    public MessageQuestion? Current { get; private set; }

    long IStandsFor.Subject => Current?.Number ?? 0;

    /// <summary>The ticks stay: they hold for the run.</summary>
    public override void Clear()
    {
        _questions.Clear();
        _unasked.Clear();
    }

    /// <summary>Closed from outside, it drops its questions unanswered. Those that nobody has seen go on waiting for a free hand.</summary>
    public override void OnDisable()
    {
        Current = null;
        _questions.Clear();
    }

    /// <param name="megOk">Empty captions and an empty title stand for the usual ones.</param>
    /// <param name="isAutoHight">The box also shrinks to a short text. It always grows for a long one.</param>
    /// <param name="isUnasked">It comes from others, and waits until the player has a hand free.</param>
    /// <param name="togType">Once the player has ticked and confirmed a box of this key, the next ones
    /// are confirmed unseen. One that comes unasked waits once for each key.</param>
    public MessageQuestion ShowMessageTip(
        string tipStr, EMessageBtnType megBtnType = EMessageBtnType.BTN_OK, Dalegate_MessageTip? megCallback = null,
        bool isshowicon = false, int goodsid = 0, string numstr = "", string megOk = "", string megCanel = "", bool isAutoHight = false,
        string title = "", TextAlign alignment = TextAlign.Center, string togType = MessageQuestion.NoTick, bool isUnasked = false)
    {
        var question = new MessageQuestion
        {
            Text = tipStr,
            Buttons = megBtnType,
            Callback = megCallback,
            GoodsId = isshowicon ? goodsid : 0,
            Amount = numstr,
            OkText = megOk,
            CancelText = megCanel,
            FitsText = isAutoHight,
            Title = title,
            Alignment = alignment,
            TickKey = togType,
        };
        return isUnasked ? AskWhenFree(question) : Ask(question);
    }

    /// <summary>For a question that comes unasked.</summary>
    public MessageQuestion AskWhenFree(MessageQuestion question)
    {
        question.IsUnasked = true;

        // Whoever has been away answers it once, and not as often as it has come up meanwhile.
        if (question.TickKey != MessageQuestion.NoTick && FindUnanswered(question.TickKey) is { } same) return same;
        if (Attention.HasHandFree) return Ask(question);

        _unasked.Add(question);
        GameApp.Instance.StartRoutine(AwaitHand(question));
        return question;
    }

    public MessageQuestion ShowMessageTip(
        EMessageBtnType megBtnType, string tipStr, string togType, Dalegate_MessageTip? megCallback, bool isshowicon = false,
        int goodsid = 0, string numstr = "", string megOk = "", string megCanel = "", bool isAutoHight = false, string title = "",
        TextAlign alignment = TextAlign.Center) =>
        ShowMessageTip(
            tipStr, megBtnType, megCallback, isshowicon, goodsid, numstr, megOk, megCanel, isAutoHight, title, alignment, togType);

    /// <summary>Asks with OK and cancel, of which only OK does anything.</summary>
    public static void Confirm(int languageId, Action confirmed)
    {
        // Before the box is there, the texts aren't either.
        if (Instance is not null) Confirm(LanguageTemplateData.GetString(languageId), confirmed);
    }

    /// <summary>The same for a question that makes sense only as long as something holds.</summary>
    public static void ConfirmWhile(Func<bool> holds, string question, Action confirmed) => Instance?.Ask(new MessageQuestion
    {
        Text = question,
        Buttons = EMessageBtnType.BTN_OK_CANEL,
        Callback = WhenAgreed(confirmed),
        Holds = holds,
    });

    /// <summary>The same for a question about the map, which is left behind with it.</summary>
    public static void ConfirmHere(int languageId, Action confirmed) =>
        ConfirmWhile(SceneManager.Instance.WhileHere(), LanguageTemplateData.GetString(languageId), confirmed);

    /// <inheritdoc cref="Confirm(int, Action)"/>
    /// <param name="yes">Empty captions stand for the usual ones.</param>
    public static MessageQuestion? Confirm(string question, Action confirmed, string yes = "", string no = "", bool fitsText = false) =>
        Instance?.ShowMessageTip(
            question, EMessageBtnType.BTN_OK_CANEL, WhenAgreed(confirmed), megOk: yes, megCanel: no, isAutoHight: fitsText);

    /// <summary>The same for what can't be undone.</summary>
    public static void ConfirmFinal(string question, Action confirmed, string yes = "", string no = "") => Instance?.Ask(new MessageQuestion
    {
        Text = question,
        Buttons = EMessageBtnType.BTN_OK_CANEL,
        Callback = WhenAgreed(confirmed),
        OkText = yes,
        CancelText = no,
        IsFinal = true,
    });

    public void OnUnionInviteMessage(ResUnionInviteMessage message)
    {
        if (message.entity is not { } union) return;

        string text = string.Format(LanguageTemplateData.GetString(UnionInviteText),
            Markup.Escape(message.sendInvitePlayerName), Markup.Escape(union.unionName));
        AskWhenFree(new MessageQuestion
        {
            Text = text,
            Buttons = EMessageBtnType.BTN_OK_CANEL,
            Callback = Reply,
            OkText = LanguageTemplateData.GetString(JoinText),
            CancelText = LanguageTemplateData.GetString(DeclineText),
            TickKey = $"Guild{union.unionEntutyId}",
            Holds = static () => Player.MainPlayer.UnionHeadName == "",
        });

        void Reply(EMessageBtnClickType answer) =>
            MsgManager.Instance.ReqUnionAgreeInviteMessage(
                answer != EMessageBtnClickType.Click_Canel, union.unionEntutyId, message.sendInvitePlayerId);
    }

    /// <summary>
    /// Declines an invitation or question whose time is up, shown or waiting. One that has been answered is left alone.
    /// </summary>
    public void CloseCurMessageTipForTeamInvite(MessageQuestion invitation)
    {
        if (invitation == Current) Answer(EBtnType.Cancel);
        else if (_questions.Remove(invitation) || _unasked.Remove(invitation)) invitation.Answer(EBtnType.Cancel);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "btn_ok") Answer(EBtnType.OK);
        else if (name == "btn_canel") Answer(Current?.HasOk == false ? EBtnType.Close : EBtnType.Cancel);
        else if (name == "Btn_Close") Answer(EBtnType.Close);
    }

    public override void Update()
    {
        if (Current is { } question && !question.Holds()) ShowNext();
    }

    /// <summary>Where the box has only one button, both keys press that.</summary>
    public override bool OnKey(Key key) =>
        Current is { IsFinal: true } ? base.OnKey(Key.Escape) : base.OnKey(key) || base.OnKey(key == Key.Enter ? Key.Escape : Key.Enter);

    private static Dalegate_MessageTip WhenAgreed(Action confirmed) => answer =>
    {
        if (answer == EMessageBtnClickType.Click_OK) confirmed();
    };

    private IEnumerator AwaitHand(MessageQuestion question)
    {
        for (float waited = 0; _unasked.Contains(question) && !Attention.HasHandFreeAfter(waited); waited += Time.DeltaTime) yield return null;
        if (_unasked.Remove(question)) Ask(question);
    }

    private MessageQuestion Ask(MessageQuestion question)
    {
        if (IsTicked(question))
        {
            question.Answer(_ticked[question.TickKey]);
            return question;
        }

        _questions.Add(question);
        if (Current is null) ShowNext();
        return question;
    }

    private MessageQuestion? FindUnanswered(string tickKey) =>
        Current?.TickKey == tickKey ? Current : _questions.Concat(_unasked).FirstOrDefault(question => question.TickKey == tickKey);

    private bool IsTicked(MessageQuestion question) => question.HasTick && _ticked.ContainsKey(question.TickKey);

    private void Answer(EBtnType button)
    {
        MessageQuestion? answered = Current;
        List<MessageQuestion> alike = [];

        // A tick on a refusal must not turn the next questions into consent.
        if (answered is { HasTick: true } && Face.IsTicked && (button == EBtnType.OK || answered.KeepsRefusal))
        {
            _ticked[answered.TickKey] = button;
            alike = _questions.FindAll(IsTicked);
            _questions.RemoveAll(IsTicked);
        }

        ShowNext();
        answered?.Answer(button);
        foreach (MessageQuestion question in alike) question.Answer(button);
    }

    private void ShowNext()
    {
        _questions.RemoveAll(static question => !question.Holds());
        if (_questions is not [var next, ..])
        {
            Close(showLastWindow: false);
            return;
        }

        _questions.RemoveAt(0);
        Current = next;
        Open();
        if (next.IsUnasked) Newcomers.Add(Object, isUnasked: true);
        Face.Draw(next);
    }
}
