/*
 * Lends a character a VIP level for a time. OnCard starts or prolongs the loan when a card is
 * used, and EverySecond ends it once its moment has come. Both go through Set, which stores the
 * new state, tells the clients and raises VipTrialChanged.
 */
using com.proto;

namespace Kel.LocalServer;

/// <summary>The trial has begun, been prolonged or ended.</summary>
public sealed record VipTrialChanged(Character Character) : IHappening;

public enum VipTrialText
{
    Begun = 1290605,
    Ended = 1290606,
    Needless = 1290607,
}

/// <summary>A VIP level that is lent until a moment; 0 for none.</summary>
public readonly record struct VipTrial(int Level, long EndsAt);

public sealed partial class Character
{
    public VipTrial VipTrial { get; internal set; }
}

/// <summary>The cards that let a player try out a VIP level (<c>srv_VipCard</c>).</summary>
public sealed class VipTrialFeature : Feature
{
    public override void AddLooks(Role role, PlayerAttribute record)
    {
        record.vipLevelTmp = role.Character.VipTrial.Level;
        record.vipLevelTmpTime = role.Character.VipTrial.EndsAt;
    }

    public override void EverySecond()
    {
        foreach (Character character in Roster.All)
        {
            // Level 0 means nothing is lent. A loan whose EndsAt equals Server.Now ends in this
            // pass.
            if (character.VipTrial.Level == 0 || character.VipTrial.EndsAt > Server.Now) continue;

            Set(character, default);
            character.Tell(VipTrialText.Ended);
        }
    }

    [UsesItem(218)]
    private bool OnCard(ItemUse use)
    {
        Character character = use.Player;
        if (Tables["srv_VipCard"].Find("id", use.Item.ModelId) is not { } card)
            return character.Refuse(ItemText.NotUsable);

        VipTrial held = character.VipTrial;
        int level = card.Int("level");
        // With level 5 on loan, a level 3 card is refused. With level 2 on loan it replaces that,
        // and the time left of level 2 is lost.
        if (character.EarnedVipLevel >= level || held.Level > level)
            return character.Refuse(VipTrialText.Needless, level);

        // Another card of the same level prolongs the first.
        long from = held.Level == level ? held.EndsAt : Server.Now;
        Set(character, new VipTrial(level, from + card.Int("minutes") * Calendar.Minute * use.Count));
        character.Tell(VipTrialText.Begun, level);
        return true;
    }

    /// <summary>
    /// A default trial ends the loan. It is stored before the event, so handlers read the new
    /// state; a character without a Role gets no announcement.
    /// </summary>
    private void Set(Character character, VipTrial trial)
    {
        character.VipTrial = trial;
        character.Role?.Announce(
            new AttributeChanged { type = (int)AttributeCode.TrialVip, changevalue = trial.Level, value1 = trial.EndsAt });
        Server.Raise(new VipTrialChanged(character));
    }
}
