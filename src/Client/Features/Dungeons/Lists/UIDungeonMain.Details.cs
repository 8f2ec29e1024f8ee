/*
 * Fills the panel of the selected dungeon and carries out some of its actions. ShowDetails is the
 * way in: it checks the id against the listed records and the open tab, stores the selection, and
 * then has each part drawn from the record. The drawing methods also read CurrentTemplateInfo and
 * CurrSelectedId, so these must be set before them. FindTeam works on the record it is given,
 * while OfferSweep takes the current selection.
 */
using com.proto;

namespace Kel;

// The selected dungeon, and what can be done with it.
public sealed partial class UIDungeonMain
{
    private const string Details = "UI_Main/DungeonInfo";
    private const int StarSlots = 5;
    private const int UsualStars = 3;
    private const int SelectedColor = 101;
    private const int PlainColor = 113;

    /// <summary>
    /// Worked out anew at each access, so it follows the selection.
    /// </summary>
    private ConfigGoodsInfo? Ticket => Helper.FirstConfigGoods(CurrentTemplateInfo?.q_sweepcost);

    /// <summary>
    /// Whole seconds only: 95,500 milliseconds count as 95 seconds.
    /// </summary>
    private static string Duration(int milliseconds) => Helper.Instance.CheckCoolTime(milliseconds / 1000);

    private void ShowDetails(int id)
    {
        // This check and the next return before anything is stored, so the previous selection
        // stays as it was.
        if (!InstanceInfoDic.TryGetValue(id, out InstanceInfo? info))
        {
            Log.Error($"{CurrentShowListType}类型的副本中没有ModelId={id}的副本信息！");
            return;
        }

        if (info.tab != (int)CurrentShowListType)
        {
            Log.Error($"ModelId={id}的副本信息不属于{CurrentShowListType}类型！");
            return;
        }

        CurrentTemplateInfo = InstanceTemplateData.FindTemplate(id);
        CurrSelectedId = id;
        ShowFacts(info);
        ShowRecords(info);
        ShowGoods(info);
        ShowButtons(info);
        ShowSelection();
    }

    private void WriteDetail(string path, string text) => Find<Label>($"{Details}/{path}").Text = text;

    private void ShowFacts(InstanceInfo info)
    {
        Find<Picture>($"{Details}/Banner").PictureName = PictureOf(info);
        WriteDetail("Lb_name", info.name);
        // The text's number is stored as a string; without a template or a valid number the story
        // is left empty.
        WriteDetail("Lb_story", int.TryParse(CurrentTemplateInfo?.q_info, out int story) ? LanguageTemplateData.GetString(story) : "");
        // Integer division drops the rest, so 90,000 milliseconds are shown as 1 minute.
        WriteDetail("Lb_time", DungeonUiText.Minutes.Format(info.challengeTimeLimit / 60_000));
        WriteDetail("Lb_activeCondition/Lb_value", DungeonUiText.Level.Format(info.level));
        WriteDetail(
            "Lb_activeTime/Lb_value",
            info.timeLimit == "" ? DungeonUiText.AlwaysOpen.Format() : Helper.Instance.TimeFormatTrans(info.timeLimit));
        WriteDetail("Lb_resetTime/Lb_value", DungeonUiText.ResetTime.Format());
        // Limits of 2 and 5 give "2-5"; when the upper one isn't greater, the lower stands alone.
        WriteDetail("BaseInfo/Lb_playerNum/Lb_value", DungeonUiText.Players.Format(info.minPlayers < info.maxPlayers
            ? $"{info.minPlayers}-{info.maxPlayers}"
            : $"{info.minPlayers}"));
        WriteDetail("Lb_needPower/Lb_value", DungeonUiText.Stamina.Format(info.costPower));
        Find($"{Details}/Lb_needPower").SetActive(info.costPower > 0);
        WriteDetail("BaseInfo/Lb_haveTimes/Lb_value", DungeonUiText.Times.Format(info.challengeLeftCount));
        WriteDetail("Lb_recPower/Lb_value", $"{info.fightAbility}");
        WriteDetail("Lb_currPower/Lb_value", $"{Player.MainPlayer.BaseAbility.Fight}");
        // Three slots are always shown, and the last two only for more than three stars. With 2
        // stars, slots 1 and 2 are lit, 3 is unlit and the rest are hidden; with 4, all five are
        // shown and the last is unlit.
        for (int slot = 1; slot <= StarSlots; slot++)
        {
            var star = Find<Sprite>($"{Details}/StarList/Star{slot}");
            star.SetLit(slot <= info.star);
            star.Object.SetActive(slot <= UsualStars || info.star > UsualStars);
        }
    }

    private void ShowRecords(InstanceInfo info)
    {
        InstanceOneTop? best = info.iot;
        Find<Sprite>($"{Details}/PlayerInfo/FastPlayerInfo/icon").SpriteName = best is null
            ? "touxiang_fashi_nan"
            : Helper.Instance.GetHeadIconByOcc(best.job, best.sex);
        WriteDetail("PlayerInfo/FastPlayerInfo/name", best?.pname ?? DungeonUiText.NoRecord.Format());
        WriteDetail("PlayerInfo/FastPlayerInfo/Lb_TimeInfo", best is null ? "" : Duration(best.bestTime));
        // A best time of 0 means that the player has none yet.
        WriteDetail("PlayerInfo/MyInfo/Lb_TimeInfo", info.bestTime != 0 ? Duration(info.bestTime) : DungeonUiText.NoRecord.Format());
    }

    private void ShowGoods(InstanceInfo info)
    {
        IEnumerable<GoodsTemplate> rewards = RewardRows.OwnGoodsIn(info.rewards);
        Find<GridLayout>("UI_Main/RewardsList/Grid").ShowCells(Find("UI_Main/RewardsList/ItemModel"), rewards, static (cell, row) =>
        {
            cell.Name = $"Item_{row.q_id}";
            cell.Get<UIGoodsItem>()!.SetData(row, 1);
        });
        // The list may have been scrolled for the dungeon shown before.
        Find<ScrollArea>("UI_Main/RewardsList").ResetToStart();
        Find<GridLayout>("UI_Main/CostGrid").ShowCells(Find("UI_Main/CostItemModel"), Amount.Of(info.costs), static (cell, cost) =>
        {
            cell.Name = $"CostItem_{GoodsTemplateData.FindTemplate(cost.ItemId)?.c_artModelid}";
            // The quantity is appended to the label's text, so it comes after SetData and only if
            // that has returned true.
            if (cell.Part<UIGoodsItem>("Item").SetData(cost.ItemId, cost.Count)) cell.Part<Label>("Item/name").Text += $"x{cost.Count}";
        });
    }

    private void ShowButtons(InstanceInfo info)
    {
        Offer("Btn_Sweep", info.canSweep, DungeonManager.Allowance);
        Offer("Btn_Team", info.canTeam, DungeonManager.HasEntry);
        Offer("Btn_Solo", info.canSolo, DungeonManager.Entry);
        // Stays hidden here; entries are bought with Btn_BuyTimes below.
        Offer("Btn_Buy", isShown: false, DungeonManager.Entry);
        // Only now is it settled which of the buttons are visible.
        Find<GridLayout>("UI_Main/BtnList").Arrange();
        SceneObject purchase = Find($"{Details}/BaseInfo/Btn_BuyTimes");
        purchase.SetActive(Player.MainPlayer.Level >= info.level && !GameApp.HidesSensitiveUI);
        // Only the id is passed on, and EntryPurchase looks up the record when asked, so a later
        // one counts.
        purchase.Offer(() => EntryPurchase.For(info.modelID));

        void Offer(string path, bool isShown, Func<int, Readiness> question)
        {
            SceneObject button = Find($"UI_Main/BtnList/{path}");
            button.SetActive(isShown);
            // The question is put when the button asks, not while the panel is being filled.
            button.Offer(() => question(info.modelID));
        }
    }

    private void ShowSelection()
    {
        foreach ((int group, SceneObject row) in DungeonListDic)
        {
            row.Find("selected")!.SetActive(group == CurrListItemId);
            row.Part<Label>("Lb_name").Color = ColorTemplateData.GetColorById(group == CurrListItemId ? SelectedColor : PlainColor);
        }

        foreach (DungeonDifficulty difficulty in Enum.GetValues<DungeonDifficulty>())
        {
            // A difficulty without a record has its button hidden, and info is then null, which
            // also leaves the lock off.
            int id = IdOf(CurrListItemId, difficulty);
            SceneObject button = Find($"{Details}/DifficultyList/Grid/Difficulty_{(int)difficulty}");
            button.SetActive(InstanceInfoDic.TryGetValue(id, out InstanceInfo? info));
            button.Find("Selected")!.SetActive(id == CurrSelectedId);
            button.Find("Locked")!.SetActive(info is { unlock: false });
        }
    }

    private void FindTeam(InstanceInfo info)
    {
        if (Player.MainPlayer.Level < info.level)
        {
            DungeonUiText.NeedsLevel.Toast(info.level);
            return;
        }

        if (TeamTemplateData.Query(row => row.q_function_id == info.modelID) is { } target)
        {
            // Set before the team window opens. A row of type 2 for dungeon 301 gives "0,2,301";
            // without a matching row the earlier value stays.
            TeamManagerNew.Instance.startSequence = $"0,{target.q_type},{target.q_function_id}";
        }

        UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_Team_Center_Two);
        Close();
    }

    private void OfferSweep()
    {
        // Without a ticket in the template there is no price to ask about, so nothing happens.
        if (Ticket is not { } ticket) return;

        // Kept for the answer, since another dungeon may be selected while the question is open.
        int id = CurrSelectedId;
        string name = Helper.GoodsName(ticket.goodsId);
        WindowMessageTips.Confirm(
            DungeonUiText.SweepQuestion.Format(ticket.goodsNum, name, name, Player.MainPlayer.GetGoodsNum(ticket.goodsId)), () =>
            {
                Store.CurrentSweepId = id;
                new ReqSweepInstanceMessage { modelID = id }.Send();
            });
    }
}
