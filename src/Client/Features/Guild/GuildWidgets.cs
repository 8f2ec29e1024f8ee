/*
 * Draws the rows, rights and currencies that the guild's pages share. A page first calls BeginRow,
 * which gives the row its name, stripe and id, and then ShowPerson, which writes the person's
 * details into it. The id is what a click handler later reads back from the row to know whom it
 * concerns.
 */
namespace Kel;

/// <summary>What the guild's pages and windows draw alike.</summary>
internal static class GuildWidgets
{
    private static readonly Vector3 CurrencyPlace = new(0, 346, 0);

    /// <summary>Offers what only some posts may do.</summary>
    public static void Allow(this SceneObject button, Func<bool> hasRight) =>
        button.Offer(() => Readiness.When(hasRight(), GuildText.NoRight));

    public static void BeginRow(SceneObject row, string name, int index, long id)
    {
        row.Name = name;
        row.Get<Sprite>()!.ShowStripe(index);
        // A row that is used again has its UICommonItem already, so one is added only when it is
        // missing.
        row.GetOrAdd<UICommonItem>().SetID(id);
    }

    /// <summary>Fills the piece <c>GuildPerson</c>.</summary>
    public static void ShowPerson(SceneObject row, string name, int sex, int vip, int level, int job, long power, string place)
    {
        // Any value other than Female gets the second picture.
        row.Part<Sprite>("Sex").ShowFitted(sex == Sexes.Female ? "Login_11" : "Login_10");
        row.Write("Name", name);
        row.Write("Vip", $"VIP {vip}");
        row.Write("Level", Helper.SetLevelorPeakLevel(level));
        row.Write("Job", Helper.Instance.GetOccNameByOcc(job));
        row.Write("Power", $"{power}");
        row.Write("Place", place);
    }

    public static void ShowCurrencies(Window window) => window.ShowCurrencies(UI_ID_ENUM.UIClansman, CurrencyPlace);
}
