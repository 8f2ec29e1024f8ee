namespace Kel.LocalServer;

/// <summary>Lights the forge's tabs in which something worn can be improved with what the bag holds.</summary>
public sealed class ForgeRedPointFeature : Feature
{
    private enum Flag { Forge = 80, Strengthen = 82, Inlay = 83, Recast = 84, Star = 85 }

    internal void Refresh(Character character)
    {
        if (character.Player is not { } player) return;

        SlotLevelFeature levels = Server.Get<SlotLevelFeature>();
        int[] slots = [.. ForgeRules.Slots.Where(character.Worn.ContainsKey)];
        List<Item> stones = character.Bag.Items.FindAll(
            item => Bag.RowOf(item.ModelId)?.Int("s_type") is InlayFeature.GemType or InlayFeature.BloodstoneType);
        bool any = Light(Flag.Strengthen, slot => levels.TimesToStrengthen(player, slot))
            | Light(Flag.Star, slot => levels.TimesToRaiseStar(character, slot))
            | LightOnce(Flag.Inlay, slot => Server.Get<InlayFeature>().CanImprove(player, character.Worn[slot], stones));
        character.SetRedPoint((int)Flag.Forge, any);

        // Other attributes can be thrown for at any time.
        character.SetRedPoint((int)Flag.Recast, false);

        bool Light(Flag flag, Func<int, long> steps) =>
            character.SetGrowthDot((int)flag, slots.Select(steps).DefaultIfEmpty().Max());

        bool LightOnce(Flag flag, Predicate<int> isPossible)
        {
            bool isLit = Array.Exists(slots, isPossible);
            character.SetRedPoint((int)flag, isLit);
            return isLit;
        }
    }

    [On]
    private void OnBagListed(BagListed listed) => Refresh(listed.Player);

    [On]
    private void OnBagChanged(BagChanged changed) => Refresh(changed.Character);

    [On]
    private void OnVipTrialChanged(VipTrialChanged changed) => Refresh(changed.Character);

    // The price was paid while the old level still stood, and a new realm or VIP level lifts a limit.
    [On]
    private void OnDeed(Deed deed)
    {
        if (deed.Goal is Goal.Strengthen or Goal.Star or Goal.Realm or Goal.Vip) Refresh(deed.Character);
    }
}
