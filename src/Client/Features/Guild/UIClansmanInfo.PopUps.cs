/*
 * Runs the pop-ups over the guild page. The upgrade, donation and boss pop-ups open when the
 * server's answer arrives, not on the click, while the notice's editor opens at once. Choose
 * records the awaited page in _awaited, and OnResClickActivityMessage uses it to tell an answer
 * that may open a pop-up from one that may just refresh it. After an upgrade or a donation the
 * guild's data is asked for again, which redraws the page below.
 */
using com.proto;

namespace Kel;

// The notice's editor, the upgrade, donations and the bosses. Nothing opens the turnplate.
public sealed partial class UIClansmanInfo
{
    private const string ShortColour = "FF1826FF";
    private const string EnoughColour = "069D0EFF";

    private SceneObject PopEditNotice => field ??= Find("PopEditNotice");
    private SceneObject PopUpgrade => field ??= Find("PopUpgrade");
    private SceneObject PopConstruction => field ??= Find("PopConstruction");
    private SceneObject PopTurnplate => field ??= Find("PopTurnplate");
    private UIClansmanBoss PopBoss => field ??= Find<UIClansmanBoss>("PopBoss");
    private TextInput NoticeField => field ??= Find<TextInput>("PopEditNotice/Box/Text");
    private GridLayout ListGrid => field ??= Find<GridLayout>("PopConstruction/Box/Grid");
    /// <summary>
    /// Kept from the player's choice of the donation entry, so that OnMyUnionMessage can ask for
    /// the same list again.
    /// </summary>
    private int DonateActivityId;

    /// <summary>The page that the player has asked for. Any other answer is for an open one, which may have been closed meanwhile.</summary>
    private ActivityType? _awaited;

    public void ShowPopEditNotice()
    {
        // Starts from the notice as it stands, so text left from an edit that was not saved is
        // dropped.
        NoticeField.Value = Clan.MyUnionInfo?.unionNotice ?? "";
        PopEditNotice.SetActive(true);
    }

    public void SaveNotinceEdit()
    {
        Ask(UnionBase.UPDATENOTICE, NoticeField.Value);
        PopEditNotice.SetActive(false);
    }

    /// <summary>
    /// Answers the request that Btn_ToUpgrade sends. A missing price counts as 0.
    /// </summary>
    [Hears(nameof(DelegateManager.OnUnionPromotionMessage))]
    public void ShowPopUpgrade(ResUnionPromotionMessage message)
    {
        var cost = new Amount(GoodsId.GuildFunds, message.upExpend?.moneyNum ?? 0);
        string gains = string.Concat(message.unionActivity.Select(static id => GuildText.NextActivity.Format(id)));
        PopUpgrade.Write("Box/Info", GuildText.NextMemberCap.Format(message.personUpNum) + gains);
        // Holding exactly the price is enough: 500 held of 500 gives EnoughColour, 499 gives
        // ShortColour.
        PopUpgrade.Part<Label>("Box/Cost").ShowPrice(cost.ItemId, cost.Count, static (funds, needed) =>
            GuildText.UpgradeCost.Format(Prices.Held(funds) < needed ? ShortColour : EnoughColour, Prices.Held(funds), needed));
        PopUpgrade.Find("Box/Btn_Upgrade")!.Offer(() => Readiness.Holding(cost));
        PopUpgrade.SetActive(true);
    }

    /// <summary>
    /// Closes without waiting for the result, which comes to OnUpUnionLevelMessage.
    /// </summary>
    public void ConfirmUpgrade()
    {
        Ask(UnionBase.UPUNIONLEVEL);
        PopUpgrade.SetActive(false);
    }

    public void ShowPopConstruction(ResUnionClickActivityMessage message)
    {
        PopConstruction.SetActive(true);
        PopConstruction.Write("Box/Left", GuildText.DonationsLeft.Format(message.donateNum));
        // The donations left are one number for the whole list, so at 0 each row's button is
        // refused.
        ListGrid.ShowRows(message.datas, (cell, donation) => FillDonation(cell, donation, message.donateNum > 0));
    }

    public void ToDonate(int id) => Ask(UnionBase.CLICKUNIONDONATE, $"{id}");

    public void ShowPopBoss(ResUnionClickActivityMessage message)
    {
        // Open comes first because it hides the pop-up and starts the wait, both of which
        // SetBossInfo undoes. A refresh of an open pop-up takes the same way.
        PopBoss.Open();
        PopBoss.SetBossInfo(message);
    }

    private static void FillDonation(UICommonItem cell, UnionActivityData donation, bool isAllowed)
    {
        SceneObject row = cell.Object;
        row.Write("Title", LanguageTemplateData.GetString(donation.donateName));
        row.Write("Own", GuildText.OwnGain.Format(donation.pDonateCon));
        row.Write("Guild", GuildText.GuildGain.Format(donation.unionDonateCon));
        cell.Find<Sprite>("Icon").ShowFitted(donation.donateIcon);

        cell.Find<CostRow>("Price").Show(static (_, needed) => GuildText.DonationCost.Format(needed), Amount.Of(donation.donateNum));

        Sprite button = cell.Find<Sprite>("Btn_Construction");
        button.Object.GetOrAdd<UICommonItem>().SetIndex(donation.donateId);
        button.Offer(() => isAllowed ? Readiness.Holding(donation.donateNum) : Readiness.Not(NotReadyText.NoneLeftToday));
    }

    /// <summary>
    /// A result other than Done changes nothing here; success asks for the guild again, as its
    /// level and funds have changed.
    /// </summary>
    [Hears(nameof(DelegateManager.OnUpUnionLevelMessage))]
    private static void OnUpUnionLevelMessage(int result)
    {
        if (result != UIClansmanMain.Done) return;

        GuildText.Upgraded.Toast();
        Ask(UnionBase.MYUNION);
    }

    private void ClosePopUps()
    {
        foreach (SceneObject popUp in (SceneObject[])[PopEditNotice, PopUpgrade, PopConstruction, PopTurnplate])
            popUp.SetActive(false);
        // The boss pop-up is a controller and is closed through its own Close; the others are
        // plain objects that are switched off.
        PopBoss.Close();
    }

    [Hears(nameof(DelegateManager.OnResClickActivityMessage))]
    private void OnResClickActivityMessage(ResUnionClickActivityMessage message)
    {
        // If the player chooses donations and then bosses before an answer comes, _awaited holds
        // bosses, so the donations' answer opens nothing. Clearing it after a match leaves later
        // answers to refresh a pop-up that is still open.
        bool opens = message.activityType == _awaited;
        if (opens) _awaited = null;
        if (message.activityType == ActivityType.UNIONDONATE && (opens || PopConstruction.ActiveSelf)) ShowPopConstruction(message);
        if (message.activityType == ActivityType.UNIONBOSS && (opens || PopBoss.Object.ActiveSelf)) ShowPopBoss(message);
    }

    /// <summary>Another member has called a boss, or it has fallen.</summary>
    [MessageHandler]
    private void OnBossChanged(ResUnionBossBtnMessage change)
    {
        // Asks for the whole list rather than using the change, and leaves _awaited alone, so the
        // answer cannot reopen a pop-up closed in the meantime.
        if (PopBoss.Object.ActiveSelf) MsgManager.Instance.ReqUnionClickActivityMessage(ActivityType.UNIONBOSS, 0);
    }

    [Hears(nameof(DelegateManager.OnUnionBaseMessage))]
    private void OnUnionBaseMessage(ResUnionBaseMessage message)
    {
        // The same message answers other guild operations too; this page takes just the successful
        // donation from it.
        if (message is not { baseType: UnionBase.CLICKUNIONDONATE, resultMsgId: UIClansmanMain.Done }) return;

        GuildText.Donated.Toast();
        Ask(UnionBase.MYUNION);
    }
}
