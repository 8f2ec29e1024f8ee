namespace Kel;

/// <summary>An artifact, illusion or fashion, whose look and name may differ by occupation and sex.</summary>
[ConfigStructAttr]
public sealed class ArtifactTemplate : ITemplate<int>
{
    public int q_id;
    public int q_show;
    public int q_type;
    public int q_type_name;
    public string q_model = "";
    [Holds("int:Name;...")] public string q_name = "";
    public string q_attribute = "";
    [Holds(CellShapes.Costs)] public string q_cosume = "";
    public int s_type;
    public string q_icon = "";
    public int q_starUpCost;
    public int q_getWay;
    public int q_maxLevel;
    public int q_maxStar;

    public int GetKey() => q_id;

    public int GetModleID(int occupation, int sex) =>
        PackedText.IntOrZero(GetValueByOCCAndSex(q_model, occupation, sex));

    public string GetIconName(int occupation) => ForOccupation(q_icon, occupation) ?? "";

    public int GetNameID(int occupation) => PackedText.IntOrZero(ForOccupation(q_name, occupation));

    /// <summary>
    /// Reads "occupation:sex:value" entries. Commas part entries only in a text that has several ";" groups.
    /// </summary>
    public string GetValueByOCCAndSex(string text, int occupation, int sex)
    {
        string[] entries = text.Contains(';') ? text.Split(';', ',') : [text];
        return entries.Select(entry => GetValue(entry, occupation, sex)).FirstOrDefault(value => value != "") ?? "";
    }

    /// <summary>The value of one entry if it applies; 0 stands for any occupation or sex.</summary>
    public string GetValue(string entry, int occupation, int sex) =>
        entry.Split(':') is [var job, var gender, var value, ..] && Applies(job, occupation) && Applies(gender, sex)
            ? value
            : "";

    private static bool Applies(string field, int asked) =>
        PackedText.IntOrZero(field) is var wanted && (wanted == 0 || wanted == asked);

    // A single entry serves every occupation.
    private static string? ForOccupation(string text, int occupation) => PackedText.Entries(text, ';', ':')
        .FirstOrDefault(fields => !text.Contains(';') || PackedText.IntOrZero(fields[0]) == occupation)?[1];
}

public sealed class ArtifactTemplateData : TemplateDict<int, ArtifactTemplate>
{
    /// <summary>Kind → type → id → row.</summary>
    public static readonly Dictionary<EArtifactUIType, Dictionary<int, Dictionary<int, ArtifactTemplate>>> artifactDic = [];

    public static int GetModleID(int artifactId, int occupation, int sex) =>
        FindTemplate(artifactId)?.GetModleID(occupation, sex) ?? 0;

    public override void OnFinished() =>
        PrepareRows(row => artifactDic.GetOrCreate((EArtifactUIType)row.s_type).GetOrCreate(row.q_type)[row.q_id] = row);

    public override void Clear() => artifactDic.Clear();
}
