/*
 * Draws the member's page from the guild data kept in ClansmanManager and sends the player's
 * requests. Show draws what is already known, then asks for fresh guild data and for the list of
 * activities; OnMyUnionMessage and SetWelfareInfo draw the answers. Clicks go through _OnClick,
 * where an activity's entry leads by way of Choose either to the guild quest or to a request whose
 * answer opens a pop-up. The data may be missing at first, so each drawing method checks for it.
 */
using com.proto;

namespace Kel;

/// <summary>
/// A member's first page: the guild's figures, its notice, the salary, and the entries to all that it does.
/// </summary>
public sealed partial class UIClansmanInfo : UIController
{
    /// <summary>
    /// SetWelfareInfo names the entries with this prefix, as in "WelfareItem_0", and _OnClick finds
    /// them by it.
    /// </summary>
    private const string WelfarePrefix = "WelfareItem";
    /// <summary>
    /// The activity with this id starts the quest instead of asking the server for a page.
    /// </summary>
    private const int QuestActivity = 3;
    private const int GuildQuest = 4009000;

    private SceneObject Details => field ??= Find("Body/Details");
    private SceneObject Notice => field ??= Find("Body/Notice");
    private SceneObject SalaryInfoRoot => field ??= Find("Body/Salary");
    private GridLayout SalaryGoodsGrid => field ??= Find<GridLayout>("Body/Salary/Grid");
    private GridLayout WelfareListGrid => field ??= Find<GridLayout>("Body/Welfare/Grid");

    private static ClansmanManager Clan => ClansmanManager.Instance;

    protected override bool HearsWhileOpen => true;

    public override void Show(params object?[] args)
    {
        base.Show(args);
        // Drawn from the kept data first, so the page need not stay blank until the answers come.
        OnMyUnionMessage();
        Ask(UnionBase.MYUNION);
        Ask(UnionBase.UNIONACTIVITY);
    }

    public override void Hide(bool showLastWindow = true, bool hideBySelf = true)
    {
        base.Hide(showLastWindow, hideBySelf);
        // The pop-ups are closed with the page, or they would still be switched on when it is
        // shown again.
        ClosePopUps();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "Btn_IntoStation": IntoStation(); break;
            case "Btn_ToUpgrade": Ask(UnionBase.UNIONPROMOTION); break;
            case "Btn_EditNotice": ShowPopEditNotice(); break;
            case "Btn_SaveEdit": SaveNotinceEdit(); break;
            case "Btn_CloseEditNotice": PopEditNotice.SetActive(false); break;
            case "Btn_Upgrade": ConfirmUpgrade(); break;
            case "Btn_CloseUpgrade": PopUpgrade.SetActive(false); break;
            case "Btn_CloseConstruction": PopConstruction.SetActive(false); break;
            case "Btn_CloseTurnplate": PopTurnplate.SetActive(false); break;
            case "infoBtn": WindowMessageTips.Instance?.ShowMessageTip(GuildText.Help.Format(), isAutoHight: true); break;
            case "Btn_GetSalary": Ask(UnionBase.GETSALARY); break;
            case "Btn_Construction" when obj.Row() is { } button: ToDonate(button.Index); break;
            default:
                // The entry's type and id were stored on its row by SetWelfareInfo, so the name's
                // ending is not read.
                if (name.StartsWith(WelfarePrefix, StringComparison.Ordinal) && obj.Row() is { } entry)
                {
                    Choose((ActivityType)entry.Type, (int)entry.ID);
                }

                break;
        }
    }

    public void SetDetailInfo()
    {
        // The figures need both the guild and the player's own membership; while either is missing
        // the whole block is hidden and nothing is written.
        Details.SetActive(Clan is { MyUnionInfo: not null, MyInfo: not null });
        if (Clan is not { MyUnionInfo: { } guild, MyInfo: { } me }) return;

        long funds = guild.unionResource?.moneyNum ?? 0;
        long cost = UnionResourceTemplateData.GetLevelupres(guild.unionLevel);
        Details.Write("Name", guild.unionName);
        Details.Write("Level", GuildText.Level.Format(guild.unionLevel));
        Details.Write("Number/Value", $"{guild.unionEntutyId}");
        Details.Write("Leader/Value", Markup.Escape(guild.unionBadgeName));
        // A price above 0 is shown as it is, 0 means the highest level, and a negative one hides
        // the line. With a price of 5000, funds of 5000 switch the ready mark on and 4999 do not;
        // at 0 it stays off.
        Details.Write("Cost/Value", cost > 0 ? $"{cost}" : GuildText.HighestLevel.Format());
        Details.Find("Cost")!.SetActive(cost >= 0);
        Details.Find("Cost/Ready")!.SetActive(cost > 0 && funds >= cost);
        Details.Write("Members/Value", GuildText.PartOfWhole.Format(guild.unionPerson, guild.unionPersonNumUp));
        Details.Write("Power/Value", $"{guild.unionFightNum}");
        Details.Write("Funds/Value", GuildText.PartOfWhole.Format(funds, guild.unionResourceUp?.moneyNum ?? 0));
        Details.Write("Upkeep/Value", GuildText.Upkeep.Format(guild.preserve?.moneyNum ?? 0));
        Details.Write("Post/Value", Helper.GetPostNameByUnionPost(me.member_post));
        // Whether the player may upgrade comes from the membership data, apart from whether the
        // funds suffice.
        Details.Find("Btn_ToUpgrade")!.SetActive(me.upUnionLevel);
        Details.Find("Btn_IntoStation")!.Offer(static () => ClansmanManager.SettingOut);
        ShowContribution();
    }

    public void SetNoticeInfo()
    {
        Notice.SetActive(Clan.MyUnionInfo is not null);
        // Trimmed first, so a notice of nothing but spaces counts as empty and shows the
        // placeholder.
        if (Clan.MyUnionInfo?.unionNotice.Trim() is not { } text) return;

        Notice.Find("Empty")!.SetActive(text == "");
        Notice.Write("Scroll/Text", text);
        // While the player's own membership is unknown, the edit button stays hidden.
        Notice.Find("Btn_EditNotice")!.SetActive(Clan.MyInfo is { updateNotice: true });
    }

    public void SetSalaryInfo()
    {
        if (Clan.MyUnionInfo is not { } guild) return;

        List<ConfigGoodsInfo> salaryGoodsList = Helper.GetConfigGoods(guild.salaryRewards, filter: true, ',', ':');
        // Without salary goods the whole section is hidden. Goods missing from the templates are
        // left out of the grid, because a cell is filled from its template.
        SalaryInfoRoot.SetActive(salaryGoodsList.Count > 0);
        SalaryGoodsGrid.ShowRows(
            salaryGoodsList.FindAll(static item => GoodsTemplateData.HasTemplate(item.goodsId)),
            static (cell, item) => cell.Get<UIGoodsItem>()!.SetData(GoodsTemplateData.GetTemplate(item.goodsId), item));
        // 1 means that the salary has been taken; any other value shows it as due.
        SetGetSalaryBtnStatus(guild.salary == 1);
    }

    public void SetGetSalaryBtnStatus(bool isTaken) =>
        Find<RewardButton>("Body/Salary/Claim").Show(isTaken ? RewardState.Taken : RewardState.Due);

    /// <summary>
    /// Draws the entries that the server lists. Each row keeps its activity's id and type, which a
    /// later click hands to Choose.
    /// </summary>
    [Hears(nameof(DelegateManager.OnUnionActivityMessage))]
    public void SetWelfareInfo(ResUnionActivityMessage message)
    {
        Find("Body/Welfare").SetActive(true);
        Find("Body/Welfare/Empty").SetActive(message.activitys.Count == 0);
        WelfareListGrid.ShowRows(message.activitys, static (cell, activity) =>
        {
            cell.Object.Name = $"{WelfarePrefix}_{cell.Index}";
            cell.SetID(activity.unionActivityId);
            cell.SetType((int)activity.type);
            cell.Find<Label>("Name").Text = LanguageTemplateData.GetString(activity.unionActivityName);
            cell.Find<Sprite>("Icon").ShowFitted(activity.icon);
            bool isErrand = activity.unionActivityId == QuestActivity;
            // The quest's entry is offered by what QuestManager says of the way there; the others
            // are ready at once, and the server's answer decides the rest.
            cell.Object.Offer(
                () => isErrand ? QuestManager.Instance.WayToClansmanQuest(GuildQuest) : Readiness.Ready, caption: cell.Find<Label>("Awaited"));
        });
    }

    public void IntoStation()
    {
        // A player held by an escort stays where he is; otherwise the windows are cleared before
        // the request to enter goes out.
        if (ClansmanManager.IsHeldByEscort()) return;

        UIManager.Instance.ClearTheWay();
        Clan.ReqEnterClansmanStation();
    }

    private static void Ask(UnionBase operation, string text = "") =>
        MsgManager.Instance.ReqUnionBaseMessage(operation, text);

    /// <summary>
    /// Runs on each change of money as well as from SetDetailInfo, and rewrites this one figure
    /// without redrawing the page.
    /// </summary>
    [Hears(nameof(DelegateManager.UpdateMoney))]
    private void ShowContribution() =>
        Details.Write("Contribution/Value", Helper.Instance.SetNummberFormat(Player.MainPlayer.GetGoodsNum(GoodsId.GuildContribution), 1));

    private void Choose(ActivityType type, int id)
    {
        // Set before the request goes out, so that its answer is recognised as the one the player
        // is waiting for.
        _awaited = type;
        if (type == ActivityType.UNIONDONATE) DonateActivityId = id;
        if (id == QuestActivity) GoOnQuest();
        else MsgManager.Instance.ReqUnionClickActivityMessage(type, id);
    }

    private static void GoOnQuest()
    {
        UIManager.Instance.ClearTheWay();
        QuestManager.Instance.AutoClansmanQuest(GuildQuest);
    }

    /// <summary>
    /// Called by Show directly and again whenever the guild's data arrives, so it has to cope with
    /// data that is not there yet.
    /// </summary>
    [Hears(nameof(DelegateManager.OnMyUnionMessage))]
    private void OnMyUnionMessage()
    {
        SetDetailInfo();
        SetNoticeInfo();
        SetSalaryInfo();

        // Whatever a member gives leaves less room in the treasury for the next gift.
        if (PopConstruction.ActiveSelf && Clan.MyUnionInfo is not null)
            MsgManager.Instance.ReqUnionClickActivityMessage(ActivityType.UNIONDONATE, DonateActivityId);
    }
}
