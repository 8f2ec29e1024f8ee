using System.Reflection;
using System.Runtime.Loader;

namespace Kel;

/// <summary>
/// Wraps script objects, which the client knows by the names of their methods only, into a type of the client's.
/// </summary>
public interface IScriptAdaptor
{
    Type BaseType { get; }

    object Wrap(ScriptDomain domain, object instance);
}

/// <summary>Holds the downloadable script assembly in a load context of its own, and calls into it by name.</summary>
public sealed class ScriptDomain
{
    private const BindingFlags AllMethods = BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;

    private readonly Dictionary<Type, IScriptAdaptor> _adaptors = [];
    private Assembly? _assembly;

    public bool IsLoaded => _assembly is not null;

    /// <summary>Loads a signed assembly in place of any earlier one.</summary>
    /// <exception cref="System.Security.Cryptography.CryptographicException">Its signature doesn't verify.</exception>
    /// <exception cref="BadImageFormatException">It is no assembly.</exception>
    public void LoadAssembly(byte[] signed)
    {
        using MemoryStream image = ScriptSignature.Open(signed);
        Unload();
        _assembly = new AssemblyLoadContext("Scripts", isCollectible: true).LoadFromStream(image);
    }

    /// <summary>The domain's memory is freed once nobody holds a script object any more.</summary>
    public void Unload()
    {
        if (_assembly is not null) AssemblyLoadContext.GetLoadContext(_assembly)?.Unload();
        _assembly = null;
    }

    public Type? FindType(string fullName) => _assembly?.GetType(fullName);

    public MethodInfo? FindMethod(Type? type, string name, int parameterCount) =>
        type?.GetMethods(AllMethods).FirstOrDefault(method => method.Name == name && method.GetParameters().Length == parameterCount);

    public object Instantiate(Type type) => Activator.CreateInstance(type, nonPublic: true)!;

    /// <summary>Does nothing without a method. What the script throws arrives as it was thrown.</summary>
    public object? Invoke(MethodInfo? method, object? instance, params object?[] arguments) =>
        method?.Invoke(instance, BindingFlags.DoNotWrapExceptions, null, arguments, null);

    /// <summary>Calls a static method without parameters, if it is there.</summary>
    public void Invoke(string typeName, string methodName) =>
        Invoke(FindMethod(FindType(typeName), methodName, 0), null);

    public void RegisterAdaptor(IScriptAdaptor adaptor) => _adaptors[adaptor.BaseType] = adaptor;

    /// <summary>The script object as the client's type, through the adaptor for that type.</summary>
    public T Adapt<T>(object instance) => (T)_adaptors[typeof(T)].Wrap(this, instance);
}
