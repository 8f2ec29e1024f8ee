/*
 * Applies the server's messages about titles to the stored title states and to the roles that wear
 * them. TitlesListMessage handles the local player's own list, ShowOrHideTitleMessage a change by
 * anybody on the map; both store through StoreTitle and raise UpdateTitleList for the local
 * player. On entering the world the stored worn title goes over the player's head.
 */
using com.proto;

namespace Kel;

// The local player's titles, and those worn by everybody on the map.
public sealed partial class GameObjectManager
{
    private enum TitleNews { Gained = 1, Lost = 2, All = 3, Changed = 4 }

    [MessageHandler]
    public void TitlesListMessage(ResTitlesMessage msg)
    {
        Log.Error($"收到玩家称号列表消息{msg.titles.Count}");
        var news = (TitleNews)msg.type;
        // Only a full list starts from nothing; the other kinds of news change single titles among
        // those already stored.
        if (news == TitleNews.All) TitleTemplateData.ResetStates();
        // An undefined type stores no titles, but the steps after the loop still run.
        foreach (TitleInfo title in Enum.IsDefined(news) ? msg.titles : [])
        {
            // A lost title is stored from a blank TitleInfo with only its id, which puts its show
            // flag and times back to their defaults.
            StoreTitle(news == TitleNews.Lost ? new TitleInfo { titleid = title.titleid } : title);
            if (title.show && news != TitleNews.Lost) Player.MainPlayer.WearTitle(title);
            if (news != TitleNews.Gained) continue;

            UIGetTitle.Announce(title.titleid);
            (UIManager.Instance.GetActiveWindow(UI_ID_ENUM.UI_Title) as UITitle)?.SetOverViewAttData();
        }

        if (Player.MainPlayer.TitleData is { } worn
            && TitleTemplateData.GetTitleData(worn.titleID)?.titleState != TitleState.Worn)
        {
            Player.MainPlayer.WearTitle(null);
        }

        DelegateManager.UpdateTitleList?.Invoke();
    }

    [MessageHandler]
    public void ShowOrHideTitleMessage(ResShowOrHideTitleMessage msg)
    {
        foreach (TitleInfo title in msg.titleInfo)
        {
            // A role without an object on the map has the title put into its person data instead,
            // if it has any.
            if (GetMapObject<RoleObject>(title.playerid) is { } role) role.WearTitle(title);
            else GetMapObjectData(title.playerid)?.person?.titleInfo = title;

            // The stored states are the local player's, so other players' titles must not reach
            // them.
            if (title.playerid == Player.MainPlayer.ID)
            {
                StoreTitle(title);
                DelegateManager.UpdateTitleList?.Invoke();
            }

            Log.Error($"收到玩家使用称号消息{title.playerid}");
        }
    }

    /// <summary>Taken, so that it is no unknown message. A lost title comes with the list of titles.</summary>
    [MessageHandler]
    public void RemoveTitleMessage(ResRemoveTitleMessage msg)
    {
    }

    /// <summary>Puts the worn title over the local player's head.</summary>
    public void SetHeadTitleShow()
    {
        // If several states count as worn, the last one wins; if none does, TitleData stays as it
        // is.
        if (TitleTemplateData.States.LastOrDefault(static state => state.titleState == TitleState.Worn) is { } worn)
        {
            Player.MainPlayer.TitleData = worn;
        }
    }

    [On(Order.Last, 2)]
    private void ShowWornTitle(WorldEntered _) => SetHeadTitleShow();

    private static void StoreTitle(TitleInfo title) =>
        TitleTemplateData.SetData(title.titleid, title.show, title.recvTime, title.effectiveTime);

    [Clears]
    private void ForgetTitles()
    {
        TitleTemplateData.ResetStates();
        UIGetTitle.ForgetWaiting();
    }
}

public static class TitleWish
{
    public const int Wear = 1;
    public const int TakeOff = 2;
}
