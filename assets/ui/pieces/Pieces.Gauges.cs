/*
 * Builds gauges for values from 0 to 1 and connects their images to the components that drive
 * them. RunningGauge and Comparison both start from the plain bar made by Gauge and add a
 * component to it, while Spider assembles a round graph from a disc, an outline and one dot for
 * each axis.
 */
using Zorvik.UI;

namespace Zorvik.Assets.Ui;

// Shows values from 0 to 1.
public static partial class Pieces
{
    /// <summary>
    /// Also widens the spider graph's box, so that dots on the rim stay inside it.
    /// </summary>
    private const float DotSize = 14f;

    /// <summary>Adds a bar that can be animated to a new value, for example while earned points fly into it.</summary>
    public static Gauge RunningGauge(this Component parent, string name = "")
    {
        Image fill = parent.Gauge(name);
        var gauge = fill.SceneObject.AddComponent<Gauge>();
        gauge._frontImage = fill;
        // Starts from the amount the image already shows, so that the component and the picture
        // agree.
        gauge._value = fill.FillAmount;
        return gauge;
    }

    /// <summary>Adds a bar that also shows the difference from another value.</summary>
    public static GaugeCompare Comparison(this Component parent, string name = "")
    {
        Image standard = parent.Gauge(name);
        // Keeps the left edge in place when the bar's width or scale changes.
        standard.UiRect.Pivot = new Vector2(0f, 0.5f);
        Image other = UiKit.Shape(standard, null, UiStyle.Good, "Difference").Fill();
        other.UiRect.Set(new Vector2(0f, 0f), Vector2.One, Vector2.Zero, Vector2.Zero);
        other.Kind = ImageKind.Filled;
        other.Slant = UiStyle.Slant;
        var gauge = standard.SceneObject.AddComponent<GaugeCompare>();
        gauge._imageStandard = standard;
        gauge._imageComparison = other;
        // Both ends are 1, so the curve gives a constant factor of 1.
        gauge._comparisonScalingCurve = AnimationCurve.Linear((0f, 1f), (1f, 1f));
        gauge._colorSettings = new GaugeCompareColorSettings
        {
            Name = "GaugeCompareColors",
            StillStandardColor = UiStyle.Sky,
            BetterStandardColor = UiStyle.Sky,
            WorseStandardColor = UiStyle.Sky,
            BetterComparisonColor = UiStyle.Good,
            WorseComparisonColor = UiStyle.Accent,
        };
        return gauge;
    }

    /// <summary>Shows several values on axes around a centre.</summary>
    public static SpiderGraph Spider(this Component parent, int axes, float radius = 130f)
    {
        // With a radius of 130 this is 274: a dot centred on the rim reaches 130 + 7 = 137 from
        // the centre, half of the box.
        UiRect place = UiKit.Box(parent, "Spider").Sized(2f * radius + DotSize, 2f * radius + DotSize);
        UiKit.Shape(place, UiShapes.Disc, UiStyle.Ink, "Ground").At(UiAnchor.MiddleCenter, 0f, 0f, 2f * radius, 2f * radius);
        // A box of zero size in the centre, so that the positions of the outline and dots count
        // from the middle of the disc.
        var graph = UiKit.Box(place, "Values").At(UiAnchor.MiddleCenter, 0f, 0f, 0f, 0f).SceneObject.AddComponent<SpiderGraph>();
        graph.Color = UiStyle.Sky.WithAlpha(0.45f);
        graph._itemNumber = axes;
        graph._maxRadius = radius;
        graph._lineRenderer = UiKit
            .Box(graph, "Outline")
            .At(UiAnchor.MiddleCenter, 0f, 0f, 0f, 0f)
            .SceneObject.AddComponent<UILineRenderer>();
        graph._lineRenderer.Color = UiStyle.Sky;
        graph._lineRenderer._lineThickness = 4f;
        for (int i = 0; i < axes; i++)
        {
            // The list gets exactly as many dots as _itemNumber says. They all start in the
            // centre.
            graph._dotList.Add(
                UiKit.Shape(graph, UiShapes.Disc, UiStyle.Text, "Dot").At(UiAnchor.MiddleCenter, 0f, 0f, DotSize, DotSize).Transform
            );
        }
        return graph;
    }
}
