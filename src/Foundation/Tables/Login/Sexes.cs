namespace Kel;

/// <summary>As the server and the tables number them.</summary>
public static class Sexes
{
    public const int Female = 1;
    public const int Male = 2;
}
