namespace Kel;

/// <summary>
/// The texts, pictures or models that the server joins into one field. A part that is missing is empty.
/// </summary>
internal readonly struct PackedParts(string joined, char separator = ';')
{
    private readonly string[] _parts = joined.Split(separator);

    public string this[int index] => Has(index) ? _parts[index] : "";

    public bool Has(int index) => index < _parts.Length;

    /// <summary>
    /// The part with {0} and {1} filled in. It is the server's text, so any other brace stays as it is.
    /// </summary>
    public string Format(int index, float first, float second = 0) =>
        this[index].Replace("{0}", $"{first}").Replace("{1}", $"{second}");
}
