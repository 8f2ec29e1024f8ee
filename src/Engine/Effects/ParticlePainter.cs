using System.Runtime.CompilerServices;

namespace Kel.Engine;

/// <summary>Turns an emitter's particles into quads for one camera.</summary>
internal ref struct ParticlePainter(ParticleRecipe recipe, SceneObject emitter, SceneObject eye, Span<SpriteVertex> corners)
{
    private const int RingPieces = 24;
    private const int BoltPieces = 12;

    private readonly Vector3 _right = eye.Right;
    private readonly Vector3 _up = eye.Up;
    private readonly Vector3 _sight = eye.Forward;
    private readonly float _scale = Math.Abs(emitter.WorldScale.X);
    private BandWriter _band = new(corners, recipe.Picture, new Vector4(recipe.Cover, recipe.Glow, 0, 0));

    public static int QuadsOf(ParticleForm form) => form switch
    {
        ParticleForm.Wall or ParticleForm.Arc => RingPieces,
        ParticleForm.Bolt => BoltPieces,
        _ => 1,
    };

    public void Paint(Particle particle, float age, Color tint)
    {
        float share = age / particle.Life(recipe);
        float size = recipe.Size.At(particle.Chance(Particle.Draw.Size)) * Along(recipe.Grow, share, float.Lerp) * _scale;
        float angle = recipe.Angle.At(particle.Chance(Particle.Draw.Angle)) + recipe.Spin.At(particle.Chance(Particle.Draw.Spin)) * age;
        Color shade = Along(recipe.Colors, share, Color.Lerp) * tint;
        uint color = (shade with { A = shade.A * Along(recipe.Fade, share, float.Lerp) }).Packed;
        Vector3 place = particle.PlaceAt(age, recipe), centre = (recipe.InWorld ? particle.Origin : emitter.Position) + ToWorld(place);

        switch (recipe.Form)
        {
            case ParticleForm.Sprite:
                (float sin, float cos) = MathF.SinCos(angle * Maths.ToRadians);
                _band.AddQuad(centre, (_right * cos - _up * sin) * size, (_up * cos + _right * sin) * size * recipe.Aspect, color);
                break;
            case ParticleForm.Spark:
                Vector3 way = ToWorld(place - particle.PlaceAt(age - 0.02f, recipe)).Normalized();
                _band.AddQuad(centre, Across(way) * size, way * size * recipe.Aspect, color);
                break;
            case ParticleForm.Flat:
                _band.AddQuad(centre, Level(angle + 90) * size, Level(angle) * size * recipe.Aspect, color);
                break;
            case ParticleForm.Wall:
                PaintRing(centre, angle, 360, size, size * 1.1f, ToWorld(Vector3.UnitY).Normalized() * size * recipe.Aspect, color);
                break;
            case ParticleForm.Arc:
                PaintRing(centre, angle - recipe.Sweep, recipe.Sweep, size * (1 - recipe.Aspect), size, default, color);
                break;
            default:
                PaintBeam(particle, centre, size, color);
                break;
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static T Along<T>(T[] keys, float share, Func<T, T, float, T> blend)
    {
        float place = share * (keys.Length - 1);
        int key = (int)place;
        return key + 1 < keys.Length ? blend(keys[key], keys[key + 1], place - key) : keys[^1];
    }

    private void PaintRing(Vector3 centre, float from, float sweep, float lowRadius, float highRadius, Vector3 rise, uint color)
    {
        for (int i = 0; i <= RingPieces; i++)
        {
            Vector3 outwards = Level(from + sweep * i / RingPieces);
            _band.Add(centre + outwards * lowRadius, centre + outwards * highRadius + rise, i / (float)RingPieces, color);
        }
    }

    private void PaintBeam(Particle particle, Vector3 start, float size, uint color)
    {
        Vector3 reach = ToWorld(recipe.Reach), side = Across(reach);
        int pieces = QuadsOf(recipe.Form);
        for (int i = 0; i <= pieces; i++)
        {
            float bend = i % pieces == 0 ? 0 : particle.Chance(Particle.Draw.Bends + i) - 0.5f;
            Vector3 point = start + (reach * i + side * bend * reach.Length() * 1.5f) / pieces;
            _band.Add(point - side * size, point + side * size, i / (float)pieces, color);
        }
    }

    private readonly Vector3 Across(Vector3 direction) => Vector3.Cross(direction, _sight).Normalized();

    private readonly Vector3 ToWorld(Vector3 offset) => Vector3.TransformNormal(offset, emitter.WorldMatrix);

    private readonly Vector3 Level(float yaw)
    {
        (float sin, float cos) = MathF.SinCos(yaw * Maths.ToRadians);
        return emitter.Rotation.Turn(new Vector3(sin, 0, cos));
    }
}
