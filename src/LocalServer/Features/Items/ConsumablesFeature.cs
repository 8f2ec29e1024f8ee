/*
 * Carries out the effects of consumable items and the change of a role's name. Each item handler
 * checks first and refuses with a message and false, so nothing has been applied by then; true
 * means that the effect took place. Boxes are the only kind with state between uses: draws wait in
 * the player's NextBoxes until the bag has room for them.
 */
using System.Globalization;
using com.proto;

namespace Kel.LocalServer;

public sealed partial class Player
{
    /// <summary>By kind: what the next boxes hold. It is drawn once, or a bag without room for a rare find would cost it.</summary>
    internal Dictionary<int, List<List<Amount>>> NextBoxes { get; } = [];
}

/// <summary>What medicines, incense, pills, boxes and the card for a new name do.</summary>
public sealed class ConsumablesFeature : Feature
{
    internal const int Box = 230;

    private const int RenameCard = 1211109;
    private const int RoleRename = 1;

    private static readonly int[] ExpBoosts = [6010, 6011, 6013];

    [UsesItem(210, upTo: 211)]
    private bool OnMedicine(ItemUse use)
    {
        Player player = use.Player;
        if (Tables["srv_Medicine"].Find("id", use.Item.ModelId) is not { } medicine)
            return player.Refuse(ItemText.NotUsable);
        if (player.Hp >= player.MaxHp) return player.Refuse(ItemText.Unhurt);
        if (player.Line?.Rules is BattleRules { AllowsMedicine: false }) return player.Refuse(BattleText.NoMedicine);

        // Multiplying before dividing keeps the share in whole numbers: 30 percent of 1000 is 300,
        // while 30 / 100 first would give 0.
        Combat.Heal(player, player.MaxHp * medicine.Int("percent") / 100);
        return true;
    }

    // One boost of experience takes the place of another.
    [UsesItem(217)]
    private bool OnIncense(ItemUse use)
    {
        BuffFeature buffs = Server.Get<BuffFeature>();
        int buff = int.Parse(
            Bag.RowOf(use.Item.ModelId)!.Value.Text("q_buff_id").Split('_')[0], CultureInfo.InvariantCulture);
        // Boosts are removed only if the new buff is one itself: 6011 clears 6010 and 6013, and
        // any other incense leaves all three alone.
        foreach (int other in ExpBoosts.Where(other => other != buff && ExpBoosts.Contains(buff)))
            buffs.Remove(use.Player, other);
        return buffs.Add(use.Player, buff) || use.Player.Refuse(ItemText.NotUsable);
    }

    [UsesItem(1500, upTo: 1501)]
    private bool OnExpPill(ItemUse use)
    {
        // The quick-use card takes a pill unasked.
        if (use.Player.Level >= Server.Get<LevelFeature>().MaxLevel) return use.Player.Refuse(ItemText.HighestLevel);

        int kind = Bag.RowOf(use.Item.ModelId)!.Value.Int("s_subType");
        // The whole batch is worth what the level before the use gives, even if its experience
        // raises the level. Without a matching row the sum is 0 and the pill is refused.
        long exp = Tables["ExperiencedanTemplate"]
            .Where(row => row.Int("q_type") == kind && row.Int("q_level") == use.Player.Level)
            .Sum(row => row.Int("q_exp"));
        return exp > 0
            ? Bag.Give(use.Player, [Amount.Exp(exp) * use.Count], Reason.ItemUse)
            : use.Player.Refuse(ItemText.NotUsable);
    }

    [UsesItem(Box)]
    private bool OnBox(ItemUse use)
    {
        Player player = use.Player;
        int box = use.Item.ModelId;
        List<List<Amount>> next = player.NextBoxes.GetValueOrDefault(box) ?? (player.NextBoxes[box] = []);
        // Draws left from a refused opening are used first. With 5 waiting, opening 2 draws
        // nothing and leaves 3; with 1 waiting, opening 3 draws 2 more.
        while (next.Count < use.Count)
        {
            next.Add([.. Server.Get<LootFeature>().Draw(box, player.Level, player).Select(Bag.KeptOffMarket)]);
        }

        List<Amount> contents = [.. next.Take((int)use.Count).SelectMany(static one => one)];
        if (!Bag.Fits(player, contents)) return player.Refuse(BagText.Full);

        // Only after the room is certain, so that a refusal keeps the same contents for the next
        // try.
        next.RemoveRange(0, (int)use.Count);
        return Bag.Give(player, contents, Reason.ItemUse, Showing.Window, useAgain: box);
    }

    [Handles(SessionState.Playing, Type = RoleRename)]
    private void OnRename(Player player, ReqRenameMessage request)
    {
        // Payment comes last, so a missing card or a rejected name costs nothing.
        if (player.Character.Bag.Find(request.goodsId) is not { ModelId: RenameCard }) player.Tell(ItemText.Gone);
        else if (NameRules.ProblemOfRole(Server, request.newname, player) is { } problem)
            player.Session!.Refuse(problem);
        else if (Bag.TryPay(player, new Amount(RenameCard, 1)))
        {
            player.Character.Name = request.newname;
            player.Send(new ResRenameMessage { type = RoleRename, newname = request.newname });
            player.Announce(new AttributeChanged { type = (int)AttributeCode.ShownName, value = request.newname });
            Server.Raise(new Renamed(player));
        }
    }
}
