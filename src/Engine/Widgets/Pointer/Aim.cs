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
    public static Aim At(HitArea? area) =>
        area is null ? default : new Aim(area, area.Object.Name, CaptionOf(area.Object), SubjectOf(area.Object));

    /// <summary>Of several texts, none names what a press does.</summary>
    private static Caption CaptionOf(SceneObject control)
    {
        Caption only = default;
        foreach (SceneObject part in control.Children)
        {
            if (!WidgetBounds.TakesPart(part) || part.Get<Label>() is not { } label) continue;

            var caption = new Caption(label.Text);
            if (caption == default) continue;
            if (only != default) return default;

            only = caption;
        }

        return only;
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

/// <summary>What a button says. Only letters count, so that its price or its time may run.</summary>
internal readonly record struct Caption(string? Text)
{
    public bool Equals(Caption other)
    {
        int mine = 0;
        int theirs = 0;
        while (true)
        {
            char letter = NextLetter(Text, ref mine);
            if (letter != NextLetter(other.Text, ref theirs)) return false;
            if (letter == default) return true;
        }
    }

    public override int GetHashCode() => 0;

    private static char NextLetter(string? text, ref int position)
    {
        while (position < text?.Length)
        {
            char next = text[position++];
            if (char.IsLetter(next)) return next;
        }

        return default;
    }
}
