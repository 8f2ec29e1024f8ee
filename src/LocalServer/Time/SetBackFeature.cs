namespace Kel.LocalServer;

/// <summary>The clock had been days ahead by mistake, and is right again.</summary>
public sealed record SetBack(long Milliseconds) : IHappening;

/// <summary>Brings back with the clock what characters wait for, or they would wait as long as the clock was wrong.</summary>
public sealed class SetBackFeature : Feature
{
    [On]
    private void OnSetBack(SetBack back)
    {
        foreach (Character character in Roster.All)
        {
            character.Wake();
            character.RedUntil = Earlier(character.RedUntil);
            character.BarredUntil = Earlier(character.BarredUntil);
            character.FurnaceCoolsAt = Earlier(character.FurnaceCoolsAt);
            character.HeroesReadyAt = Earlier(character.HeroesReadyAt);
            foreach (OwnedHero hero in character.Heroes) hero.ReadyAt = Earlier(hero.ReadyAt);
            foreach (DungeonProgress dungeon in character.Dungeons.Values) dungeon.RestsUntil = Earlier(dungeon.RestsUntil);
            character.Bag.NextCellAt = Earlier(character.Bag.NextCellAt);
            character.Warehouse.NextCellAt = Earlier(character.Warehouse.NextCellAt);
            character.OpenBattleRounds.Clear();
            if (character.IsBot) continue;

            // Both count from a day that would still be to come.
            Concentration store = character.Concentration ?? new Concentration(1, 0, character.CreatedAt);
            character.Concentration = store with { Since = Earlier(store.Since) };
            if (character.Investments.VipBegan > Calendar.Today)
                character.Investments.VipBegan -= (int)(back.Milliseconds / Calendar.Day);
        }

        // 0 is no moment, and has a meaning of its own.
        long Earlier(long moment) => moment == 0 ? 0 : moment - back.Milliseconds;
    }
}
