namespace Kel;

/// <summary>The hero that a role has turned into. The role's own status components animate it.</summary>
public sealed class HeroObject : AnimalObject
{
    public RoleObject? Role { get; set; }

    /// <summary>Setting it loads the hero's model.</summary>
    public HeroTemplate? HeroData
    {
        get;
        set
        {
            if (value is null || value == field) return;

            field = value;
            SetModelID(value.q_featureid);
        }
    }

    public override bool OnModelLoad(SceneObject? go)
    {
        if (!base.OnModelLoad(go) || !Role.Exists()) return false;

        if (HeroData is { q_voice: not "" } row && Role.IsMainRole()) Play2DSound(row.q_voice);
        int ring = Role.GetSelectEffectID();
        Role.DestroyEffect(effect => effect.EffectID != ring);
        Role.OnFormChanged();
        return true;
    }

    public override void OnModelDestroy(SceneObject? old)
    {
        if (old.Exists() && Role?.HudHead is { } head && head.Object.IsWithin(old))
            head.Object.SetParentWithLayer(Role.Object);
        base.OnModelDestroy(old);
    }
}
