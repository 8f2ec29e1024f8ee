using System.Collections;
using System.Runtime.CompilerServices;

namespace Kel;

// Pictures that arrive later. Of several that were asked for one widget or material, the last one stays.
[Undrawn(CONST.CHARACTOR_MODEL)]
public sealed partial class Helper
{
    private static readonly ConditionalWeakTable<EngineObject, string> WantedTextures = [];

    /// <summary>A routine that ends in its first step.</summary>
    /// <param name="isMakePixelPerfect">The widget takes the picture's size, and the scale unless that is 1.</param>
    public IEnumerator SetTexture(string textureName, Picture? uiTexture, bool isMakePixelPerfect = false, float scaleRate = 1)
    {
        SetTexture(uiTexture, textureName, isMakePixelPerfect, scaleRate);
        yield break;
    }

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

    /// <param name="fileName">An image file among the shipped data, with its leading "/".</param>
    public static void SetAvtarTexture(string? fileName, Picture? uiTexture, bool showPixelPerfect = false)
    {
        if (string.IsNullOrEmpty(fileName) || !uiTexture.Exists()) return;

        GameApp.Instance.StartRoutine(LoadAvtarTexture(fileName, uiTexture, showPixelPerfect));
    }

    /// <summary>The widget is off meanwhile. When the file is missing or no image, its old picture comes back.</summary>
    public static IEnumerator LoadAvtarTexture(string fileName, Picture uiTexture, bool showPixelPerfect = false)
    {
        if (FileUtils.Below(FileUtils.ShippedFolder, fileName) is not { } path)
        {
            Log.Error($"The avatar '{fileName}' lies outside the shipped data");
            yield break;
        }

        WantedTextures.AddOrUpdate(uiTexture, fileName);
        uiTexture.Enabled = false;
        using var request = new WebRequest($"file://{path}");
        yield return request;
        if (!uiTexture.Exists()) yield break;

        uiTexture.Enabled = true;
        if (!Wants(uiTexture, fileName)) yield break;
        if (request.Error is not null || Texture.TryDecode(request.Bytes, fileName) is not { } avatar)
        {
            Log.Error(request.Error ?? $"The avatar '{fileName}' is no image");
            yield break;
        }

        avatar.Wrap = TextureWrap.Clamp;
        uiTexture.Image = avatar;
        if (showPixelPerfect) uiTexture.FitToPicture();
    }

    private static void LoadTexture(EngineObject target, string name, Action<Texture> show)
    {
        WantedTextures.AddOrUpdate(target, name);
        AssetLoader.LoadAsset<Texture>(name, texture =>
        {
            if (texture is not null && target.Exists() && Wants(target, name)) show(texture);
        });
    }

    private static bool Wants(EngineObject target, string name) => WantedTextures.TryGetValue(target, out string? wanted) && wanted == name;
}
