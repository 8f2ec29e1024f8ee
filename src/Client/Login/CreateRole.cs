namespace Kel;

/// <summary>The figure that stands in the login scene while a role is made.</summary>
public sealed partial class CreateRole : Component;
