namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class UIAchievement
{
    public static void valueChage(int value, Sprite sprite, Label label) =>
        (sprite.SpriteName, label.Color) = value == 1 ? ("Button_xuanzhong2", Color.White) : ("Botton_anniu2", Color.FromBytes(59, 29, 12));
}
