namespace Kel;

public enum RankText
{
    OwnPlace = 700519,
    NotListed = 700520,
}

/// <summary>The numbers are those of the ranking table, and the places in <see cref="UIRank.showItems"/>.</summary>
public enum RankCellKind { Text = 0, Sprite = 1, TextBesideSprite = 2, Place = 5 }

/// <summary>One column of a ranking: which field of a row it shows, and in what kind of cell.</summary>
/// <param name="Title">A text id; 0 for none.</param>
public readonly record struct RankColumn(int Field, int Title, RankCellKind Kind)
{
    public const int PlaceField = 0;
    public const int ValueField = 1;
    public const int IdField = 2;
    public const int ServerField = 4;

    private const int JobField = 6;
    private const int LevelField = 7;
    private const int DanField = 8;

    /// <param name="content">"field:title" or "field:title:kind", parted by commas.</param>
    public static RankColumn[] Parse(string content) => Array.ConvertAll(content.Split(','), static element =>
        Array.ConvertAll(element.Split(':'), static part => int.TryParse(part, out int number) ? number : 0) switch
        {
            [PlaceField, var title, ..] => new RankColumn(PlaceField, title, RankCellKind.Place),
            [var field, var title, .. var rest] => new RankColumn(field, title, (RankCellKind)rest.FirstOrDefault()),
            _ => default,
        });

    /// <summary>What a cell with a label says. The row must have the field.</summary>
    public string TextOf(RankInfo row)
    {
        string field = row.rankinfos[Field];
        bool isNumber = int.TryParse(field, out int number);
        bool isLevel = Kind == RankCellKind.Text
            ? Field == LevelField || (Field == ValueField && row.RanksLevels)
            : row.RanksLevels;
        return Field switch
        {
            ValueField when row.RanksRealms => HolyManager.GetRealmName(number, b: true, bColor: false, bBrackets: false),
            DanField when row.RanksDans => LanguageTemplateData.GetString(number),
            ServerField => $"S{field}-{GameApp.Instance.GetServerName((uint)number)}",
            JobField => Helper.Instance.GetOccNameByOcc(number),
            _ when isLevel => isNumber ? Helper.SetLevelorPeakLevel(number) : "",
            _ => field,
        };
    }
}
