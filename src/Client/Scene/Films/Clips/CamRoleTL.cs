/*
 * When the clip starts, PlayerAction runs the branch for its action, then moves the player and
 * turns the film's role in a shared tail. Only ID_SetFinalPosition waits for the timeline to stop,
 * and it takes effect only if a film step is still current. Both ways move the player through
 * SetPosition, a routine run by GameApp.
 */
using System.Collections;
using com.proto;

namespace Kel;

/// <summary>What a role or monster clip does.</summary>
public enum CamActionID
{
    ID_PlayAnimation = 1,
    ID_Born = 2,
    ID_AskHero = 3,
    /// <summary>
    /// This, ID_HeroBack and ID_Nothing share the default branch of PlayerAction, which makes the
    /// player the film's role and sends a move.
    /// </summary>
    ID_Heroing = 4,
    ID_HeroBack = 5,
    ID_Nothing = 6,
    ID_SetFinalPosition = 7,
    ID_SetPlayerAttribute = 8,
}

/// <summary>A clip that places the player, sets its health or asks for the film's role.</summary>
public sealed class CamRoleTL : ClipBehaviour
{
    private const long FilmRole = -1;
    private const float Fade = 0.1f;

    public long PlayerHp;
    public Vector3 Pos;
    public float dir;
    public CamActionID action;
    public string _playerAction = "";

    private static TimeLineManager Films => TimeLineManager.Instance;

    public override void OnClipStart() => PlayerAct();

    public override void OnGraphStop()
    {
        if (action != CamActionID.ID_SetFinalPosition || !Films.Exists() || Films.CurItem is null
            || !Films.iplayer.Exists()) return;

        GameApp.Instance.StartRoutine(SetPosition(Films.iplayer));
    }

    public void PlayerAct()
    {
        if (Films.Exists()) PlayerAction();
    }

    public void PlayerAction()
    {
        Player player = Player.MainPlayer;
        switch (action)
        {
            case CamActionID.ID_SetFinalPosition:
                return;
            case CamActionID.ID_AskHero:
                break;
            case CamActionID.ID_PlayAnimation:
                Target?.GetBelow<Animator>()?.CrossFade(_playerAction, Fade);
                break;
            case CamActionID.ID_Born:
                CrateRole();
                break;
            case CamActionID.ID_SetPlayerAttribute:
                SetAttribute();
                break;
            default:
                Films.iplayer = player;
                MsgManager.Instance.SendMoveMessage(Pos, dir, Pos, (int)PersonBaseStatus.STATIC_IDLE, player.ID);
                break;
        }

        // A zero Pos means no move, yet the turn below still happens. The default branch has set
        // iplayer just before, so there it is the player who turns.
        if (Pos != Vector3.Zero) GameApp.Instance.StartRoutine(SetPosition(player));
        if (Films.iplayer.Exists()) Films.iplayer.Object.LocalRotation = Rotations.Yaw(dir);
    }

    public void CrateRole() => MsgManager.Instance.SendFilmMessage(new ReqContrlRoleMessage
    {
        type = (int)FilmControl.SetRole,
        id = FilmRole,
        position = Pos.ToProtoVector3(),
        direction = dir,
        attribute = new PlayerAbilityAttribute(),
    });

    public void SetAttribute() =>
        new ReqContrlRoleMessage
        {
            type = (int)FilmControl.SetRole,
            id = Player.MainPlayer.ID,
            attribute = new PlayerAbilityAttribute { hp = PlayerHp },
        }.Send();

    /// <summary>
    /// The agent is off while the position is set and comes back a frame later, so that it doesn't
    /// work against the jump. A player without one is just placed.
    /// </summary>
    private IEnumerator SetPosition(Player player)
    {
        player.Agent?.Enabled = false;
        player.Position = Pos;
        player.Object.LocalRotation = Rotations.Yaw(dir);
        yield return null;
        player.Agent?.Enabled = true;
    }
}
