namespace Kel;

/// <summary>The player's figure beside a result: on its feet after a victory, and at rest after a defeat.</summary>
public sealed class ResultFigure : Component
{
    private const float Scale = 214;
    private const float PoseDelay = 0.1f;
    private const float PoseFade = 0.05f;

    private static readonly Vector3 Feet = new(0, -210, 0);

    public void Show(bool hasWon)
    {
        Object.SetActive(true);
        Find("Glow").SetActive(hasWon);
        Player player = Player.MainPlayer;
        Find<ModelView>("Model").ShowRole(player.Attribute, Feet, Scale, figure =>
        {
            figure.WeaponData = player.WeaponData;

            // A turn of the figure would take the clicks that are meant for the result.
            Find<ModelView>("Model").Get<HitArea>()?.Enabled = false;
            StartRoutine(Helper.DelayToInvokeDo(() => TakePose(figure, hasWon), PoseDelay));
        });
    }

    private static void TakePose(RoleObject figure, bool hasWon)
    {
        if (figure.Exists())
            figure.CurStatusBase?.CrossFade(hasWon ? ActionID.SHOW_STAND : ActionID.MEDITATION, PoseFade);
    }
}
