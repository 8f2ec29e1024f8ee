using System.Reflection;
using Kel.Benchmarks;

var benchmarks = Assembly.GetExecutingAssembly().GetTypes()
    .SelectMany(type => type.GetMethods(BindingFlags.Static | BindingFlags.Public))
    .Where(method => method.IsDefined(typeof(BenchmarkAttribute)))
    .ToDictionary(method => method.GetCustomAttribute<BenchmarkAttribute>()!.Name, method => method.CreateDelegate<Action>());

// One a process: what an earlier one has loaded and compiled would flatter the next.
if (args is not [var name, ..] || !benchmarks.TryGetValue(name, out Action? benchmark))
{
    Console.Error.WriteLine($"Name one of: {string.Join(' ', benchmarks.Keys.Order())}");
    return 2;
}

Device.Options = new CommandLine(args);
benchmark();
return Figures.AllReached ? 0 : 1;
