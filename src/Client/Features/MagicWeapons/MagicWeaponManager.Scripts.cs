namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class MagicWeaponManager
{
    public int GetAttributeByFormula(int type, int baseAtt, int gradeAtt, int level, int job) =>
        WeaponFormulas.Attribute(type, baseAtt, gradeAtt, level, job);
}
