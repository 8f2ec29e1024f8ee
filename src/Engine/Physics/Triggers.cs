/*
 * Compares the contacts of this step with those of the step before, and tells the trigger's
 * listeners what changed. Step gathers all contacts through FindVisitors before Announce calls any
 * hook, so hooks can switch colliders on or off without upsetting the walk over Physics.Colliders.
 * A visitor that has left that list is missing from the new contacts, which is what brings its
 * exit.
 */
namespace Kel.Engine;

/// <summary>
/// A component beside a trigger collider that hears, in fixed steps, of round colliders coming and going. Every enter
/// is followed by one exit, also when the visitor is switched off or destroyed inside.
/// </summary>
public interface ITriggerListener
{
    void OnTriggerEnter(Collider other);

    void OnTriggerExit(Collider other)
    {
    }
}

internal static class Triggers
{
    private static List<Contact> _before = [];
    private static List<Contact> _now = [];

    public static void Step()
    {
        (_before, _now) = (_now, _before);
        _now.Clear();
        foreach (Collider trigger in Physics.Colliders)
        {
            if (trigger.IsTrigger && trigger.Get<ITriggerListener>() is not null) FindVisitors(trigger);
        }

        Announce(_before, _now, static (listener, visitor) => listener.OnTriggerExit(visitor));
        Announce(_now, _before, static (listener, visitor) => listener.OnTriggerEnter(visitor));
    }

    /// <summary>
    /// The next Step swaps this list into _before and empties the other, so clearing one is enough
    /// to forget all contacts without announcing exits.
    /// </summary>
    public static void Clear() => _now.Clear();

    private static void FindVisitors(Collider trigger)
    {
        Extent extent = trigger.Extent;
        foreach (Collider other in Physics.Colliders)
        {
            // Reading Extent also refits the visitor, so it has to come before Shape is read
            // below.
            if (other is not RoundCollider visitor || other.Object == trigger.Object || !other.Extent.Meets(extent))
                continue;
            if (trigger.Touches(visitor.Shape, visitor.Extent)) _now.Add(new Contact(trigger, visitor));
        }
    }

    private static void Announce(List<Contact> contacts, List<Contact> except, Action<ITriggerListener, Collider> hook)
    {
        foreach (Contact contact in contacts)
        {
            // A contact in both lists is still going on and calls no hook.
            if (except.Contains(contact)) continue;

            foreach (Component component in contact.Trigger.Object.Components)
            {
                if (component is not ITriggerListener listener || component.IsDestroyed) continue;
                try
                {
                    hook(listener, contact.Visitor);
                }
                catch (Exception error)
                {
                    // Caught per listener, so that one failing hook doesn't keep the others from
                    // their call.
                    component.Report(error);
                }
            }
        }
    }

    private readonly record struct Contact(Collider Trigger, Collider Visitor);
}
