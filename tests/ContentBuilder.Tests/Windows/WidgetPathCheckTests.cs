/*
 * Checks that WidgetPathCheck refuses widget names which the template of a controller lacks, at
 * the line that looks them up. The test builds one template whose Page node names both nested
 * controllers as its classes, then runs the check over this assembly. The controllers are
 * specimens to be examined and the test creates neither. The expected lines come from this source
 * itself, through the remarks at the ends of its lines.
 */
using Kel.ContentBuilder.Windows;
using Kel.Engine;

namespace Kel.ContentBuilder.Tests;

public sealed class WidgetPathCheckTests
{
    /// <summary>
    /// Must match both the place of this source below the repository root and the path that the
    /// check reports, or the filter finds nothing.
    /// </summary>
    private const string ThisFile = "tests/ContentBuilder.Tests/Windows/WidgetPathCheckTests.cs";

    [Fact]
    public void What_no_template_has_is_refused_where_it_is_looked_up()
    {
        var library = new TemplateLibrary(
        [
            (
                "Windows/Trial.xml",
                "<Window><Sprite name='Btn_Beside'/><Node name='Page' class='TrialWindow, TrialPage'>"
                    + "<Node name='Head'><Label name='Title'/></Node><Node name='Row_1'><Sprite name='Icon'/></Node><Sprite name='Btn_Go'/></Node></Window>"),
        ]);
        var context = new TemplateContext(_ => null, _ => null, _ => false);
        var widgets = new TemplateWidgets([TemplateBuilder.Build(library.Expand("Trial"), context).Template]);

        // The other tests here look up parts of models.
        IEnumerable<ContentProblem> problems = new WidgetPathCheck(widgets).FindProblems(typeof(TrialWindow).Assembly)
            .Where(problem => problem.File == ThisFile);

        string[] lines = File.ReadAllLines(Path.Combine(Repository.Root!, ThisFile));
        // A line counts only if the marker is its very end, so nothing may follow it. Index counts
        // from 0 and reported lines from 1. Both lists are compared in order.
        IEnumerable<int> wrong = lines.Index()
            .Where(line => line.Item.EndsWith("// misspelt") || line.Item.EndsWith("// through a name that is changed"))
            .Select(line => line.Index + 1);
        Assert.Equal(wrong.Select(line => $"{ThisFile} {line}"), problems.Select(problem => $"{problem.File} {problem.Line}"));
    }

    /// <summary>
    /// Btn_Fly is not in the template, and this attribute is what keeps its comparison below from
    /// being refused.
    /// </summary>
    [Undrawn("Btn_Fly")]
    private sealed class TrialWindow : UIController
    {
        private SceneObject Head => field ??= Find("Head");

        private SceneObject Row => field ??= Find("Row_1");

        public override void _OnClick(string name, SceneObject? obj)
        {
            if (name == "Btn_Go") Close();
            if (name == "Btn_Goo") Close(); // misspelt
            // Btn_Beside exists in the window, but outside the Page node that carries this class.
            if (name == "Btn_Beside") Close(); // misspelt
            if (name == "Btn_Fly") Close();
            if (name.StartsWith("Row_")) Close();
            if (name.StartsWith("Raw_")) Close(); // misspelt
        }

        private void Draw(bool isShort, int row)
        {
            Find<Label>("Head/Title").Text = "";
            // The path is right but Title is a Label, so asking for a Sprite is refused.
            Find<Sprite>("Head/Title").SpriteName = ""; // misspelt
            Head.Find("Title");
            Head.Find("Tilte"); // misspelt
            Find(isShort ? "Head" : "Haed"); // misspelt
            Find($"Row_{row}");
            Find($"Raw_{row}"); // misspelt
            foreach (string part in (string[])["Head", "Haed"]) Find(part); // misspelt
            Hide("Head");
            // The name is followed through the private method, and the problem belongs to this
            // call, not to the Find inside Hide.
            Hide("Haed"); // misspelt

            SceneObject head = Find("Head");
            head.SetActive(true);
            // Btn_Go hangs under Page, not under Head, where this search starts.
            head.Find("Btn_Go"); // misspelt
            // After this renaming a path through Row_1 is refused, even in TrialPage, which shares
            // the template. Searching from Row itself stays allowed.
            Row.Name = "Newest";
            Find("Newest/Title");
            Row.Find("Icon");
            Find("Row_1/Icon"); // through a name that is changed
            Find("Row_1"); // through a name that is changed
        }

        private void Hide(string part) => Find(part).SetActive(false);
    }

    private sealed class TrialPage : UIController
    {
        private void Draw()
        {
            Find("Head");
            Find("Row_1"); // through a name that is changed
        }
    }
}
