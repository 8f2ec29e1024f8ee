namespace Kel.LocalServer;

/// <summary>
/// Gives each bot of the roster, once, what a player of its level has gathered, so that it has a place in the rankings and something
/// to show. None of it adds to its strength.
/// </summary>
public sealed class BotGrowthFeature : Feature
{
    private const int LeastPercent = 60;

    // After they have been dressed and armed.
    [On(Order.Last)]
    private void OnStarted(Started _)
    {
        foreach (Character bot in Roster.Bots.Where(bot => bot.Heroes.Count == 0))
        {
            foreach (TableRow plan in Tables["srv_BotGrowth"].Where(row => row.Int("level") <= bot.Level).TakeLast(1)) Grow(bot, plan);
        }
    }

    private void Grow(Character bot, TableRow plan)
    {
        foreach (string model in plan.Text("heroes").Split(','))
            bot.Heroes.Add(new OwnedHero { Id = Server.NextId(), ModelId = int.Parse(model), Level = MostOf("heroLevel") });

        bot.Stable.Advance = new Ascent { Level = plan.Int("mountStage"), Star = MostOf("mountStar") };
        bot.MainWeapon?.Weapon?.Level = MostOf("weaponLevel");
        foreach (int slot in ForgeRules.Slots.Where(bot.Worn.ContainsKey))
        {
            if (MostOf("slotLevel") is > 0 and var level) bot.SlotLevels[slot] = level;
        }

        int MostOf(string column) => (int)Math.Round(plan.Int(column) * Dice.Next(LeastPercent, 101) / 100.0);
    }
}
