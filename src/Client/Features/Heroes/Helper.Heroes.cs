/*
 * Turns a hero's position and quality numbers into sprite names; an unlisted position falls back
 * to Icon_attack, and quality 3, like an unlisted one, to S.
 */
namespace Kel;

public sealed partial class Helper
{
    public string GetHeroPosition(int i) => i switch
    {
        2 => "Icon_defence",
        3 => "Icon_control",
        4 => "Icon_assist",
        _ => "Icon_attack",
    };

    public string GetHeroQualitySprite(int i) => i switch
    {
        0 or 1 or 2 => "a",
        4 => "Icon_ss",
        5 => "Icon_sss",
        _ => "S",
    };
}
