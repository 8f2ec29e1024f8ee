namespace Kel.Engine;

/// <summary>
/// For a component on or above a control: what the control acts on. With another subject it is another control to the player.
/// </summary>
public interface IStandsFor
{
    long Subject { get; }
}

/// <summary>What a press is for, as the player sees it. The bare ground has no control.</summary>
internal readonly record struct Aim(HitArea? Area, string? Name, Caption Caption, long Subject)
{
    /// <summary>What is only covered is still there.</summary>
    public bool IsOnScreen => Area is null || (Area.Exists() && Area.Object.IsShown);

    // PERF: asked in every frame.
    public static Aim At(HitArea? area) => area is null
        ? default
        : new Aim(area, area.Object.Name, new Caption(TextOn(area.Object)), SubjectOf(area.Object));

    /// <summary>Of several texts, none names what a press does.</summary>
    private static string? TextOn(SceneObject control)
    {
        Label? only = null;
        foreach (SceneObject part in control.Children)
        {
            if (!WidgetBounds.TakesPart(part) || part.Get<Label>() is not { } label) continue;
            if (only is not null) return null;

            only = label;
        }

        return only?.Text;
    }

    private static long SubjectOf(SceneObject control)
    {
        long subject = 0;
        for (SceneObject? place = control; place is not null; place = place.Parent)
        {
            foreach (Component component in place.Components)
            {
                if (component is IStandsFor standing) subject = subject * 31 + standing.Subject;
            }
        }

        return subject;
    }
}

/// <summary>What a button says. Digits don't count, so that its price or its time may run.</summary>
internal readonly struct Caption(string? text) : IEquatable<Caption>
{
    private const string Digits = "0123456789";

    private readonly string? _text = text;

    public bool Equals(Caption other)
    {
        ReadOnlySpan<char> mine = _text;
        ReadOnlySpan<char> theirs = other._text;
        while (true)
        {
            mine = mine.TrimStart(Digits);
            theirs = theirs.TrimStart(Digits);
            if (mine.IsEmpty || theirs.IsEmpty) return mine.IsEmpty && theirs.IsEmpty;
            if (mine[0] != theirs[0]) return false;

            mine = mine[1..];
            theirs = theirs[1..];
        }
    }

    public override bool Equals(object? other) => other is Caption caption && Equals(caption);

    public override int GetHashCode() => 0;
}
