namespace Kel;

/// <summary>A title, and what the server has said about the player's right to it.</summary>
public sealed partial class TitleSerVerData(int titleID, bool isShow, long getTitleTime, long effectiveTime)
{
    public readonly TitleTemplate? templateData = TitleTemplateData.FindTemplate(titleID);
    public readonly int titleID = titleID;
    public bool isShow = isShow;
    public long getTitleTime = getTitleTime;
    public long effectiveTime = effectiveTime;
}
