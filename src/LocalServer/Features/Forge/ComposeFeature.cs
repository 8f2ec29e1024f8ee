using com.proto;

namespace Kel.LocalServer;

/// <summary>
/// Making items: so many by a plain recipe, or by a recipe of the compose menu, which may take chosen
/// items and may fail.
/// </summary>
public sealed class ComposeFeature : Feature
{
    private const int Once = 1;
    private const int AsOftenAsPossible = 2;
    private const int MostStacks = 100;
    private const int MinorHoles = 2;
    private const int OneKindToAHole = 1;

    /// <summary>What makes the next better gem out of this one.</summary>
    internal (Amount[] Cost, int Gem)? UpgradeOf(Character character, int gem) =>
        Tables["HechengTemplate"]
            .Where(row => row.Text("q_minormaterial").StartsWith($"{gem},", StringComparison.Ordinal)).ToArray() is [var recipe, ..]
        && Amount.ParseGoods(recipe.Text("q_goods"), character) is [var better, ..] ? (FixedCost(character, recipe), better.ItemId) : null;

    private static Amount[] FixedCost(Character character, TableRow recipe) =>
        Amount.ParseGoods($"{recipe.Text("q_cost")};{recipe.Text("q_minormaterial")};{recipe.Text("q_mainmaterial_selected")}", character);

    /// <summary>
    /// In ten-thousandths. A number of items that is not listed has the odds of none, and a recipe
    /// without odds is certain.
    /// </summary>
    private static int OddsOf(TableRow recipe, int chosen)
    {
        int[][] odds = [.. recipe.Text("q_probability").Split(';').Select(pair => pair.Numbers()).Where(pair => pair.Length == 2)];
        return odds.Length == 0
            ? Sheet.Whole
            : (Array.Find(odds, pair => pair[0] == chosen) ?? Array.Find(odds, pair => pair[0] == 0))?[1] ?? 0;
    }

    private long MostAtOnce(int product) => (long)MostStacks * Math.Max(1, Bag.RowOf(product)?.Int("s_overlay") ?? 0);

    [Handles(SessionState.Playing)]
    private void OnCompound(Player player, ReqComposeMessage request)
    {
        if (Tables["CompoundTemplate"].Where(row => row.Int("q_targetgoods") == request.goodsmodelid).ToArray() is not [var recipe, ..])
        {
            player.Tell(ForgeText.NoRecipe);
            return;
        }

        Amount[] cost = [.. ((string[])["q_composegoods", "q_composemedium", "q_composegod"])
            .SelectMany(column => Amount.Parse(recipe.Text(column)))];
        var product = new Amount(request.goodsmodelid, request.goodsnumber);
        long bound = player.Character.BoundAmong(product.Count, cost);
        if (product.Count <= 0 || product.Count > MostAtOnce(product.ItemId)) player.Tell(BagText.BadCount);
        else if (Bag.TryPay(player, [.. cost.Select(amount => amount * product.Count)])) Deliver(player, product, bound, sources: []);
    }

    [Handles(SessionState.Playing)]
    private void OnCompose(Player player, ReqHechengMessage request) =>
        player.Send(new ResHechengMessage { success = Compose(player, request) });

    private bool Compose(Player player, ReqHechengMessage request)
    {
        Character character = player.Character;
        if (request.type is not (Once or AsOftenAsPossible) || Tables["HechengTemplate"].Find("q_id", request.id) is not { } recipe
            || Amount.ParseGoods(recipe.Text("q_goods"), character) is not [var product, ..])
            return player.Refuse(ForgeText.NoRecipe);
        if (!recipe.Int("q_job").Allows(character.Job)) return player.Refuse(ItemText.WrongOccupation);
        if (character.Level < recipe.Int("q_unlock")) return player.Refuse(ItemText.LevelTooLow);

        Item[] chosen = [.. request.goodsIds.Distinct().Select(character.Bag.Find).OfType<Item>()];
        if (chosen.Length != request.goodsIds.Count) return player.Refuse(ItemText.Gone);

        Amount[] cost = FixedCost(character, recipe);
        if (!AreRight(character, recipe, chosen)
            || chosen.Any(item => cost.Any(amount => amount.ItemId == item.ModelId)))
            return player.Refuse(ForgeText.WrongMaterials);

        // Chosen items serve once.
        long times = request.type == Once || chosen.Length > 0 || cost.Length == 0 ? 1
            : Math.Clamp(
                cost.Min(amount => Bag.Count(character, amount.ItemId) / amount.Count),
                1,
                Math.Max(1, MostAtOnce(product.ItemId) / product.Count));
        long paidBound = product.Bound || chosen.Any(item => item.Bound) ? times : character.BoundAmong(times, cost);
        if (!Bag.TryPay(player, [.. cost.Select(amount => amount * times)])) return false;

        Server.Raise(new GivenAway(character, [.. chosen.Select(item => Bag.Take(character, item.Id, 1)!)]));
        int odds = OddsOf(recipe, chosen.Length);
        int[] successes = [.. Enumerable.Range(0, (int)times).Where(_ => Dice.Next(Sheet.Whole) < odds)];
        if (successes.Length == 0) return player.Refuse(ForgeText.ComposingFailed);

        Deliver(character, product * successes.Length, product.Count * successes.Count(attempt => attempt < paidBound), chosen);
        return true;
    }

    private bool AreRight(Character character, TableRow recipe, Item[] chosen)
    {
        int mainHoles = Math.Max(
            0, recipe.Int("q_hole") - Amount.ParseGoods(recipe.Text("q_mainmaterial_selected"), character).Length);
        int minorHoles = ForgeRules.IsLeftToChoice(recipe.Text("q_minormaterial")) ? MinorHoles : 0;
        if (chosen.Length < recipe.Int("q_minnum") || chosen.Length > mainHoles + minorHoles) return false;

        // With one kind to a hole, the minor holes take that of the first main hole.
        int[] kinds = recipe.Numbers("q_choose_type");
        List<int> free = [.. kinds.Take(mainHoles), .. Enumerable.Repeat(kinds.FirstOrDefault(), minorHoles)];
        int job = recipe.Int("q_choose_job");
        return Array.TrueForAll(chosen, item => Bag.RowOf(item.ModelId) is { } row && !item.IsExpired(Server.Now)
            && (row.Int("s_quality"), row.Int("s_steps"), row.Int("s_stars"))
                == (recipe.Int("q_choose_quality"), recipe.Int("q_choose_steps"), recipe.Int("q_choose_stars"))
            && (job == 0 || row.Int("s_job").Allows(job))
            && (recipe.Int("q_subTypeAB") == OneKindToAHole ? free.Remove(row.Int("s_subType")) : kinds.Contains(row.Int("s_subType"))));
    }

    /// <param name="bound">So many of them.</param>
    private void Deliver(Character character, Amount product, long bound, Item[] sources)
    {
        Amount[] products =
            [product with { Count = bound, Bound = true }, product with { Count = product.Count - bound, Bound = false }];
        if (Array.Exists(sources, item => item.RuneLevel > 0))
        {
            List<Item> made = [.. products.SelectMany(Bag.Make)];
            Amount[] spare = Server.Get<RuneFeature>().Bequeath(sources, made[0]);
            Bag.Give(character, made, Reason.Craft);
            Bag.Give(character, spare, Reason.Craft);
        }
        else Bag.Give(character, products, Reason.Craft);

        Server.Raise(new Compounded(character, product));
    }
}
