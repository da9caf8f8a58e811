using Zorvik.Assets.Ui;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>The driving aids, as a page of the settings and as a separate screen in a paused race.</summary>
internal static class AidsPage
{
    private const float Steps = 4f;

    /// <summary>Creates the separate screen, which is inactive until it is shown.</summary>
    public static KivoUIAssistanceMenu MakeScreen()
    {
        var menu = UiKit.Root<KivoUIAssistanceMenu>("Driving aids");
        var page = new PageFrame(menu, "OPTIONS_AIDS", menu.Hide);
        Fill(menu, page.Left, page.Right);
        page.SelectFirst(menu._unifiedAssistSlider!.Slider);
        menu.SceneObject.SetActive(false);
        return menu;
    }

    public static void Fill(KivoUIAssistanceMenu menu, VerticalLayout left, VerticalLayout right)
    {
        AddModes(menu, left.Card());

        VerticalLayout own = left.Card();
        menu._customAssistsSlidersRoot = own.SceneObject;
        menu._brakeAssistSlider = AddSlider(own, "AIDS_BRAKES");
        own.Note("AIDS_BRAKES_ABOUT");
        menu._stabilityAssistSlider = AddSlider(own, "AIDS_STABILITY");
        own.Note("AIDS_STABILITY_ABOUT");
        menu._steeringAssistSlider = AddSlider(own, "AIDS_STEERING");
        own.Note("AIDS_STEERING_ABOUT");

        VerticalLayout line = right.Card("OPTIONS_RACING_LINE");
        HorizontalLayout row = UiKit.Row(line, 28f).Sized(height: 150f);
        menu._racingLineIcon = UiKit.Shape(row, LineIcons.Colored3d, Color.White, "Line").Sized(240f, 140f);
        menu._racingLineTypeButton = UiKit.Button(row, "").Sized(420f, UiStyle.ButtonHeight).WithText("LINE_RISING");
        menu._racingLineTypeName = menu._racingLineTypeButton.Localized();
        menu._racingLine3DColored = Option("LINE_RISING", LineIcons.Colored3d);
        menu._racingLine2DColored = Option("LINE_FLAT", LineIcons.Colored2d);
        menu._racingLine2D = Option("LINE_PLAIN", LineIcons.SingleColor2d);
        menu._racingLineNone = Option("COMMON_OPTION_OFF", LineIcons.None);
        menu._racingLineColors = line.Note("LINE_ABOUT").SceneObject;

        VerticalLayout hands = right.Card();
        menu._steeringSensitivitySlider = AddSlider(
            hands,
            "AIDS_SENSITIVITY",
            "AIDS_SENSITIVITY_CALMEST",
            "AIDS_SENSITIVITY_CALM",
            "AIDS_SENSITIVITY_USUAL",
            "AIDS_SENSITIVITY_QUICK",
            "AIDS_SENSITIVITY_QUICKEST"
        );
        hands.Note("AIDS_SENSITIVITY_ABOUT");

        VerticalLayout others = right.Card();
        menu._brakesAIAwareness = others.Switch("AIDS_HEED_CARS");
        others.Note("AIDS_HEED_CARS_ABOUT");
    }

    /// <summary>Adds the presets for all aids, from the player's own settings to maximum assistance.</summary>
    public static void AddModes(KivoUIAssistanceMenu menu, VerticalLayout rows)
    {
        KivoUIAssistanceMenuSlider modes = menu._unifiedAssistSlider = AddSlider(rows, "AIDS_MODE");
        modes._sliderOverrideLabels = [.. ModeTexts("AIDS_MODE")];
        modes._descriptionOverrideLabels = [.. ModeTexts("AIDS_ABOUT")];
        modes._valueDescription = UiKit.Paragraph(rows, UiStyle.Plain, UiStyle.Muted).Sized(height: 66f);
    }

    private static IEnumerable<string> ModeTexts(string name)
    {
        foreach (AssistancesProfile.Mode mode in Enum.GetValues<AssistancesProfile.Mode>())
        {
            if (mode >= AssistancesProfile.Mode.Off)
                continue;
            string text = $"{name}_{mode.ToString().ToUpperInvariant()}";
            UiKit.UsedTextIds.Add(text);
            yield return text;
        }
    }

    /// <summary>Adds a slider. Above it are its name and the name of the selected step.</summary>
    /// <param name="steps">IDs of the steps' names, if they differ from the usual levels.</param>
    private static KivoUIAssistanceMenuSlider AddSlider(VerticalLayout rows, string name, params string[] steps)
    {
        UiRect box = UiKit.Box(rows, name).Sized(height: 92f);
        var slider = box.SceneObject.AddComponent<KivoUIAssistanceMenuSlider>();
        UiKit.Fit(UiKit.Text(box, UiStyle.Action, "")).At(UiAnchor.TopLeft, 0f, 0f, 290f, 40f).WithText(name);
        slider._valueFeedBack = UiKit
            .Fit(UiKit.Text(box, UiStyle.Small, "", UiStyle.Muted, UiAnchor.MiddleRight))
            .At(UiAnchor.TopRight, 0f, 0f, 500f, 40f);
        slider._slider = UiKit.Slider(box, 0f);
        slider._slider.UiRect.Pivot = new Vector2(0.5f, 0f);
        slider._slider.UiRect.Set(Vector2.Zero, new Vector2(1f, 0f), Vector2.Zero, new Vector2(0f, 36f));
        slider._slider.MaxValue = Steps;
        slider._slider.WholeNumbers = true;
        if (steps.Length > 0)
            slider._sliderOverrideLabels = steps;
        foreach (string step in slider._sliderOverrideLabels)
            UiKit.UsedTextIds.Add(step);
        return slider;
    }

    private static OptionDisplayInfos Option(string text, Sprite icon)
    {
        UiKit.UsedTextIds.Add(text);
        return new OptionDisplayInfos { _label = new LocalizedString(text), _icon = icon };
    }
}
