namespace Kel;

/// <summary>
/// Where the player stands, in whole metres. Each number has a label of its own, so that walking makes no new texts.
/// </summary>
public sealed class PlayerCoordinates : Component
{
    private Label X => field ??= Find<Label>("X");
    private Label Z => field ??= Find<Label>("Z");

    public override void Update()
    {
        Vector3 place = Player.MainPlayer.Position;
        X.Text = NumberTexts.Plain((int)MathF.Round(place.X));
        Z.Text = NumberTexts.Plain((int)MathF.Round(place.Z));
    }
}
