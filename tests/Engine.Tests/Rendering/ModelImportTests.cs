using System.Text.Json.Nodes;

namespace Kel.Engine.Tests;

public sealed class ModelImportTests : EngineTest
{
    [Theory]
    [InlineData(false, -1)]
    [InlineData(true, 1)]
    public void Either_handedness_keeps_places_and_the_front_of_triangles(bool leftHanded, float handX)
    {
        SceneObject model = SampleModel.Load(file => file["scenes"]![0]!["extras"]!["leftHanded"] = leftHanded).Clone();

        Assert.Null(model.FindBelow("Arm"));
        // The file has the hand at x = 1. A right-handed file is mirrored to -1, a left-handed one
        // is kept. The hand is found right below Root, since Arm is no object of its own.
        Assert.Equal(new Vector3(handX, 1, 0), model.Find("Root/Hand")!.Position);
        Mesh mesh = model.Find("skin")!.Get<SkinnedMeshRenderer>()!.Mesh!;
        Vector3[] corners = [.. mesh.Indices.ToArray().Select(index => mesh.Vertices[index].Position)];
        // In the file this z is 0.6. Mirroring x alone would make it -0.6, so the importer must
        // also swap the corners' order.
        Assert.True(Vector3.Cross(corners[1] - corners[0], corners[2] - corners[0]).Z > 0);
        Assert.Empty(Logged.Faults);
    }

    [Fact]
    public void A_body_of_other_proportions_plays_the_clips_of_its_library()
    {
        SceneObject model = SampleModel.Load(
            file =>
            {
                file.AsObject().Remove("animations");
                // Replaces all extras, so the states and the default go as well and "raise" can
                // only come from library.glb.
                file["scenes"]![0]!["extras"] = JsonNode.Parse("""{ "clips": ["library"] }""");
                file["nodes"]![1]!["translation"] = new JsonArray(0, 3, 0);
            },
            new PackageEntry("library.glb", SampleModel.File())).Clone();

        model.Get<Animator>()!.Play("raise", 1);
        Frames();
        // The arm now sits at height 3 and the hand 1 above it. A clip that brought along the
        // arm's place from the library would give 2.
        Assert.Equal(4, model.Find("Root/Hand")!.Position.Y, 0.001f);
    }

    [Fact]
    public void Broken_files_are_named_in_the_log_and_give_something_to_see()
    {
        AssetPackage package = SampleModel.Open(
            new("cut.glb", SampleModel.File()[..200]),
            new("ring.glb", SampleModel.File(file => file["nodes"]![2]!["children"] = new JsonArray(0))),
            new("noise.png", [1, 2, 3]),
            new("bare.glb", SampleModel.File(file => file["materials"]![0]!["extras"]!["_MainTex"] = "lost")));

        Assert.Same(Shapes.Cube, package.Load<SceneObject>("cut")!.Clone().GetBelow<ModelRenderer>()!.Mesh);
        Assert.Same(Shapes.Cube, package.Load<SceneObject>("ring")!.Clone().GetBelow<ModelRenderer>()!.Mesh);
        Assert.Equal(Texture.Missing.Width, package.Load<Texture>("noise")!.Width);
        // Here the model itself loads; only its texture is replaced.
        Assert.Same(Texture.Missing, package.Load<SceneObject>("bare")!.Clone().GetBelow<ModelRenderer>()!.SharedMaterial!.MainTexture);
        Assert.All(["cut.glb", "ring.glb", "noise.png", "bare.glb"], Logged.AssertFault);
    }
}
