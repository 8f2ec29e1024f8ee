namespace Kel;

/// <summary>Remembers what a cell or button of a list stands for, so that a click can find it.</summary>
public class UICommonItem : Component, IStandsFor
{
    public int index_;
    public long _id;

    /// <summary>The cell's check mark.</summary>
    public SceneObject? trans;

    /// <summary>The cell is marked: the next tap on it is the second.</summary>
    public bool isDoubleClick;

    public int Index => index_;

    public long ID => _id;

    long IStandsFor.Subject => _id * 31 + index_;

    public int Type { get; set; }

    /// <summary>Of what it stands for, not of its object.</summary>
    public new string Name { get; set; } = "";

    /// <summary>In the order of the template.</summary>
    public List<Label> labelList => field ??= Object.GetAllBelow<Label>(includeInactive: true);

    public List<Sprite> spriteList => field ??= Object.GetAllBelow<Sprite>(includeInactive: true);

    public void SetIndex(int index) => index_ = index;

    public void SetID(long id) => _id = id;

    public void SetType(int type) => Type = type;

    public void SetName(string name) => Name = name;
}
