namespace Kel;

/// <summary>How <c>Helper.SetLastTimeShow</c> writes a countdown.</summary>
public static class ClockForm
{
    public const int HoursIfAny = 2;
    public const int Whole = 3;
    public const int WithoutSeconds = 4;
}
