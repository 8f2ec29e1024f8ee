namespace Kel;

public sealed partial class Global
{
    /// <summary>The quest of the progress window, with its target and the catches that wait to be handed in.</summary>
    public Quest? uiquestdealshow;

    public long targetid;
    public Vector3 targetpos;

    /// <summary>The beaten monsters in view, which a quest may ask to be caught.</summary>
    public readonly List<long> CatchTargetId = [];
}
