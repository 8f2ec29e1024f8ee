namespace Kel;

public sealed partial class Player
{
    /// <summary>Gems are never to make up for bound gems, without a question. As on the server, that holds until the logout.</summary>
    internal bool KeepsGems { get; set; }
}
