/*
 * Builds a scene of a baked walking ground, a camera and 300 animated people with weapons in their
 * hands, and keeps it moving. The constructor sets up everything, the ground before the people;
 * after that each call of Step gives new destinations to the walkers that have arrived and
 * advances one frame. AddPerson also collects the renderers in Models, from which a baseline can
 * draw the same people.
 */
namespace Kel.Benchmarks;

/// <summary>300 armed people on a square, a third of them walking about: the engine without the game.</summary>
internal sealed class BareCrowd
{
    private const int People = 300;
    private const int Walkers = 100;
    private const int Side = 64;
    private const float Spread = 16;

    private static readonly Vector3 Middle = new(Side / 2, 0, Side / 2);

    /// <summary>Every calling, sex and colour of robe.</summary>
    private static readonly string[] Looks =
        [.. from job in "12345" from sex in "12" from colour in "012" select $"{job}{sex}{colour}"];

    /// <summary>
    /// The fixed seed repeats the same places, turns and poses in each run, so that figures can be
    /// compared.
    /// </summary>
    private readonly Random _random = new(1);
    private readonly List<(NavAgent Agent, Animator Animator)> _walkers = [];

    public BareCrowd()
    {
        var grid = new WalkGrid(Side, Side, cellSize: 1);
        for (int cell = 0; cell < Side * Side; cell++)
        {
            // Pillars, so that paths have corners.
            int column = cell % Side;
            int row = cell / Side;
            // A cell is blocked only if both remainders are 6 or 7, which leaves a pillar of 2 by
            // 2 cells in each block of 8 by 8. Column 6, row 7 is blocked; column 6, row 0 is
            // free.
            grid.SetWalkable(column, row, column % 8 < 6 || row % 8 < 6);
        }

        var ground = new SceneObject("Ground") { Position = Middle, LocalScale = new Vector3(Side, 0.01f, Side) };
        ground.Add<NavSurface>(surface => surface.Mesh = NavMesh.Bake(grid));
        ground.Add<MeshRenderer>(floor =>
        {
            floor.Mesh = Shapes.Cube;
            floor.SharedMaterial = new(ShaderLibrary.Lit) { Color = Color.Grey };
        });

        // Wide enough to see them all, and near enough for the front rows to show every detail.
        var eye = new SceneObject("Camera") { Position = Middle + new Vector3(0, 11, -26) };
        eye.LookAt(Middle - new Vector3(0, 0, 6));
        eye.Add<Camera>().FieldOfView = 65;
        // There are 5 * 2 * 3 = 30 looks, so each is worn by ten people. The first 100 people
        // walk, and as the looks take turns, each has three or four walkers.
        for (int i = 0; i < People; i++) AddPerson(Looks[i % Looks.Length], walks: i < Walkers);
    }

    public List<ModelRenderer> Models { get; } = [];

    public void Step()
    {
        foreach ((NavAgent agent, Animator animator) in _walkers)
        {
            // Walkers still on their way keep their path and animation.
            if (agent.RemainingDistance > 0.2f) continue;

            agent.SetDestination(AnyPlace());
            animator.CrossFade("run", 0.2f);
        }

        FrameLoop.Step();
    }

    private static SceneObject Load(string model) =>
        Assets.Load<SceneObject>(model)
            ?? throw new FileNotFoundException($"{model} is missing: build the content first.");

    private void AddPerson(string look, bool walks)
    {
        SceneObject person = Load($"m_{look}").Clone();
        // The weapon depends on calling and colour, not on sex: the look 312 loads the person
        // m_312 and the weapon m_2302. It hangs below a bone, so it follows the hand's animation.
        Load($"m_2{look[0]}0{look[2]}").Clone(person.FindBelow("Bip001_Prop1"));
        person.Position = AnyPlace();
        person.Rotation = Rotations.Yaw(_random.Next(360));
        Animator animator = person.Get<Animator>()!;
        animator.Play(walks ? "run" : "stand", _random.NextSingle());
        // Comes after the weapon is attached, so that its renderers are found along with the
        // person's.
        person.GetAllBelow(Models);
        if (walks) _walkers.Add((person.Add<NavAgent>(), animator));
    }

    private Vector3 AnyPlace()
    {
        // The offset lies within 16 of the middle on both axes, so x and z run from 16 to 48. If
        // no walkable point is found within 3, the raw place is used.
        Vector3 place = Middle + new Vector3(_random.NextSingle() * 2 - 1, 0, _random.NextSingle() * 2 - 1) * Spread;
        return Navigation.TryNearest(place, 3, out Vector3 nearest) ? nearest : place;
    }
}
