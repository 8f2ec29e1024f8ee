namespace Kel;

/// <summary>Keeps an enemy selected, and casts one of the skills that are ready.</summary>
public sealed class AIUseSkill() : AIBase(AIType.UseSkill)
{
    /// <summary>The model id of the monsters to fight; 0 or less for any enemy.</summary>
    public int ModelID { get; set; }

    /// <summary>Asked with <see cref="ModelID"/> whether the fight is over.</summary>
    public Predicate<int>? FinishConditon { get; set; }

    public override void OnStart()
    {
        AutoState.Show(AutoState.Fight);
        base.OnStart();
    }

    public override void Reset()
    {
        base.Reset();
        ModelID = 0;
    }

    // LATER(fight): auto adds AutoSkill as soon as Player.UseSkill is there
    public override AIBase? Update() => FinishConditon?.Invoke(ModelID) == true ? NextAI : null;
}
