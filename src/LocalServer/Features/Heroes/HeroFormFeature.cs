/*
 * Lets a player put one hero into the groove, gather power and spend it on taking that hero's form
 * for a while. Seat changes the groove, and GainPower adds power over time, by blows and by kills.
 * OnBegin asks Objection, pays, sets the end and the cooldown, and calls Change. A form ends
 * through EndForm, on time, on request, on withdrawal or by death, and this too leads to Change,
 * which sets player.Form and renews all that depends on it.
 */
using com.proto;

namespace Kel.LocalServer;

/// <summary>The battle groove, the power, and a player's time in a hero's form.</summary>
public sealed class HeroFormFeature : Feature
{
    private const int Groove = 1;
    private const int PlaceAfterFilm = 0;
    private const int Begin = 1, End = 2;
    private const int PowerPerBlow = 1;
    private const int PowerPerKill = 4;
    private const int PowerEvery = 3000;
    private const int LastButton = 4;
    private const int FirstButtonFunction = 114;
    /// <summary>
    /// Turns a percentage from the tables into the sheet's unit for rates.
    /// </summary>
    private const int PerPercent = Sheet.Whole / 100;
    /// <summary>
    /// The stats of which a form lends the player a share of the hero's own growth.
    /// </summary>
    private static readonly Stat[] Grown =
    [
        Stat.MaxHp, Stat.Attack, Stat.MagicAttack, Stat.Defence, Stat.MagicDefence, Stat.Hit, Stat.Dodge, Stat.Crit,
    ];

    /// <summary>
    /// One clock for all players, so they gain together and not each from their own arrival.
    /// </summary>
    private long _nextPowerAt;

    private HeroFeature Heroes => Server.Get<HeroFeature>();

    public override void Describe(Player player, PlayerAttribute record) =>
        record.heroSpirit = player.Character.HeroPower;

    /// <summary>
    /// 0 stands for the role's own shape, and for a role that isn't a player.
    /// </summary>
    public override void AddLooks(Role role, PlayerAttribute record) =>
        record.battleHeroId = (role as Player)?.Form?.ModelId ?? 0;

    public override void AddBoosts(Role role, Sheet sheet)
    {
        if (role is not Player { Form: { } hero }) return;

        TableRow growth = Heroes.GrowthOf(hero);
        sheet.AddRate(Stat.Attack, growth.Int("q_qualitychange") * PerPercent);
        sheet.AddRate(Stat.MagicAttack, growth.Int("q_qualitychange") * PerPercent);
        // The hero's growth goes into a sheet of its own first, so that just a share of it can be
        // passed on: 400 attack with q_levelatt 50 adds 200.
        var own = new Sheet();
        Heroes.AddGrowth(hero, own);
        foreach (Stat stat in Grown) sheet.Add(stat, own[stat] * growth.Int("q_levelatt") / 100);
    }

    public override void Tick()
    {
        bool gathers = Server.Uptime >= _nextPowerAt;
        if (gathers) _nextPowerAt = Server.Uptime + PowerEvery;
        for (int i = 0; i < Server.Players.Count; i++)
        {
            Player player = Server.Players[i];
            // Without a form the right side is null and the comparison false. Ending comes before
            // the gain, so a player whose form ends on this tick may gather at once.
            if (Server.Now >= player.Form?.FormEndsAt) EndForm(player);
            if (gathers) GainPower(player, 1);
        }
    }

    /// <summary>Gives the player its own shape back, if it hasn't. The cooldown runs on.</summary>
    public void EndForm(Player player)
    {
        // The hero is held in a local, since Change clears player.Form and still has to describe
        // it to the client.
        if (player.Form is { } hero) Change(player, hero, End);
    }

    /// <summary>The newcomer's film puts its hero into the groove.</summary>
    internal void Lend(Player player) => Seat(player, Heroes.Grant(player, Heroes.FilmHero).ModelId);

    internal void FillPower(Player player) => SetPower(player, MaxPower(player));

    /// <summary>
    /// The hero's skills, and on the buttons beyond them the role's own, as far as the stars have opened those.
    /// </summary>
    internal void LendSkills(Player player)
    {
        // Cleared before the check, so that the end of a form takes the lent list away.
        player.Skills = null;
        if (player.Form is not { } hero) return;

        SkillFeature book = Server.Get<SkillFeature>();
        List<Skill> skills = [.. Heroes.SkillsOf(hero)];
        OrderedDictionary<int, int> buttons = book.HotKeysOf(player);
        // The hero's skills fill the first buttons. With three of them, buttons 3 and 4 remain,
        // which are functions 117 and 118.
        for (int button = skills.Count; button <= LastButton; button++)
        {
            // A button without a row compares with null and stays closed. One without a hot key
            // looks for skill 0.
            if (hero.Star >= Tables["FunctionLimitTemplate"].Find("functionID", FirstButtonFunction + button)?.Int("UseLevel"))
                skills.AddRange(book.SkillsOf(player).Where(own => own.Id == buttons.GetValueOrDefault(button)));
        }

        player.Skills = skills;
    }

    /// <summary>
    /// The first number of the setting, plus what the realm's row adds; a realm without a row adds
    /// nothing.
    /// </summary>
    private int MaxPower(Character character) =>
        Server.Setting("shenjiangbianshenmax").Numbers('_')[0] + (Server.RealmRow(character.Realm)?.Int("q_shenjiangenergy") ?? 0);

    private static void SetPower(Player player, int power)
    {
        // Avoids a message when nothing changes, such as the regular gain at full power.
        if (player.Character.HeroPower == power) return;

        player.Character.HeroPower = power;
        player.Send(player.Change(AttributeCode.HeroSpirit, power));
    }

    private void GainPower(Fighter? fighter, int gain)
    {
        // Power grows only for a living player in its own shape with a hero in the groove. The sum
        // is capped: at 98 of 100, a kill's 4 gives 100.
        if (fighter is Player { Form: null, IsDead: false, Character.BattleHero: not 0 } player)
            SetPower(player, Math.Min(MaxPower(player), player.Character.HeroPower + gain));
    }

    [Handles(SessionState.Playing, Type = PlaceAfterFilm)]
    private static void OnFilmOver(Player player, ReqSetFightHeroMessage request)
    {
        // A film that was left early has lent nothing.
        if (player.Character.HeroOf(request.heroModelId) is not null && player.Form is null)
            Seat(player, request.heroModelId);
    }

    [Handles(SessionState.Playing, Type = FightHeroOperation.Place)]
    private void OnPlace(Player player, ReqSetFightHeroMessage request)
    {
        if (player.Character.HeroOf(request.heroModelId) is not { } hero) player.Tell(HeroText.NotOwned);
        else if (player.Form is not null) player.Tell(HeroText.InForm);

        // The button knows only its own hero's cooldown, and would show another as ready.
        else if (IsResting(player) && hero.ReadyAt != player.Character.HeroesReadyAt)
            player.Tell(HeroText.StillResting);
        else
        {
            // The first hero comes with full power, so that it can be tried at once.
            if (player.Character.HeroesReadyAt == 0) FillPower(player);
            Seat(player, request.heroModelId);
        }
    }

    [Handles(SessionState.Playing, Type = FightHeroOperation.Withdraw)]
    private void OnWithdraw(Player player, ReqSetFightHeroMessage request)
    {
        // A request for a hero that isn't in the groove is dropped, so a late one can't remove its
        // successor.
        if (player.Character.BattleHero != request.heroModelId) return;

        // The form goes first, so that nobody is left in the form of a hero that is no longer in
        // the groove.
        EndForm(player);
        Seat(player, 0);
    }

    private static void Seat(Player player, int modelId)
    {
        int before = player.Character.BattleHero;
        player.Character.BattleHero = modelId;
        // The client hears of the hero that leaves, without a position, before the one that takes
        // its place. Seating the same hero again sends just the second message, and emptying the
        // groove just the first.
        if (before != 0 && before != modelId) player.Send(new ResSetFightHeroMessage { heroModelId = before });
        if (modelId != 0) player.Send(new ResSetFightHeroMessage { heroModelId = modelId, position = Groove });
    }

    [Handles(SessionState.InWorld, Type = Begin)]
    private void OnBegin(Player player, ReqChangeFightHeroMessage request)
    {
        // Automatic play asks again while the answer is on its way.
        if (player.Form is not null) return;

        Character character = player.Character;
        OwnedHero? hero = character.HeroOf(request.heroModelId);
        // Objection refuses a null hero, which is what lets the code below use hero without a
        // check.
        if (Objection(player, hero) is { } objection)
        {
            player.Tell(objection);
            return;
        }

        TableRow growth = Heroes.GrowthOf(hero!);
        Server.Get<RidingFeature>().Dismount(player);
        // Can't fall below zero, because Objection has compared the power with this same cost.
        SetPower(player, character.HeroPower - Heroes.RowOf(hero!).Int("q_cost"));
        // Form and cooldown both count from now: 30,000 in form with a cooldown of 90,000 leaves
        // 60,000 to wait afterwards.
        hero!.FormEndsAt = Server.Now + growth.Int("q_soultime");
        hero.ReadyAt = Server.Now + growth.Int("q_soulcd");
        // The cooldown binds all of the character's heroes, and must be set before Change, which
        // sends it.
        character.HeroesReadyAt = hero.ReadyAt;
        Change(player, hero, Begin);
        Server.Raise(new HeroFormTaken(character, hero.ModelId));
    }

    [Handles(SessionState.Playing, Type = End)]
    private void OnEnd(Player player, ReqChangeFightHeroMessage request) => EndForm(player);

    /// <summary>
    /// Gives the first reason that applies, or null if the form may be taken. Being short of power
    /// is named last, after a cooldown.
    /// </summary>
    private HeroText? Objection(Player player, OwnedHero? hero)
    {
        if (hero is null) return HeroText.NotOwned;
        if (player.Character.BattleHero != hero.ModelId) return HeroText.NotInBattle;
        if (player.IsDead || player.IsStunned || player.Track.IsInAir) return HeroText.NotNow;
        if (IsResting(player)) return HeroText.StillResting;
        return player.Character.HeroPower < Heroes.RowOf(hero).Int("q_cost") ? HeroText.NoPower : null;
    }

    // The client's idea of our clock may be a tick ahead.
    private bool IsResting(Character character) =>
        Server.Now + 2 * GameServer.TickMilliseconds < character.HeroesReadyAt;

    private void Change(Player player, OwnedHero hero, int type)
    {
        // Comes first, because LendSkills, the message to watchers and the recalculation all read
        // the form.
        player.Form = type == Begin ? hero : null;
        CastFeature.BreakChant(player);
        LendSkills(player);
        player.Send(new ResChangeFightHeroMessage
        {
            hero = Heroes.Describe(player, hero),
            type = type,
            changHeroCommTime = player.Character.HeroesReadyAt,
        });
        // Those nearby get the model, or 0 for the player's own shape. A player without a line has
        // no watchers to tell.
        player.Line?.SendToWatchers(player, player.Change(AttributeCode.BattleHero, player.Form?.ModelId ?? 0));
        // Needed at both ends of a form, since AddBoosts adds its share only while Form is set.
        Attributes.Recalculate(player, SheetReason.Silent);
    }

    [On]
    private void OnWounded(Wounded wounded) => GainPower(wounded.Attacker, PowerPerBlow);

    [On]
    private void OnKilled(Killed killed)
    {
        GainPower(killed.Killer, PowerPerKill);
        // Death ends the form at once, but ReadyAt stays, so the cooldown isn't shortened.
        if (killed.Victim is Player player) EndForm(player);
    }

    [On]
    private void OnSkillRaised(SkillRaised raised)
    {
        // The last buttons may hold the role's own skills, so a raised one must replace its old
        // level in the lent list.
        if (raised.Character.Player is { } player) LendSkills(player);
    }

    [On]
    private void OnStarred(HeroStarred starred)
    {
        // A new star can open another button during a form. Without a form LendSkills just leaves
        // the list empty.
        if (starred.Character.Player is { } player) LendSkills(player);
    }

    [On]
    private static void OnMeasuring(Measuring measuring)
    {
        // Sets the goal as reached if the player is in a form at the moment of measuring, and
        // otherwise leaves it as it is.
        if (measuring is { Objective: { Goal: Goal.Function, Key: HeroFormTaken.Function }, Character.Player.Form: not null })
        {
            measuring.Objective.Reached = 1;
        }
    }

    /// <summary>
    /// Clamped to the range from 0 to the player's present maximum, so the console can't set what
    /// play couldn't reach.
    /// </summary>
    [ConsoleCommand("heropower", "sets the power with which a player takes a hero's form")]
    private void ChoosePower(Player player, int power) => SetPower(player, Math.Clamp(power, 0, MaxPower(player)));
}
