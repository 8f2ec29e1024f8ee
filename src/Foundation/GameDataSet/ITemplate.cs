namespace kel.core;

/// <summary>A table row, whatever the type of its key.</summary>
public interface ITemplate
{
    /// <summary>
    /// Prepares the derived fields once the columns hold their values. Throws when a strict column is malformed.
    /// </summary>
    void Init() { }

    object Key { get; }
}

/// <summary>A table row with a key of type <typeparamref name="K"/>.</summary>
public interface ITemplate<out K> : ITemplate where K : notnull
{
    K GetKey();

    object ITemplate.Key => GetKey();
}
