/*
 * Feeds WindowStep a set of faulty templates and checks that each mistake yields exactly one
 * problem, at the file and line where it was written.
 */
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
            ("Windows/A.xml", "<Window>\n<Piece repeat='3'/>\n<Sprite sample='made_up'/>\n<Badge icon='made_up'/></Window>"),
            ("Windows/Badge.xml", "<Node>\n<Param name='icon'/>\n<Sprite sprite='{icon}'/></Node>"),
            ("Windows/Broken.xml", "<Window>\n<Label>\n</Window>"),
            ("Windows/Called.xml", "<Window>\n\n\n<Label text='稍候...'/></Window>"),
            ("Windows/Piece.xml", "<Node>\n\n<Label text='lang:5'/></Node>"),
            ("Windows/Styles.xml", "<Styles><Style name='S'/>\n<Style name='S'/></Styles>"),
        ]);

        IReadOnlyList<ContentProblem> problems = WindowStep.FindProblems(library, new TemplateContext(_ => null, _ => null, _ => false));
        // Sorting makes the order of discovery irrelevant, while a problem reported twice would
        // still fail the comparison.
        Assert.Equal(
            ["A.xml 3", "A.xml 4", "Broken.xml 3", "Called.xml 4", "Piece.xml 3", "Styles.xml 2"],
            problems.Select(problem => $"{Path.GetFileName(problem.File)} {problem.Line}").Order());
    }
}
