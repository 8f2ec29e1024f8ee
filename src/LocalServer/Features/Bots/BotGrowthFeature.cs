namespace Kel.LocalServer;

/// <summary>
/// Gives each bot of the roster what a player of its level has gathered, so that it has a place in the rankings and something to show.
/// None of it adds to its strength.
/// </summary>
public sealed class BotGrowthFeature : Feature
{
    private const int LeastPercent = 60;

    /// <summary>Brings a bot that has grown up to its level. What it has already stays.</summary>
    internal void Gather(Character bot)
    {
        foreach (TableRow plan in Tables["srv_BotGrowth"].Where(row => row.Int("level") <= bot.Level).TakeLast(1)) Gather(bot, plan);
    }

    // After they have been dressed and armed.
    [On(Order.Last)]
    private void OnStarted(Started _)
    {
        foreach (Character bot in Roster.Bots.Where(bot => bot.Heroes.Count == 0)) Gather(bot);
    }

    private void Gather(Character bot, TableRow plan)
    {
        foreach (int model in plan.Numbers("heroes"))
        {
            if (bot.Heroes.Find(hero => hero.ModelId == model) is not { } hero)
                bot.Heroes.Add(hero = new OwnedHero { Id = Server.NextId(), ModelId = model });
            hero.Level = MostOf("heroLevel", hero.Level);
        }

        Ascent mount = bot.Stable.Advance ??= new Ascent();
        mount.Star = MostOf("mountStar", mount.Level == plan.Int("mountStage") ? mount.Star : 0);
        mount.Level = plan.Int("mountStage");
        if (bot.MainWeapon?.Weapon is { } weapon) weapon.Level = MostOf("weaponLevel", weapon.Level);
        foreach (int slot in ForgeRules.Slots.Where(bot.Worn.ContainsKey))
        {
            if (MostOf("slotLevel", bot.SlotLevels.GetValueOrDefault(slot)) is > 0 and var level) bot.SlotLevels[slot] = level;
        }

        int MostOf(string column, int held) =>
            Math.Max(held, (int)Math.Round(plan.Int(column) * Dice.Next(LeastPercent, 101) / 100.0));
    }
}
