namespace Kel.LocalServer;

public sealed partial class Character
{
    /// <summary>Of a double: whose strength it has.</summary>
    internal Character? Original { get; init; }
}

/// <summary>Bots for one battle. They are in no roster, and are gone when they leave its map.</summary>
public sealed class StrangerFeature : Feature
{
    private const long FirstId = 950_000_000;

    // The residents below it are dressed as beginners.
    private const int Seasoned = 12;

    private int _made;

    /// <summary>
    /// Somebody from elsewhere, as strong as is expected at that level. Names go round
    /// <c>srv_Stranger</c>, so a battle has none twice.
    /// </summary>
    public Bot Make(int level, int camp = 0)
    {
        PackedTable names = Tables["srv_Stranger"];
        Character model = Dice.Pick([.. Roster.Bots.Where(bot => bot.Level >= Seasoned)]);
        string name = names[_made++ % names.Count].Text("name");
        return Embody(model, new Character
        {
            Id = FirstId + _made,
            IsBot = true,
            Name = name,
            Level = level,
            Faction = camp,
            Job = model.Job,
            Sex = model.Sex,
            ModelId = model.ModelId,
            WornLooks = new(model.WornLooks),
        });
    }

    /// <summary>
    /// Fights in a character's place, with its id, look, strength and skills, whether that is away or busy elsewhere.
    /// </summary>
    public Bot MakeDouble(Character original) => Embody(original, new Character
    {
        Id = original.Id,
        IsBot = true,
        Original = original,
        Name = original.Name,
        Level = original.Level,
        Job = original.Job,
        Sex = original.Sex,
        ModelId = original.ModelId,
        WornLooks = new(original.WornLooks),
        SkillLevels = new(original.SkillLevels),
    });

    private Bot Embody(Character model, Character character) =>
        Attributes.Embody(new Bot(Server, character, Roster.Snap(model).weaponId));
}
