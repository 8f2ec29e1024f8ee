/*
 * Shows the equipment slots around the mount and lets the chosen piece rise in stars. SetData
 * fills the slots and picks a position, then SetMountEquipInfo shows that piece through ShowPiece
 * and SetStarInfo. ToAdvanceEquip sends a rise and puts up a waiting sign; OnRiseStar takes the
 * sign down and, on success, asks for the mount data anew. When a piece is shown again,
 * SetStarInfo compares it with _last to decide whether there is progress to celebrate.
 */
using com.proto;

namespace Kel;

/// <summary>
/// The page of the mount's equipment: a slot for each position around the mount, and the chosen one's stars.
/// </summary>
public sealed class UIMountEquip : MountPage
{
    private const string SlotPrefix = "Item";
    private const int SlotEffect = 2088;
    private const int WaitSeconds = 3;
    private const int FirstPercentage = 420, LastPercentage = 427;
    private static readonly Vector3 SlotDotPlace = new(30, 30, 0);
    private static readonly Vector3 ButtonDotPlace = new(72, 18, 0);
    private static readonly string[] RiseButtons = ["RiseStar/Btn_Advance", "RiseStar/Btn_AutoAdvance"];

    private readonly Dictionary<int, SceneObject> equipItemDic = [];
    /// <summary>
    /// The chosen position, counted from 1; 0 means none. It is also the position that a rise is
    /// requested for.
    /// </summary>
    private int CurrentSelectedPos;

    /// <summary>What was last shown, and to which character.</summary>
    private (long Player, int Position, int Star, int Progress) _last;

    /// <summary>The mount that unlocks a position.</summary>
    public static MountTemplate? GetActiveMountModelId(int position) =>
        MountTemplateData.Query(row => PackedText.LenientInts(row.q_EqiupPos).Contains(position));

    public override void SetData()
    {
        equipItemDic.Clear();
        // Positions are numbered by the order of the level 0 rows in the table, starting at 1.
        // That order has to agree with the positions the server uses as keys.
        foreach ((int index, MountEquipTemplate first) in MountEquipTemplateData.Rows.Where(row => row.q_saddlelv == 0).Index())
        {
            FillSlot(index + 1, first);
        }

        // A choice made with another character doesn't carry over. SetMountEquipInfo below then
        // gets the position of the highest stage instead.
        if (_last.Player != Me.ID) CurrentSelectedPos = 0;

        bool hasAny = Mounts.ServerMountEquipDic.Count > 0;
        foreach (string part in (string[])["EquipInfo", "AdditiveAttribute", "StarInfo", "RiseStar"])
            Find(part).SetActive(hasAny);
        Find("NoMount").SetActive(!hasAny);

        // Without a mount every slot is locked, and the page says why.
        if (hasAny) SetMountEquipInfo(CurrentSelectedPos != 0 ? CurrentSelectedPos : Mounts.CurrentMaxStageEquipPos);
        else MarkChosen();

        ModelView view = Find<ModelView>("EquipRang/ModelRoot");
        if (MountTemplateData.FindTemplate(Me.AdvanceMountId) is { } mount)
            view.Show(mount.q_model, EModelUIType.EMUIT_Mount_Equip);
        else view.Clear();
    }

    public void SetMountEquipInfo(int position)
    {
        // A locked position only raises a notice. The former choice stays, and with it the piece
        // on show.
        if (!Mounts.ServerMountEquipDic.TryGetValue(position, out MountEquipment? record))
            MountTexts.SlotLocked.Toast();
        else if (equipItemDic.ContainsKey(position) && MountEquipTemplateData.FindTemplate(record.modelId) is { } row)
        {
            CurrentSelectedPos = position;
            ShowPiece(record, row);
            SetStarInfo(record, row);
        }

        // Runs on each path, so the marks agree with CurrentSelectedPos even when the call has
        // changed nothing.
        MarkChosen();
    }

    public void ToAdvanceEquip(bool automatic)
    {
        MsgManager.Instance.ReqMountQHMessage(0, MountGrowth.Equipment, Pace(automatic), CurrentSelectedPos);
        // OnRiseStar hides this sign when the answer comes.
        WindowWaitServer.ShowWaitUI(WaitSeconds);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        // Slots are told apart by the number in their name: "Item3" selects position 3, while a
        // name with no number after the prefix is ignored.
        if (name is "Btn_Advance" or "Btn_AutoAdvance") ToAdvanceEquip(automatic: name == "Btn_AutoAdvance");
        else if (name.StartsWith(SlotPrefix, StringComparison.Ordinal)
            && int.TryParse(name[SlotPrefix.Length..], out int position))
        {
            SetMountEquipInfo(position);
        }
    }

    protected override void ShowStock()
    {
        // The whole page is rebuilt, as a rise can change the slots, the piece and its stars. With
        // no equipment the page is left as it is.
        if (Mounts.ServerMountEquipDic.Count > 0) SetData();
    }

    /// <summary>
    /// True only for an unlocked piece below the top star whose table row exists and whose cost the
    /// player holds.
    /// </summary>
    private static bool CanRise(MountEquipment? record) =>
        record is { star: not Stars }
        && MountEquipTemplateData.FindTemplate(record.modelId) is { } row
        && Readiness.Holding(row.q_consume).IsReady;

    [Hears(nameof(DelegateManager.OnMountEquipRiseStarMessage))]
    private static void OnRiseStar(ResMountQHMessage msg)
    {
        WindowWaitServer.HideWaitUI();
        // State 0 is the success. The new stars aren't in this answer, so they are asked for; any
        // other state just ends the wait.
        if (msg.state == 0) MsgManager.Instance.ReqMountInfoMessage();
    }

    private void MarkChosen()
    {
        foreach ((int place, SceneObject slot) in equipItemDic)
            slot.Find("selected")!.SetActive(place == CurrentSelectedPos);
    }

    private void FillSlot(int position, MountEquipTemplate first)
    {
        string path = $"EquipRang/{SlotPrefix}{position}";
        // A position that has no object in the layout is skipped and stays out of equipItemDic, so
        // it can't be chosen either.
        if (Object.Find(path) is not { } slot) return;

        equipItemDic[position] = slot;
        MountEquipment? record = Mounts.ServerMountEquipDic.GetValueOrDefault(position);
        Sprite icon = Find<Sprite>($"{path}/icon");
        icon.SpriteName = first.q_icon;
        icon.Color = record is null ? Color.Black : Color.White;
        Find($"{path}/lock").SetActive(record is null);
        // An unlocked slot carries the name of its piece, a locked one the mount that unlocks it,
        // or nothing if no mount does.
        Write($"{path}/active", record is not null ? LanguageTemplateData.GetString(first.q_saddlename)
            : GetActiveMountModelId(position) is { } mount ? MountTexts.UnlockedBy.Format(mount.MountName) : "");
        // The check holds on to the record of this filling. If the record is replaced in the
        // dictionary, the slot has to be filled again for the dot to follow.
        icon.ShowDotWhile(() => CanRise(record), SlotDotPlace);
    }

    private void ShowPiece(MountEquipment record, MountEquipTemplate row)
    {
        Find<Sprite>("EquipInfo/Item/icon").SpriteName = row.q_icon;
        Write("EquipInfo/Lb_Name", LanguageTemplateData.GetString(row.q_saddlename));
        Write("EquipInfo/Lb_power/fight/fightValue", $"{record.fight}");
        Write("EquipInfo/Lb_Active/Lb_value", LanguageTemplateData.GetString(row.q_tiaojian));

        MountEquipTemplate? next = MountEquipTemplateData.FindTemplate(record.modelId + 1);
        // The next model id may belong to another position or not exist at all. Either way this
        // piece is the last of its line, and a missing row counts because null differs from any
        // position.
        bool isLast = next?.q_equipPos != row.q_equipPos;
        Find<GridLayout>("AdditiveAttribute/Grid").ShowUpgrade(
            DataManager.Instance.GetAddonInfoList(row.q_property),
            isLast ? [] : DataManager.Instance.GetAddonInfoList(next!.q_property),
            (name, now, next) =>
            {
                // An attribute that only the next piece has is shown as 0 now, with its full
                // amount as the gain.
                string value = Valued(Helper.Back_Addinfor(now ?? new AddonInfo(next!.type, 0)));
                return isLast
                    ? (Named(name), $"{value} {Gained($"({MountTexts.Full.Format()})")}", value)
                    : (Named(name), $"{value} {Gained(IncreaseOf(now, next))}", next is null ? "" : Valued(Shown(next.type, next.max)));
            });
    }

    /// <summary>
    /// Compares both ends of the range. From 100-200 to 150-250 both grow by 50, giving "(+50)"; to
    /// 150-260 they grow by 50 and 60, giving "(+50-60)". A missing present value counts as 0, and
    /// a missing next one gives "(+0)".
    /// </summary>
    internal static string IncreaseOf(AddonInfo? now, AddonInfo? next)
    {
        if (next is null) return "(+0)";

        int one = next.min - (now?.min ?? 0);
        int other = next.max - (now?.max ?? 0);
        return one == other
            ? $"(+{Shown(next.type, one)})"
            : $"(+{Shown(next.type, Math.Min(one, other))}-{Shown(next.type, Math.Max(one, other))})";
    }

    /// <summary>
    /// Types 420 to 427 are held in hundredths of a percent: 1225 becomes 12.25 and is rounded away
    /// from zero to "12.3%", while 500 gives "5%". Other types are written as they are.
    /// </summary>
    private static string Shown(int type, int value) => type is >= FirstPercentage and <= LastPercentage
        ? $"{Math.Round(value / 100m, 1, MidpointRounding.AwayFromZero):0.#}%"
        : $"{value}";

    private void SetStarInfo(MountEquipment record, MountEquipTemplate row)
    {
        bool isFull = record.star == Stars;
        ShowStars(MountTexts.Stars.Format(record.star), record.star, record.progress, row.q_starnumber);
        Find("StarInfo/StarBar").SetActive(!isFull);
        Find("RiseStar/Grid").SetActive(!isFull);
        Find("RiseStar/Heading").SetActive(!isFull);
        Find<CostRow>("RiseStar/Grid").Show(Prices.InFull, Amount.Of(row.q_consume));
        foreach (string button in RiseButtons)
        {
            // The top star is tested before the cost, so a full piece gives that as the reason
            // whatever the bag holds.
            Find(button).Offer(() => isFull ? Readiness.Not(NotReadyText.AtTop) : Readiness.Holding(row.q_consume), ButtonDotPlace);
        }

        (long Player, int Position, int Star, int Progress) last = _last;
        // Stored before the comparison, so that each showing becomes the measure for the next. A
        // first look at a piece, another position or another character only sets it and celebrates
        // nothing.
        _last = (Me.ID, record.pos, record.star, record.progress);
        if ((last.Player, last.Position) != (Me.ID, record.pos) || last == _last) return;

        CelebrateProgress();
        // Going from star 3 to 4 passes this line; progress within star 3 doesn't, and neither
        // does a fall back to star 0.
        if (record.star == 0 || record.star == last.Star) return;

        CelebrateStar(record.star);
        UIManager.Instance.PlayUIEffect(
            SlotEffect, equipItemDic[record.pos], equipItemDic[record.pos].Find("icon")!.Get<Sprite>());
    }
}
