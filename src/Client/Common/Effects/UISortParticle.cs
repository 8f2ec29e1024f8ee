namespace Kel;

/// <summary>Has an effect drawn right behind, or right in front of, one widget.</summary>
public sealed class UISortParticle : Component
{
    /// <summary>The widget is in front of the effect.</summary>
    public bool infrontOfMe
    {
        get;
        set
        {
            field = value;
            Apply();
        }
    } = true;

    public Widget? TargetWidget
    {
        get;
        set
        {
            field = value;
            Apply();
        }
    }

    public override void OnCreate() => Apply();

    private void Apply()
    {
        if (TargetWidget is null || Object.IsTemplate) return;

        DrawBeside place = Object.GetOrAdd<DrawBeside>();
        place.Target = TargetWidget;
        place.Offset = infrontOfMe ? -1 : 2;

        // Where it hangs it is in front of the widget's other parts too, such as a cell's icon and rim.
        place.Enabled = infrontOfMe || !Object.IsWithin(TargetWidget.Object);
    }
}
