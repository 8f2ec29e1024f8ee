using com.proto;

namespace Kel;

/// <summary>One buff on one creature, as the server has reported it.</summary>
public sealed class BasicBuff
{
    public readonly BuffTemplate? buffData;
    public readonly string Icon;

    /// <summary>The seconds that were left when the report came.</summary>
    public long RemainderTime;

    /// <summary>In server time; -1 for a buff without an end.</summary>
    public long endTime;

    public BasicBuff(long id, int modelid, int type, int lv, long remainderTime, int overlay, long value, int changemode, long endTime)
    {
        (ID, ModelID, BuffType, Level, BuffOverlay, BuffValue) = (id, modelid, type, lv, overlay, value);
        (RemainderTime, this.endTime) = (remainderTime, endTime);
        buffData = BuffTemplateData.GetTemplate(modelid, lv);
        Icon = buffData.q_bufficon;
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
        int seconds = (int)((report.remain - GameApp.ServerTime) / 1000);
        return new BasicBuff(
            report.buffId, report.modelId, report.bufftype, report.bufflv, seconds, report.overlay, report.value, report.modelId, report.remain);
    }

    public void Update(BasicBuff newer) =>
        (RemainderTime, BuffValue, Level, endTime) = (newer.RemainderTime, newer.BuffValue, newer.Level, newer.endTime);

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
}
