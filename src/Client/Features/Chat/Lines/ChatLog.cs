namespace Kel;

/// <summary>A widget that shows one message. Its origin is its top left corner.</summary>
public abstract class ChatLine<TMessage> : UIController
{
    public float Height { get; protected set; }

    public abstract void SetData(TMessage message);
}

/// <summary>
/// Stacks the lines of messages in a scroll area and follows the newest. A message keeps its widget for as long as it is listed,
/// so a new one costs the layout of one line.
/// </summary>
/// <param name="list">A child of the scroll area, with its origin at the view's top left corner.</param>
/// <param name="templateOf">What a message's widget is a copy of.</param>
internal sealed class ChatLog<TMessage>(SceneObject list, string lineName, float gap, Func<TMessage, SceneObject> templateOf)
    where TMessage : class
{
    private const float SpringStrength = 14;

    private readonly ScrollArea _scroll = list.GetAbove<ScrollArea>()!;
    private readonly Dictionary<TMessage, Entry> _shown = new(ReferenceEqualityComparer.Instance);
    private readonly List<Entry> _spare = [];
    private readonly Vector3 _top = list.LocalPosition;

    /// <summary>Of all lines together.</summary>
    public float Height { get; private set; }

    private float End => Math.Max(0, Height - _scroll.Get<ClipPanel>()!.Size.Y);

    public bool IsAtEnd => _scroll.Distance >= End - 1;

    /// <param name="messages">Oldest first.</param>
    public void Show(IReadOnlyList<TMessage> messages)
    {
        Release(keep: new HashSet<TMessage>(messages, ReferenceEqualityComparer.Instance));
        float? lift = null;
        float y = 0;
        for (int i = 0; i < messages.Count; i++)
        {
            if (_shown.TryGetValue(messages[i], out Entry entry)) lift ??= entry.IsDrawn ? -y - entry.Line.Object.LocalPosition.Y : null;
            else _shown[messages[i]] = entry = Fill(messages[i]);

            if (!entry.IsDrawn) continue;

            entry.Line.Object.LocalPosition = new Vector3(0, -y, 0);
            entry.Line.Object.SiblingIndex = i;
            y += entry.Line.Height + gap;
        }

        Height = Math.Max(0, y - gap);

        // What the reader looks at stays in place when the oldest lines go.
        _scroll.Distance = Math.Clamp(_scroll.Distance - (lift ?? 0), 0, End);
    }

    public void Clear() => Show([]);

    public void GlideToEnd()
    {
        if (_scroll.IsDragging) return;

        _scroll.Get<Spring>()!.MoveTo(_scroll.Object.LocalPosition + new Vector3(0, End - _scroll.Distance, 0), SpringStrength);
    }

    /// <summary>Lets lines that don't fill the view stand at its foot. What is above them takes no clicks.</summary>
    public void StandAtFoot()
    {
        float free = _scroll.Get<ClipPanel>()!.Size.Y - Height;
        list.LocalPosition = _top - new Vector3(0, Math.Max(0, free), 0);
        _scroll.Get<HitArea>()?.Enabled = free < 0;
    }

    public void JumpToEnd()
    {
        _scroll.Stop();
        _scroll.Distance = End;
    }

    private void Release(HashSet<TMessage> keep)
    {
        foreach ((TMessage message, Entry entry) in _shown)
        {
            if (keep.Contains(message)) continue;

            _shown.Remove(message);
            _spare.Add(entry);
            entry.Line.Object.SetActive(false);
        }
    }

    private Entry Fill(TMessage message)
    {
        SceneObject template = templateOf(message);
        int index = _spare.FindLastIndex(spare => spare.Template == template);
        Entry entry = index >= 0 ? _spare[index] : new Entry(template, template.Clone(list).Get<ChatLine<TMessage>>()!, IsDrawn: true);
        if (index >= 0) _spare.RemoveAt(index);

        entry.Line.Name = lineName;
        entry.Line.Object.SetActive(true);
        entry.Line.TryInit();
        bool isDrawn = TryDraw(entry.Line, message);
        entry.Line.Object.SetActive(isDrawn);
        return entry with { IsDrawn = isDrawn };
    }

    // What somebody sent must never cost the others their lines. It is left out for as long as it is listed.
    private static bool TryDraw(ChatLine<TMessage> line, TMessage message)
    {
        try
        {
            line.SetData(message);
            return true;
        }
        catch (Exception error)
        {
            Log.Error($"A line of the chat can't be drawn and is left out: {error}");
            return false;
        }
    }

    private readonly record struct Entry(SceneObject Template, ChatLine<TMessage> Line, bool IsDrawn);
}
