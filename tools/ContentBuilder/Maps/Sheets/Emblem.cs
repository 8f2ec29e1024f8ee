using Kel.ContentBuilder.Modelling;

namespace Kel.ContentBuilder.Maps;

internal static class Emblem
{
    /// <summary>The sign of the lamp keepers, a flame over a dish, round the canvas's origin.</summary>
    public static void Lamp(Painter painter, float radius, uint color)
    {
        painter.Canvas.Save();
        painter.Canvas.Scale(radius / 100);
        painter.Draw("M 6 -100 C 4 -60 44 -44 38 -8 C 34 16 14 26 0 26 C -22 26 -40 10 -38 -16 C -36 -50 -8 -60 6 -100 Z",
            painter.Fill(color));
        painter.Draw(
            "M -76 30 Q 0 52 76 30 Q 56 72 16 76 L 32 96 H -32 L -16 76 Q -56 72 -76 30 Z", painter.Fill(color));
        painter.Canvas.Restore();
    }
}
