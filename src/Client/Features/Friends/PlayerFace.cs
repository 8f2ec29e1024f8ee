/*
 * Fills a portrait from a player's record or from plain values, finding its sprites and label
 * once, by name, under the given object.
 */
namespace Kel;

/// <summary>The shared portrait piece, showing a player's head and level.</summary>
internal sealed class PlayerFace(Sprite icon, Sprite ring, Sprite badge, Label level)
{
    public PlayerFace(SceneObject portrait) : this(portrait.Part<Sprite>("Icon"), portrait.Part<Sprite>("Ring"),
        portrait.Part<Sprite>("Badge"), portrait.Part<Label>("Badge/Level"))
    {
    }

    /// <summary>The mark beside a speaker's name.</summary>
    public static string VipTag(int vip) => GameApp.HidesSensitiveUI ? "" : $"V{vip}";

    public void Show(RelationObject player, bool grey = false) => Show(player.HeadIcon, player.level, grey);

    public void Show(string headIcon, int playerLevel, bool grey = false)
    {
        icon.SpriteName = headIcon;
        Helper.SetLevelAndBg(playerLevel, level, badge, reSizeBg: false);
        // Set in both directions, because a row that is used again may still be grey from the
        // player before.
        icon.Grey = ring.Grey = badge.Grey = grey;
    }
}
