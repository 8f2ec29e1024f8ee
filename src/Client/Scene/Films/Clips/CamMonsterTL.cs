using com.proto;

namespace Kel;

/// <summary>A clip that asks the server for a monster: once, also if the film is skipped before it.</summary>
public sealed class CamMonsterTL : ClipBehaviour
{
    public int sMonsterIndex;
    public Vector3 Pos;
    public float dir;
    public CamActionID action;

    private bool used;

    public override void OnClipStart() => MonsterAct();

    public override void OnGraphStop() => skipfilm();

    public void MonsterAct()
    {
        if (used || action != CamActionID.ID_Born) return;

        used = true;
        CrateRole();
    }

    /// <summary>A film that is given up as a whole needs nobody.</summary>
    public void skipfilm()
    {
        if (TimeLineManager.Instance.Exists() && TimeLineManager.Instance.CurItem is not null) MonsterAct();
    }

    public void CrateRole()
    {
        if (!MsgManager.Instance.Exists()) return;

        MsgManager.Instance.SendFilmMessage(
            new ReqContrlRoleMessage
            {
                type = (int)FilmControl.CreateMonster,
                modelID = sMonsterIndex,
                position = Pos.ToProtoVector3(),
                direction = dir,
            });
        Log.Error($"客户端发申请创建怪物:{sMonsterIndex}");
    }
}
