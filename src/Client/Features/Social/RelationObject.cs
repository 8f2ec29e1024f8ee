namespace Kel;

/// <summary>Another player, as lists, teams and the chat know them.</summary>
public sealed partial class RelationObject;
