using com.proto;

namespace Kel.LocalServer;

public sealed partial class Character
{
    /// <summary>The day on which the chains of its guild and its camp last began.</summary>
    public int DutyDay { get; set; }
}

// The chains of guild and camp: they come with the membership, and each begins again on a day after its end.
public sealed partial class QuestFeature
{
    private void RenewDuties(Character character)
    {
        if (character.DutyDay == Calendar.Today) return;

        character.DutyDay = Calendar.Today;
        foreach (QuestKind kind in new[] { QuestKind.Guild, QuestKind.Camp })
        {
            int[] chain = [.. _steps.Values.Where(step => step.Kind == kind).Select(step => step.Id)];
            if (character.FinishedQuests.IsSupersetOf(chain)) character.FinishedQuests.ExceptWith(chain);
        }
    }

    [On]
    private static void OnMeasuringGuild(Measuring measuring)
    {
        if (measuring is { Objective.Goal: Goal.Guild, Character.Guild: not null }) measuring.Objective.Reached = 1;
    }

    [On]
    private void OnGuildJoined(GuildJoined joined)
    {
        if (joined.Character.Player is { } player) OfferDue(player);
    }

    [On]
    private void OnGuildLeft(GuildLeft left)
    {
        if (HeldOf(left.Character, QuestKind.Guild) is not { } held) return;

        left.Character.Quests.Remove(held);
        if (left.Character.Player is { } player)
            OfferDue(player, new ResTaskChangeMessage { delTaskIDs = { held.Id } });
    }

    // What led to the envoy of the old camp now leads to the other.
    [On]
    private void OnCampChosen(CampChosen chosen)
    {
        if (chosen.Character.Player is not { } player) return;

        foreach (HeldQuest held in chosen.Character.Quests
            .Where(held => _steps[held.Id].Taker == DawnEnvoy || _steps[held.Id].Giver == DawnEnvoy))
        {
            player.Send(new ResTaskChangeMessage { taskRecord = { Record(player, held) } });
        }

        OfferDue(player);
    }
}
