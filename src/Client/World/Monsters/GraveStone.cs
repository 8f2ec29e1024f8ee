namespace Kel;

/// <summary>Marks where a boss fell, and counts down to its return.</summary>
public sealed class GraveStone : FixedMonster
{
    public override bool OnHudHeadLoad()
    {
        if (base.OnHudHeadLoad())
            UpdateHeadUI(NameColour + DisName, Hud_Type.HEAD_TIME, serMapObj: Data, mobj: MonsterBase);
        return true;
    }
}
