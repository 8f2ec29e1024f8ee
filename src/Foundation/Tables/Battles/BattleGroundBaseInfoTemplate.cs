/*
 * Gives the battleground tables that derive from it their shared columns and one key, q_id, so a
 * derived row needs no GetKey of its own.
 */
namespace Kel;

/// <summary>The columns that all kinds of battleground share.</summary>
[ConfigStructAttr]
public class BattleGroundBaseInfoTemplate : ITemplate<int>
{
    public int q_id;
    public int q_battletype;
    public string mark = "";
    [TextId] public int q_name1;
    [TextId] public int q_name2;
    public int q_sort;
    public int q_openlevel;
    public int q_closelevel;
    [TextId] public int q_languageId;
    public int q_instanceId;
    public string q_startTime = "";

    public int GetKey() => q_id;
}
