/*
 * Loads textures by name and puts them on widgets, materials or a model's skin. The public methods
 * end in LoadTexture, which notes the wanted name in WantedTextures before it starts the load, so
 * that the callback can tell whether its request still counts. LoadAvtarTexture notes its file
 * names in the same table, so the two kinds of request displace each other.
 */
using System.Runtime.CompilerServices;

namespace Kel;

// Pictures that arrive later. Of several that were asked for one widget or material, the last one stays.
[Undrawn(CONST.CHARACTOR_MODEL)]
public sealed partial class Helper
{
    /// <summary>
    /// Holds its keys weakly, so an entry does not keep a destroyed widget or material in memory.
    /// </summary>
    private static readonly ConditionalWeakTable<EngineObject, string> WantedTextures = [];

    public static void SetTexture(Picture? uiTexture, string textureName, bool isMakePixelPerfect = true, float scaleRate = 1)
    {
        if (!uiTexture.Exists()) return;

        LoadTexture(uiTexture, textureName, texture =>
        {
            uiTexture.Image = texture;
            if (isMakePixelPerfect) uiTexture.FitToPicture();
            if (isMakePixelPerfect && scaleRate != 1) uiTexture.Object.LocalScale = new Vector3(scaleRate);
        });
    }

    public void SetTexture(string textureName, Material material) =>
        LoadTexture(material, textureName, texture => material.MainTexture = texture);

    /// <summary>Gives a model's skin another texture.</summary>
    public void ChangeMaterialTexture(SceneObject? obj, string texture)
    {
        if (!obj.Exists()) return;

        SceneObject? skin = obj.Find(CONST.CHARACTOR_MODEL);
        if (skin is null) Log.Error("skin路径下找不到当前模型SkinnedMeshRenderer的Object");
        else if (skin.Get<SkinnedMeshRenderer>()?.Material is { } material) SetTexture(texture, material);
    }

    private static void LoadTexture(EngineObject target, string name, Action<Texture> show)
    {
        WantedTextures.AddOrUpdate(target, name);
        AssetLoader.LoadAsset<Texture>(name, texture =>
        {
            // After requests for A and then B the target wants B, so A is dropped even if it
            // arrives last.
            if (texture is not null && target.Exists() && Wants(target, name)) show(texture);
        });
    }

    private static bool Wants(EngineObject target, string name) =>
        WantedTextures.TryGetValue(target, out string? wanted) && wanted == name;
}
