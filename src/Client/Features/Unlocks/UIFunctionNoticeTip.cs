/*
 * Fills the window once, at opening, from the table row of the given function id; an argument that
 * isn't a known id leaves the texts untouched. Any click closes it.
 */
namespace Kel;

/// <summary>What a coming function is, and what unlocks it. Its argument is the function's id.</summary>
public sealed class UIFunctionNoticeTip : Window
{
    public override void Open(params object?[] args)
    {
        base.Open(args);
        if (args is [int id, ..] && FunctionLimitTemplateData.FindTemplate(id) is { } function)
            SetFunctionData(function);
    }

    public override void _OnClick(string name, SceneObject? obj) => Close();

    private void SetFunctionData(FunctionLimitTemplate function)
    {
        Player player = Player.MainPlayer;
        // Only functions unlocked by level get a progress text, with the player's level before the
        // slash and the required one after it. Both pass through the same formatter, so they read
        // alike. Other types add nothing to the description.
        string progress = function.Type != (int)NewFunType.LEVEL ? ""
            : $"([56ff56]{Helper.SetLevelorPeakLevel(player.Level)}[-]/{Helper.SetLevelorPeakLevel(function.UseLevel)}[-])";
        Find<Label>("DesLabel").Text = LanguageTemplateData.GetString(function.TipID1) + progress;
        Find<Label>("TitleLable").Text = FunctionLimitTemplateData.GetFuncName(function, player.Job) ?? "";
        Find<Label>("DetailInfo").Text = LanguageTemplateData.GetString(function.FunTipID);
        Find<Sprite>("Icon").SpriteName = Helper.Instance.GetSKillIconNameByOcc(function.IconName);
    }
}
