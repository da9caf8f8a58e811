using Zorvik.Assets.Ui;
using Zorvik.UI;
using static Zorvik.UI.UIStatisticsDecoratedGauge;

namespace Zorvik.Assets.Screens;

/// <summary>A car's performance as bars. A badge beside each number shows the effect of another set-up.</summary>
internal static class CarFigures
{
    public const float Width = 480f;
    public const float Height = 390f;

    private const float RowHeight = 62f;

    private static readonly UIStatisticsDecoratedGaugeColorSettings _colors = new()
    {
        Name = "CarFigureColors",
        StillStandardColor = UiStyle.Text,
        BetterStandardColor = UiStyle.Text,
        WorseStandardColor = UiStyle.Text,
        BetterComparisonTextColor = UiStyle.Ink,
        BetterComparisonBKGColor = UiStyle.Good,
        WorseComparisonTextColor = UiStyle.Text,
        WorseComparisonBKGColor = UiStyle.Accent,
    };

    /// <param name="box">Must be inactive, so that its components only start when everything is set up.</param>
    public static T Add<T>(UiRect box)
        where T : UIStatisticsMenu, new()
    {
        box.SceneObject.AddComponent<CanvasGroup>();
        var menu = box.SceneObject.AddComponent<T>();
        menu._defaultBehaviourOnEnable = MenuEnableBehaviour.Hide;
        menu._fadeDuration = UiStyle.FadeSeconds;
        menu._contextLess = true;
        menu._colorBetterIP = UiStyle.Good;
        menu._colorWorseIP = UiStyle.Accent;
        Image ground = UiKit.Panel(box, UiStyle.Panel, throwsShadow: true, name: "Figures").Fill();
        UiKit.Text(ground, UiStyle.Plain, "", UiStyle.Muted).At(UiAnchor.TopLeft, 28f, -14f, 150f, 60f).WithText("CHOOSERACE_INDEX");
        menu._textAnimatorIP = UiKit
            .Text(ground, new TypeStyle(UiStyle.Digits, 46f), "", alignment: UiAnchor.MiddleRight)
            .At(UiAnchor.TopRight, -128f, -14f, 170f, 60f)
            .AnimatesNumber();
        menu._textMaxIP = UiKit.Text(ground, UiStyle.Number, "", UiStyle.Muted).At(UiAnchor.TopRight, -20f, -14f, 104f, 60f);
        menu._decoratedGaugeSpeed = AddRow(ground, 0, "GARAGE_SPEED", TextFormattingFunction.Speed);
        menu._decoratedGaugeAcceleration = AddRow(ground, 1, "CHOOSERACE_ACCELERATION", TextFormattingFunction.Acceleration);
        menu._decoratedGaugeBrake = AddRow(ground, 2, "CHOOSERACE_BRAKES", TextFormattingFunction.Brake);
        menu._decoratedGaugeAgility = AddRow(ground, 3, "CHOOSERACE_AGILITY", TextFormattingFunction.Agility);
        return menu;
    }

    private static UIStatisticsDecoratedGauge AddRow(Image ground, int place, string name, TextFormattingFunction figure)
    {
        UiRect row = UiKit.Box(ground, name).At(UiAnchor.TopLeft, 28f, -84f - place * (RowHeight + 10f), Width - 56f, RowHeight);
        var gauge = row.SceneObject.AddComponent<UIStatisticsDecoratedGauge>();
        gauge._textFormatting = figure;
        gauge._colorSettings = _colors;
        UiKit.Fit(UiKit.Text(row, UiStyle.Small, "", UiStyle.Muted)).At(UiAnchor.TopLeft, 0f, 0f, 150f, 40f).WithText(name);
        gauge._standardText = UiKit
            .Fit(UiKit.Text(row, UiStyle.Number, "", alignment: UiAnchor.MiddleRight))
            .At(UiAnchor.TopRight, 0f, 0f, 168f, 40f)
            .AnimatesNumber();
        Image badge = UiKit.Panel(row, UiStyle.Good, UiStyle.Slant, name: "Change").At(UiAnchor.TopRight, -174f, -2f, 90f, 34f);
        gauge._comparisonRect = badge.UiRect;
        gauge._comparisonBKG = badge;
        gauge._comparisonText = UiKit
            .Fit(UiKit.Text(badge, UiStyle.Small, "", alignment: UiAnchor.MiddleCenter))
            .Fill(6f, 0f, 6f)
            .AnimatesNumber();
        gauge._comparisonText._forceSign = true;
        badge.SceneObject.SetActive(false);
        UiRect bar = UiKit.Box(row, "Bar").At(UiAnchor.BottomLeft, 0f, 4f, Width - 56f, 14f);
        gauge._gauge = bar.Comparison();
        ((UiRect)bar.GetChild(0)).Fill();
        return gauge;
    }
}
