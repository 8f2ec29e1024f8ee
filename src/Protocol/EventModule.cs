namespace Kel;

/// <summary>The windows that share the messages of events. Each hears every answer, and acts only on its own.</summary>
public enum EventModule
{
    Race = 1,
    Carnival = 2,
    Wish = 3,
    LimitedTime = 5,
}
