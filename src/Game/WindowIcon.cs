/*
 * Paints the icon in layers with one shared paint, so the order of the calls decides what covers
 * what: the dusk tile, the glow, the cord ends, three ovals from wide to narrow, and the caps
 * last, over the body's ends. Fill sets the colour for the shapes that follow it.
 */
using SkiaSharp;

namespace Kel.Game;

/// <summary>A lit lantern before the dusk, for the title bar and the task bar.</summary>
internal static class WindowIcon
{
    /// <param name="canvas">64 by 64.</param>
    public static void Draw(SKCanvas canvas)
    {
        using var paint = new SKPaint { IsAntialias = true };
        using (var dusk = SKShader.CreateLinearGradient(new(0, 0), new(0, 64), [new(0xFF2B3A66), new(0xFFE0A27C)], SKShaderTileMode.Clamp))
        {
            paint.Shader = dusk;
            canvas.DrawRoundRect(0, 0, 64, 64, 14, 14, paint);
            // Taken off before the flat colours, since a shader would paint in their place.
            paint.Shader = null;
        }

        Fill(0x60FFE9A8);
        canvas.DrawCircle(32, 33, 25, paint);
        Fill(0xFF5A2B1C);
        canvas.DrawRect(30.5f, 6, 3, 10, paint);
        canvas.DrawRect(30.5f, 50, 3, 10, paint);
        Fill(0xFFF08A28);
        canvas.DrawOval(32, 33, 19, 16, paint);
        Fill(0xFFFFD668);
        canvas.DrawOval(32, 33, 10, 16, paint);
        Fill(0xFFFFF3C4);
        canvas.DrawOval(32, 33, 4, 16, paint);
        Fill(0xFF8E3A1E);
        canvas.DrawRoundRect(22, 14, 20, 5, 2, 2, paint);
        canvas.DrawRoundRect(22, 47, 20, 5, 2, 2, paint);

        void Fill(uint color) => paint.Color = new SKColor(color);
    }
}
