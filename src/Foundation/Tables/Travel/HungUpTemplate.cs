/*
 * Lists the hunting spots with their level ranges and positions; Init parses the positions, and
 * Suits tests a level against the range.
 */
namespace Kel;

/// <summary>A recommended spot for idle hunting.</summary>
[ConfigStructAttr]
public sealed class HungUpTemplate : ITemplate<int>
{
    public int q_id;
    [Holds("Model")] public int q_model;
    [TextId] public int q_mapname;
    public int q_expdesc;
    public int q_equptmentdesc;
    [Holds("srv_Point")] public int q_transmit;
    public int q_minlevel;
    public int q_maxlevel;
    [Holds("int,int,int;...")] public string q_position = "";
    [Holds("Map")] public int q_mapid;

    public List<Vector3> positionList = [];

    public int GetKey() => q_id;

    /// <summary>
    /// Both ends count: with limits of 10 and 20, level 20 suits and 21 does not.
    /// </summary>
    public bool Suits(int level) => level >= q_minlevel && level <= q_maxlevel;

    public void Init()
    {
        if (q_position == "") return;

        // Keeps a repeated Init from adding the positions twice.
        positionList.Clear();
        foreach (string entry in q_position.Split(';'))
        {
            // An entry that does not give exactly three numbers is left out without a message;
            // "10,0,25" becomes (10, 0, 25).
            if (PackedText.LeadingInts(entry, ',', 3) is [var x, var y, var z]) positionList.Add(new Vector3(x, y, z));
        }
    }
}

public sealed class HungUpTemplateData : TemplateDict<int, HungUpTemplate>;
