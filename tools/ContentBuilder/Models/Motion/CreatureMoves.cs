/*
 * Writes the animation clips of sculpted bodies and the table of states that use them. Make picks
 * the clips by the kind of recipe, and each clip is sampled through Loop or Once: Calm gives the
 * resting mood for a moment, a function changes it, and the CreaturePoser turns the result into a
 * pose. Attack and Hit choose that function from a recipe option. Strengths may go past 1 for a
 * stronger move, so the poser limits them where a joint would turn too far.
 */
using Kel.ContentBuilder.Modelling;
using static System.MathF;
using static Kel.ContentBuilder.Modelling.Curves;

namespace Kel.ContentBuilder.Models;

/// <summary>What a sculpted body is doing at one moment. All but the angles run from 0 to 1.</summary>
/// <param name="Cycle">The angle of breath or gait; whole turns of it make a loop.</param>
/// <param name="Beat">The angle of the wing beat.</param>
internal readonly record struct Mood(float Cycle, float Beat)
{
    public float Running { get; init; }
    public float Alert { get; init; }
    public float Rear { get; init; }
    public float Strike { get; init; }
    public float Leap { get; init; }

    /// <summary>Wings thrown up (1) or beaten down and forward (-1).</summary>
    public float Flare { get; init; }

    /// <summary>The trunk wound up (-1) or swung through (1).</summary>
    public float Twist { get; init; }

    /// <summary>Head down, back up.</summary>
    public float Bow { get; init; }

    /// <summary>How much of a whole turn on the spot is done.</summary>
    public float Spin { get; init; }

    public float Flinch { get; init; }

    /// <summary>The body rocked to its left (-1) or right (1).</summary>
    public float Rock { get; init; }

    /// <summary>The body pressed flat (1) or drawn tall (-1).</summary>
    public float Squash { get; init; }

    /// <summary>Head and tail drawn in.</summary>
    public float Withdrawn { get; init; }

    public float Dizzy { get; init; }
    public float Fallen { get; init; }
    public float Unborn { get; init; }
}

/// <summary>
/// The clips of all sculpted bodies, written as moods in time; <see cref="CreaturePoser"/> fits them to the bones.
/// </summary>
internal sealed class CreatureMoves(Recipe recipe, Skeleton skeleton, IReadOnlyList<Leg> legs)
{
    private readonly CreaturePoser _poser = new(recipe, skeleton, legs);
    /// <summary>
    /// How often the wings beat in a second, before Calm rounds it to whole beats in a clip.
    /// </summary>
    private readonly float _beatsPerSecond = recipe.Number("beat", .5f);

    private enum Blow { Bite, Butt, Swipe, Gust, Pounce, Dive, Slam, Whirl, Charge }

    private enum Hurt { Recoil, Shy, Duck, Flutter, Wobble, Squash, Stagger }

    public (List<Clip> Clips, Dictionary<string, StatePlan> States) Make()
    {
        // The first clip is common to all kinds, and a Thing has no other.
        var stand = Loop(ActionStates.Default, recipe.Number("breath", 3), mood => mood);
        if (recipe.Kind == RecipeKind.Thing) return ([stand], []);

        var run = Loop("run", recipe.Number("pace", .6f), mood => mood with { Running = 1 });
        // The stride is measured on the finished clip from the movement of the feet, so it follows
        // whatever the poser did with gait and leg length.
        run = run with { Stride = Footprints.StrideOf(run, skeleton, [.. legs.Select(leg => leg.Foot)]) };
        if (recipe.Kind == RecipeKind.Wings)
            return ([stand, run], new() { ["fstand"] = new(stand.Name, true), ["frun"] = new(run.Name, true) });

        // In "death" the fall speeds up as a square from .25 s to .85 s: at .55 s it is .25 done.
        // The small Swell then lifts the body back by .08 at .95 s, as a bounce, and is gone by
        // 1.1 s, so the clip ends fully fallen. In "born" the body grows from nothing within .45 s
        // while it leaps.
        List<Clip> clips =
        [
            stand,
            run,
            Loop("fstand", 1.4f, mood => mood with { Alert = 1 }),
            Loop("sing1", 1.2f, mood => mood with { Rear = .65f + .1f * Sin(mood.Cycle) }),
            Loop("xuanyun", 1.6f, mood => mood with { Dizzy = 1 }),
            Attack("attack1", recipe.Choice<Blow>("attack"), length: .9f, lands: .4f),
            Attack("attack2", recipe.Choice<Blow>("special"), length: 1.4f, lands: .75f),
            Once("switch1", 1.8f, (mood, t) => mood with { Rear = 1.6f * Swell(t, 0, .5f, 1.1f, 1.7f) }),
            Hit(recipe.Choice<Hurt>("hurt")),
            Once("death", 1.6f, (mood, t) => mood with
            {
                Flinch = Swell(t, 0, .14f, .25f, .6f),
                Fallen = Square(Math.Clamp((t - .25f) / .6f, 0, 1)) - .08f * Swell(t, .85f, .95f, .95f, 1.1f),
            }),
            Once("born", 1, (mood, t) => mood with { Unborn = Smooth(.45f, 0, t), Leap = .6f * Swell(t, .1f, .45f, .45f, .75f) }),
        ];
        // The key is the state that the game asks for and the first argument is the clip that it
        // plays, so "attack3" shows attack1. After "switch1" comes the state "showstand", which
        // itself plays the stand clip.
        return (clips, new()
        {
            ["frun"] = new(run.Name, true),
            ["showstand"] = new(stand.Name, true),
            ["attack3"] = new("attack1", false),
            ["switch1"] = new("switch1", false, Next: "showstand"),
        });
    }

    /// <summary>Rises between the first two times and sinks between the last two.</summary>
    private static float Swell(float time, float start, float full, float hold, float end) =>
        Smooth(start, full, time) - Smooth(hold, end, time);

    /// <summary>
    /// The blow is timed around the moment when it lands, so one set of curves fits both attacks.
    /// With lands .4 and length .9 the wind-up is full at .24 s, holds until .288 s and is gone at
    /// .4 s, just when the hit is full; the hit holds until .54 s and fades by the end.
    /// </summary>
    private Clip Attack(string name, Blow blow, float length, float lands) => Once(name, length, (calm, t) =>
    {
        float windUp = Swell(t, 0, lands * .6f, lands * .72f, lands);
        float hit = Swell(t, lands * .72f, lands, lands + .14f, length);
        // Time in the air, for leaping blows: it begins after the wind-up does and is over when
        // the blow lands.
        float aloft = Swell(t, lands * .3f, lands * .7f, lands * .75f, lands);
        var mood = calm with { Alert = 1 };
        // Whirl ends on a whole turn, which faces the same way as none, so the body need not turn
        // back. Charge runs four rounds of the gait, still a whole number. The last arm is the
        // bite.
        return blow switch
        {
            Blow.Butt => mood with { Rear = windUp, Strike = hit, Bow = hit },
            Blow.Swipe => mood with { Rear = .7f * windUp, Twist = hit - windUp, Strike = 1.5f * hit, Bow = .3f * hit },
            Blow.Gust => mood with
            {
                Rear = 1.3f * windUp,
                Flare = windUp - .15f * hit,
                Leap = .9f * (aloft + hit),
                Strike = 1.1f * hit,
                Bow = .7f * hit,
            },
            Blow.Pounce => mood with
            {
                Bow = .5f * Swell(t, 0, lands * .25f, lands * .3f, lands * .5f),
                Rear = aloft,
                Leap = 1.6f * aloft,
                Strike = 1.5f * hit,
            },
            Blow.Dive => mood with { Flare = windUp - .5f * hit, Leap = 2 * windUp, Bow = 1.3f * hit, Strike = 2 * hit },
            Blow.Slam => mood with { Rear = 1.8f * windUp, Bow = hit, Strike = hit },
            Blow.Whirl => mood with { Twist = -windUp, Spin = Smooth(lands * .6f, lands + .3f, t), Rear = .6f * hit, Flare = .4f * hit },
            Blow.Charge => mood with
            {
                Flinch = .8f * windUp,
                Bow = .4f * (windUp + hit),
                Running = windUp,
                Cycle = calm.Cycle * 4,
                Strike = 2.4f * hit,
            },
            _ => mood with { Rear = windUp, Strike = 1.2f * hit },
        };
    });

    private Clip Hit(Hurt hurt) => Once("hit1", .5f, (calm, t) =>
    {
        float jolt = Swell(t, 0, .1f, .14f, .5f);
        // Swings once in .32 s and dies away with the jolt, so a wobble rocks to both sides. The
        // last arm of the switch below is the recoil.
        float quiver = jolt * Sin(t * Tau / .32f);
        var mood = calm with { Alert = 1 };
        return hurt switch
        {
            Hurt.Shy => mood with { Flinch = 1.3f * jolt, Twist = -1.2f * jolt, Leap = .35f * Swell(t, 0, .12f, .14f, .3f) },
            Hurt.Duck => mood with { Withdrawn = Swell(t, 0, .08f, .3f, .5f), Squash = .4f * jolt },
            Hurt.Flutter => mood with { Flinch = 2.4f * jolt, Flare = 1.3f * quiver, Rock = .8f * jolt, Leap = .3f * jolt },
            Hurt.Wobble => mood with { Flinch = .6f * jolt, Rock = quiver },
            Hurt.Squash => mood with { Flinch = .5f * jolt, Squash = quiver },
            Hurt.Stagger => mood with { Flinch = 1.2f * jolt, Twist = .7f * jolt, Rock = -.3f * jolt },
            _ => mood with { Flinch = 1.5f * jolt, Flare = .6f * jolt },
        };
    });

    private Clip Loop(string name, float length, Func<Mood, Mood> moodOf) =>
        Clip.Sample(name, length, loop: true, share => _poser.Pose(moodOf(Calm(share, length))));

    /// <summary>
    /// Unlike Loop, this also hands over the time in seconds, so that moves can be written at fixed
    /// moments whatever the length of the clip.
    /// </summary>
    private Clip Once(string name, float length, Func<Mood, float, Mood> moodAt) =>
        Clip.Sample(name, length, loop: false, share => _poser.Pose(moodAt(Calm(share, length), share * length)));

    /// <summary>
    /// Cycle makes one turn in a clip and Beat a whole number, at least one, so that both close a
    /// loop. At .5 beats a second, a clip of 3 s rounds 1.5 up to 2 beats, and one of .6 s, which
    /// would round to 0, still gets 1.
    /// </summary>
    private Mood Calm(float share, float length) =>
        new(share * Tau, share * Tau * Max(1, Round(length * _beatsPerSecond)));
}
