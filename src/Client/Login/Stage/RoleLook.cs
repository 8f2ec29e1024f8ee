namespace Kel;

/// <summary>Who stands in the login scene. The weapon and the flourish are those of the occupation.</summary>
public readonly record struct RoleLook(int ModelId, int Job, int Sex);
