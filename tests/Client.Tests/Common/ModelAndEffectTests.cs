/*
 * Covers the helpers that act on the scene over time or by table: camera shake, model placement,
 * weapon tint and effects. Shakes and effects need simulated time to pass through Seconds before
 * their result can be seen.
 */
namespace Kel.Tests;

public sealed class ModelAndEffectTests : CommonTest
{
    [Fact]
    public void A_shake_blocks_others_until_it_has_cooled_down()
    {
        // A type that isn't known must not start the block.
        Help.SetShakeByType(999);
        Assert.False(Help.bInShake);

        // 0.15 s of shaking and 0.3 s of rest; the longer one comes too early.
        Help.SetShakeByType(1);
        Help.SetShakeByType(3);
        Seconds(0.4f);
        Assert.True(Help.bInShake);
        // 0.6 s have passed, more than the 0.45 s of the first shake; had the longer one been
        // accepted, it would still block.
        Seconds(0.2f);
        Assert.False(Help.bInShake);
    }

    [Fact]
    public void A_model_keeps_what_the_table_leaves_open()
    {
        // The fields are interface type, scale and position x, y, z. No rotation is given, so the
        // model keeps its own; the Chapter call finds no entry, logs that and changes nothing.
        UseTable<UIModelSizeTemplate>("q_id,q_modelSize", "m_1,1_200_0_-90_0");
        var model = new SceneObject("Model") { LocalRotation = Rotations.Yaw(30) };

        Help.SetModelSizePos(model, "m_1", EModelUIType.EMUIT_Task);
        Help.SetModelSizePos(model, "m_1", EModelUIType.EMUIT_Chapter);
        Assert.Equal(
            (new Vector3(200), new Vector3(0, -90, 0), Rotations.Yaw(30)), (model.LocalScale, model.LocalPosition, model.LocalRotation));
        Assert.Contains("没有模型:m_1  在界面类型：11的大小位置配置", Logged.Lines);
    }

    [Fact]
    public void A_weapons_glow_is_tinted_on_its_own_copy_only()
    {
        Material[] shared = [new(ShaderLibrary.Particle) { Name = "E_wuqifaguang_1" }, new(ShaderLibrary.Particle) { Name = "blade" }];
        MeshRenderer weapon = new SceneObject("Weapon").Add<MeshRenderer>(renderer => renderer.SharedMaterials = [.. shared]);

        Helper.SetModelLightColor(weapon.Object, Color.Red, Color.Blue);
        // The last colour is the one used, and just on the glow material. The shared one is
        // checked as well, since other weapons would change with it.
        Assert.Equal(
            [true, false, false], weapon.Materials.Append(shared[0]).Select(material => material.GetColor("_TintColor") == Color.Blue));
    }

    [Fact]
    public void At_the_lowest_quality_only_plain_effects_are_played()
    {
        LocalSetting.SetQualitySettings(QualityLevel.Fast);
        var place = new Vector3(3, 0, 4);
        List<Effect> arrived = [];

        place.PlayerResidentEffect(1087, arrived.Add);
        // The position is meant in the world: the parent at (1, 1, 1) must not shift it.
        place.PlayerEffect(1088, arrived.Add, parent: new SceneObject("Elsewhere") { Position = Vector3.One });
        Seconds(0.3f);
        Effect effect = Assert.Single(arrived);
        Assert.Equal((1088, place, true), (effect.EffectID, effect.Position, effect.Object.IsShown));
    }
}
