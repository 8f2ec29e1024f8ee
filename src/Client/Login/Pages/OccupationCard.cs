/*
 * Fills the card for one occupation from its template: texts by language key, three rows of stars,
 * and a button for each previewed skill. UICreateNew calls Show on every redraw, so each part is
 * set anew.
 */
namespace Kel;

/// <summary>Tells of an occupation: its story, its strengths and its first skills.</summary>
public sealed class OccupationCard : Component
{
    public void Show(CreateTemplate job)
    {
        Find<Label>("Name").Text = LanguageTemplateData.GetString(job.q_profession_name);
        Find<Label>("Kind").Text = LanguageTemplateData.GetString(job.q_introduceTitle);
        Find<Label>("Story").Text = LanguageTemplateData.GetString(job.q_introduce);
        ShowStars("Life", job.q_Hpstar);
        ShowStars("Attack", job.q_atkstar);
        ShowStars("Defence", job.q_defstar);

        string[] skills = job.q_skillpreview.Split(',');
        // Buttons and ids are paired by position: with three buttons and two ids, the third button
        // is hidden. An entry that isn't a number hides its button too.
        foreach ((int index, SceneObject button) in Find("Skills").Children.ToArray().Index())
        {
            SkillTemplate? skill = int.TryParse(skills.ElementAtOrDefault(index), out int id)
                ? SkillTemplateData.GetTemplate(id, 1)
                : null;
            button.SetActive(skill is not null);
            if (skill is null) continue;

            button.Part<Sprite>("Icon").SpriteName = skill.IconName;
            button.Write("Label", LanguageTemplateData.GetString(skill.SkillName__));
        }
    }

    private void ShowStars(string row, int lit)
    {
        // With lit at 3, stars 0 to 2 are lit and the rest are off; a value above the number of
        // stars lights them all.
        foreach ((int index, Sprite star) in Find(row).GetAllBelow<Sprite>().Index())
            star.SpriteName = index < lit ? "star" : "star_off";
    }
}
