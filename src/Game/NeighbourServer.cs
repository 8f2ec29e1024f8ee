using Kel.LocalServer;

namespace Kel.Game;

/// <summary>
/// The server of another game on the same data folder, which this one joins. When that game ends, this one's own server goes on in its
/// place, and all who play there find themselves reconnected.
/// </summary>
internal sealed class NeighbourServer
{
    // A server that is only restarted gets its folder back first.
    private static readonly TimeSpan Grace = TimeSpan.FromSeconds(2);
    private static readonly TimeSpan Pause = TimeSpan.FromMilliseconds(200);
    private static readonly TimeSpan LongestStart = TimeSpan.FromMinutes(1);

    private readonly string _folder;
    private CommandLine _place;
    private volatile bool _isLeft;

    private NeighbourServer(string folder, CommandLine place)
    {
        _folder = folder;
        _place = place;
        GameHost.Stopping += Leave;
        FrameLoop.Resetting += Leave;
    }

    public string Address => _place.Value("--server")!;

    /// <summary>Waits for a server that is still starting. Null when the folder has become free instead.</summary>
    public static async Task<NeighbourServer?> Join(string folder)
    {
        for (TimeSpan waited = default; waited < LongestStart; waited += Pause)
        {
            if (!FolderClaim.IsTaken(folder)) return null;
            if (FolderClaim.PlaceOf(folder) is { } place)
            {
                var neighbour = new NeighbourServer(folder, place);
                if (!Time.IsDriven) _ = Task.Run(neighbour.Succeed);
                return neighbour;
            }

            await Task.Delay(Pause).ConfigureAwait(false);
        }

        throw new FolderInUseException(folder);
    }

    private void Leave()
    {
        _isLeft = true;
        GameHost.Stopping -= Leave;
        FrameLoop.Resetting -= Leave;
    }

    private async Task Succeed()
    {
        while (!_isLeft)
        {
            await Task.Delay(Pause).ConfigureAwait(false);
            if (FolderClaim.IsTaken(_folder))
            {
                _place = FolderClaim.PlaceOf(_folder) ?? _place;
                continue;
            }

            await Task.Delay(Grace).ConfigureAwait(false);
            if (_isLeft || FolderClaim.IsTaken(_folder)) continue;

            var successor = new HostedServer(_folder, usual => usual.With(_place));
            try
            {
                await successor.Started.ConfigureAwait(false);
                Log.Info("The game whose server this one had joined has ended: its server goes on here");
                Leave();
            }
            catch (Exception error)
            {
                successor.Dispose();
                if (error is FolderInUseException) continue;

                Log.Fault($"The server of the game that has ended can't go on here: {error.Message}");
            }
        }
    }
}
