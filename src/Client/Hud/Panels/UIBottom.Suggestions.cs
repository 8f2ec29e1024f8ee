/*
 * Offers suggested equipment on a card, one piece at a time, from ChangeEquipmentList, which is
 * keyed by slot. SetEquimentShow fills the card and remembers the piece in curshowequimentgood.
 * Wearing or dismissing it leads to ShowNextCheckeQuipment, which drops that slot and shows the
 * first piece left. When none is left, or on an arena map, DropSuggestions clears both the list
 * and the card.
 */
using com.proto;

namespace Kel;

/// <summary>A better piece for one slot, as the bottom panel shows it.</summary>
public sealed partial class ChangeEquipment
{
    public string name = "";
    public string icon = "";

    /// <summary>The sprite of its quality's frame.</summary>
    public string level = "";

    /// <summary>The gain in fight value.</summary>
    public int fight;

    /// <summary>
    /// Also the key by which ShowNextCheckeQuipment takes the piece off the list.
    /// </summary>
    public EquipPos pos;
    public byte Quality;
    public int GraphicsID;
    public long id;
    public int PackegPos;
}

// Suggests the equipment that a script hands over, one slot after the other. What the bag finds by
// itself is offered by UIChangeEquip.
public sealed partial class UIBottom
{
    private const int FightValueText = 700162;
    private const int WearQuestionText = 720373;
    private const int NotAsHeroUse = 10;

    public readonly OrderedDictionary<EquipPos, ChangeEquipment> ChangeEquipmentList = [];

    private SceneObject ChangeEquiment => field ??= Find("ChangeEquiment");
    private ChangeEquipment? curshowequimentgood;

    public void SetEquimentShow(ChangeEquipment? suggestion)
    {
        if (suggestion is null) return;
        // The arena takes no suggestions, and one that arrives there also discards those still
        // waiting.
        if (SceneManager.Instance.CurMapType == (int)MapType.ARENA)
        {
            DropSuggestions();
            return;
        }

        curshowequimentgood = suggestion;
        ChangeEquiment.SetActive(true);
        Find<Sprite>("ChangeEquiment/goods/good").SpriteName = suggestion.icon;
        Find<Sprite>("ChangeEquiment/goods/level").SpriteName = suggestion.level;
        Find<Label>("ChangeEquiment/name").Text = $"{DataManager.Instance.GetNameColor(suggestion.Quality)}{suggestion.name}[-]";
        Find<Label>("ChangeEquiment/fight").Text = $"{LanguageTemplateData.GetString(FightValueText)} +{suggestion.fight}";
    }

    public void ShowNextCheckeQuipment()
    {
        // Removal goes by slot, so whatever the list holds for that slot leaves with the shown
        // piece.
        if (curshowequimentgood is { } shown) ChangeEquipmentList.Remove(shown.pos);
        if (ChangeEquipmentList.Count > 0) SetEquimentShow(ChangeEquipmentList.GetAt(0).Value);
        else DropSuggestions();
    }

    private void SendWearEquimen()
    {
        // A piece with use type 10 is not requested while the player is a hero, and its card
        // stays. If no template is found, the pattern fails and the request goes ahead.
        bool isBarred = Player.MainPlayer.IsBeHero
            && GoodsTemplateData.FindTemplate(curshowequimentgood?.GraphicsID ?? 0) is { q_UseType: NotAsHeroUse };
        if (!isBarred) ReqWearEquiment();
    }

    private void ReqWearEquiment()
    {
        // With no piece on the card there is nothing to send. OnMessageBox also comes here, after
        // an OK.
        if (curshowequimentgood is not { } piece) return;

        new ReqUseGoodBackpackMessage
        {
            useType = (int)GoodUseType.EquipMent,
            gID = piece.id,
            modeID = piece.GraphicsID,
            count = 1,
            gridId = piece.PackegPos,
        }.Send();
        // Moves on at once, without waiting for the server's answer.
        ShowNextCheckeQuipment();
    }

    private void DropSuggestions()
    {
        ChangeEquipmentList.Clear();
        curshowequimentgood = null;
        ChangeEquiment.SetActive(false);
    }
}
