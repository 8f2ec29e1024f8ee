/*
 * Draws the rows of the tower's ranking and the tower's reward icons. A party's row receives its
 * data through SetData, writes rank, floors and score, and passes the party's members on to a
 * nested row for each player. ShowClimb is static because UILockDemonTower uses it for the
 * player's own line as well.
 */
using com.proto;

namespace Kel;

/// <summary>A row of the tower's ranking: one party.</summary>
public sealed class UILDTRankItem : UIController
{
    /// <summary>
    /// Scores are shown in whole thousands; the division drops the rest, so 12999 becomes 12.
    /// </summary>
    private const int ScoreUnit = 1000;

    private RankData _data = new();

    public static void ShowClimb(SceneObject row, int floors, long score)
    {
        row.Write("labelLayer", DungeonUiText.Floors.Format(floors));
        row.Write("labelScore", DungeonUiText.Score.Format(score / ScoreUnit));
    }

    public void SetData(RankData data)
    {
        _data = data;
        UpdateUI();
    }

    public void UpdateUI()
    {
        Find<Label>("labelRank").Text = $"{_data.rank}";
        ShowClimb(Object, _data.layer, _data.score);

        var plate = Find<Sprite>("rankPlate");
        (Find<Sprite>("itemCheck").SpriteName, plate.SpriteName) = _data.rank switch
        {
            1 => ("dengjijianbian (3)", "dengjikuang (2)"),
            2 => ("dengjijianbian (2)", "dengjikuang (3)"),
            3 => ("dengjijianbian (1)", "dengjikuang (1)"),
            _ => ("", "dengjikuang (4)"),
        };
        // Comes after the choice of picture, because the plates differ by rank and the size is
        // taken from the one just set.
        plate.FitToPicture();

        // Not by ShowCells, which would scroll the ranking back.
        Find<GridLayout>("Grid").ShowRows(_data.players, static (cell, player) => cell.Get<UILDTRankPlayerItem>()!.SetData(player));
    }
}

/// <summary>One member of a ranked party.</summary>
public sealed class UILDTRankPlayerItem : UIController
{
    private PlayerData _data = new();

    public void SetData(PlayerData data)
    {
        _data = data;
        UpdateUI();
    }

    public void UpdateUI()
    {
        Find<Sprite>("playerHeadIcon").SpriteName = Helper.Instance.GetHeadIconByOcc(_data.job, _data.sex);
        Find("teamLeaderIcon").SetActive(false);
        Find<Label>("playerName").Text = _data.name;
        Helper.SetLevelAndBg(_data.level, Find<Label>("lvLabel"), Find<Sprite>("lvPlate"));
    }
}

/// <summary>A reward of the tower, which opens its tips.</summary>
public sealed partial class UILDTRewardItem : UIController, IClickHandler
{
    /// <summary>
    /// Null when the goods id has no template; the item is then hidden and a click does nothing.
    /// </summary>
    private GoodsTemplate? _goods;

    public void OnClick()
    {
        if (_goods is not null) UIManager.Instance.ShowGoodsTips(_goods, ShowType.SHOW_OTHER);
    }
}
