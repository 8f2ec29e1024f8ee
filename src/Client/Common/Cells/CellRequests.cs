namespace Kel;

/// <summary>
/// The cells that rows have asked for and not yet got. A row that is cleared or filled anew meanwhile no
/// longer wants them.
/// </summary>
internal sealed class CellRequests
{
    /// <summary>The index of a cell that is added behind all others.</summary>
    public const int Last = int.MaxValue;

    private readonly Dictionary<long, (SceneObject Row, int Index)> _open = [];
    private long _tickets;

    /// <summary>Notes a request, in place of an earlier one for the same cell, and gives its ticket.</summary>
    public long Add(SceneObject row, int index)
    {
        if (index != Last) Cancel(row, index, index);
        _open[++_tickets] = (row, index);
        return _tickets;
    }

    /// <summary>Whether the cell that has come is still wanted.</summary>
    public bool Redeem(long ticket) => _open.Remove(ticket, out (SceneObject Row, int) request) && request.Row.Exists();

    public void Cancel(SceneObject row, int fromIndex) => Cancel(row, fromIndex, fromIndex <= 0 ? Last : Last - 1);

    private void Cancel(SceneObject row, int first, int last)
    {
        foreach ((long ticket, (SceneObject Row, int Index) request) in _open)
        {
            if (request.Row == row && request.Index >= first && request.Index <= last) _open.Remove(ticket);
        }
    }
}
