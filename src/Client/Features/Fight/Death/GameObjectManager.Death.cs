using com.proto;

namespace Kel;

// The notices of death concern only the local player: everybody falls by the state word.
public sealed partial class GameObjectManager
{
    private const int ReviveItemSubType = 260;
    private const float AutoReviveSeconds = 2;
    private const float OnTheSpot = 3;

    [MessageHandler]
    public void OnResPersonDie(ResPersonDieMessage msg)
    {
        foreach (PersonDieInfo death in msg.dieInfo)
        {
            if (death.type == (int)ObType.Player) OnMsgPlayerDead(death);
        }
    }

    public void OnMsgPlayerDead(PersonDieInfo death)
    {
        Player player = Player.MainPlayer;
        if (death.id != player.ID) return;

        player.KeepAutoFight();
        QuestManager.Instance.LeadOnAfterwards();
        player.AiTaskContainer.StopAllAI();
        if (DungeonManager.Instance.CurrentType == DungeonType.RunTower) return;

        DeathManager.Instance.DeathMsg = death;
        if (player.GetHotkey(HotKetType.FightautoDiscover) != 1 || !DeathManager.IsOffered(DeathManager.PaidRevive))
            return;

        GoodsTemplate? item = Array.Find(GoodsTemplateData.Rows, static row => row.s_subType == ReviveItemSubType);
        long held = item is null ? 0 : player.GetGoodsNum(item.q_id);
        if (held > 0 && held >= death.roseNum)
            StartTimer(nameof(OnReqReviveMessage), OnReqReviveMessage, AutoReviveSeconds);
    }

    public void OnReqReviveMessage() => DeathManager.Instance.OnReqReviveMessage(DeathManager.PaidRevive);

    [MessageHandler]
    public void OnResPlayerRelive(ResPlayerReliveMessage msg)
    {
        foreach (ReliveInfo revival in msg.reliveInfo)
        {
            if (revival.TargType != (int)ObType.Player) continue;

            if (GetRoleObject(revival.TargID) is not { } role)
            {
                // Whoever was dead when the player came is built only now that it rises.
                UpdateMapObject(revival.TargID, new AttributeChanged { type = (int)AttributeCode.Hp, value1 = revival.HP });
                continue;
            }

            Vector3 place = Helper.ConvertVector3(revival.position).OnGround();
            bool isOnTheSpot = place.DistanceXZ(role.Position) < OnTheSpot;
            role.Position = place;
            role.Relive(revival.HP, 0);
            if (role.BeautyObject is { } companion && companion.Exists()) companion.InitPosition(role.Position);
            if (role is not Player player) continue;

            // From a safe place, what has won is out of sight.
            if (UIManager.Instance.SelectObject is { } foe
                && foe.Position.DistanceXZ(role.Position) > UIManager.SELECTDIS)
                UIManager.Instance.SetSelectObject(null);
            if (SceneManager.Instance.IsBattlefield) FaceTheEnemy(player);

            // Whoever rose among monsters and stood there would only fall again, and a dungeon's time runs on.
            bool goesOn = isOnTheSpot || SceneManager.Instance.IsBattlefield || DungeonManager.Instance.CurrentModelId != 0;
            if (goesOn) player.ResumeAutoFight();
            CancelAutoRevive();
            DelegateManager.OnPlayerRelive?.Invoke(true);
            if (DeathManager.Instance.IsTimeUp) QuestManager.Instance.StayBehind(goesElsewhere: false);
        }
    }

    /// <summary>Back at the base, the player sees where the others come from.</summary>
    private static void FaceTheEnemy(Player player)
    {
        player.LocalRotation = new Vector3(0, SceneManager.Instance.GetMapRotationY(), 0);
        player.CMController.InitCameraRotate();
        WindowEffectCenter.Instance?.SetBattleBeatHintEnabel(false);
    }

    [Clears]
    private void CancelAutoRevive() => CancelTimer(nameof(OnReqReviveMessage));
}
