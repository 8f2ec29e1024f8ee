using System.Reflection;

namespace Kel;

/// <summary>
/// Lets a script object be a singleton of the client's. It needs neither of the methods "Init" and "Clear".
/// </summary>
public sealed class ISingletonAdapter : IScriptAdaptor
{
    public Type BaseType => typeof(ISingleton);

    public object Wrap(ScriptDomain domain, object instance) => new Adaptor(domain, instance);

    /// <summary>A call that arrives while the same method runs is not passed on.</summary>
    public sealed class Adaptor(ScriptDomain appdomain, object instance) : ISingleton
    {
        private readonly MethodInfo? InitMethod = appdomain.FindMethod(instance.GetType(), nameof(Init), 0);
        private readonly MethodInfo? ClearMethod = appdomain.FindMethod(instance.GetType(), nameof(Clear), 0);
        private bool isInitInvoking;
        private bool isCleaInvoking;

        public object Instance => instance;

        public bool Init() => Call(InitMethod, ref isInitInvoking) is not false;

        public void Clear() => Call(ClearMethod, ref isCleaInvoking);

        public override string? ToString() => instance.ToString();

        private object? Call(MethodInfo? method, ref bool running)
        {
            if (running) return null;

            running = true;
            try
            {
                return appdomain.Invoke(method, instance);
            }
            finally
            {
                running = false;
            }
        }
    }
}
