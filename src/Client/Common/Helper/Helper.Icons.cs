namespace Kel;

// The sprites and names of occupations, camps, elements and the like. What is unknown gives the empty text.
public sealed partial class Helper
{
    public string GetHeadIconByOcc(int occ, int sex = Sexes.Male) =>
        CreateTemplateData.GetTemplate(occ) is { } row
            ? (sex == Sexes.Male ? row.q_headicon_male : row.q_headicon_famale)
            : "";

    public string GetOccIconByOcc(int occ) => CreateTemplateData.GetTemplate(occ)?.q_icon_name ?? "";

    public string GetOccNameByOcc(int occ) => Text(CreateTemplateData.GetTemplate(occ)?.q_profession_name ?? 0);

    /// <summary>
    /// The player's sprite of "1:a;2:b". A text that is no such list is the sprite of all occupations.
    /// </summary>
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

    public string GetMonsterWuxingSprName(int id) => id switch
    {
        1 => "zjm_icon_wuxing_01",
        2 => "zjm_icon_wuxing_02",
        3 => "zjm_icon_wuxing_05",
        4 => "zjm_icon_wuxing_03",
        5 => "zjm_icon_wuxing_04",
        _ => "",
    };
}
