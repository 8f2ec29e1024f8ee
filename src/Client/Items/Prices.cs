using System.Runtime.CompilerServices;

namespace Kel;

/// <summary>What things cost, as tables and messages write it.</summary>
internal static class Prices
{
    private static readonly ConditionalWeakTable<string, Amount[]> Known = [];

    extension(Amount)
    {
        /// <summary>PERF: each text is read once, since buttons ask for their price many times a second.</summary>
        /// <param name="text">"id:count,id:count" or "id,count;id,count".</param>
        public static Amount[] Of(string? text) =>
            string.IsNullOrEmpty(text) ? [] : Known.GetValue(text, static text => MalformedText.ReadOr<Amount[]>([], "price", text, Amount.Parse));
    }
}
