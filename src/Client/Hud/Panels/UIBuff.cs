/*
 * Draws one icon for each buff of the object given to SetBuffRole, and redraws the row whenever
 * UpdateBuffList fires while the panel is enabled.
 */
namespace Kel;

/// <summary>The buffs of one creature as a row of icons.</summary>
public sealed class UIBuff : MainPart
{
    private MapObject? role;
    private SceneObject buffItemPref = null!;
    private SceneObject buffGrid = null!;

    public override bool Init()
    {
        buffItemPref = Find("buffList/buffItem");
        buffGrid = Find("buffList/Grid");
        return base.Init();
    }

    public override void OnEnable() => DelegateManager.UpdateBuffList += UpdateBySerVer;

    public override void OnDisable() => DelegateManager.UpdateBuffList -= UpdateBySerVer;

    public void SetBuffRole(MapObject role)
    {
        this.role = role;
        // Must come before the update, which needs the template and the grid that Init finds.
        TryInit();
        UpdateBySerVer();
    }

    public void UpdateBySerVer()
    {
        int shown = 0;
        if (role is AnimalObject creature)
        {
            foreach (BasicBuff buff in creature.Buffs.Values)
            {
                Helper.Instance.Instatiate(buffGrid, buffItemPref, shown++).Find("icon")!.Get<Sprite>()!.SpriteName = buff.Icon;
            }
        }

        // Three buffs leave shown at 3; with no role, or one that is no AnimalObject, it stays 0.
        Helper.Instance.ClearGridChild(buffGrid, shown);
    }
}
