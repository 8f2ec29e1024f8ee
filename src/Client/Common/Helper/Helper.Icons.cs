namespace Kel;

// The sprites and names of occupations, camps, elements and the like. What is unknown gives the empty text.
public sealed partial class Helper
{
    public string GetHeadIconByOcc(int occ, int sex = Sexes.Male) =>
        CreateTemplateData.GetTemplate(occ) is { } row ? (sex == Sexes.Male ? row.q_headicon_male : row.q_headicon_famale) : "";

    public string GetOccIconByOcc(int occ) => CreateTemplateData.GetTemplate(occ)?.q_icon_name ?? "";

    public string GetOccNameByOcc(int occ) => Text(CreateTemplateData.GetTemplate(occ)?.q_profession_name ?? 0);

    /// <summary>The player's sprite of "1:a;2:b". A text that is no such list is the sprite of all occupations.</summary>
    public string GetSKillIconNameByOcc(string str)
    {
        if (!str.Contains(';')) return str;

        foreach (string entry in str.Split(';'))
        {
            if (entry.Split(':') is not [var occupation, var sprite, ..]) return str;
            if (!int.TryParse(occupation, out int job))
            {
                Log.Error("数据异常");
                return "";
            }

            if (job == Player.MainPlayer.Job) return sprite;
        }

        return "";
    }

    public string GetConstellationPic(int npic) => npic is >= 0 and < 12 ? $"xz{npic:00}" : "";

    public string GetMonsterWuxingSprName(int id) => id switch
    {
        1 => "zjm_icon_wuxing_01",
        2 => "zjm_icon_wuxing_02",
        3 => "zjm_icon_wuxing_05",
        4 => "zjm_icon_wuxing_03",
        5 => "zjm_icon_wuxing_04",
        _ => "",
    };

    public static string GetIconString(int iconID) => $"Goods_{iconID:00000}";

    public string GetIconNameFromAbbilty(int id) => id switch
    {
        400 or 401 => "Icon_00037",
        404 or 407 or 435 => "Icon_00044",
        410 or 413 => "Icon_00043",
        416 or 438 => "Icon_00042",
        419 => "Icon_00038",
        425 => "Icon_00039",
        428 or 431 => "Icon_00036",
        434 => "Icon_00041",
        441 or 444 or 447 or 450 => "Icon_00040",
        _ => "",
    };
}
