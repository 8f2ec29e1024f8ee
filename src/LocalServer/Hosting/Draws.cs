namespace Kel.LocalServer;

public static class Draws
{
    public static T Pick<T>(this Random dice, IReadOnlyList<T> items) => items[dice.Next(items.Count)];

    /// <summary>The place of one of the weights, each as likely as it says.</summary>
    public static int Weighted(this Random dice, int[] weights)
    {
        int left = dice.Next(weights.Sum());
        return Array.FindIndex(weights, weight => (left -= weight) < 0);
    }

    /// <summary>One of the rows, by their column "weight".</summary>
    public static TableRow Weighted(this Random dice, IEnumerable<TableRow> rows)
    {
        TableRow[] choices = [.. rows];
        return choices[dice.Weighted(Array.ConvertAll(choices, row => row.Int("weight")))];
    }
}
