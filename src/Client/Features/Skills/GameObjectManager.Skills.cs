/*
 * Carries the server's skill messages into Player.MainPlayer and UserSkillManager, then refreshes
 * the skill buttons of the main window where they are affected. Data is stored before the refresh,
 * so that the buttons are set from the new state. WindowMain.Instance may be null; then only the
 * data is kept. TakeSkills stores the passive skills and hotkeys that come with the role record,
 * without a refresh.
 */
using com.proto;

namespace Kel;

// The local player's skills, cooldowns and skill buttons.
public sealed partial class GameObjectManager
{
    /// <summary>
    /// Keys up to 9 are also copied to the player; higher ones go only to UserSkillManager.
    /// </summary>
    private const int LastButtonKey = 9;

    [MessageHandler]
    public void OnSetSkillInfo(ResLearnedSkillMessage msg)
    {
        Player player = Player.MainPlayer;
        if (player.ID == 0)
        {
            Log.Error("玩家数据为空");
            return;
        }

        // The message replaces the whole list, so a skill missing from it must not survive.
        player.ClearLearnedSkills();
        msg.skillList.ForEach(player.UpdateSkillInfo);
        WindowMain.Instance?.SetSkillData();
    }

    [MessageHandler]
    public void OnResLearnSkill(ResLearnSkillMessage msg)
    {
        Player player = Player.MainPlayer;
        // Called before AddSkillInfo, so listeners that look at the player still find the former
        // level.
        DelegateManager.OnResLearnSkillMessage?.Invoke(msg.SkillID, msg.SkillLevel);
        player.AddSkillInfo(msg.SkillID, msg.SkillLevel);
        if (player.GetLearnedSkill(msg.SkillID) is not { } skill)
        {
            Log.Error($"找不到这个技能：{msg.SkillID}");
            return;
        }

        // A button holds the row of one level, and the cooldown lives on the row.
        WindowMain.Instance?.SetSkillData();
        // Level 1 means the skill is new; an upgrade keeps its button and needs no confirmation.
        if (skill.q_skill_level == 1) ConfirmButtonOf(msg.SkillID);
    }

    [MessageHandler]
    public void OnResPlayerHotKeyOne(ResPlayerHotkeyOneMessage msg)
    {
        foreach (HotKey hotKey in msg.hotKey)
        {
            UserSkillManager.Instance.AddNewHotKey(hotKey.key, hotKey.value);
            if (hotKey.key <= LastButtonKey) Player.MainPlayer.SetHotKey(hotKey.key, hotKey.value);
        }

        WindowMain.Instance?.SetSkillData();
    }

    [MessageHandler]
    public void OnResSkillCooling(ResSkillCoolingMessage msg)
    {
        Player.MainPlayer.SetCDEndTime(msg.skillId, msg.endTime);
        WindowMain.Instance?.uiBottomRight?.UpdateSkillCDTime();
    }

    [MessageHandler]
    public void OnResSkillManyCooling(ResSkillManyCoolingMessage msg)
    {
        foreach (SkillCooling cooling in msg.skillCooling)
            Player.MainPlayer.SetCDEndTime(cooling.skillId, cooling.endTime);
        // One refresh after the loop serves all cooldowns of the message.
        WindowMain.Instance?.uiBottomRight?.UpdateSkillCDTime();
    }

    [MessageHandler]
    public void OnResLearnedPassiveSkillMessage(ResLearnedPassiveSkillMessage msg) =>
        UserSkillManager.Instance.AddNewPassiveSkill(msg.passiveSkillId);

    /// <summary>
    /// Sends the hotkey of the first unlocked button from Skill_1 to Skill_4 that holds the skill.
    /// If none does, nothing is sent.
    /// </summary>
    private static void ConfirmButtonOf(int skillId)
    {
        for (HotKetType button = HotKetType.Skill_1; button <= HotKetType.Skill_4; button++)
        {
            if (!Player.IsButtonUnlocked(button) || Player.MainPlayer.GetHotkey(button) != skillId) continue;

            UserSkillManager.SendHotKey((int)button, skillId);
            return;
        }
    }

    [On]
    private static void TakeSkills(RoleReceived received)
    {
        received.Record.passiveSkill.ForEach(UserSkillManager.Instance.AddNewPassiveSkill);
        foreach (HotKey hotKey in received.Record.hotKey)
            UserSkillManager.Instance.AddNewHotKey(hotKey.key, hotKey.value);
    }
}
