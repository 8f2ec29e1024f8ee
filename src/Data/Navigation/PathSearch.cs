namespace Kel.Data;

/// <summary>
/// Finds a corridor of patches with A*, and pulls a string through its portals. It keeps its buffers between searches.
/// </summary>
internal sealed class PathSearch(PatchMap map)
{
    private readonly Visit[] _visits = new Visit[map.Patches.Length];
    private readonly PriorityQueue<int, float> _open = new(256);
    private readonly List<Portal> _corridor = new(128);
    private readonly List<Vector2> _corners = new(64);
    private int _search;

    /// <summary>
    /// The corners from start to goal, which must lie in one region. The list is reused by the next search.
    /// </summary>
    public List<Vector2> Find(Vector2 start, Vector2 goal)
    {
        int first = map.At(start);
        int last = map.At(goal);
        Explore(first, start, last, goal);

        _corridor.Clear();
        _corridor.Add(new Portal(last, goal, goal));
        for (int patch = last; patch != first; patch = _visits[patch].From)
            _corridor.Add(map.Portals[_visits[patch].Portal]);
        _corridor.Reverse();

        PullString(start, goal);
        return _corners;
    }

    private void Explore(int first, Vector2 start, int last, Vector2 goal)
    {
        _search++;
        _open.Clear();
        _visits[first] = new Visit(_search, PatchMap.None, PatchMap.None, start, 0);
        _open.Enqueue(first, 0);
        while (_open.TryDequeue(out int current, out _) && current != last)
        {
            ref Visit here = ref _visits[current];
            if (here.Closed) continue;
            here.Closed = true;

            for (int i = map.Patches[current].FirstPortal; i < map.Patches[current].EndPortal; i++)
            {
                Portal portal = map.Portals[i];
                Vector2 entry = Crossing(portal, here.Entry, goal);
                float walked = here.Walked + Vector2.Distance(here.Entry, entry);
                float estimate = walked + Vector2.Distance(entry, goal);
                ref Visit next = ref _visits[portal.To];
                if (next.Search == _search && (next.Closed || next.Walked + Vector2.Distance(next.Entry, goal) <= estimate)) continue;

                next = new Visit(_search, current, i, entry, walked);
                _open.Enqueue(portal.To, estimate);
            }
        }
    }

    /// <summary>The point of the portal over which the way from one point to another is shortest.</summary>
    private static Vector2 Crossing(Portal portal, Vector2 from, Vector2 to)
    {
        Vector2 edge = portal.Right - portal.Left;
        float before = MathF.Abs(Cross(edge, from - portal.Left));
        float behind = MathF.Abs(Cross(edge, to - portal.Left));
        Vector2 point = before > 0 ? Vector2.Lerp(from, to, before / (before + behind)) : from;
        return Vector2.Clamp(point, Vector2.Min(portal.Left, portal.Right), Vector2.Max(portal.Left, portal.Right));
    }

    /// <summary>Narrows a funnel from portal to portal; where its sides cross, the string bends.</summary>
    private void PullString(Vector2 start, Vector2 goal)
    {
        _corners.Clear();
        _corners.Add(start);
        (Vector2 apex, Vector2 left, Vector2 right) = (start, start, start);
        (int leftAt, int rightAt) = (-1, -1);
        for (int i = 0; i < _corridor.Count; i++)
        {
            Portal portal = _corridor[i];
            bool bendsLeft = Cross(left - apex, portal.Right - apex) > 0
                && Cross(right - apex, portal.Right - apex) >= 0;
            bool bendsRight = Cross(right - apex, portal.Left - apex) < 0
                && Cross(left - apex, portal.Left - apex) <= 0;
            if (bendsLeft || bendsRight)
            {
                (apex, i) = bendsLeft ? (left, leftAt) : (right, rightAt);
                left = apex;
                right = apex;
                leftAt = i;
                rightAt = i;
                _corners.Add(apex);
                continue;
            }

            if (Cross(right - apex, portal.Right - apex) >= 0)
            {
                right = portal.Right;
                rightAt = i;
            }

            if (Cross(left - apex, portal.Left - apex) <= 0)
            {
                left = portal.Left;
                leftAt = i;
            }
        }

        if (_corners[^1] != goal) _corners.Add(goal);
    }

    /// <summary>Positive where the second direction lies to the left of the first.</summary>
    private static float Cross(Vector2 first, Vector2 second) => first.X * second.Y - first.Y * second.X;

    private record struct Visit(int Search, int From, int Portal, Vector2 Entry, float Walked, bool Closed = false);
}
