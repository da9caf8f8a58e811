using Zorvik.Assets.Ui;
using Zorvik.Inputs;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

// Control settings: keys and gamepads, or touch.
internal sealed partial class SettingsPages
{
    private void AddControls(UiRect page)
    {
        UiRect keys = UiKit.Box(page, "Keys").Fill();
        UiRect fingers = UiKit.Box(page, "Fingers").Fill();
        var hands = page.SceneObject.AddComponent<TouchAvailableActivator>();
        hands._objectToActive = fingers.SceneObject;
        hands._objectToHide = keys.SceneObject;
        fingers.SceneObject.SetActive(false);

        var menu = keys.SceneObject.AddComponent<UIControlsMenu_desktop>();
        menu._partOf = _panel;
        (VerticalLayout left, VerticalLayout right) = AddColumns(keys);
        ControlsMenu.AddTables(menu, left, right);
        HorizontalLayout last = UiKit.Row(left).Sized(height: UiStyle.ButtonHeight);
        menu._hint = UiKit
            .Paragraph(last, UiStyle.Plain, UiStyle.Gold, UiAnchor.MiddleLeft)
            .Sized(300f, UiStyle.ButtonHeight, flexible: 1f)
            .WithText("CONTROLS_HINT")
            .Localized();
        UiKit.Button(last, "").Sized(UiStyle.ButtonWidth, UiStyle.ButtonHeight).OnClick(menu.ResetAll).WithText("CONTROLS_RESET");
        AddFingers(fingers);
    }

    private void AddFingers(UiRect place)
    {
        var menu = place.SceneObject.AddComponent<KivoUIControlsMenu_mobile>();
        menu._partOf = _panel;
        VerticalLayout rows = UiKit.Column(place, UiStyle.Gap).Fill(top: UiStyle.Gap);
        (menu._steeringSwitchButton, menu._steeringLabel) = AddChoice(rows, "TOUCH_STEERING", "TOUCH_TILT");
        (menu._accelerationSwitchButton, menu._accelerationLabel) = AddChoice(rows, "TOUCH_THROTTLE", "TOUCH_AUTOMATIC");
        (menu._forceGamepadEnabler, menu._gamepadLabel) = AddChoice(rows, "TOUCH_OTHER_DEVICES", "COMMON_OPTION_ON");
        menu._steeringSwitchButton.OnClick(menu.SwitchSteeringMode);
        menu._accelerationSwitchButton.OnClick(menu.SwitchAccelerationMode);
        menu._steeringGyro = Option("TOUCH_TILT");
        menu._steeringArrows = Option("TOUCH_ARROWS");
        menu._virtualSteering = Option("TOUCH_WHEEL");
        menu._AccelerationAuto = Option("TOUCH_AUTOMATIC");
        menu._AccelerationManual = Option("TOUCH_MANUAL");
        menu._autoLeft = Option("TOUCH_AUTOMATIC_LEFT");
        menu._autoRight = Option("TOUCH_AUTOMATIC_RIGHT");
        menu._manualLeft = Option("TOUCH_MANUAL_LEFT");
        menu._manualRight = Option("TOUCH_MANUAL_RIGHT");
        menu._gamepadOnControls = Option("COMMON_OPTION_ON");
        menu._gamepadOffControls = Option("COMMON_OPTION_OFF");
    }

    private static (Button, LocalizedRichText) AddChoice(VerticalLayout rows, string name, string value)
    {
        HorizontalLayout row = rows.ListRow(96f);
        UiKit.Text(row, UiStyle.Action, "").Sized(300f, 96f, flexible: 1f).WithText(name);
        ButtonClassic button = UiKit.Button(row, "").Sized(560f, UiStyle.ButtonHeight).WithText(value);
        button.TargetGraphic!.Color = UiStyle.Line;
        return (button, button.Localized());
    }

    private static OptionDisplayInfos Option(string text, Sprite? icon = null)
    {
        UiKit.UsedTextIds.Add(text);
        return new OptionDisplayInfos { _label = new LocalizedString(text), _icon = icon };
    }
}
