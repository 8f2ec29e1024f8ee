namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class Helper
{
    public string GetCampIcon(int m_btCamp) => m_btCamp == 0 ? "" : $"Icon_00{m_btCamp + 16}";

    public static string GetFactionIconName(int _factionType) => _factionType switch
    {
        1 => "Bg_aoxian01",
        2 => "Bg_kuangmo01",
        _ => "",
    };

    /// <summary>Whether two camps go together; camp 0 goes with all.</summary>
    public static bool ComperCamp(byte camp1, byte camp2) => camp1 == 0 || camp2 == 0 || camp1 == camp2;
}
