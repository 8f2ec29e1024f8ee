/*
 * Takes a played effect from its delay to its end. PlayEffect runs InitData, which fixes place,
 * goal and lifetime, and then Step, which Update repeats on later frames. Step lets Show move the
 * phase from Delayed to Running, counts the time down and, through Advance, moves a missile until
 * Land or Destroy ends the flight. A looping effect stays in Resting after Show, so it is stepped
 * no more.
 */
namespace Kel;

// How an effect goes: it waits, shows itself, flies and lands.
public partial class Effect
{
    private void InitData(bool resetPos)
    {
        SceneObject world = PoolManager.Instance.RootObject;
        if (resetPos && Object.Parent != world) LocalPosition = Vector3.Zero;
        if (SkillEffectType == SkillEffectType.AOE) Position = skillEffectPosition;
        if (EffectPointType == EffectPointType.BodyPointFollow)
        {
            Object.LocalRotation = Quaternion.Identity;
            SkillEffectType = SkillEffectType.Normal;
        }
        else
        {
            SetParent(world, clear: false);
        }

        // Comes after the placing above, since the EndPos setter takes its height from Position.
        if (MaxDistance > 0 && Owner.Exists())
        {
            Vector3 heading = SkillEffectType == SkillEffectType.Ballistic && Name == AimedByVector
                ? Dir
                : Owner.Object.Forward;
            EndPos = Owner.GetBindPos(BindPoints.Medium).Position + heading * MaxDistance;
        }

        Loop &= !Flies;
        // Without a set time the body decides: emitters of 1.5 seconds give 3, the lower bound.
        if (!Loop && LastTime == 0) LastTime = Math.Clamp(LengthOfBody(), ShortestDerivedTime, MAXTIME);
    }

    private float LengthOfBody()
    {
        float longest = 0;
        foreach (Component part in MainModel?.GetAllBelow<Component>(includeInactive: true) ?? [])
        {
            if (part is ParticleEmitter { Recipe: var recipe })
            {
                longest = Math.Max(longest, recipe.Delay + recipe.Duration + recipe.Life.Max);
            }
        }

        return longest;
    }

    private void Step()
    {
        // Keeps Update from stepping again in the frame in which PlayEffect has already done so.
        steppedIn = Time.FrameCount;
        if (phase == Phase.Delayed && Time.Now >= showsAt - SameMoment) Show();
        if (phase != Phase.Running) return;

        // One of no kind lasts its time whatever becomes of its body.
        if (SkillEffectType == SkillEffectType.NONE)
        {
            if (Time.Now >= showsAt + LastTime - SameMoment) Destroy();
        }
        else if (IsLive && Advance())
        {
            LastTime -= Time.DeltaTime;
        }
        else
        {
            Destroy();
        }
    }

    private void Show()
    {
        phase = Phase.Resting;
        if (!MainModel.Exists()) return;

        MainModel.SetActive(true);
        if (CanPlaySound) SoundManager.Instance.Play2DSound(Sound);
        if (Loop) return;

        if (LastTime > MAXTIME)
        {
            LastTime = MAXTIME;
            Log.Error($"特效 {Name} 持续时长超过了60秒");
        }

        if (SkillEffectType is not (SkillEffectType.NONE or SkillEffectType.Follow) && IsLive)
        {
            // Keeps the effect alive until its last hurt is due, even where that is later than its
            // own time.
            LastTime = Math.Max(LastTime, skillHurt.LastHurtTime);
        }

        phase = Phase.Running;
    }

    private bool Land()
    {
        if (!ShowLanding(true)) return false;

        // No longer a flight, so Step only counts down the landing's seconds.
        SkillEffectType = SkillEffectType.Normal;
        LastTime = LandingSeconds;
        return true;
    }

    /// <returns>False for a body that has no landing.</returns>
    private bool ShowLanding(bool shown)
    {
        // Init passes false, which turns a pooled body that has burst back into its flying form.
        if (MainModel?.Find(LandingPart) is not { } landing) return false;

        landing.SetActive(shown);
        MainModel.Find(FlightPart)?.SetActive(!shown);
        return true;
    }

    /// <returns>False when a flight is over.</returns>
    private bool Advance()
    {
        if (!Flies) return true;
        if (SkillEffectType == SkillEffectType.Follow && !Target.Exists()) return false;

        Vector3 goal = EndPos;
        if (Position.DistanceXZ(goal) <= ArrivedWithin) return Land();

        // Never past the goal, however long the frame.
        Vector3 way = goal - Position;
        if (SkillEffectType == SkillEffectType.Follow) LookAt(goal);
        // With speed 10, a frame of 0.05 seconds and 2 left, it covers a quarter of the way. The
        // arrival check above keeps the length from being zero.
        Position += way * Math.Min(1, Speed * Time.DeltaTime / way.Length());
        return true;
    }
}
