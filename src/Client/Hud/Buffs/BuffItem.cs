/*
 * Shows the tip of one buff. SetTipItemData fills in the icon and texts once and keeps the buff,
 * and Update then rewrites only the time while the tip is shown.
 */
namespace Kel;

/// <summary>The tip of a buff: what it is called, what it does, and for how long.</summary>
public sealed class BuffItem : UIController
{
    private Sprite iconSprite => field ??= Find<Sprite>("icon");
    private Label nameLabel => field ??= Find<Label>("name");
    private Label buffDesc => field ??= Find<Label>("buffDesc");
    private Label lv => field ??= Find<Label>("lv");
    private Label labelTime => field ??= Find<Label>("time");
    private BasicBuff? _buff;

    public override void Update()
    {
        if (_buff is not null && Object.IsShown) ShowTime(_buff);
    }

    public void SetTipItemData(BasicBuff buff)
    {
        // A buff without a data row changes nothing, so the tip keeps the buff it had before.
        if (buff.buffData is not { } row) return;

        _buff = buff;
        iconSprite.SpriteName = buff.Icon;
        nameLabel.Text = LanguageTemplateData.GetString(row.q_buffname);
        buffDesc.Text = LanguageTemplateData.GetString(row.q_bufflanguage);
        lv.Text = FightTexts.BuffLevel.Format(row.q_buff_level);
        ShowTime(buff);
    }

    private void ShowTime(BasicBuff buff)
    {
        // The seconds are also written back into the buff, and the text is made from that stored
        // value.
        buff.RemainderTime = buff.SecondsLeft;
        // An endless buff gets an empty text, which also wipes the time of the buff shown before.
        labelTime.Text = buff.IsEndless
            ? ""
            : Helper.Instance.SetLastTimeShow(buff.RemainderTime, ClockForm.HoursIfAny);
    }
}
