namespace Kel;

// Models in windows, and the glow of weapons.
public sealed partial class Helper
{
    private const string TintProperty = "_TintColor";
    private const string FlowingLightMaterial = "E_wuqiliuguang";
    private const string GlowMaterial = "E_wuqifaguang";

    /// <summary>
    /// Places a model as the table says for this kind of window. Where the table doesn't turn it, it
    /// stays turned as it is.
    /// </summary>
    public void SetModelSizePos(SceneObject modelRoot, string? modelName, EModelUIType uiType)
    {
        if (modelName is null) return;
        if (UIModelSizeTemplateData.FindTemplate(modelName) is not { } row)
        {
            Log.Error($"没有模型:{modelName}  的界面大小位置的配置");
            return;
        }

        if (!row.ModelSizePosCache.TryGetValue(uiType, out ModelSizePos? place))
        {
            Log.Error($"没有模型:{modelName}  在界面类型：{(int)uiType}的大小位置配置");
            return;
        }

        modelRoot.LocalPosition = place.pos;
        if (!place.rotate.IsIdentity) modelRoot.LocalRotation = place.rotate;
        modelRoot.LocalScale = new Vector3(place.size);
    }

    /// <summary>An id without a row in the colour table puts that glow out.</summary>
    public static void SetModelLightColor(SceneObject? obj, int lightColorId, int textureColorId)
    {
        SetModelLightColor(obj, ColorOf(lightColorId), ColorOf(textureColorId));

        static Color ColorOf(int id) =>
            ColorTemplateData.HasTemplate(id) ? ColorTemplateData.GetColorById(id) : Color.Black;
    }

    public static void SetModelLightColor(SceneObject? obj, Color lcolor, Color tcolor)
    {
        if (!obj.Exists()) return;

        // PERF: a renderer with materials of its own can't be drawn together with its copies, so only
        // those that glow get them.
        foreach (MeshRenderer renderer in obj.GetAllBelow<MeshRenderer>().Where(HasGlow))
        {
            renderer.Enabled = renderer.SharedMaterials.Any(material => !Glows(material) || TintOf(material) != Color.Black);
            if (!renderer.Enabled) continue;

            foreach (Material material in renderer.Materials.Where(Glows))
                material.SetColor(TintProperty, TintOf(material));
        }

        Color TintOf(Material material) => material.Name.Contains(GlowMaterial) ? tcolor : lcolor;
    }

    public static bool HasGlow(ModelRenderer renderer) => renderer.SharedMaterials.Any(Glows);

    private static bool Glows(Material material) =>
        material.Name.Contains(FlowingLightMaterial) || material.Name.Contains(GlowMaterial);

    public byte GetSexByModelID(int modelId) => (byte)((byte)(modelId / 1000) is 10 or 20 ? 2 : 1);
}
