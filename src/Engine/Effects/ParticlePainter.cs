/*
 * Draws the live particles of one emitter as seen by one camera, writing corners into a span that
 * the emitter has reserved. ParticleEmitter.Submit sizes that span with QuadsOf, builds one
 * painter and calls Paint for each particle. Paint works out size, colour and place from the
 * particle's age, then picks the geometry by the recipe's form. One band writer is shared by the
 * whole run, so a form has to write just as many quads as QuadsOf promises.
 */
namespace Kel.Engine;

/// <summary>Turns an emitter's particles into quads for one camera.</summary>
internal ref struct ParticlePainter(ParticleRecipe recipe, SceneObject emitter, Camera camera, Span<SpriteVertex> corners)
{
    /// <summary>
    /// ParticleRecipe.Tiles accepts only divisors of this, so the division in PaintRing leaves no
    /// remainder.
    /// </summary>
    public const int RingPieces = 24;
    private const int BoltPieces = 12;

    /// <summary>How much the ground may rise for each metre of a flat figure's radius without cutting it.</summary>
    private const float ClearedSlope = 0.05f;

    private readonly Vector3 _right = camera.Object.Right;
    private readonly Vector3 _up = camera.Object.Up;
    private readonly Vector3 _sight = camera.Object.Forward;
    private readonly float _scale = Math.Abs(emitter.WorldScale.X);
    private readonly Matrix4x4 _toWorld = emitter.WorldMatrix;
    private readonly Vector3 _aside = emitter.Right;
    private readonly Vector3 _ahead = emitter.Forward;

    // The ground would cut a straight edge into a cloud, so clouds are drawn a little before their place.
    private readonly float _advance =
        camera.ShowsWorld && recipe.Picture is EffectPicture.Smoke or EffectPicture.Flame or EffectPicture.Fire or EffectPicture.Burst
            ? 1
            : 0;

    /// <summary>
    /// Not readonly, because calls would then work on a copy and lose the writer's place between
    /// particles.
    /// </summary>
    private BandWriter _band = new(corners, recipe.Picture, new Vector4(recipe.Cover, recipe.Glow, 0, 0));

    public static int QuadsOf(ParticleForm form) => form switch
    {
        ParticleForm.Wall or ParticleForm.Arc or ParticleForm.Front => RingPieces,
        ParticleForm.Bolt => BoltPieces,
        _ => 1,
    };

    public void Paint(in Particle particle, float age, Color tint)
    {
        // Stays below 1, since the emitter drops a particle once its age reaches its life.
        float share = age / particle.Life;
        float size = particle.Size * Along(recipe.Grow, share) * _scale;
        float angle = particle.Angle + particle.Spin * age;
        Color shade = Along(recipe.Colors, share) * tint;
        shade = shade with { A = shade.A * Along(recipe.Fade, share) };
        uint color = shade.Packed;
        Vector3 place = particle.PlaceAt(age, recipe);
        // Even an InWorld particle keeps only its origin from birth; its offset still turns and
        // scales with the emitter as it is now.
        Vector3 centre = (recipe.InWorld ? particle.Origin : _toWorld.Translation) + ToWorld(place);

        switch (recipe.Form)
        {
            case ParticleForm.Sprite:
                (float sin, float cos) = MathF.SinCos(angle * Maths.ToRadians);
                _band.AddQuad(
                    centre - _sight * (size * _advance),
                    (_right * cos - _up * sin) * size,
                    (_up * cos + _right * sin) * size * recipe.Aspect,
                    color);
                break;
            case ParticleForm.Spark:
                // The way is taken from where it was 0.02 seconds ago, so drag, acceleration and
                // orbit bend it too.
                Vector3 way = ToWorld(place - particle.PlaceAt(age - 0.02f, recipe)).Normalized();
                _band.AddQuad(centre, Across(way) * size, way * size * recipe.Aspect, color);
                break;
            case ParticleForm.Flat:
                PaintFlat(centre, angle, size, color);
                break;
            case ParticleForm.Wall:
                PaintRing(
                    centre, angle, 360, size, size * (1 + recipe.Lean), Standing(Vector3.UnitY, size, share), shade);
                break;
            case ParticleForm.Front:
                // Centred on the angle, whereas an arc ends at it: with a sweep of 150 and an
                // angle of 0, a front runs from -75 to 75 and an arc from -150 to 0.
                PaintRing(
                    centre, angle - recipe.Sweep / 2, recipe.Sweep, size,
                    size * (1 + recipe.Lean), Standing(Vector3.UnitY, size, share), shade);
                break;
            case ParticleForm.Upright:
                // Standing normalizes the leaning direction, so Lean tilts the quad without making
                // it taller. Moving the centre up by half the height keeps its foot on its place.
                Vector3 half = Standing(Vector3.UnitY + (place with { Y = 0 }).Normalized() * recipe.Lean, size, share);
                _band.AddQuad(centre + half, Across(half) * size, half, color);
                break;
            case ParticleForm.Arc:
                PaintRing(centre, angle - recipe.Sweep, recipe.Sweep, size * (1 - recipe.Aspect), size, default, shade);
                break;
            default:
                PaintBeam(particle, centre, size, color);
                break;
        }
    }

    /// <summary>
    /// Keys must not be empty. With [1, 1, 0] and a share of 0.75, place is 1.5, so the result lies
    /// halfway between the last two keys: 0.5.
    /// </summary>
    private static float Along(float[] keys, float share)
    {
        float place = share * (keys.Length - 1);
        int key = (int)place;
        return key + 1 < keys.Length ? float.Lerp(keys[key], keys[key + 1], place - key) : keys[^1];
    }

    private static Color Along(Color[] keys, float share)
    {
        float place = share * (keys.Length - 1);
        int key = (int)place;
        return key + 1 < keys.Length ? Color.Lerp(keys[key], keys[key + 1], place - key) : keys[^1];
    }

    // Shrunk towards the eye, it looks the same but lies above the swells of the ground.
    private void PaintFlat(Vector3 centre, float angle, float size, uint color)
    {
        const float MostShrinking = 0.2f;
        Vector3 toEye = camera.Object.Position - centre;
        // A radius of 2 seen from 10 above gives 0.01, which lifts the figure by 0.1, its radius
        // times ClearedSlope. The cap holds when the eye is nearly level with it.
        float shrinking = camera.ShowsWorld && !camera.Orthographic && toEye.Y > 0
            ? Math.Min(size * ClearedSlope / toEye.Y, MostShrinking)
            : 0;
        size *= 1 - shrinking;
        _band.AddQuad(centre + toEye * shrinking, Level(angle + 90) * size, Level(angle) * size * recipe.Aspect, color);
    }

    private void PaintRing(Vector3 centre, float from, float sweep, float lowRadius, float highRadius, Vector3 rise, Color shade)
    {
        int pieces = RingPieces / recipe.Tiles;
        uint color = shade.Packed;
        for (int first = 0; first < RingPieces; first += pieces)
        {
            // Each tile writes both its edges, so a seam is written twice, with 1 and then 0
            // across the picture. Eight tiles have 3 pieces and 4 edges each, still 24 quads.
            for (int i = 0; i <= pieces; i++)
            {
                float share = (first + i) / (float)RingPieces;
                float swell = 1;
                if (recipe.Form == ParticleForm.Front)
                {
                    // Zero at both ends and full from about 0.21 to 0.79 of the sweep; the
                    // opacity, at twice the swell, is full sooner.
                    swell = Math.Min(6 * share * (1 - share), 1);
                    color = (shade with { A = shade.A * Math.Min(swell * 2, 1) }).Packed;
                }

                Vector3 outwards = Level(from + sweep * share);
                _band.Add(centre + outwards * lowRadius, centre + outwards * highRadius + rise * swell, i / (float)pieces, color);
            }
        }
    }

    private void PaintBeam(in Particle particle, Vector3 start, float size, uint color)
    {
        Vector3 reach = ToWorld(recipe.Reach);
        Vector3 side = Across(reach);
        int pieces = QuadsOf(recipe.Form);
        for (int i = 0; i <= pieces; i++)
        {
            // Both ends stay on the line, so a beam's single piece is straight. A bolt's inner
            // corners stray by at most a sixteenth of its length, and keep their bends as it ages.
            float bend = i % pieces == 0 ? 0 : particle.BendAt(i);
            Vector3 point = start + (reach * i + side * bend * reach.Length() * 1.5f) / pieces;
            _band.Add(point - side * size, point + side * size, i / (float)pieces, color);
        }
    }

    private readonly Vector3 Standing(Vector3 direction, float size, float share) =>
        ToWorld(direction).Normalized() * (size * recipe.Aspect * Along(recipe.Rise, share));

    private readonly Vector3 Across(Vector3 direction) => Vector3.Cross(direction, _sight).Normalized();

    private readonly Vector3 ToWorld(Vector3 offset) => Vector3.TransformNormal(offset, _toWorld);

    private readonly Vector3 Level(float yaw)
    {
        (float sin, float cos) = MathF.SinCos(yaw * Maths.ToRadians);
        return _aside * sin + _ahead * cos;
    }
}
