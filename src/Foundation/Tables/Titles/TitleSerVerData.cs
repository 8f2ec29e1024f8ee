using com.proto;

namespace Kel;

public enum TitleState
{
    NotOwned = 0,
    Worn = 1,
    Owned = 2,
    Timed = 3,
}

/// <summary>A title, and what the server has said about the player's right to it.</summary>
public sealed class TitleSerVerData
{
    public TitleTemplate? templateData;
    public int titleID;
    public bool isShow;

    /// <summary>0 while it is not owned.</summary>
    public long getTitleTime;

    /// <summary>How long it lasts from then; 0 for good.</summary>
    public long effectiveTime;

    public TitleSerVerData(int titleID, bool isShow, long getTime, long timeLimit) =>
        SetData(titleID, isShow, getTime, timeLimit);

    public TitleSerVerData(TitleTemplate row)
    {
        templateData = row;
        titleID = row.q_title_id;
    }

    public TitleState titleState =>
        getTitleTime == 0 ? TitleState.NotOwned : isShow ? TitleState.Worn : effectiveTime <= 0 ? TitleState.Owned : TitleState.Timed;

    /// <summary>None unless the record says that it is worn.</summary>
    public static TitleSerVerData? OfWorn(TitleInfo? info) =>
        info is { show: true } ? new TitleSerVerData(info.titleid, info.show, info.recvTime, info.effectiveTime) : null;

    public void SetData(int titleID, bool isShow, long getTime, long timeLimit)
    {
        this.titleID = titleID;
        this.isShow = isShow;
        getTitleTime = getTime;
        effectiveTime = timeLimit;
        templateData = TitleTemplateData.FindTemplate(titleID);
    }
}
