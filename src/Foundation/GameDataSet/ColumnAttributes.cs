namespace kel.core;

/// <summary>Marks a class as a table row.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class ConfigStructAttr : Attribute;

/// <summary>A field of a plain type that the code fills: it is no column of the table files.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class DerivedAttribute : Attribute;

/// <summary>
/// What a column holds, for the table checker: a table whose key it names ("Monster"), or a packed text such as
/// "Goods:int,...". docs/tables.md has the notation. An empty cell and 0 always stand for "none".
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public class HoldsAttribute(string shape) : Attribute
{
    public string Shape => shape;
}

/// <summary>The column holds a language id.</summary>
public sealed class TextIdAttribute() : HoldsAttribute("Language");

/// <summary>
/// The column holds the language id of a name, which chat links embed: it may hold no markup character.
/// </summary>
public sealed class NameIdAttribute() : HoldsAttribute("Name");

/// <summary>The packed texts that many tables share.</summary>
public static class CellShapes
{
    public const string Point = "float,float,float";

    /// <summary>Item id and count, then what the reader takes: quality, or bound flag, occupation and sex.</summary>
    public const string Costs = "Goods:int:int?:int?:int?,...";

    /// <summary>Item id and count, then optionally bound flag, occupation and sex.</summary>
    public const string GoodsList = "Goods,int,int?,int?,int?;...";

    /// <summary>Type, min and max. The third field is required because fight power weighs only it.</summary>
    public const string Addons = "AttributeName_int_int,...";

    public const string TimeSlots = "time-time,...";
}
