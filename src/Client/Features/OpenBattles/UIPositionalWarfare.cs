/*
 * Lists the manors of the union fight table with their hours, each with a button to march there
 * and a panel of details. Open makes an entry for each manor and keeps the manor's map id in the
 * entry's UICommonItem. A click reads that id back from the parent of the clicked object, and
 * either sends it with the transmit request or has ShowInfo look up the manor by it.
 */
namespace Kel;

/// <summary>The calendar's way to the manors' wars, beside the guild's own <see cref="UIClansmanBattle"/>.</summary>
public sealed class UIPositionalWarfare : Window
{
    /// <summary>
    /// The position, from 0, of the part of q_rewardshow that is shown: of "a;b;c" it is "c".
    /// </summary>
    private const int VictoryReward = 2;

    private SceneObject PopTips => field ??= Find("PopTips");
    private SceneObject PopInfo => field ??= Find("PopInfo");
    private SceneObject ItemRootModel => field ??= Find("WarfareList/ItemRootModel");
    private GridLayout ListGrid => field ??= Find<GridLayout>("WarfareList/ScrollView/Grid");

    public override void Open(params object?[] args)
    {
        base.Open(args);
        // A table that is null counts as empty, and the window opens without entries.
        foreach ((int index, UnionFightTemplate manor) in (UnionFightTemplateData.GetAll() ?? []).Index())
        {
            SceneObject entry = Helper.Instance.Instatiate(ListGrid.Object, ItemRootModel, index);
            // The index is the map id and not the position in the list, since clicks pass it on as
            // the map.
            entry.GetOrAdd<UICommonItem>().SetIndex(manor.q_mapid);
            entry.Write(
                "Lb_Name", LanguageTemplateData.GetString(MapTemplateData.GetTemplate(manor.q_mapid)?.c_nameid ?? 0));
            entry.Part<Picture>("WarfareItem").PictureName = manor.q_texture;
            entry.Write("Lb_Hours", Helper.Instance.TimeFormatTransForBattle(manor.q_opentime));
            string hours = HoursOf(manor);
            // This mark is set once, at opening, whereas the button's lambda asks for the hours
            // again at each call.
            entry.Find("WarfareItem/Open")!.SetActive(OpeningHours.Now(hours).IsReady);
            entry.Find("Btn_Enter")!.Offer(
                () => Readiness.When(Player.MainPlayer.GuildID != 0, OpenBattleUiText.NoGuild)
                    .Then(BattleWidgets.FreeToMarch).Then(OpeningHours.Now(hours)),
                caption: entry.Part<Label>("Btn_Enter/Label"));
        }

        ListGrid.Arrange();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "Btn_close": Close(); break;
            // Both buttons end here: the tips are active exactly when the name is Btn_Tips.
            case "Btn_Tips" or "Btn_ClosePopTips": PopTips.SetActive(name == "Btn_Tips"); break;
            case "Btn_ClosePopInfo": PopInfo.SetActive(false); break;
            // WarfareItem and Btn_Enter must stay direct children of the entry, or the parent has
            // no UICommonItem and the click does nothing.
            case "WarfareItem" when obj?.Parent?.Get<UICommonItem>() is { } entry: ShowInfo(entry.Index); break;
            case "Btn_Enter" when obj?.Parent?.Get<UICommonItem>() is { } entry:
                MsgManager.Instance.SendTransmitMessage(TransmitType.PositionalWar, entry.Index);
                break;
        }
    }

    // The manor's rules mark what doesn't matter with a star.
    internal static string HoursOf(UnionFightTemplate manor) => manor.q_opentime.Replace("*", "");

    private void ShowInfo(int mapId)
    {
        // A map without a row leaves the panel as it is.
        if (UIClansmanBattle.RowOf(mapId) is not { } manor) return;

        PopInfo.Write("Frame/Title", LanguageTemplateData.GetString(MapTemplateData.GetTemplate(mapId)?.c_nameid ?? 0));
        PopInfo.Write("Lb_Privilege", LanguageTemplateData.GetString(manor.q_helpstringid));
        // If q_rewardshow has fewer than three parts, an empty text goes to GoodsIn instead of an
        // exception being thrown.
        SceneObject rewards = PopInfo.Find("Lb_Privilege/Lb_AwardTitle")!;
        rewards.Part<GridLayout>("Grid").ShowCells(
            rewards.Find("ItemModel")!,
            RewardRows.GoodsIn(manor.q_rewardshow.Split(';').ElementAtOrDefault(VictoryReward) ?? ""),
            static (cell, goods) => cell.ShowItem(goods.q_id, 1));
        PopInfo.SetActive(true);
    }
}
