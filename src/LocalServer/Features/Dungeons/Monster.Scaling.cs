/*
 * Rescales a monster's attributes, experience and money from the level in its own table row to
 * another level. Attack follows the hp expected of a role and hp follows its expected attack,
 * which keeps fights in proportion. The results start from the row, not from the present values,
 * so a second call replaces the first instead of compounding it.
 */
namespace Kel.LocalServer;

public sealed partial class Monster
{
    private const int LastLevelOfLongerFights = 14;

    /// <summary>
    /// Makes a fresh monster what its kind would be at another level, by the rules at the head of <c>srv_Monster</c>.
    /// </summary>
    /// <param name="roles">The table <c>srv_Role</c>.</param>
    public void Outgrow(PackedTable roles, int level, int hpPercent = 100, int attackPercent = 100)
    {
        TableRow own = Strength!.Value;
        int from = own.Int("level");
        long attack = Scaled("attack", at => Expected(at, "hp")) * attackPercent / 100;
        long defence = Scaled("defence", at => Expected(at, "defence"));
        var sheet = new Sheet();
        sheet.Add(
            Stat.MaxHp,
            Scaled("hp", at => (5.5 + 0.25 * Math.Min(at, LastLevelOfLongerFights)) * Expected(at, "attack")) * hpPercent / 100);
        sheet.Add(Stat.Attack, attack);
        sheet.Add(Stat.MagicAttack, attack);
        sheet.Add(Stat.Defence, defence);
        sheet.Add(Stat.MagicDefence, defence);
        sheet.Add(Stat.Speed, own.Int("speed"));
        Sheet = sheet;
        _level = level;
        Hp = MaxHp;
        Exp = Scaled("exp", at => 10 + 4 * at);
        Money = Scaled("money", at => 5 + at);

        double Expected(int at, string column) =>
            roles.Find("level", at)!.Value.Int(column) * Damage.ExpectedStrength(at);
        // For exp from level 10 to 20 the measure goes from 50 to 90, so 100 becomes 180.
        long Scaled(string column, Func<int, double> measure) =>
            (long)Math.Round(own.Long(column) * measure(level) / measure(from));
    }
}
