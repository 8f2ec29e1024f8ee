namespace Kel.LocalServer;

/// <summary>What the tables say about roles.</summary>
public static class RoleRules
{
    public const int Female = 1;
    public const int Male = 2;

    private const int CandleWarden = 2;
    private const int SpringListener = 3;

    /// <summary>The model of an occupation and sex; null when players may not choose them.</summary>
    public static int? OpenModel(PackedTableSet tables, int job, int sex)
    {
        if (tables["CreateTemplate"].Find("q_professionid", job) is not { } row || !row.Bool("q_active")) return null;

        return sex switch
        {
            Male when row.Bool("q_maleOpen") => row.Int("q_modelid_Name"),
            Female when row.Bool("q_femaleOpen") => row.Int("q_modelid_female_Name"),
            _ => null,
        };
    }

    public static bool FightsWithMagic(int job) => job is CandleWarden or SpringListener;
}
