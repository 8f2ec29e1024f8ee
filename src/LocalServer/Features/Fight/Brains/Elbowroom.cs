namespace Kel.LocalServer;

/// <summary>Where a fighter can stand about its enemy without standing in it or in anybody else.</summary>
internal sealed class Elbowroom
{
    // A blow carries body and arms forward by about its own radius.
    private const float Lunge = 1;

    // The shares of its reach between which it places itself.
    private const float UsualStand = 0.85f;
    private const float FarthestStand = 0.92f;

    // Bodies are round only to the rules; in a throng they may touch.
    private const float Squeeze = 0.8f;
    private const float SqueezeToEnemy = 0.9f;
    private const int Steps = 6;

    private readonly List<Fighter> _others = [];

    /// <summary>Not while the enemy runs, who would drive it about.</summary>
    public static bool IsTooNear(Fighter self, Fighter enemy, float reach) =>
        MakesRoom(self) && enemy.Path.Count == 0
            && self.Position.FlatDistanceTo(enemy.Position) < Beside(self, enemy, reach) * SqueezeToEnemy;

    /// <summary>
    /// In whom it stands and shouldn't: a bot in any player, and everybody in a bot or monster that came before. A monster lets itself be
    /// held up by no player.
    /// </summary>
    public static Fighter? FindHost(Fighter self, Fighter enemy)
    {
        if (!MakesRoom(self)) return null;

        IReadOnlyList<Entity> all = self.Line!.Entities;
        for (int i = 0; i < all.Count; i++)
        {
            if (all[i] is not Fighter { IsDead: false } other || other == self || other == enemy) continue;
            if (other is Player ? self is Monster : other.Id > self.Id) continue;
            if (self.Position.FlatDistanceTo(other.Position) < (self.Radius + other.Radius) * Squeeze) return other;
        }

        return null;
    }

    /// <summary>
    /// The free place on the ring about the enemy that is nearest to where it comes from, or else the freest.
    /// </summary>
    public Vector3 PlaceAbout(Fighter self, Fighter enemy, float reach)
    {
        float beside = Beside(self, enemy, reach);
        float distance = Math.Clamp(
            self.Position.FlatDistanceTo(enemy.Position), beside, Math.Max(beside, reach * UsualStand));
        NoteOthersWithin(self, enemy, distance);
        float ahead = enemy.Position.YawTo(self.Position);
        float pitch = float.RadiansToDegrees(2 * MathF.Asin(Math.Min(self.Radius / distance, 1)));
        Vector3 best = default;
        float most = float.NegativeInfinity;
        for (int step = 0; step <= 2 * Steps; step++)
        {
            // 0, 1, -1, 2, -2 …
            float side = (step + 1) / 2 * (step % 2 == 0 ? -1 : 1) * Math.Min(pitch, 180f / Steps);
            Vector3 place = self.Line!.Map.Reach(
                enemy.Position, enemy.Position + Flat.Heading(ahead + side) * distance);
            float free = Math.Min(RoomAt(place, self), place.FlatDistanceTo(enemy.Position) - beside * SqueezeToEnemy);
            if (free <= most) continue;

            best = place;
            most = free;
            if (free >= 0) break;
        }

        return best;
    }

    // Whoever ran into a boss would push it about.
    private static bool MakesRoom(Fighter self) => self is not Monster { IsBoss: true };

    private static float Beside(Fighter self, Fighter enemy, float reach) =>
        Math.Min(self.Radius * (1 + Lunge) + enemy.Radius, reach * FarthestStand);

    private void NoteOthersWithin(Fighter self, Fighter enemy, float distance)
    {
        _others.Clear();
        IReadOnlyList<Entity> all = self.Line!.Entities;
        for (int i = 0; i < all.Count; i++)
        {
            if (all[i] is not Fighter { IsDead: false } other || other == self || other == enemy) continue;
            if (other.Position.FlatDistanceTo(enemy.Position) <= distance + self.Radius + other.Radius)
                _others.Add(other);
        }
    }

    /// <summary>
    /// How far the nearest of the others is from touching it there. Whoever is on his way counts where he is going.
    /// </summary>
    private float RoomAt(Vector3 place, Fighter self)
    {
        float room = float.PositiveInfinity;
        foreach (Fighter other in _others)
        {
            Vector3 stand = other.Path is [.., var goal] ? goal : other.Position;
            room = Math.Min(room, place.FlatDistanceTo(stand) - (self.Radius + other.Radius) * Squeeze);
        }

        return room;
    }
}
