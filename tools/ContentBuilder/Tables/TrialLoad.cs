using kel.core;

namespace Kel.ContentBuilder.Tables;

/// <summary>
/// Loads a set as the game does, where the log is off, and makes a problem of each line that the holders write.
/// </summary>
internal static class TrialLoad
{
    public static List<ContentProblem> Run(PackedTableSet set, Func<string, string> fileOf)
    {
        var problems = new List<ContentProblem>();
        int thread = Environment.CurrentManagedThreadId;
        string current = "";

        // The holders stand on no scene object: other jobs of the builder may be using the stage.
        (PackedTable Table, TemplateData Holder)[] holders =
            [.. set.Tables.Select(table => (table, (TemplateData)Activator.CreateInstance(TableSchema.FindHolder(table.Name)!)!))];

        Log.Written += OnWritten;
        try
        {
            foreach ((PackedTable table, TemplateData holder) in holders)
            {
                current = table.Name;
                holder.Clear();
                holder.Build(table);
                holder.Init();
            }

            foreach ((PackedTable table, TemplateData holder) in holders)
            {
                current = table.Name;
                holder.OnAllDataInit();
            }
        }
        finally
        {
            Log.Written -= OnWritten;
        }

        return problems;

        void OnWritten(LogLevel level, string text)
        {
            if (Environment.CurrentManagedThreadId == thread)
                problems.Add(new ContentProblem(fileOf(current), 1, text));
        }
    }
}
