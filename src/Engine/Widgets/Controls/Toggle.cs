namespace Kel.Engine;

/// <summary>A check box, a switch or a tab. A click flips it before anybody else hears of the click.</summary>
public sealed class Toggle : Component, IStandsFor
{
    [Cloned]
    private bool? _value;

    /// <summary>Setting another value raises <see cref="Changed"/>, but is no click.</summary>
    public bool Value
    {
        get => _value ?? StartsOn;
        set => Set(value, notify: true);
    }

    /// <summary>The toggle's value until one is set.</summary>
    public bool StartsOn { get; set; }

    /// <summary>Of the toggles with the same number (other than 0) in one window, only one is on.</summary>
    public int Group { get; set; }

    /// <summary>Seen while it is on, with all below it.</summary>
    public Widget? Mark { get; set; }

    /// <summary>Seen while it is off.</summary>
    public Widget? OffMark { get; set; }

    /// <summary>False leaves the value to the code that hears the click.</summary>
    public bool HandlesClicks { get; set; } = true;

    public Action<bool>? Changed { get; set; }

    /// <summary>The next press takes back what the last one did.</summary>
    long IStandsFor.Subject => Value ? 1 : 0;

    public void SetSilently(bool value) => Set(value, notify: false);

    public override void OnCreate()
    {
        Object.GetOrAdd<HitArea>();
        Show();
    }

    public override void Start() => Show();

    internal void Flip()
    {
        if (IsRunning && HandlesClicks) Value = Group != 0 || !Value;
    }

    private void Set(bool value, bool notify)
    {
        bool changes = value != Value;
        _value = value;
        Show();
        if (value && Group != 0 && !Object.IsTemplate)
        {
            foreach (Toggle other in TemplateRoot.Around(Object).GetAllBelow<Toggle>(includeInactive: true))
            {
                if (other != this && other.Group == Group) other.Set(false, notify);
            }
        }

        if (changes && notify) Changed?.Invoke(value);
    }

    private void Show()
    {
        Mark?.Alpha = Value ? 1 : 0;
        OffMark?.Alpha = Value ? 0 : 1;
    }
}
