namespace Kel;

/// <summary>A map: its scene, size, music and rules of revival.</summary>
[ConfigStructAttr]
public sealed class MapTemplate : ITemplate<int>
{
    public int s_modelid;
    [Holds("Scene")] public int MAPRESOURCE;
    [Holds("Asset")] public string MINIMAPRESOURCE = "";
    [NameId] public int c_nameid;
    public float ROTATION_Y;

    /// <summary>1 where sides meet: each of them arrives with its face to the middle, whatever <see cref="ROTATION_Y"/> says.</summary>
    public int q_facesmiddle;
    public int s_min_level;
    public int s_max_level;
    public string q_mapeffect_name = "";
    public int s_no_fly;
    public int MapWidth;
    public int MapHight;
    public int q_ascription;
    public string q_ascription_name = "";
    public int q_showinmap;
    [Holds("Asset")] public string q_music = "";
    public string q_resurgencetype = "";
    public int q_resurgencetime;
    public int q_defaulttype;
    public int q_typetime;
    [Holds("Asset")] public string q_anquanqu = "";
    public int s_type;
    public int s_revived_transmit_id_local;

    public int GetKey() => s_modelid;
}

public sealed class MapTemplateData : TemplateDict<int, MapTemplate>
{
    /// <summary>The language id of the map's name.</summary>
    public static int GetMapName(int mapid)
    {
        if (GetTemplate(mapid) is { } map) return map.c_nameid;

        Log.Warning($"not found this mapID:{mapid}");
        return 0;
    }
}
