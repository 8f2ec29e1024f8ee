namespace Kel;

/// <summary>What windows hand on to one another during one login.</summary>
public sealed partial class Global : Singleton<Global>
{
    /// <summary>False blocks the skill buttons and that of the automatic fight.</summary>
    public bool enableskillbutton = true;
}
