/*
 * Opens the showcase, replaces the thing shown at once, and checks that only the second remains
 * and that an unknown id closes the window.
 */
namespace Kel.Tests;

public sealed class ExhibitionTests : GrowthTest
{
    [Fact]
    public void The_showcase_shows_the_last_thing_and_closes_on_an_unknown_one()
    {
        UIExhibition window = Open<UIExhibition>(UI_ID_ENUM.UI_Exhibition, EEXhibitionType.EET_Hero, 1008);
        Ui.OpenExhibitionUI(EEXhibitionType.EET_Mount, 10001);
        RunUntil(() => window.Find<ModelView>("Panel_model").Model is not null);
        // Leaves time for the first model to finish loading late, which Assert.Single would then
        // find beside the second.
        Seconds(0.5f);
        Assert.StartsWith("m_12001", Assert.Single(window.Find("Panel_model/ModelPos").Children).Name);
        Assert.Equal(("", false), (TextOf(window, "Label_show"), Shows(window, "Panel_quality/Sprite_quality")));

        Ui.OpenExhibitionUI(EEXhibitionType.EET_Fashion, 9);
        Assert.False(window.Object.ActiveSelf);
    }
}
