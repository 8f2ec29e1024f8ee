using com.proto;

namespace Kel.LocalServer;

// Handing in, and what it brings.
public sealed partial class QuestFeature
{
    private void HandIn(Player player, HeldQuest held, int times = 1)
    {
        Character character = player.Character;
        if (!character.Quests.Remove(held)) return;

        QuestStep step = _steps[held.Id];
        Amount[] reward = [.. RewardOf(character, step).Select(amount => amount * times)];
        if (IsRing(step.Id)) character.RingsDone++;
        else if (step.Kind != QuestKind.Escort) character.FinishedQuests.Add(step.Id);

        // The chain's next step goes with the end of this one, and before a new level can offer anything.
        player.Send(new ResTaskEffectMessage { taskID = held.Id, type = FinishedEffect });
        OfferDue(player, new ResTaskChangeMessage { finishTaskIDs = { held.Id } });
        if (step.Kind == QuestKind.Escort) AnnounceEscort(player);
        Reward(character, step, reward);
    }

    private void Reward(Character character, QuestStep step, Amount[] reward)
    {
        // The experience first: a client offers only equipment that the role's level lets it wear.
        foreach (var part in reward.GroupBy(amount => amount.ItemId != ItemIds.Exp).OrderBy(part => part.Key))
        {
            Bag.Give(character, [.. part], Reason.Quest);
        }

        Server.Raise(new QuestFinished(character, step.Id, step.Kind));
    }

    private Amount[] RewardOf(Character character, QuestStep step)
    {
        if (step.Kind == QuestKind.Escort) return EscortReward(character, step.Id);

        int level = IsRing(step.Id) ? character.Level : step.Level;
        long exp = Tables["RoleLevelTemplate"].Find("q_Level", level)!.Value.Long("q_Experience") * step.Share / 100;
        const int FullShare = 60;

        // A weapon is named as that of the first occupation.
        const int Weapons = 1301;
        IEnumerable<Amount> items = step.Items
            .Select(item => item.ItemId / 1000 == Weapons ? item with { ItemId = item.ItemId + (character.Job - 1) * 100 } : item);
        return [.. items, Amount.Exp(exp), Amount.Money((100 + 40 * level) * Math.Min(step.Share, FullShare) / FullShare)];
    }
}
