/*
 * Turns the packed q_modelSize text of a model into placements by kind of window.
 * ModelSizePosCache stays empty until Init has parsed the text.
 */
namespace Kel;

/// <summary>How a model sits in each kind of window.</summary>
[ConfigStructAttr]
public sealed class UIModelSizeTemplate : ITemplate<string>
{
    /// <summary>
    /// Window kind, size and three coordinates: fields 0 to 4.
    /// </summary>
    private const int PlacedFields = 5;
    /// <summary>
    /// Three angles follow as fields 5 to 7; an entry with only 6 or 7 fields is left unturned.
    /// </summary>
    private const int TurnedFields = 8;

    [Holds("Asset")] public string q_id = "";
    [Holds("int_float_float_float_float_float?_float?_float?;...")] public string q_modelSize = "";

    public Dictionary<EModelUIType, ModelSizePos> ModelSizePosCache = [];

    public string GetKey() => q_id;

    public void Init()
    {
        ModelSizePosCache = [];
        foreach (string[] fields in PackedText.Entries(q_modelSize, ';', '_', PlacedFields))
        {
            Vector3 angles = fields.Length >= TurnedFields
                ? PackedText.StrictVector(fields.AsSpan(PlacedFields))
                : Vector3.Zero;
            // The first entry for a window kind wins. A leading 5 files the placement under
            // EMUIT_Boss.
            ModelSizePosCache.TryAdd((EModelUIType)int.Parse(fields[0]), new ModelSizePos
            {
                size = PackedText.StrictFloat(fields[1]),
                pos = PackedText.StrictVector(fields.AsSpan(2)),
                rotate = Rotations.Euler(angles),
            });
        }
    }
}

public sealed class UIModelSizeTemplateData : TemplateDict<string, UIModelSizeTemplate>;

/// <summary>A model's local placement.</summary>
public sealed class ModelSizePos
{
    public float size;
    public Vector3 pos;
    public Quaternion rotate = Quaternion.Identity;
}
