namespace Kel;

/// <summary>The tip of a buff: what it is called, what it does, and for how long.</summary>
public sealed class BuffItem : UIController
{
    private Sprite iconSprite = null!; // bound in Init, as all widgets here
    private Label nameLabel = null!;
    private Label buffDesc = null!;
    private Label lv = null!;
    private Label labelTime = null!;
    private BasicBuff? _buff;

    public override bool Init()
    {
        iconSprite = Find<Sprite>("icon");
        nameLabel = Find<Label>("name");
        buffDesc = Find<Label>("buffDesc");
        lv = Find<Label>("lv");
        labelTime = Find<Label>("time");
        return base.Init();
    }

    public override void Update()
    {
        if (_buff is not null && Object.IsShown) ShowTime(_buff);
    }

    public void SetTipItemData(BasicBuff buff)
    {
        if (buff.buffData is not { } row) return;

        (_buff, iconSprite.SpriteName) = (buff, buff.Icon);
        nameLabel.Text = LanguageTemplateData.GetString(row.q_buffname);
        buffDesc.Text = LanguageTemplateData.GetString(row.q_bufflanguage);
        lv.Text = FightTexts.BuffLevel.Format(row.q_buff_level);
        ShowTime(buff);
    }

    private void ShowTime(BasicBuff buff)
    {
        buff.RemainderTime = buff.SecondsLeft;
        labelTime.Text = buff.IsEndless ? "" : Helper.Instance.SetLastTimeShow(buff.RemainderTime, ClockForm.HoursIfAny);
    }
}
