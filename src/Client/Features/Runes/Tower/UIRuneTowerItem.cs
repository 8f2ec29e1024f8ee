/*
 * Fills the storeys of the tower's picture and the lines of its ranking with what UIRuneTower
 * hands them. A storey also remembers its floor, which the page reads back when the row is centred
 * or has to be matched with the next floor.
 */
namespace Kel;

/// <summary>One storey of the tower's picture.</summary>
public sealed class UIRuneTowerItem : RowController
{
    /// <summary>0 while it is not used.</summary>
    public int Floor { get; private set; }

    public void SetInfo(int floor, bool isLock, bool isTop)
    {
        Floor = floor;
        Find<Label>("Floor").Text = RuneText.Floor.Format(floor);
        Find("LockIcon").SetActiveScale(isLock);
        // Marks the floor after the highest one unlocked, so with 7 unlocked it is floor 8.
        Find("TobeFight").SetActive(floor == Player.MainPlayer.RuneTowerUnlockFloor + 1);
        Find("TowerTop").SetActiveScale(isTop);
        // Of top, body and bottom just one is shown, and top comes first: in a tower of a single
        // floor, floor 1 is drawn as the top.
        Find("TowerBody").SetActiveScale(!isTop && floor != 1);
        Find("TowerBottom").SetActiveScale(!isTop && floor == 1);
    }

    public void Reset() => Floor = 0;
}

/// <summary>One line of the tower's ranking.</summary>
public sealed class UIRuneTowerRankItem : UIController
{
    private static readonly Color textColor = Color.FromBytes(254, 119, 18);

    public void SetInfo(com.proto.RankInfo climber)
    {
        int place = climber.rankNum;
        // The answer decides two things below: a medal takes the place of the written number, and
        // it gives the three texts their special colour.
        bool hasMedal = Find<Sprite>("RankIcon").ShowMedal(place);
        Find<Sprite>("Bg").ShowStripe(place);
        Find("RankIndex").SetActiveScale(!hasMedal);
        Find<Label>("RankIndex").Text = $"{place}";
        Find<Label>("VipInfo").Text = $"V{climber.vipLevel}";

        Write("Name", climber.name);
        Write("FloorNum", RuneText.Floor.Format(climber.plies));
        Write("Power", $"{climber.fight}");

        void Write(string label, string text)
        {
            Find<Label>(label).Text = text;
            Find<Label>(label).Color = hasMedal ? textColor : Color.White;
        }
    }
}
