namespace Kel;

public sealed partial class TitleTemplateData
{
    /// <summary>The title as one that the player doesn't own; none for an unknown id.</summary>
    public static TitleSerVerData? GetTitleData(int id) => HasTemplate(id) ? new TitleSerVerData(id, false, 0, 0) : null;
}
