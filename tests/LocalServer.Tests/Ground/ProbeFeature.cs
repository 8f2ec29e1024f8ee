using com.proto;

namespace Kel.LocalServer.Tests;

public sealed record Knocked(List<string> Heard) : IHappening;

/// <summary>A feature of the tests' own, on keys that the game does not use.</summary>
public sealed class ProbeFeature : Feature
{
    public const int Request = 9001;
    public const int FirstSubType = 9001;

    public Action<Player> Handler { get; set; } = _ => { };
    public Action<Overflowed>? OnOverflow { get; set; }
    public Dictionary<long, string> Gains { get; } = [];
    public long SpeedRate { get; set; }
    public List<IHappening> Heard { get; } = [];

    public override void AddAttributes(Character character, Sheet sheet) =>
        sheet.Add(Gains.GetValueOrDefault(character.Id, ""));

    public override void AddBoosts(Role role, Sheet sheet)
    {
        sheet.AddRate(Stat.Speed, SpeedRate);
        sheet.AddRate(Stat.Attack, SpeedRate);
    }

    public override void AddLooks(Role role, PlayerAttribute record) =>
        record.intimacy = Gains.ContainsKey(role.Id) ? 77 : 0;

    [Handles(SessionState.InWorld, Type = Request)]
    private void OnRequest(Player player, ReqLoadPlayerDataMessage request) => Handler(player);

    [UsesItem(FirstSubType, upTo: FirstSubType + 2)]
    private bool Use(ItemUse use) => true;

    [On(Order.Last)]
    private void Last(Knocked knocked) => knocked.Heard.Add("last");

    [On]
    private void Fail(Knocked knocked) => throw new InvalidOperationException("a deaf listener");

    [On(Order.First)]
    private void First(Knocked knocked) => knocked.Heard.Add("first");

    [On(Order.First)]
    private void OnOverflowed(Overflowed overflowed) => OnOverflow?.Invoke(overflowed);

    [On]
    private void OnKilled(Killed killed) => Heard.Add(killed);

    [On]
    private void OnDay(DayBegan day) => Heard.Add(day);

    [On]
    private void OnLevel(LevelGained gained) => Heard.Add(gained);
}

public abstract class GroundTest() : ServerTest(typeof(ProbeFeature))
{
    /// <summary>999 to a stack.</summary>
    protected const int Salve = 1211027;
    protected const int Sword = 1301100;

    protected ProbeFeature Probe => Server.Get<ProbeFeature>();
    protected WorldFeature World => Server.Get<WorldFeature>();

    /// <summary>A new role with nothing in its bag or its inbox.</summary>
    protected (HeadlessClient Client, Character Character) Pauper(string name = "提灯")
    {
        HeadlessClient client = At(WorldFeature.TownMap, 60, 100, name);
        Character character = PlayerOf(client);
        character.Bag.Items.Clear();
        return (client, character);
    }

    /// <summary>Runs the action as the handler of a request of that client.</summary>
    protected void Handle(HeadlessClient client, Action<Player> action)
    {
        Probe.Handler = action;
        client.Send(new ReqLoadPlayerDataMessage { type1 = ProbeFeature.Request });
    }
}
