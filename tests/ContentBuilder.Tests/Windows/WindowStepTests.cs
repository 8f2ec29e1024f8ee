using Kel.ContentBuilder.Windows;
using Kel.Engine;

namespace Kel.ContentBuilder.Tests;

public sealed class WindowStepTests
{
    [Fact]
    public void Each_mistake_is_reported_once_where_it_was_written()
    {
        var library = new TemplateLibrary(
        [
            ("Windows/A.xml", "<Window>\n<Piece repeat='3'/>\n<Sprite sample='made_up'/></Window>"),
            ("Windows/Broken.xml", "<Window>\n<Label>\n</Window>"),
            ("Windows/Called.xml", "<Window>\n\n\n<Label text='稍候...'/></Window>"),
            ("Windows/Piece.xml", "<Node>\n\n<Label text='lang:5'/></Node>"),
            ("Windows/Styles.xml", "<Styles><Style name='S'/>\n<Style name='S'/></Styles>"),
        ]);

        IReadOnlyList<ContentProblem> problems = WindowStep.FindProblems(library, new TemplateContext(_ => null, _ => null, _ => false));
        Assert.Equal(
            ["content/Windows/A.xml 3", "content/Windows/Broken.xml 3", "content/Windows/Called.xml 4", "content/Windows/Piece.xml 3", "content/Windows/Styles.xml 2"],
            problems.Select(problem => $"{problem.File} {problem.Line}").Order());
    }
}
