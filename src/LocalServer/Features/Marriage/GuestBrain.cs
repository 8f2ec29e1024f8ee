namespace Kel.LocalServer;

/// <summary>A bot at a wedding: it walks to its place, and stays there turned to its table.</summary>
internal sealed class GuestBrain(Vector3 seat, Vector3 faces) : Brain
{
    private bool _hasSetOut;
    private bool _isSeated;

    public override void Think(Fighter self, GameServer server)
    {
        if (!_hasSetOut)
        {
            _hasSetOut = true;
            self.Walk(self.Line!.Map.FindWay(self.Position, self.Line.Map.OnGround(seat)) ?? []);
        }
        else if (!_isSeated && self.Path.Count == 0)
        {
            _isSeated = true;
            self.Yaw = self.Position.YawTo(faces);
            self.HasNews = true;
        }
    }
}
