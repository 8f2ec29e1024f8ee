/*
 * Runs the effect in which an NPC shrinks, flies to the player as a spark and ends in a glow on
 * him. FlyEffectToPlayer chains the steps through callbacks, and Fly moves the spark frame by
 * frame as a routine on UIManager. The NPC is destroyed at the end, so callers must not count on
 * it afterwards.
 */
using System.Collections;

namespace Kel;

/// <summary>An NPC turns into a spark, which circles into the player.</summary>
internal static class SparkFlight
{
    private const int Glow = 1087;
    private const int Spark = 1088;
    private const float FlightSeconds = 1.5f;
    private const float DegreesPerSecond = 500;
    private const int SparkMilliseconds = 3000;

    public static void FlyEffectToPlayer(MapObject npc)
    {
        Shine(npc);
        Motions.Scale(npc.Object, new Vector3(0.2f), 0.2f).Then(() =>
            npc.PlayManagerEffect(
                Spark, only: false, spark => UIManager.Instance.StartRoutine(Fly(npc, spark)), BindPoints.Feet, forcedPlay: true));
    }

    private static void Shine(MapObject target) =>
        target.PlayManagerEffect(
            Glow, only: false, static glow => glow.EffectPointType = EffectPointType.BodyPointFollow, BindPoints.Feet);

    private static IEnumerator Fly(MapObject npc, Effect spark)
    {
        Player player = Player.MainPlayer;
        npc.HideModel(true);
        // Three seconds outlast the 1.5 second flight, so the loop ends the spark and not its own
        // lifetime.
        spark.SetLastTime(SparkMilliseconds);
        spark.EffectPointType = EffectPointType.World;
        spark.SkillEffectType = SkillEffectType.NONE;
        spark.Object.SetParent(PoolManager.Instance.RootObject);
        spark.Object.Position = npc.Position;

        SceneObject chest = player.GetBindPos(BindPoints.Chest);
        // Starting 6 units away gives 4 units a second.
        float speed = Vector3.Distance(npc.Position, chest.Position) / FlightSeconds;
        for (float flown = 0; flown < FlightSeconds && spark.Exists() && chest.Exists(); flown += Time.DeltaTime)
        {
            spark.Object.RotateAround(chest.Position, Vector3.UnitY, DegreesPerSecond * Time.DeltaTime);
            Vector3 way = chest.Position - spark.Object.Position;
            // The step is capped at the remaining distance, so the spark cannot overshoot. The
            // chest's position is read each frame, so it follows a moving player.
            spark.Object.Position += way.Normalized() * Math.Min(way.Length(), speed * Time.DeltaTime);
            yield return null;
        }

        if (spark.Exists()) spark.Destroy();
        // Either one may have gone during the flight, and the rest needs both.
        if (!npc.Exists() || !player.Exists()) yield break;

        npc.HideModel(false);
        npc.Object.SetParentWithLayer(player.Object);
        npc.Object.LocalScale = new Vector3(1.5f);
        Motions.Scale(npc.Object, new Vector3(2), 0.5f).Eased(Ease.OutCubic).Then(() =>
        {
            npc.Destroy();
            Shine(player);
        });
    }
}
