namespace Kel.ContentBuilder;

/// <summary>A mistake in content, printed in the form that the build and editors turn into a link.</summary>
public sealed record ContentProblem(string File, int Line, string Reason, int Column = 1)
{
    public override string ToString() => $"{File}({Line},{Column}): error CONTENT: {Reason}";
}

/// <summary>Ends one job or one step's planning; the others go on, so that one build shows all mistakes.</summary>
public sealed class ContentException(params IReadOnlyList<ContentProblem> problems) : Exception(string.Join('\n', problems))
{
    public IReadOnlyList<ContentProblem> Problems => problems;
}
