using com.proto;

namespace Kel;

/// <summary>
/// One buff on one creature, as the server has reported it. Once the creature has lost it, the record
/// may stand for another.
/// </summary>
public sealed class BasicBuff
{
    // PERF: a crowd's fight brings new buffs all the time.
    private static readonly Stack<BasicBuff> Spare = [];

    public BuffTemplate? buffData;
    public string Icon = "";

    /// <summary>The seconds that were left when the report came.</summary>
    public long RemainderTime;

    /// <summary>In server time; -1 for a buff without an end.</summary>
    public long endTime;

    public BasicBuff(long id, int modelid, int type, int lv, long remainderTime, int overlay, long value, int changemode, long endTime) =>
        Fill(id, modelid, type, lv, remainderTime, overlay, value, endTime);

    private BasicBuff()
    {
    }

    public long ID { get; set; }

    public int ModelID { get; set; }

    public int BuffType { get; set; }

    public int Level { get; set; }

    public int BuffOverlay { get; set; }

    public long BuffValue { get; set; }

    public MapObject? Owner { get; set; }

    public bool IsEndless => endTime == -1;

    public bool HasRunOut => !IsEndless && endTime <= GameApp.ServerTime;

    /// <summary>Whole seconds, and never below 0.</summary>
    public long SecondsLeft => Math.Max(endTime - GameApp.ServerTime, 0) / 1000;

    public bool CanMove => buffData is { CanMove: true };

    public bool CanBeSelect => buffData is { CanBeSelect: true };

    /// <summary>What it adds to experience, in ten-thousandths.</summary>
    public float ExpRate => AddonInfo.GetAddonInfoList(buffData?.q_ability, 0)
        .Find(static addon => addon.type == (int)EGOODS_ADDON_PRO.EXP_RATE)?.min ?? 0;

    public static BasicBuff From(BuffAttribute report)
    {
        BasicBuff buff = Spare.TryPop(out BasicBuff? spare) ? spare : new BasicBuff();
        long seconds = Math.Max(report.remain - GameApp.ServerTime, 0) / 1000;
        buff.Fill(report.buffId, report.modelId, report.bufftype, report.bufflv, seconds, report.overlay, report.value, report.remain);
        return buff;
    }

    public void Update(BasicBuff newer)
    {
        RemainderTime = newer.RemainderTime;
        BuffValue = newer.BuffValue;
        Level = newer.Level;
        endTime = newer.endTime;
    }

    public void PlayBuffEffect() => Owner?.PlayBuffEffect(this);

    /// <summary>Takes its aura away, and plays its last effect.</summary>
    public void Clear()
    {
        Owner?.DestroyAura(ID);
        PlayEffectByExit();
    }

    public void PlayEffectByExit()
    {
        if (buffData is { q_overeffect: not 0 }) Owner?.PlayEffect(buffData.q_overeffect, null, BindPoints.Feet);
    }

    /// <summary>Lets the record serve the next report.</summary>
    internal void Recycle()
    {
        Owner = null;
        Spare.Push(this);
    }

    private void Fill(long id, int modelid, int type, int lv, long remainderTime, int overlay, long value, long end)
    {
        ID = id;
        ModelID = modelid;
        BuffType = type;
        Level = lv;
        BuffOverlay = overlay;
        BuffValue = value;
        RemainderTime = remainderTime;
        endTime = end;
        buffData = BuffTemplateData.GetTemplate(modelid, lv);
        Icon = buffData.q_bufficon;
    }
}
