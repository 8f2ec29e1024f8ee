/*
 * A single timer drives the unprompted talk: it is first set at the start, and Talk sets it again
 * each time it fires. A boss kill, a level or an opened activity cancels it through Remark and
 * puts a nearer one with its own occasion in its place. Answers to what players say run beside it
 * on a delay of their own and leave the timer alone.
 */
using com.proto;

namespace Kel.LocalServer;

/// <summary>
/// What the bots say in the world channel: of what has just happened, in answer to a greeting, or just so. They also greet back in their team.
/// <c>srv_BotTalk</c> tells which line suits whom.
/// </summary>
public sealed class BotTalkFeature : Feature
{
    private const int ShortestSilence = 20_000;
    private const int LongestSilence = 60_000;
    private const int QuickestRemark = 3000;
    private const int SlowestRemark = 9000;
    /// <summary>
    /// A remark is due when a multiple of this is reached or passed: from 9 to 10 the quotient goes
    /// from 1 to 2, while from 10 to 14 it stays 2.
    /// </summary>
    private const int LevelsToCheer = 5;

    /// <summary>
    /// These must match the "after" column of srv_BotTalk, by which Talk selects its lines.
    /// </summary>
    private const string BossFell = "boss";
    private const string LevelReached = "level";
    private const string ActivityOpened = "activity";

    /// <summary>When each line was last said, in the count of all lines.</summary>
    private readonly Dictionary<string, int> _said = [];

    private Delayed? _next;
    /// <summary>
    /// One answer at a time for all players and channels; what is said while it is pending gets
    /// none.
    /// </summary>
    private bool _isAnswering;

    /// <summary>
    /// Suits reads the map of the bot's line, so bots without a line must be left out.
    /// </summary>
    private IEnumerable<Bot> Speakers => Server.Get<BotFeature>().Residents.Where(bot => bot.Line is not null);

    [On]
    private void OnStarted(Started _) => BeSilent();

    [On]
    private void OnKilled(Killed killed)
    {
        if (killed is { Killer: Player slayer, Victim: Monster { IsBoss: true } boss })
            Remark(BossFell, leastLevel: 0, Server.MonsterName(boss.ModelId), slayer.Character.Name);
    }

    [On]
    private void OnLevelGained(LevelGained gained)
    {
        Character character = gained.Character;
        if (!character.IsBot && character.Level / LevelsToCheer > gained.From / LevelsToCheer)
            Remark(LevelReached, leastLevel: 0, character.Name, $"{character.Level}");
    }

    [On]
    private void OnActivityOpened(ActivityOpened opened)
    {
        // The same level then serves as the least level of the speaker.
        if (Server.Players.Any(player => player.Level >= opened.Level))
            Remark(ActivityOpened, opened.Level, opened.Name);
    }

    [On]
    private void OnSaid(Said said)
    {
        if (_isAnswering || !Listeners(said).Any() || Server.Get<WhisperFeature>().AnswerAloud(said.Text) is not { } answer) return;

        _isAnswering = true;
        Server.Get<BotFeature>().Ponder(() =>
        {
            _isAnswering = false;
            // Asked again after the wait, since bots may have left the team or the audience may be
            // gone.
            if (Listeners(said).ToList() is [_, ..] bots && Server.Get<ChatFeature>().Audience(said.Player, said.Channel) is { } audience)
                ChatFeature.Deliver(ChatFeature.Line(Dice.Pick(bots), said.Channel, answer), audience);
        });
    }

    private IEnumerable<Bot> Listeners(Said said) => said.Channel switch
    {
        Protos_ChatType.WORLD => Speakers,
        Protos_ChatType.GROUP => said.Player.Character.Team?.Members.Select(static member => member.Role).OfType<Bot>() ?? [],
        _ => [],
    };

    /// <summary>Has somebody speak of it soon, in place of whatever would have been said next.</summary>
    private void Remark(string occasion, int leastLevel, params string[] words)
    {
        // The latest occasion wins: a remark still waiting is dropped, not queued.
        _next?.Cancel();
        _next = Server.After(Dice.Next(QuickestRemark, SlowestRemark), () => Talk(occasion, leastLevel, words));
    }

    private void BeSilent() =>
        _next = Server.After(Dice.Next(ShortestSilence, LongestSilence), () => Talk("", leastLevel: 0, []));

    private void Talk(string occasion, int leastLevel, string[] words)
    {
        // Comes before the early returns, or the talk would end for good once nobody is online or
        // no line fits.
        BeSilent();
        if (Server.Players.Count == 0) return;

        // Of the lines that somebody may say now, one of the half that has rested longest.
        List<Bot> speakers = [.. Speakers.Where(bot => bot.Level >= leastLevel)];
        List<TableRow> lines =
        [
            .. Tables["srv_BotTalk"].Where(line => line.Text("after") == occasion && speakers.Exists(bot => Suits(line, bot)))
                .OrderBy(line => _said.GetValueOrDefault(line.Text("text"))).ThenBy(_ => Dice.Next()),
        ];
        if (lines.Count == 0) return;

        // Half is rounded up, so one line gives one and five give three. Lines never said count as
        // 0 and come first, ties in random order.
        TableRow chosen = Dice.Pick(lines[..((lines.Count + 1) / 2)]);
        string text = chosen.Text("text");
        // Keyed by the unfilled text, so a line counts as said whatever names went into it.
        _said[text] = _said.Values.DefaultIfEmpty().Max() + 1;
        Say(Dice.Pick(speakers.FindAll(bot => Suits(chosen, bot))), ServerTexts.Fill(text, words));
    }

    /// <summary>
    /// A zero for map, camp or "to" sets no limit.
    /// </summary>
    private static bool Suits(TableRow line, Bot bot) =>
        (line.Int("map") == 0 || line.Int("map") == bot.Line!.Map.Id)
        && (line.Int("camp") == 0 || line.Int("camp") == bot.Character.Faction)
        && bot.Level >= line.Int("from")
        && (line.Int("to") == 0 || bot.Level <= line.Int("to"));

    private void Say(Bot speaker, string text) =>
        ChatFeature.Deliver(ChatFeature.Line(speaker, Protos_ChatType.WORLD, text), Server.Players);
}
