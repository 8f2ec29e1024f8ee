/*
 * Holds the recast costs, keyed by quality. The three public rate methods differ only in the
 * column they hand to Rate, which searches the text at each call, so nothing has to be prepared
 * after loading.
 */
namespace Kel;

/// <summary>What recasting costs for a quality. The rates are -1 for a count of locks that is not listed.</summary>
[ConfigStructAttr]
public sealed class RecastqualityTemplate : ITemplate<int>
{
    public int q_quality;
    public float q_property;
    [Holds("int:float,...")] public string q_qualitygold = "";
    [Holds("int:float,...")] public string q_qualitynumber = "";
    [Holds("int:float,...")] public string q_qualitygem = "";
    public int q_randomnumbermin;
    public int q_randomnumbermax;
    public float q_max_factor_2000;
    public float q_max_factor_5000;
    public float q_max_factor_8500;
    public float q_max_factor_95000;
    public float q_max_factor_10000;

    public int GetKey() => q_quality;

    public float GetGoldRateByLockNum(int locks) => Rate(q_qualitygold, locks);

    public float GetMaterialRateByLockNum(int locks) => Rate(q_qualitynumber, locks);

    public float GetBangYuanRateByLockNum(int locks) => Rate(q_qualitygem, locks);

    /// <summary>
    /// With "0:1,1:1.5", one lock gives 1.5. Two locks are not listed, so ValueFor returns null and
    /// "-1" is parsed in its place; callers must test for that before they multiply a cost by the
    /// rate.
    /// </summary>
    private static float Rate(string rates, int locks) =>
        PackedText.StrictFloat(PackedText.ValueFor(rates, ',', ':', locks) ?? "-1");
}

public sealed class RecastqualityTemplateData : TemplateDict<int, RecastqualityTemplate>;
