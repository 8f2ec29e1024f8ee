/*
 * Holds the mounts by q_ID and works out how a rider of a given occupation is placed on them. Init
 * parses q_pos and q_rotate through SetVector3ByOpp into lists indexed by occupation number, while
 * GetScale reads its text anew at each call.
 */
namespace Kel;

/// <summary>A mount, and how each occupation sits on it.</summary>
[ConfigStructAttr]
public sealed class MountTemplate : ITemplate<int>
{
    public int q_index;
    public int q_ID;
    [TextId] public int q_name;
    [TextId] public int q_desc;
    public int q_quality;
    [Holds("Sprite")] public string q_icon = "";
    [Holds("Asset")] public string q_model = "";
    public int q_riderun;
    public float radius = 1;
    public int q_ridestand;
    public int q_metamorphose;
    public int q_type1;
    [Holds(CellShapes.Addons)] public string q_shuxing = "";
    public string q_condition = "";
    public string q_EqiupPos = "";
    public float q_altitude;
    public float q_cameraheight;
    public int q_type2;
    public string seatpoint = "";
    public string q_pos = "";
    public string q_rotate = "";
    [Holds("int:float,...")] public string q_Scale = "";

    /// <summary>
    /// Null when the text is a single character other than "0", so check before indexing; an empty
    /// list means that nothing was given.
    /// </summary>
    public List<Vector3>? qPos = [];
    public List<Vector3>? qRotate = [];

    public int GetKey() => q_ID;

    public string MountName => LanguageTemplateData.GetString(q_name);

    public string MountDesc => LanguageTemplateData.GetString(q_desc);

    /// <summary>0 for an occupation that is not listed.</summary>
    public float GetScale(int job) => PackedText.StrictFloat(PackedText.ValueFor(q_Scale, ',', ':', job) ?? "0");

    public void Init()
    {
        qPos = MountTemplateData.SetVector3ByOpp(q_pos);
        qRotate = MountTemplateData.SetVector3ByOpp(q_rotate);
    }
}

public sealed class MountTemplateData : TemplateDict<int, MountTemplate>
{
    /// <summary>
    /// Occupations 1 to 5, plus the unused slot 0 that lets the occupation number serve as index.
    /// </summary>
    private const int OccupationSlots = 6;

    /// <summary>Reads "(x,y,z);(x,y,z)" into a list that is indexed by occupation; empty for "" and "0".</summary>
    public static List<Vector3>? SetVector3ByOpp(string str)
    {
        if (PackedText.IsNone(str)) return [];
        if (str.Length < 2) return null;

        // Filled with zero vectors first, because assigning by index needs the slots to exist.
        List<Vector3> vectors = [.. new Vector3[OccupationSlots]];
        // "(0,1,0);(0,2,0)" puts (0,1,0) in slot 1 and (0,2,0) in slot 2; slots 3 to 5 stay zero.
        // Entries past the fifth are ignored.
        foreach ((int index, string entry) in str.Split(';').Take(OccupationSlots - 1).Index())
        {
            // An entry without exactly three parts leaves its slot at zero and does not shift
            // those after it.
            if (entry.AsSpan().Count(',') == 2)
                vectors[index + 1] = entry.Replace("(", "").Replace(")", "").ParseVector3();
        }

        return vectors;
    }

    public static bool IsAdvanceMount(int mountId)
    {
        if (GetTemplate(mountId) is { } mount) return mount.q_metamorphose == 1;

        Log.Error($"坐骑id找不到：：{mountId}");
        return false;
    }
}
