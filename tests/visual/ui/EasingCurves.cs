/*
 * Draws a grid of small graphs with one column per easing type and one row per range. Build gives
 * each panel an EasingDebugger, marks its curve with fixed dots, and hands it one larger dot,
 * which the component then moves every frame.
 */
using Zorvik.Assets.Ui;
using Zorvik.Common;

namespace Zorvik.Visual;

internal sealed class EasingCurves : UiScene
{
    private const int Width = 130;
    private const int Height = 130;
    /// <summary>
    /// The number of steps, not of dots: both ends are drawn, which makes 33 dots.
    /// </summary>
    private const int Dots = 32;
    private const float Column = 196f;
    private const float Row = 262f;

    public override string Shows => "easing functions: each dot moves along its curve";

    public override void Build()
    {
        Canvas screen = AddScreen();
        foreach (EasingType type in Enum.GetValues<EasingType>())
        {
            foreach (EasingDebugger.EasingRange range in Enum.GetValues<EasingDebugger.EasingRange>())
            {
                // The enum values serve as grid positions. Type 2 with range 1 lands at x = 84 + 2
                // * 196 = 476 and y = -150 - 262 = -412.
                Image panel = UiKit
                    .Panel(screen, UiStyle.Panel)
                    .At(UiAnchor.TopLeft, 84f + (int)type * Column, -150f - (int)range * Row, Column - 14f, Row - 14f);
                UiKit.Text(panel, UiStyle.Small, $"{type} {range}").At(UiAnchor.TopLeft, 12f, -6f, Column - 30f, 34f);
                var curve = panel.SceneObject.AddComponent<EasingDebugger>();
                curve.Width = Width;
                curve.Height = Height;
                curve.EasingPeriod = 2f;
                curve.Type = type;
                curve.Range = range;
                for (int i = 0; i <= Dots; i++)
                    Place(UiStyle.Line, 5f).LocalPosition = curve.GetCurvePoint(i / (float)Dots);
                // Made after the line's dots, so it is drawn over them.
                curve.EasedTransform = Place(UiStyle.Accent, 16f);

                Transform Place(Color color, float size)
                {
                    // An origin without size, so a dot's local position (0, 0) is the start of the
                    // curve.
                    Image origin = UiKit.Panel(panel, Color.Clear, name: "Origin").At(UiAnchor.BottomLeft, 26f, 46f, 0f, 0f);
                    return UiKit.Panel(origin, color, name: "Dot").At(UiAnchor.MiddleCenter, 0f, 0f, size, size).Transform;
                }
            }
        }
    }
}
