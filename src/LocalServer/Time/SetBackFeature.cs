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
            character.RedUntil -= back.Milliseconds;
            character.BarredUntil -= back.Milliseconds;
            character.FurnaceCoolsAt -= back.Milliseconds;
            character.HeroesReadyAt -= back.Milliseconds;
            foreach (OwnedHero hero in character.Heroes) hero.ReadyAt -= back.Milliseconds;
            foreach (DungeonProgress dungeon in character.Dungeons.Values) dungeon.RestsUntil -= back.Milliseconds;
            foreach (Container container in new[] { character.Bag, character.Warehouse }.Where(static one => one.NextCellAt != 0))
            {
                container.NextCellAt -= back.Milliseconds;
            }

            character.OpenBattleRounds.Clear();
        }
    }
}
