/*
 * Runs the model build on small recipes and binary models written to a temporary folder, then
 * checks the problems, the rebuilt jobs and the packages. Write puts a file below content/Models,
 * and Build runs a ModelStep over that folder with an output and a cache beside it. Both outlast a
 * single Build, so within a test the order of writes and builds decides what counts as changed.
 * The tests of simplifying and thinning out skip the build and hand meshes straight to the
 * reducers.
 */
using Kel.ContentBuilder.Modelling;
using Kel.ContentBuilder.Models;

namespace Kel.ContentBuilder.Tests.Models;

public sealed class ModelStepTests : IDisposable
{
    private const string Pebble = "rigid pebble\n  ball size=.2\n";
    private const string Slug = "creature slug\n  set grain=.1\n  clay at=0,.3,0 size=.3 on=Body\n";

    private readonly TemporaryFolder _folder = new();

    public void Dispose() => _folder.Dispose();

    [Theory]
    [InlineData("rigid a\n  ball sise=1", 2, "nothing reads 'sise'")]
    [InlineData("rigid a\n  set colour=ffffff\n  ball", 2, "nothing reads 'colour'")]
    [InlineData("rigid a\n  # a remark\n  ball size=1,2", 3, "'1,2' is not x,y,z")]
    [InlineData("rigid a\n  ball color=red", 2, "'red' is not a colour")]
    [InlineData("rigid a\n  ball color=$fur", 2, "$fur is not set")]
    [InlineData("rigid a\n  ball on=Tail", 2, "no bone 'Tail'")]
    [InlineData("rigid a\n  blob", 2, "'blob' is no command")]
    [InlineData("rigid a\n  tube 0,1,0 0,1,0 r=.1", 2, "has no size")]
    [InlineData("thing a\n  clay size=9 on=Body\n  set grain=.001", 3, "too fine")]
    [InlineData("rigid a like b", 1, "nothing is called 'b'")]
    [InlineData("part b\n  use b\nrigid a\n  use b", 2, "'b' contains itself")]
    [InlineData("rigid a\nthing A", 2, "'A' is already claimed by content/Models/test.model(1)")]
    [InlineData("person a", 1, "a has no animation states")]
    [InlineData("moves a\n  clip stand 1\n  key 0", 1, "a lacks the animation state run, fstand")]
    public void A_mistake_in_a_recipe_is_reported_with_its_line(string recipe, int line, string reason)
    {
        Write("test.model", recipe);

        // Single also makes sure that one mistake doesn't draw further problems after it.
        var problem = Assert.Single(Build().Problems);

        Assert.Equal(("content/Models/test.model", line), (problem.File, problem.Line));
        Assert.Contains(reason, problem.Reason);
    }

    [Fact]
    public void An_edit_rebuilds_just_the_models_that_it_reaches()
    {
        // The text ends in "set tint=" so that the colour can be appended. Only charm depends on
        // it, through the part bead; the first build counts two models because a part is not built
        // by itself.
        const string Recipes = Pebble + "part bead\n  ball color=$tint\nrigid charm\n  use bead\n  set tint=";
        Write("test.model", Recipes + "ff0000");
        Assert.Equal(2, Build().Built.Count);

        // The remark moves all recipes down a line, so this also shows that a mere change of line
        // numbers doesn't rebuild the pebble.
        Write("test.model", "# Lines have moved.\n" + Recipes + "00ff00");

        Assert.Equal("model charm", Assert.Single(Build().Built).Name);
    }

    [Fact]
    public void A_supplied_file_replaces_the_recipe_of_its_name()
    {
        byte[] supplied = Glb(ActionStates.OfCreatures);
        Write("test.model", Slug);
        // The file lies in a folder of its own: it is matched to the recipe by its name, not by
        // its place.
        Write("own/slug.glb", supplied);

        Assert.Empty(Build().Problems);
        Assert.Equal(supplied, PackageFile.Open(_folder[$"out/{PackageFolder.FileName("slug")}"]).Read("slug.glb"));
    }

    [Fact]
    public void A_supplied_file_must_be_whole_unique_and_have_the_states_of_what_it_replaces()
    {
        Write("test.model", Slug);
        Write("slug.glb", Glb(ActionStates.OfCreatures.Where(state => state != "death")));
        Assert.Equal("slug lacks the animation state death", Assert.Single(Build().Problems).Reason);

        // Only the first 60 bytes are kept, which cuts the file off in the middle.
        Write("slug.glb", Glb(ActionStates.OfCreatures)[..60]);
        Assert.Contains("no binary glTF", Assert.Single(Build().Problems).Reason);

        // The whole file has to be back first, or its own fault would be reported beside that of
        // the duplicate.
        Write("slug.glb", Glb(ActionStates.OfCreatures));
        Write("spare/slug.glb", Glb(ActionStates.OfCreatures));
        Assert.Contains("already claimed by content/Models/slug.glb", Assert.Single(Build().Problems).Reason);
    }

    [Fact]
    public void Simplifying_keeps_the_shape_and_its_outside()
    {
        var ball = new MeshBuilder();
        ball.Ball(Vector3.UnitY, Vector3.One, columns: 48, rows: 32);

        var coarse = Simplifier.Reduce(ball, 300);

        // Adds up the signed volumes of the tetrahedra between the origin and each triangle. For a
        // closed mesh this gives its volume wherever it stands, and triangles that face inwards
        // would count as negative.
        float volume = coarse.Indices.Chunk(3)
            .Select(corners => corners.Select(index => coarse.Vertices[index].Position).ToArray())
            .Sum(p => Vector3.Dot(p[0], Vector3.Cross(p[1], p[2])) / 6);
        Assert.InRange(coarse.Triangles, 290, 300);
        // A ball of radius 1 has a volume of about 4.19, so the coarse one must keep at least 3.85
        // and may not swell beyond the true ball.
        Assert.InRange(volume / (MathF.PI * 4 / 3), .92f, 1);
    }

    [Fact]
    public void Thinning_out_keeps_whiskers_whole_and_ears_below_the_hair()
    {
        var head = new MeshBuilder { Region = default };
        // The whisker runs from x = .3, the surface of the hair, out to .5. Its tip is the
        // farthest point of the head along x, which is what the check of the maximum relies on.
        head.Tube([new(.3f, 0, 0), new(.4f, .03f, 0), new(.5f, 0, 0)], .003f, .001f, columns: 6, rows: 12);
        // Tube and Ball append to the same mesh, and Ball returns the index of its first vertex,
        // so ear..hair are the vertices of the ear. Its top reaches .26 + .038 = .298, only just
        // below the hair at .3.
        int ear = head.Ball(new(0, .26f, 0), new(.038f));
        int hair = head.Ball(Vector3.Zero, new(.3f), columns: 48, rows: 32);

        int[] left = Thinner.Reduce(head);

        Assert.InRange(left.Length, 1, head.Indices.Count / 2);
        Assert.Equal(.5f, left.Max(index => head.Vertices[index].Position.X), .002f);
        // The cover takes over all vertices, so that the indices still fit, but only triangles
        // whose first corner belongs to the hair.
        var cover = new MeshBuilder();
        cover.Vertices.AddRange(head.Vertices);
        cover.Indices.AddRange(left.Chunk(3).Where(corners => corners[0] >= hair).SelectMany(corners => corners));
        var tree = new TriangleTree(cover);
        // A ray from the centre through each vertex of the ear must meet the hair farther out than
        // the vertex, or the ear would show through.
        Assert.All(head.Vertices[ear..hair], vertex =>
            Assert.True(tree.Cast(Vector3.Zero, Vector3.Normalize(vertex.Position), 1) > vertex.Position.Length()));
    }

    [Fact]
    public void Thinning_out_leaves_a_loop_of_hair_open()
    {
        var loop = new MeshBuilder { Region = default };
        Vector3[] path =
        [
            new(-.04f, -.07f, 0), new(-.055f, .01f, 0), new(0, .075f, 0), new(.06f, .035f, 0), new(.04f, -.035f, 0), new(-.02f, -.08f, 0),
        ];
        // The thickness grows from .015 at the ends to .023 half way. The path point nearest to
        // the centre is about .053 away, which leaves a hole of roughly .03 around the origin.
        loop.Tube(path, along => new(.015f + .008f * MathF.Sin(along * MathF.PI)), 6, 14, Vector3.UnitZ, caps: false);

        int[] left = Thinner.Reduce(loop);

        Assert.InRange(left.Length, 1, loop.Indices.Count * 2 / 3);
        Assert.All(left.Chunk(3), corners =>
        {
            for (int i = 0; i < 3; i++)
            {
                // The middle of an edge that spans the hole lies near the origin, although both
                // its ends are still on the loop.
                var middle = (loop.Vertices[corners[i]].Position + loop.Vertices[corners[(i + 1) % 3]].Position) / 2;
                Assert.True(middle.Length() > .028f, "An edge crosses the hole.");
            }
        });
    }

    /// <summary>
    /// Makes the least that can stand in for a model: one bone and, for each given state, a clip of
    /// a tenth of a second that holds still.
    /// </summary>
    private static byte[] Glb(IEnumerable<string> states)
    {
        var skeleton = new Skeleton();
        skeleton.Add("Root", Skeleton.NoBone, default);
        var writer = new GlbWriter();
        writer.AddSkeleton(skeleton, states.Select(state => Clip.Sample(state, .1f, loop: false, _ => new(1))));
        return writer.ToBytes();
    }

    private void Write(string name, string text) => Write(name, System.Text.Encoding.UTF8.GetBytes(text));

    private void Write(string name, byte[] bytes) => SafeFile.Write(_folder[$"content/Models/{name}"], bytes);

    /// <summary>
    /// The build and its cache object are new on each call, so only what is on disk passes from one
    /// build to the next.
    /// </summary>
    private BuildReport Build() =>
        new ContentBuild(_folder.Path, _folder["out"], new JobCache(_folder["cache"])).Run([new ModelStep()]);
}
