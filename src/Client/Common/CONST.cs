namespace Kel;

/// <summary>Fixed limits, the bind points and bones of models, and reference screen sizes.</summary>
public static partial class CONST
{
    public const double specialNummax = 10000.0;
    public const string NORMAL_WEAPON_KOU = "Bip001/Bip001_Prop1";
    public const string CHARACTOR_MODEL = "skin";

    /// <summary>The bone that holds the weapon; all occupations share it.</summary>
    public static string GetHandPoint(int occ) => NORMAL_WEAPON_KOU;
}
