/*
 * Lays clones of the named effects out in a grid under one stage object, and lets a timer on the
 * camera switch that stage off and on, so that they all start afresh together.
 */
namespace Kel.Game;

/// <summary>
/// <c>--effect NAME,NAME</c>: plays effects of the world side by side, half on paving and half on grass,
/// again and again.
/// </summary>
internal static class EffectShowcase
{
    private const float Spacing = 6.5f;
    private const int Columns = 4;
    private const float SecondsBetweenPlays = 3;

    [Showcase("--effect")]
    public static void Show(string names)
    {
        string[] all = names.Split(',');
        var stage = new SceneObject("Effects");
        int columns = Math.Min(all.Length, Columns);
        // Rounds up: five names take (5 + 3) / 4 = 2 rows.
        int rows = (all.Length + Columns - 1) / Columns;
        foreach ((int index, string name) in all.Index())
        {
            // Centres the grid on the origin. With five names, index 4 comes to (0 - 1.5, 0, 0.5 -
            // 1) * 6.5, which is x = -9.75, z = -3.25.
            var place = new Vector3(index % Columns - (columns - 1) / 2f, 0, (rows - 1) / 2f - index / Columns) * Spacing;
            Assets.Load<SceneObject>(name)?.Clone(stage).Position = place;
        }

        AddGround(0xB4A88C, -50);
        AddGround(0x4C7C40, 50);
        // Moves back as the grid widens: the factor is 1.02 for one column and 2.28 for four.
        var eye = new SceneObject("Camera") { Position = new Vector3(0, 6, -8) * (0.6f + 0.42f * columns), Tag = Camera.MainTag };
        eye.LookAt(Vector3.UnitY * 0.5f);
        eye.Add<Camera>().StartTimer("Replay", () => Replay(stage), SecondsBetweenPlays, SecondsBetweenPlays);
    }

    private static void Replay(SceneObject stage)
    {
        stage.SetActive(false);
        stage.SetActive(true);
    }

    private static void AddGround(uint color, float x)
    {
        var ground = new SceneObject("Ground") { Position = new Vector3(x, 0, 0), LocalScale = new Vector3(100) };
        MeshRenderer renderer = ground.Add<MeshRenderer>();
        renderer.Mesh = Shapes.Square;
        renderer.SharedMaterial = new Material(ShaderLibrary.Lit) { Color = Color.FromRgb(color) };
    }
}
