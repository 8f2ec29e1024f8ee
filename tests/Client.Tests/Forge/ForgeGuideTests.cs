/*
 * Follows the novice guide for three quest steps from the main menu to the last button, clicking
 * each target only once the guide points at it, and then checks the server's own state for the
 * result.
 */
namespace Kel.Tests;

public sealed class ForgeGuideTests : ForgeTest
{
    private const int ForgeFunction = 2;

    [Theory]
    [InlineData(1001011, ForgeFunction, "strong_Btn")]
    [InlineData(1001023, 213, "rinlayBtn changeBtn")]
    [InlineData(1001028, 214, "rupStarBtn upstarBtn rrecastBtn")]
    public void The_guide_of_a_step_leads_from_the_menu_to_its_deed(int step, int guide, string clicks)
    {
        Give(RedGem);
        Do($"quest {step - 1}");
        if (guide != ForgeFunction) Robot.Play($"unlock {ForgeFunction}");
        Seconds(15);
        NoviceGuideManager.Instance.DoneGroupIdList.Remove(guide);
        long power = OnServer.Power;

        Do($"quest {step}");
        foreach (string target in $"btn_bMainMenu Btn_Duanzao {clicks}".Split(' '))
        {
            RunUntil(() => WindowNoviceGuide.Instance!.Object.GetBelow<GuideFace>() is { Object.IsShown: true } face
                && face.Step?.OperatingTarget == target, seconds: 30);
            Robot.Play($"click {target}");
        }

        Frames(6);
        Assert.False(NoviceGuideManager.Instance.IsOnGuiding);
        // Only guide 214 is judged by a new entry in the star slots; the other two must raise the
        // power that was measured before the step.
        Assert.True(guide == 214 ? OnServer.SlotStars.Count == 1 : OnServer.Power > power);
    }
}
