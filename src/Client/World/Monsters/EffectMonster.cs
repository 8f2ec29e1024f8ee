namespace Kel;

/// <summary>
/// An effect that the server places on the map: its model id is the effect's, which plays until its time is up.
/// </summary>
public sealed class EffectMonster : MonsterObject
{
    private const int UsualMilliseconds = 2000;

    public override bool CanBeSelect(MapObject? selectObjcet) => false;

    public override bool CanBeHurt() => false;

    /// <summary>The effect is all there is to see of it, so it needs no model to show it on.</summary>
    public override bool CanPlayEffect() => Object.ActiveInHierarchy;

    public override void SetMapObjectData(Snapshot _data)
    {
        base.SetMapObjectData(_data);
        if (Attribute.modelId == 0) return;

        long left = Attribute.disappearTime - GameApp.ServerTime;
        PlayManagerEffect(Attribute.modelId, only: false, PlayOnce, BindPoints.Feet, forcedPlay: false);

        void PlayOnce(Effect effect)
        {
            effect.SetLastTime(left > 0 ? int.CreateSaturating(left) : UsualMilliseconds);
            effect.Loop = false;
            if (EffectTemplateData.FindTemplate(Attribute.modelId) is { Sound: not "" } row) Play3DSound(row.Sound);
        }
    }
}
