/*
 * Runs the wide list of the social window, which holds the black list, applications or search
 * results in turn. ShowSecond takes a table and an area, switches the window over and lets Choose
 * draw the rows and the buttons for one player. Clicks go through OnSecondAreaClick: some act on
 * the whole table, others reach ActOn with the chosen player. _second is the registry's own table,
 * except for search results, so changes to it are seen here at the next redraw.
 */
using com.proto;

namespace Kel;

// The black list, the applications and search results: one wide list, and buttons that act on its chosen row.
public sealed partial class UISocial
{
    // The players among the search results who have been asked.
    private readonly HashSet<long> applayAddFriendList = [];
    private RecyclingList searchResultListTable => field ??= Find<RecyclingList>("Box/Second/Scroll/List");
    /// <summary>
    /// Null while the main area is shown, which keeps late changes from drawing over it.
    /// </summary>
    private RelationTable? _second;
    private RelationObject? _chosen;

    /// <summary>The black list or a table of applications has changed. Only the one that is on the screen is drawn again.</summary>
    public void UpdateSearchListUI(RelationTable table)
    {
        // A reference comparison, which holds because the registry refills its tables in place.
        if (table == _second) ShowSecond(table, showUIType);
        else UpdateTipNum(Applications.Count);
    }

    public void UpdateSearchListUI(List<RelationObject> results)
    {
        RelationTable table = [];
        // Going by id, a player found twice gets one row.
        foreach (RelationObject player in results) table[player.id] = player;
        // Cleared before the redraw, since Choose reads it to label the button.
        applayAddFriendList.Clear();
        ShowSecond(table, EShowUIType.EPIT_SEARCHLIST);
    }

    private void OnSecondAreaClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "blackListBtn":
                // The known entries appear at once; the answer refills the same table and returns
                // through UpdateSearchListUI.
                ShowSecond(Registry.BlackListCache, EShowUIType.EPIT_BLACKLIST);
                MsgManager.Instance.SendRequestRelationList((int)RelationType.BlankList);
                break;
            case "applyListBtn" when Applications.Count > 0: ShowSecond(Applications, EShowUIType.EPIT_APPLYLIST); break;
            case "returnBtn" when playerType == EPlayerItemType.EPIT_FRIEND:
                ShowMain(playerType, RelationType.Friend, RelationType.Apply);
                break;
            case "returnBtn": ShowMain(playerType); break;
            case "searchBlackListItem": Choose(obj?.Get<UISocialPlayerItem>()?.playerData); break;
            // Copies the keys, because Respond removes entries from the table they come from.
            case "aKeyAcceptBtn" or "aKeyRefuseBtn": Respond([.. _second!.Keys], name == "aKeyAcceptBtn", single: null); break;
            default:
                if (_chosen is not null) ActOn(_chosen, name);
                break;
        }
    }

    private void ActOn(RelationObject player, string button)
    {
        switch (button)
        {
            case "agree" or "refuse": Respond([player.id], button == "agree", player); break;
            case "addEnemy": Registry.InteractWith(player.id, InteractType.AddEnemy); break;
            case "deleteBlackList": Registry.InteractWith(player.id, InteractType.DelBlankList, player.id); break;
            case "addFriend":
                Registry.InteractWith(player.id, InteractType.AddFriend);
                applayAddFriendList.Add(player.id);
                // Draws the button again, now that the player counts as asked.
                Choose(player);
                break;
        }
    }

    private void Respond(long[] applicants, bool accepts, RelationObject? single)
    {
        RelationTable table = _second!;
        RelationType kind = table == Registry.enemyApplyList ? RelationType.Enemy : RelationType.Friend;
        MsgManager.Instance.SendRequestRespondMessage(applicants, accepts, kind, single?.userId ?? 0, single?.id ?? 0);
        // Taken out without waiting for an answer, so that the redraw picks another applicant.
        foreach (long id in applicants) table.Remove(id);
        ShowSecond(table, showUIType);
    }

    private void ShowSecond(RelationTable table, EShowUIType area)
    {
        _second = table;
        // Sets showUIType, on which Choose bases the buttons, so it goes first.
        ShowArea(area);
        Find<Label>("Box/Second/Side/Title/Label").Text =
            (area == EShowUIType.EPIT_APPLYLIST ? SocialText.Applications : SocialText.Search).Format();
        Find("Box/Second/Empty").SetActive(table.Count == 0);
        Find<Label>("Box/Second/Empty/Label").Text = area switch
        {
            EShowUIType.EPIT_BLACKLIST => "暂无黑名单！",
            EShowUIType.EPIT_APPLYLIST => "没有申请，快去主动添加好友！",
            _ => SocialText.NobodyFound.Format(),
        };
        // Finds the chosen player again by id, as a refill brings new records. With 7 chosen
        // before and only 3 and 9 left, 3 is chosen; an empty table gives null.
        Choose(table.GetValueOrDefault(_chosen?.id ?? 0) ?? table.Values.FirstOrDefault());
    }

    private void Choose(RelationObject? player)
    {
        _chosen = player;
        (EPlayerItemType rowType, string[] buttons) = showUIType switch
        {
            EShowUIType.EPIT_BLACKLIST => (EPlayerItemType.EPIT_BLACKLIST, (string[])["addFriend", "addEnemy", "deleteBlackList"]),
            EShowUIType.EPIT_APPLYLIST => (EPlayerItemType.EPIT_APPLYLIST, ["agree", "refuse"]),
            _ => (EPlayerItemType.EPIT_SEARCHLIST, ["addFriend"]),
        };
        // A copy, so that the index of a cell stays valid if the table changes later.
        RelationObject[] rows = [.. _second!.Values];
        searchResultListTable.Show(rows.Length, (cell, index) =>
            cell.Get<UISocialPlayerItem>()!.SetData(rows[index], rowType, isChosen: rows[index] == player));

        GridLayout actions = Find<GridLayout>("Box/Second/Actions");
        foreach (SceneObject button in actions.Object.Children) button.SetActive(player is not null && buttons.Contains(button.Name));
        actions.Arrange();
        bool isAsked = showUIType == EShowUIType.EPIT_SEARCHLIST && applayAddFriendList.Contains(player?.id ?? 0);
        PlayerItem.OfferFriendship(Find("Box/Second/Actions/addFriend"), player?.id ?? 0, isAsked);
    }
}
