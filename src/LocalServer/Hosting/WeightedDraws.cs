namespace Kel.LocalServer;

internal static class WeightedDraws
{
    /// <summary>One of the rows, each as likely as its column "weight" says.</summary>
    public static TableRow Weighted(this Random dice, IEnumerable<TableRow> rows)
    {
        TableRow[] choices = [.. rows];
        int left = dice.Next(choices.Sum(row => row.Int("weight")));
        return choices.First(row => (left -= row.Int("weight")) < 0);
    }
}
