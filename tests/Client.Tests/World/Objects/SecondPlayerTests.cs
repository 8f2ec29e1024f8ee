/*
 * Runs the client against the local server together with a second, headless client, and checks
 * what passes between the two. The other's moves must show on its role here, and the player's own
 * jump must arrive there as messages. Meet brings both into the world and returns once the other's
 * model is present; the caller disposes of the client it gets. The tests on the stick and on the
 * glowing weapon enter the world by themselves.
 */
using com.proto;
using Kel.LocalServer;
using static Kel.PersonBaseStatus;

namespace Kel.Tests;

/// <summary>Two players on the local server, and what each sees of the other.</summary>
public sealed class SecondPlayerTests : ClientTest
{
    [Fact]
    public void The_run_of_the_other_is_seen_at_once_and_goes_at_an_even_pace()
    {
        using HeadlessClient other = Meet();
        RoleObject seen = GameObjectManager.Instance.FindMapObject<RoleObject>(other.RoleId)!;
        Vector3 start = seen.Position;
        // The way covered in one second, which makes the positions below simple multiples of it.
        Vector3 ahead = Vector3.UnitZ * WorldMeasures.MetresPerSecond(seen.Speed);
        other.Move(start, (int)MOVE_PATROL, start + ahead * 2);
        // The short limit is part of the test: the run has to show within 0.2 seconds, not just at
        // some time.
        RunUntil(() => seen.Position != start, seconds: 0.2f);

        // As with the stick: a new aim every second, two seconds ahead.
        for (int second = 1; second <= 3; second++)
        {
            for (int frame = 0; frame < MathF.Round(1 / FrameLoop.DrivenStep); frame++)
            {
                Vector3 before = seen.Position;
                Frames();
                // Holds for the frames right after a new aim as well, so a renewed course may
                // cause neither a stutter nor a leap of more than 2 millimetres.
                Assert.Equal(ahead.Z * FrameLoop.DrivenStep, seen.Position.Z - before.Z, 0.002f);
            }

            other.Move(start + ahead * second, (int)MOVE_PATROL, start + ahead * (second + 2));
        }

        // A move without status or aim is the stop. It names the place that three seconds of
        // running have reached.
        other.Move(start + ahead * 3);
        Seconds(0.5f);
        Assert.Equal(0, seen.Position.DistanceXZ(start + ahead * 3), 0.05f);
        Assert.True(seen.IsInBehaviourType(BehaviourType.Idle));
    }

    [Fact]
    public void The_own_jump_has_four_leaps_which_the_server_passes_on()
    {
        using HeadlessClient other = Meet();
        Player me = Player.MainPlayer;
        Vector3 start = me.Position;
        float highest = start.Y;
        me.DoJump();
        // Jump is pressed again every tenth of a second until the landing, far more often than
        // there are leaps, so surplus presses must be ignored. The count ends the loop after 10
        // seconds if no landing comes.
        for (int press = 0; press < 100 && me.IsJump; press++)
        {
            me.DoJump();
            Seconds(0.1f);
            highest = Math.Max(highest, me.Position.Y);
        }

        Seconds(0.3f);
        // Reads the stages from the messages that reached the other client, not from the player
        // here, so it also proves that the server passed them on.
        IEnumerable<PersonBaseStatus> stages = other.Take<ResMapObjectSyncMessage>().SelectMany(sync => sync.absInfos)
            .Where(record => record.id == me.ID).Select(record => StateWord.BaseOf(record.status)).Where(StateWord.IsJumpStage);
        Assert.Equal([DODGE_START, DODGE_JUMP_2, DODGE_JUMP_3, DODGE_JUMP_4, DODGE_FALL], stages);
        Assert.True(highest > start.Y + 6);
        Assert.Equal(0, Vector3.Distance(me.Position, me.Position.OnGround()), 0.01f);

        // After the landing an ordinary run must work again, which it would not if the jump still
        // held the player.
        me.RunTo(start + Vector3.UnitZ);
        Seconds(4);
        Assert.Equal(0, me.Position.DistanceXZ(start + Vector3.UnitZ), 0.05f);
    }

    [Fact]
    public void With_the_stick_held_the_run_goes_on_right_after_a_landing()
    {
        EnterWorld();
        Player me = Player.MainPlayer;
        Vector2 pad = WidgetScreen.ToPointer(Stage.FindAll<Joystick>()[0].Object.Position);
        Input.Post(InputEvent.Press(pad, PointerButton.Left));
        // The pointer is dragged off the centre and not released, so the stick stays held through
        // the jump and the landing.
        Input.Post(InputEvent.Move(pad + new Vector2(0, 200)));
        RunUntil(() => me.IsInBehaviourType(BehaviourType.Run), seconds: 0.2f);
        me.DoJump();
        RunUntil(() => !me.IsJump);
        Vector3 landing = me.Position;
        Seconds(0.2f);
        // Half a metre within 0.2 seconds leaves no room for a pause after the landing.
        Assert.True(me.IsInBehaviourType(BehaviourType.Run) && me.Position.DistanceXZ(landing) > 0.5f);
    }

    [Fact]
    public void A_strengthened_weapon_glows_at_first_sight_and_in_the_window_that_looks_at_its_owner()
    {
        using var other = HeadlessClient.InWorld(Server, "同行");
        // The level is set on the server before the player enters, so the glow must come with the
        // first data about the other and not from a later change.
        Server.Roster.Find(other.RoleId)!.SlotLevels[(int)EquipPos.WEAPON] = 20;
        EnterWorld();
        RoleObject? seen = null;
        RunUntil(() => (seen = GameObjectManager.Instance.FindMapObject<RoleObject>(other.RoleId))?.Weapon?.MainModel is not null);
        Assert.Equal(2, Lights(seen!));

        UIManager.Instance.OpenCharacterUI(seen!, ECharaType.ECT_CHARACTER);
        RunUntil(() => UICharacter.Instance?.roleObject?.Weapon?.MainModel is not null);
        // The window shows a role object of its own, so the glow has to be carried over to that
        // second weapon as well.
        Assert.Equal(2, Lights(UICharacter.Instance!.roleObject!));

        // Waits a moment for the glow to be attached, then counts the enabled mesh parts of the
        // weapon that are drawn with the halo shader.
        static int Lights(RoleObject role)
        {
            Seconds(0.3f);
            return role.Weapon!.MainModel!.GetAllBelow<MeshRenderer>()
                .Count(part => part.Enabled && part.SharedMaterial!.Shader == ShaderLibrary.Halo);
        }
    }

    /// <summary>
    /// The player enters first, so the other one arrives in a world that is already being watched.
    /// </summary>
    private HeadlessClient Meet()
    {
        EnterWorld();
        var other = HeadlessClient.InWorld(Server, "同行");
        RunUntil(() => GameObjectManager.Instance.FindMapObject<RoleObject>(other.RoleId)?.MainModel is not null);
        return other;
    }
}
