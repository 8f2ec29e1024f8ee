/*
 * Lists the runes of the bag, keeps track of the chosen rows and asks the server to decompose
 * them. Clicks on rows and filters both end in SetSelectedFlag, which updates the shared list of
 * chosen rows and then calls OnResolveSelectedChange, where the button and the two gains are
 * redrawn. Show hooks up that delegate and Hide lets it go. A change of the bag only sets a flag;
 * the next Update compares rune ids and, where they differ, fills the rows anew and carries the
 * choice over by id.
 */
using com.proto;

namespace Kel;

/// <summary>Turns the runes of the bag, chosen by hand or by quality, into essence and experience.</summary>
public sealed class UIRuneResolve : UIController
{
    private const int PreciousQuality = 3;
    private const float EffectSeconds = 3;

    private GridLayout Rows => field ??= Find<GridLayout>("ResolveSV/Grid");
    private SceneObject NoRunes => field ??= Find("Lb_NoRuneTips");
    private Sprite ResolveButton => field ??= Find<Sprite>("Btn_OnekeyResolve");
    private SceneObject Effect => field ??= Find("EffectBg/ResolveEffect");
    private List<UIRuneResolveFilter> RuneResolveFilterList = [];
    private List<Goods> RunesGoodsList = [];
    private bool _isStale;

    /// <summary>
    /// Holds row controllers, not runes. A row that gets another rune means something else from
    /// then on, so the ids must be read before the rows are filled anew.
    /// </summary>
    private static List<UIRuneResolveItem> Chosen => RuneManager.Instance.TobeResolveItemList;

    /// <summary>
    /// Looks through the children of the grid again at each use, including rows left over from a
    /// longer list. Those have been Reset, so their quality and id are 0.
    /// </summary>
    private IEnumerable<UIRuneResolveItem> RuneResolveObjList => Rows.Object.Children.Select(row => row.Get<UIRuneResolveItem>()!);

    protected override bool HearsWhileOpen => true;

    public override bool Init()
    {
        RuneResolveFilterList = Find("FilterGrid").GetAllBelow<UIRuneResolveFilter>(includeInactive: true);
        return base.Init();
    }

    public override void Show(params object?[] args)
    {
        base.Show(args);
        // Assigned rather than added, so this page is the sole listener. It must be in place
        // before the drawing below, because ChooseMany saves it and calls it at the end.
        RuneManager.OnResolveSelectedChange = OnResolveSelectedChange;
        Effect.SetActive(false);

        // What is chosen by hand stays so until the window closes.
        if (RuneManager.Instance.IsResolveListInitialized) FollowBag();
        else UpdateUI();
        RuneManager.Instance.IsResolveListInitialized = true;
    }

    public override void Hide(bool showLastWindow = true, bool hideBySelf = true)
    {
        RuneManager.OnResolveSelectedChange = null;
        StopAllRoutines();
        base.Hide(showLastWindow, hideBySelf);
    }

    public override void Update()
    {
        if (_isStale) FollowBag();
    }

    public void UpdateUI() => ChooseMany(() =>
    {
        WindowWaitServer.ShowWaitUI(AwaitedRequests.UsualWait);
        ShowRunes(Player.MainPlayer.GetGoodsListByType(GoodsKind.Rune));
        // Follows ShowRunes, since a filter finds its rows by the quality that SetInfo has stored
        // in them.
        SetRuneFilterListState();
        WindowWaitServer.HideWaitUI();
    });

    public void SetResolveGetInfo()
    {
        ShowHeld("GoodInfo1", GoodsId.RuneEssence, Player.MainPlayer.runeEssence);
        ShowHeld("GoodInfo2", GoodsId.RuneExp, Player.MainPlayer.runeExp);

        void ShowHeld(string group, int goodsId, long held)
        {
            Find<Sprite>($"{group}/Icon").ShowSmallIcon(goodsId);
            Find<Label>($"{group}/Num").Text = $"{held}";
            // Emptied here and written by OnResolveSelectedChange, which therefore has to run
            // after this method.
            Find<Label>($"{group}/Num/AddNum").Text = "";
        }
    }

    public void SetRuneResolveList()
    {
        // False sorts before true, so essences come after the other runes. Within each group
        // higher quality goes first, then higher level.
        Goods[] runes = [.. RunesGoodsList.OrderBy(rune =>
            rune.GoodsBaseInfo!.s_subType == RuneManager.RuneEssenceSubType).ThenBestFirst()];
        Rows.ShowRowsFromStart(runes, static (row, rune) => row.Get<UIRuneResolveItem>()!.SetInfo(rune));
        // A row past the end would otherwise keep its former quality and id, and the filters and
        // FollowBag would still find it.
        foreach (UIRuneResolveItem unused in RuneResolveObjList.Skip(runes.Length)) unused.Reset();
    }

    public void SetRuneFilterListState()
    {
        foreach (UIRuneResolveFilter filter in RuneResolveFilterList)
        {
            // With a selected quality of 2, the filters for 1 and 2 are ticked and the one for 3
            // is cleared, each together with its rows.
            SetFilterState(filter, RuneManager.Instance.RuneResolveSelectedQuality >= filter.FilterType);
        }
    }

    /// <summary>
    /// Essences are passed over, so the tick that SetInfo gives them stays whatever the filters do.
    /// When called from UpdateUI this ChooseMany is a nested one and leaves the telling to the
    /// outer call.
    /// </summary>
    public void SetFilterState(UIRuneResolveFilter filter, bool isSelected) => ChooseMany(() =>
    {
        filter.SetSelectedState(isSelected);
        foreach (UIRuneResolveItem row in RuneResolveObjList.Where(row => row.RuneQuality == filter.FilterType && !row.IsEssence))
        {
            row.SetSelectedFlag(isSelected);
        }
    });

    public void OnResolveSelectedChange()
    {
        ResolveButton.Offer(() => Chosen.Count > 0 ? Readiness.Ready : Readiness.Not(NotReadyText.NothingChosen));
        // The sum over an empty choice is 0, which leaves the label empty; a sum of 120 is written
        // as +120.
        Find<Label>("GoodInfo1/Num/AddNum").Text = Gain(Chosen.Sum(row => row.ResolveCanGetMat));
        Find<Label>("GoodInfo2/Num/AddNum").Text = Gain(Chosen.Sum(row => row.ResolveCanGetExp));

        static string Gain(long sum) => sum > 0 ? $"+{sum}" : "";
    }

    [MessageHandler]
    public void OnResRuneDecomposeMessage(ResRuneDecomposeMessage msg)
    {
        // Comes before the check for success, so a refusal ends the wait as well.
        WindowWaitServer.HideWaitUI();
        if (!msg.success)
        {
            UINormalTips.ShowNormalTip("符文分解失败！");
            return;
        }

        // The list follows the bag. Drawn anew it would tick again what the player has kept, for the next press to destroy.
        PlayResolveEffect();
    }

    public void PlayResolveEffect()
    {
        // Stops the hiding routine of an earlier success, which would otherwise cut the new effect
        // short when two come within three seconds.
        StopAllRoutines();
        Effect.SetActive(true);
        Effect.Get<Widget>().PlayerUIEffect("L_UI_chenggong", clearAll: true);
        if (Object.ActiveInHierarchy) StartRoutine(Helper.DelayToInvokeDo(() => Effect.SetActive(false), EffectSeconds));
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Btn_OnekeyResolve") Resolve();
        else if (obj?.Get<UIRuneResolveItem>() is { } row) row.SetSelectedFlag(!row.IsSelected);
        else if (obj?.Get<UIRuneResolveFilter>() is { } filter) SetFilterState(filter, !filter.IsSelected);
    }

    // PERF: the bag changes item by item.
    [Hears(nameof(DelegateManager.UpdateGoodsNum))]
    [Hears(nameof(DelegateManager.UpdateMoney))]
    private void OnHoldingsChanged() => _isStale = true;

    /// <summary>Other runes make a new list, in which those that were there stay chosen or not.</summary>
    private void FollowBag()
    {
        _isStale = false;
        SetResolveGetInfo();
        List<Goods> runes = Player.MainPlayer.GetGoodsListByType(GoodsKind.Rune);
        // With the same ids in the same order the rows are left as they are; only the held amounts
        // and the gains are written again.
        if (runes.AreSameAs(RunesGoodsList))
        {
            OnResolveSelectedChange();
            return;
        }

        // Both sets are copied before ShowRunes replaces the list and clears the choice. Say runes
        // 5 and 6 were listed with 5 chosen, and the bag now holds 6 and 7: row 6 is set back to
        // not chosen, while 7 is unknown and keeps what SetInfo gave it.
        HashSet<long> known = [.. RunesGoodsList.Select(rune => rune.ID)];
        HashSet<long> chosen = [.. Chosen.Select(row => row.RuneGoodsId)];
        ChooseMany(() =>
        {
            ShowRunes(runes);
            foreach (UIRuneResolveItem row in RuneResolveObjList.Where(row => known.Contains(row.RuneGoodsId)))
            {
                row.SetSelectedFlag(chosen.Contains(row.RuneGoodsId));
            }
        });
    }

    private void ShowRunes(List<Goods> runes)
    {
        _isStale = false;
        RunesGoodsList = runes;
        NoRunes.SetActiveScale(runes.Count == 0);
        // Cleared before the rows are filled, because SetInfo adds essences to the list again.
        Chosen.Clear();
        SetResolveGetInfo();
        SetRuneResolveList();
    }

    // PERF: each row tells of its change, and the sums over 200 rows are wanted once.
    private static void ChooseMany(Action choose)
    {
        // While the delegate is null, the rows change without a sum being made; afterwards the
        // saved listener is called once. A nested call saves null, puts null back and calls
        // nothing, so the outermost one alone tells of the change.
        Action? changed = RuneManager.OnResolveSelectedChange;
        RuneManager.OnResolveSelectedChange = null;
        choose();
        (RuneManager.OnResolveSelectedChange = changed)?.Invoke();
    }

    private static void Resolve()
    {
        var request = new ReqRuneDecomposeMessage();
        // The ids are copied before any question is asked, so the request holds what was chosen at
        // the press of the button.
        request.runeId.AddRange(Chosen.Select(row => row.RuneGoodsId));
        // A single chosen rune of quality 3 or more, essence aside, is enough for the question,
        // and Send is then handed to the confirmation.
        if (Chosen.Exists(row => row is { RuneQuality: >= PreciousQuality, IsEssence: false }))
        {
            WindowMessageTips.ConfirmFinal(RuneText.ResolvePrecious.Format(), Send);
        }
        else Send();

        void Send()
        {
            request.SendAndWait();
        }
    }
}
