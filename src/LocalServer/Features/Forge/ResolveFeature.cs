/*
 * Breaks items down into the products of their recipes. AddProducts checks each entry and collects
 * its yield without touching the bag, and only when all have passed does OnResolve take the items.
 * It then raises GivenAway, which brings inlaid stones back, and gives the products.
 */
using com.proto;

namespace Kel.LocalServer;

/// <summary>Takes items apart: all that a request names, or none.</summary>
public sealed class ResolveFeature : Feature
{
    [Handles(SessionState.Playing)]
    private void OnResolve(Player player, ReqDeComposeMessage request)
    {
        List<Amount> products = [];
        // Each entry is checked alone against its stack, so an id may appear once only: two
        // entries of 3 would both pass for a stack of 5.
        if (request.item.DistinctBy(entry => entry.id).Count() != request.item.Count) player.Tell(BagText.BadCount);
        else if (request.item.TrueForAll(entry => AddProducts(player, entry, products)))
        {
            Server.Raise(new GivenAway(player, [.. request.item.Select(entry => Bag.Take(player, entry.id, entry.count)!)]));
            Bag.Give(player, [.. Amount.Sum(products).Select(Bag.KeptOffMarket)], Reason.Craft);
            if (request.item.Count > 0) Server.Raise(new Resolved(player, request.item.Sum(entry => entry.count)));
        }
    }

    private bool AddProducts(Player player, ItemAttribute entry, List<Amount> products)
    {
        if (player.Character.Bag.Find(entry.id) is not { } item) return player.Refuse(ItemText.Gone);
        if (entry.count <= 0 || entry.count > item.Count) return player.Refuse(BagText.BadCount);
        if (Bag.RowOf(item.ModelId)?.Int("q_resolve") != 1
            || Tables["DecompoundTemplate"].Find("q_id", item.ModelId) is not { } recipe)
            return player.Refuse(ItemText.NotResolvable);

        products.AddRange(Amount.Parse(recipe.Text("q_obtaingoods")).Select(product => product * entry.count));
        return true;
    }
}
