/*
 * Handles the input row of the chat window: what the player may type in the current channel, the
 * links and emoji put into the draft, and the sending. InitInput ties the button and Enter to
 * their conditions, and ShowInputState fits the controls to chatType and the player's memberships.
 * FilterSendMsg checks the channel and the text, sends the draft with its links, and empties it
 * only on success. AddGoods and AddBrow both add to the same Draft, which refuses what does not
 * fit.
 */
using com.proto;

namespace Kel;

// Writing and sending a line.
public sealed partial class UIChatNew
{
    /// <summary>Each channel's function is this plus its number. The first also unlocks the horn.</summary>
    private const int FirstChannelFunction = 121;

    private static readonly Vector3 BagPlace = new(306, 56, 0);

    /// <summary>The player's own items that were linked, by id, so that their links can show the very item.</summary>
    public readonly Dictionary<long, Goods> chatGoods = [];

    // As the field shows it.
    private (bool Guild, bool Team, bool Camp) _membership;

    private ChatDraft Draft => field ??= new ChatDraft(Find<TextInput>("Panel_input/Sprite_input"));
    private SceneObject btn_send => field ??= Find("Button_send");
    private Label cantSpeakTip => field ??= Find<Label>("CantSpeakTip");

    /// <summary>The emoji panel is open.</summary>
    public bool BrowShow
    {
        get => UIChatEmpression.IsOpen;
        // AddBrow makes an equal delegate each time for the same window, which is how SetOpen
        // recognises on closing that this window opened the panel.
        set => UIChatEmpression.SetOpen(value, AddBrow, static () => tra_browPosition);
    }

    // The window keeps to the left edge of a wider screen, and to the middle of a taller one.
    private static Vector3 tra_browPosition => new(290 - Screen.Size.X / 2, 250 - Screen.DesignSize.Y / 2, 0);

    private static bool HasGuild => Player.MainPlayer.UnionHeadName != "";

    private static bool HasTeam => TeamManagerNew.Instance.uti is not null;

    private static bool HasCamp => Player.MainPlayer.FactionID != 0;

    private static (bool Guild, bool Team, bool Camp) Membership => (HasGuild, HasTeam, HasCamp);

    public void ShowHornPanel()
    {
        // While the function is locked, a toast names the level it needs; if the table has no row
        // for it, nothing happens.
        if (DataManager.Instance.FunctionCanUse(FirstChannelFunction)) uiCH.Open();
        else if (FunctionLimitTemplateData.FindTemplate(FirstChannelFunction) is { } function)
        {
            ChatText.HornLocked.ToastWith(function.UseLevel);
        }
    }

    private void InitInput()
    {
        // The conditions run from unlocking through membership to text. They read chatType and the
        // draft when asked, so a change of channel needs no new call. A channel numbered 2 would
        // need function 123.
        btn_send.Offer(() => Readiness.Unlocked(FirstChannelFunction + (int)chatType)
            .Then(LackingFor(chatType) is { } lacking ? Readiness.Not(lacking) : Readiness.Ready)
            .Then(Readiness.When(!string.IsNullOrWhiteSpace(Draft.Field.Value), ChatText.NothingToSend)));
        // Only a truly empty field slides the window out. One with just spaces goes on to
        // FilterSendMsg, which does not send it and leaves the text.
        Draft.Field.Submitted = () =>
        {
            // Enter on an empty field gives the keys back to the game.
            if (Draft.Field.Value == "")
            {
                SlideOut();
                return;
            }

            FilterSendMsg();
            Draft.Field.Focus();
        };
    }

    /// <summary>
    /// Null means that nothing is lacking; a member falls through to the last case.
    /// </summary>
    private static ChatText? LackingFor(Protos_ChatType channel) => channel switch
    {
        Protos_ChatType.GROUP when !HasTeam => ChatText.HintNoTeam,
        Protos_ChatType.FACTION when !HasCamp => ChatText.HintNoCamp,
        Protos_ChatType.PARTY when !HasGuild => ChatText.HintNoGuild,
        _ => null,
    };

    private void ShowInputState()
    {
        // Kept so that a later comparison with Membership can tell whether the field still shows
        // the right state.
        _membership = Membership;
        ChatText? readOnly = chatType switch
        {
            Protos_ChatType.COMPOSITE or Protos_ChatType.SYSTEM or Protos_ChatType.RECRUIT or Protos_ChatType.DROP =>
                ChatText.ReadOnlyChannel,
            Protos_ChatType.LABA => ChatText.HornChannel,
            _ => null,
        };
        // A read-only channel hides the controls and shows a tip instead. A missing membership
        // leaves them visible, but the placeholder names what is lacking and the field takes no
        // clicks: GROUP without a team shows HintNoTeam.
        ChatText? lacking = LackingFor(chatType);
        foreach (string control in (string[])["Panel_input", "Button_show", "Button_send"])
            Find(control).SetActive(readOnly is null);
        cantSpeakTip.Text = readOnly?.Format() ?? "";
        Draft.Field.Placeholder = (lacking ?? ChatText.Placeholder).Format();
        Draft.Field.Get<HitArea>()!.Enabled = (readOnly ?? lacking) is null;
    }

    private void FilterSendMsg()
    {
        if (!ChannelFilter()) return;
        if (string.IsNullOrWhiteSpace(Draft.Field.Value))
        {
            ChatText.NothingToSend.Toast();
            return;
        }

        // Draft.Links first drops items whose link text was deleted, so the request carries only
        // links still in the line. On failure the draft stays for another try.
        if (!ChatManagerNew.Instance.OnChatReqChatMessage(chatType, Draft.Field.Value, Draft.Links)) return;

        Draft.BeginNext();
        Report(SubmitType.ChatSendBtn);
    }

    private bool ChannelFilter()
    {
        // SYSTEM is refused silently, because the function check that shows a tip is then skipped.
        if (chatType == Protos_ChatType.SYSTEM
            || !DataManager.Instance._FunctionCanUse(FirstChannelFunction + (int)chatType, haveTip: true))
        {
            return false;
        }

        if (chatType == Protos_ChatType.GROUP && !HasTeam) ChatText.NoTeam.Toast();
        else if (chatType == Protos_ChatType.PARTY && !HasGuild) ChatText.NoGuild.Toast();
        else return true;
        return false;
    }

    private void OpenPickingBag()
    {
        UIManager.Instance.OpenPakageUI(BagPlace, Object, showBg: true, BagMode.Chat, showButtons: false);
        Report(SubmitType.ChatShowGoodsBtn);
    }

    private void ClosePickingBag()
    {
        // The bag may have moved on into another window.
        if (UIManager.Instance.GetActiveWindow(UI_ID_ENUM.UIPackage)?.Object.Parent == Object)
            UIManager.Instance.HidePakageUI();
    }

    private void AddGoods(Goods goods)
    {
        // TryAdd keeps the object already stored under this id.
        chatGoods.TryAdd(goods.ID, goods);
        // Reading Links drops deleted ones first, so an item whose link was erased from the text
        // can be linked again.
        if (Draft.Links.Any(link => link.id == goods.ID))
        {
            ChatText.LinkedAlready.Toast();
            return;
        }

        if (!Draft.Append(goods)) ChatText.InputFull.Toast();
        ClosePickingBag();
    }

    private void AddBrow(int id)
    {
        // The panel closes whatever was picked, also for a click beside it, which adds nothing.
        BrowShow = false;
        if (id == UIChatEmpression.NonePicked) return;

        if (EmojiTemplateData.FindTemplate(id) is not { } emoji) ChatText.UnknownEmoji.Toast();
        else if (!Draft.Append(emoji)) ChatText.InputFull.Toast();
    }

    private static void Report(SubmitType click)
    {
        if (AllSDKManager.Instance.Exists())
        {
            AllSDKManager.Instance.SubmitData(click, new Dictionary<string, object> { ["ClickTimes"] = 1 });
        }
    }
}
