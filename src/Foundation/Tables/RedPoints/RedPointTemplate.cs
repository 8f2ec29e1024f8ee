/*
 * Maps a button's name to the place of its dot; Init turns the position text into a vector once,
 * so that readers take pointVec and need not parse pointPos.
 */
namespace Kel;

/// <summary>Where a button's notification dot sits.</summary>
[ConfigStructAttr]
public sealed class RedPointTemplate : ITemplate<string>
{
    public string btnName = "";
    public int serBtnId;
    [Holds(CellShapes.Point)] public string pointPos = "";
    [Holds("FunctionLimit")] public int functionId;

    public Vector3 pointVec;

    public string GetKey() => btnName;

    public void Init() => pointVec = pointPos.ParseVector3();
}

public sealed class RedPointTemplateData : TemplateDict<string, RedPointTemplate>;
