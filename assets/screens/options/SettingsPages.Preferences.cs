using Zorvik.Assets.Social;
using Zorvik.Assets.Ui;
using Zorvik.Graphics;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

// The preferences page: sound, display, privacy, accounts and the credits.
internal sealed partial class SettingsPages
{
    private const float VolumeSteps = 10f;
    private const float AnswerWidth = 230f;
    private const float AnswerHeight = 50f;

    private void AddPreferences(UiRect page)
    {
        (VerticalLayout left, VerticalLayout right) = AddColumns(page);
        _externalLinks = left;
        VerticalLayout sound = left.Card("OPTIONS_SOUND");
        var audio = sound.SceneObject.AddComponent<KivoAudioPanel>();
        audio._partOf = _panel;
        (audio._musicSlider, audio._musicValueLabel) = AddVolume(sound, "OPTIONS_MUSIC");
        (audio._soundSlider, audio._soundValueLabel) = AddVolume(sound, "OPTIONS_SOUNDS");
        UiKit
            .Button(UiKit.Row(sound).Sized(height: UiStyle.ButtonHeight), "")
            .Sized(UiStyle.ButtonWidth, UiStyle.ButtonHeight)
            .OnClick(audio.OnDefaultValueButton)
            .WithText("OPTIONS_DEFAULT_VOLUMES");

        VerticalLayout view = right.Card("OPTIONS_VIEW");
        HorizontalLayout units = view.ListRow();
        UiKit.Text(units, UiStyle.Action, "").Sized(200f, UiStyle.RowHeight, flexible: 1f).WithText("OPTIONS_SPEED_UNIT");
        var race = view.SceneObject.AddComponent<RacePanel>();
        race._category = UIOptionMenu.OptionCategory.Race;
        var group = units.SceneObject.AddComponent<ToggleGroup>();
        race._kmh = AddUnit("km/h", isOn: true);
        race._mph = AddUnit("mph", isOn: false);
        race._ghostName = view.Switch("OPTIONS_DRIVER_NAMES");
        Toggle screen = view.Switch("OPTIONS_FULL_SCREEN");
        var fullScreen = screen.SceneObject.AddComponent<FullScreenChoice>();
        fullScreen._choice = screen;
        screen.ValueChanged.Bind(fullScreen.OnChosen);
        AddGraphics(view);
        race._batterySaving = view.Switch("OPTIONS_BATTERY_SAVING");
        SettingsMenu.AddVibration(view.Switch("OPTIONS_VIBRATION"));
        page.SceneObject.AddComponent<OptionPanels>()._panels = [race];
        AddPermissions(view);
        UiKit
            .Button(UiKit.Row(right, alignment: UiAnchor.MiddleRight).Sized(height: UiStyle.ButtonHeight), "")
            .Sized(UiStyle.ButtonWidth, UiStyle.ButtonHeight)
            .OnClick(_panel.ShowNews)
            .WithText("OPTIONS_NEWS");
        _panel._club = AddAccounts(left)._facebookConnection._button;

        ButtonToggle AddUnit(string text, bool isOn) => UiKit.Tab<ButtonToggle>(units, text, group, isOn).Sized(150f, 50f);
    }

    /// <summary>Shows the button for the credits only on the preferences page, because closing the credits leads back there.</summary>
    private void AddCredits(ButtonClassic button)
    {
        Transform room = UiKit.Box(button.Transform.Parent!, "Room").Sized(LinkWidth, UiStyle.ButtonHeight);
        room.SiblingIndex = button.Transform.SiblingIndex;
        button.Transform.SetParent(_panel._panels[(int)SettingsMenuCategory.PreferencesTab].Transform, keepWorldPlace: false);
        button
            .At(UiAnchor.BottomRight, 0f, -UiStyle.ButtonHeight - UiStyle.Gap, LinkWidth, UiStyle.ButtonHeight)
            .WithText("OPTIONS_CREDITS");
    }

    private static void AddGraphics(VerticalLayout rows)
    {
        (Button button, LocalizedRichText value) = AddAnswer(rows, "OPTIONS_GRAPHICS", GraphicsChoice.TextPrefix + GraphicsChoice.Modes[0]);
        foreach (GraphicsQualityMode mode in GraphicsChoice.Modes)
            UiKit.UsedTextIds.Add(GraphicsChoice.TextPrefix + mode);
        var choice = button.SceneObject.AddComponent<GraphicsChoice>();
        choice._value = value;
        button.OnClick(choice.OnPressed);
    }

    private static void AddPermissions(VerticalLayout rows)
    {
        var others = rows.SceneObject.AddComponent<KivoOtherSettingsPanel>();
        (others._analyticsEnabler, others._analyticsEnablerValue) = AddAnswer(rows, "OPTIONS_ANALYTICS", "COMMON_OPTION_ON");
        UiKit.UsedTextIds.Add("COMMON_OPTION_OFF");
    }

    private static KivoSocialPanel AddAccounts(VerticalLayout place)
    {
        VerticalLayout card = place.Card("OPTIONS_ACCOUNTS");
        var accounts = place.SceneObject.AddComponent<KivoSocialPanel>();
        accounts._card = card.SceneObject;
        accounts._facebookConnection = AddAccount("", "SETTINGS_CLUB");
        accounts._gameCenterConnection = AddAccount("Game Center");
        accounts._googlePlayConnection = AddAccount("Google Play");
        UiKit.UsedTextIds.Add("MENUOPTIONS_SOCIAL_NOT_CONNECTED");
        ClubScreens.AddCard(card);
        return accounts;

        KivoSocialButton AddAccount(string name, string textId = "")
        {
            HorizontalLayout row = card.ListRow();
            Label label = UiKit.Text(row, UiStyle.Action, name).Sized(200f, UiStyle.RowHeight, flexible: 1f);
            if (textId.Length > 0)
                label.WithText(textId);
            ButtonClassic button = UiKit.Button(row, "").Sized(AnswerWidth, AnswerHeight);
            button.TargetGraphic!.Color = UiStyle.Line;
            return new KivoSocialButton
            {
                _row = row.SceneObject,
                _button = button,
                _status = UiKit.Fit(button.GetLabel()),
            };
        }
    }

    private static (Button, LocalizedRichText) AddAnswer(VerticalLayout rows, string name, string answer)
    {
        HorizontalLayout row = rows.ListRow();
        UiKit.Text(row, UiStyle.Action, "").Sized(200f, UiStyle.RowHeight, flexible: 1f).WithText(name);
        ButtonClassic button = UiKit.Button(row, "").Sized(AnswerWidth, AnswerHeight).WithText(answer);
        button.TargetGraphic!.Color = UiStyle.Line;
        return (button, button.Localized());
    }

    private static (Slider, Label) AddVolume(VerticalLayout rows, string name)
    {
        HorizontalLayout row = rows.ListRow(84f);
        UiKit.Text(row, UiStyle.Action, "").Sized(170f, 84f).WithText(name);
        Slider slider = UiKit.Slider(row, 1f).Sized(200f, 48f, flexible: 1f);
        slider.MaxValue = VolumeSteps;
        slider.WholeNumbers = true;
        return (slider, UiKit.Fit(UiKit.Text(row, UiStyle.Number, "", UiStyle.Gold, UiAnchor.MiddleRight)).Sized(110f, 84f));
    }
}
