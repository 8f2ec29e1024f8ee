/*
 * Brings quests into the talk with an NPC. OnGreeting finds the held quests that the NPC can offer
 * or take back, and either opens the first at once or adds them as rows to the NPC's menu. Both
 * ways lead to Present, whose button accepts, hands in or advances the quest according to its
 * state. Clicks that belong to no open menu end in OnQuestClick, which can hand in lessons and
 * escorts.
 */
using com.proto;

namespace Kel.LocalServer;

// Quests at their NPCs.
public sealed partial class QuestFeature
{
    private const int QuestRow = 1;
    private const int QuestPage = 2;
    private const int StoryPage = 3;

    [On]
    private void OnGreeting(Greeting greeting)
    {
        (Player player, Monster npc, List<NpcChoice> rows) = greeting;
        // Quests to hand in or talk about sort before offers, since false comes before true, and
        // then by kind. The first one decides below whether the NPC's own menu is skipped.
        List<HeldQuest> business = [.. player.Character.Quests
            .Where(held => MarkOf(player, held, npc.ModelId) is Mark.Offer or Mark.HandIn)
            .OrderBy(held => held.State == QuestState.Offered).ThenBy(held => _steps[held.Id].Kind)];
        if (business is not [var first, ..]) return;

        // An offer that the player may well leave must not bar the way to the NPC's own trade.
        greeting.IsAnswered = rows.Count == 0 || first.State != QuestState.Offered
            || _steps[first.Id].Kind == QuestKind.Main;
        if (greeting.IsAnswered) Present(player, npc, first);
        else
        {
            // Inserted at the top, so the quests stand above the NPC's own rows.
            rows.InsertRange(0, business.Select(held => new NpcChoice(
                new MenuChoice { type = QuestRow, modelID = held.Id, label = _steps[held.Id].Texts.Text("q_name"), icon = "quest_new" },
                () => Present(player, npc, held))));
        }
    }

    private void Present(Player player, Monster npc, HeldQuest held)
    {
        bool isOffer = held.State == QuestState.Offered;
        var page = new ResMapObjectMenuMessage { taskRecord = Record(player, held) };
        // Lines with closing 0 belong to the offer, those with 1 to whatever comes after it.
        page.dialogueModels.AddRange(Tables["srv_QuestTalk"]
            .Where(line => line.Int("quest") == held.Id && line.Int("closing") == (isOffer ? 0 : 1))
            .Select(line => new DialogueModel { roleID = NpcFor(player, line.Int("speaker")), dialogueTxt = line.Text("text") }));

        // The page's button is dead while a quest is under way, and an NPC with a window of its own never
        // shows that page.
        bool isStory = page.dialogueModels.Count > 0 || held.State == QuestState.Doing || npc.Row.Int("q_uiType") != 0;
        page.uiType = isStory ? StoryPage : QuestPage;

        // Remembers the state the page was built for, because the button is pressed later.
        QuestState shown = held.State;
        var button = new MenuChoice { type = QuestRow, modelID = held.Id, labelID = (int)(isOffer ? QuestText.Accept : QuestText.HandIn) };
        NpcFeature.Show(player, npc, page, new NpcChoice(button, () =>
        {
            // A second click, or one on an outdated page, finds another state and does nothing: an
            // accepted offer is no longer Offered.
            if (held.State != shown) return;

            if (isOffer) Accept(player, held);
            else if (shown == QuestState.Done) HandIn(player, held);
            else Advance(
                player, (quest, objective) => quest == held && Matches(objective, Goal.Talk, npc.ModelId) ? 1 : 0);
        }));
    }

    [Handles(SessionState.InWorld)]
    private void OnQuestClick(Player player, ReqTaskMenuClickMessage request)
    {
        // An open menu has the first say; the rest is for clicks that it did not take.
        if (NpcFeature.Choose(player, request.menuChoice)) return;
        if (Held(player, request.menuChoice?.modelID ?? 0) is not { State: QuestState.Done } held) return;

        // Lessons and escorts are handed in without a menu.
        QuestStep step = _steps[held.Id];
        // A lesson can be handed in anywhere, an escort near its taker. Other kinds are ignored
        // here.
        if (step.Kind == QuestKind.Teaching || (step.Kind == QuestKind.Escort && StandsBy(player, step.Taker)))
            HandIn(player, held);
        else if (step.Kind == QuestKind.Escort) player.Tell(NpcText.TooFar);
    }

    /// <summary>
    /// The player must be on a line, as this reads it without a check.
    /// </summary>
    private static bool StandsBy(Player player, int modelId) =>
        player.Line!.Entities.OfType<Monster>().Any(monster => monster.ModelId == modelId && NpcFeature.IsNear(player, monster));
}
