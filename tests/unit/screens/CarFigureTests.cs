using Zorvik.Assets.Ui;
using Zorvik.UI;
using static Zorvik.UI.UIStatisticsMenuWorld;

namespace Zorvik.Tests.Ui;

/// <summary>How menus show a car's performance.</summary>
public sealed class CarFigureTests : UiTest
{
    /// <summary>Agility has two decimals, on a bar from 0 to 2.</summary>
    [Theory]
    [InlineData(1.5f, "+0.27", true)]
    [InlineData(1f, "-0.23", true)]
    [InlineData(1.2301f, "0", false)]
    public void GaugeMarksAComparisonUnlessTheDisplayedValuesAreEqual(float other, string change, bool isMarked)
    {
        UiRect place = Child(Canvas.Transform, 300f, 80f);
        place.SceneObject.SetActive(false);
        var gauge = place.SceneObject.AddComponent<UIStatisticsDecoratedGauge>();
        gauge._textFormatting = UIStatisticsDecoratedGauge.TextFormattingFunction.Agility;
        gauge._smooth = false;
        gauge._gauge = place.Comparison();
        gauge._standardText = UiKit.Text(place, UiStyle.Plain, "").AnimatesNumber();
        UiRect badge = Child(place, 50f, 20f);
        Image ground = badge.SceneObject.AddComponent<Image>();
        gauge._comparisonRect = badge;
        gauge._comparisonBKG = ground;
        gauge._colorSettings = DataAsset.Create<UIStatisticsDecoratedGaugeColorSettings>();
        gauge._comparisonText = UiKit.Text(badge, UiStyle.Plain, "").AnimatesNumber();
        gauge._comparisonText._forceSign = true;
        place.SceneObject.SetActive(true);
        gauge.SetValues(1.2304f, 1.2304f, 0.6152f, 0.6152f, forceNoSmooth: true);
        Assert.Equal(("1.23", false), (gauge._standardText.Text!.Text, badge.SceneObject.ActiveSelf));
        gauge.SetComparison(other, other / 2f);
        Assert.Equal((change, isMarked), (gauge._comparisonText.Text!.Text, badge.SceneObject.ActiveSelf));
        Color markColor = other > 1.23f ? new Color(0f, 1f, 0f) : Color.Black;
        Assert.Equal(isMarked ? markColor : Color.White, ground.Color);
    }

    /// <summary>The values can be set before the gauge is shown for the first time.</summary>
    [Fact]
    public void GaugeShowsTheSameValueBeforeAndAfterActivation()
    {
        UiRect place = Child(Canvas.Transform, 300f, 80f);
        place.SceneObject.SetActive(false);
        var gauge = place.SceneObject.AddComponent<UIStatisticsDecoratedGauge>();
        gauge._textFormatting = UIStatisticsDecoratedGauge.TextFormattingFunction.Agility;
        gauge._smooth = false;
        gauge._gauge = place.Comparison();
        gauge._standardText = UiKit.Text(place, UiStyle.Plain, "").AnimatesNumber();
        Look();
        place.SceneObject.SetActive(true);
        string first = gauge._standardText.Text!.Text;
        Look();
        Assert.Equal(gauge._standardText.Text.Text, first);

        void Look() => gauge.SetValues(1.245f, 1.245f, 0.5f, 0.5f, forceNoSmooth: true);
    }

    [Fact]
    public void WorldStatisticsMenuFadesByAngleAndDetectsLongTouches()
    {
        UiRect place = Child(Canvas.Transform, 300f, 80f);
        place.SceneObject.SetActive(false);
        var menu = place.SceneObject.AddComponent<UIStatisticsMenuWorld>();
        (bool Touches, TouchState State)[] frames =
        [
            (true, TouchState.Touching),
            (false, TouchState.NoTouch),
            (true, TouchState.Touching),
            (true, TouchState.Touching),
            (true, TouchState.PersistentTouch),
            (true, TouchState.PersistentTouch),
            (false, TouchState.PersistentTouch),
            (true, TouchState.PersistentTouch),
            (false, TouchState.PersistentTouch),
            (false, TouchState.NoTouch),
        ];
        Assert.Equal(frames.Select(static frame => frame.State), frames.Select(frame => menu.FollowTouch(frame.Touches, 0.25f)).ToArray());
        Assert.Equal([1f, 2f / 3f, 0f], ((float[])[50f, 70f, 85f]).Select(menu.GetAlpha), static (a, b) => MathF.Abs(a - b) < 1e-4f);
        Assert.Equal(9.79f, menu.SideHysteresisAngle, 0.01f);
        menu.VisibilityMinDistanceHide = 5f;
        menu.VisibilityMaxDistanceHide = 10f;
        Assert.Equal((5.01f, 9.99f), (menu.VisibilityMinDistanceDisplay, menu.VisibilityMaxDistanceDisplay));
    }
}
