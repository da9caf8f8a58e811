using Zorvik.Assets.Ui;
using Zorvik.Common.UI;
using Zorvik.Inputs;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>The settings of the main menu: full-screen pages with their tabs beside the title.</summary>
internal sealed partial class SettingsPages
{
    private const float TabsWidth = 1150f;
    private const float TabHeight = 68f;
    private const float ShortLinkWidth = 200f;
    private const float LinkWidth = 280f;
    private const float LongLinkWidth = 370f;
    private const float PadSize = 44f;

    private readonly SettingsMenuPanel _panel;
    private readonly UiRect _body;
    private readonly HorizontalLayout _tabs;

    /// <summary>The column of the preferences page to which the newsletter's card is added.</summary>
    private VerticalLayout _externalLinks = null!;

    private SettingsPages(UIMainMenu menu)
    {
        _panel = UiKit.Root<SettingsMenuPanel>("Settings");
        _panel._mainMenu = menu;
        var page = new PageFrame(_panel, "PAUSE_PARAMETERS", _panel.OnBackButtonClicked);
        page.Title.UiRect.SizeDelta = new Vector2(560f, page.Title.UiRect.SizeDelta.Y);
        _body = page.Body;
        _tabs = UiKit.Row(page.Title.Transform.Parent!, UiStyle.SmallGap).At(UiAnchor.TopRight, 0f, -70f, TabsWidth, TabHeight);
        AddControls(AddPage("CONTROLS_TITLE", _panel.ShowControlPanel));
        AddAids(AddPage("OPTIONS_AIDS", _panel.ShowAssistPanel));
        AddPreferences(AddPage("OPTIONS_PREFERENCES", _panel.ShowPreferencesPanel));
        AddLanguages(AddPage("OPTIONS_LANGUAGE", _panel.ShowLanguagePanel));
        UiKit.PadButton(_tabs, InputActionType.TabPrevious).At(UiAnchor.TopLeft, -16f, 26f, PadSize, PadSize).OutsideLayout();
        UiKit.PadButton(_tabs, InputActionType.TabNext).At(UiAnchor.TopRight, 16f, 26f, PadSize, PadSize).OutsideLayout();
        _panel._clubLink = page.Action(_panel.ShowClub).Sized(ShortLinkWidth, UiStyle.ButtonHeight).WithText("FRIENDS_TITLE");
        page.Action(_panel.ShowHelpShift).Sized(LinkWidth, UiStyle.ButtonHeight).WithText("OPTIONS_HELP");
        page.Action(_panel.ShowTermsOfService).Sized(LongLinkWidth, UiStyle.ButtonHeight).WithText("EULA_TITLE");
        page.Action(_panel.ShowPrivacyPolicy).Sized(LinkWidth, UiStyle.ButtonHeight).WithText("EULA_PRIVACY");
        AddCredits(page.Action(_panel.ShowLegalCredits));
        AddSupportLine();
        // The neighbours of the tabs and links depend on the open page. Automatic navigation selects the nearest control.
        foreach (Selectable control in _panel.GetComponentsInChildren<Selectable>(includeInactive: true))
            control.Navigation = new Navigation { Mode = NavigationMode.Automatic };
        _panel.SceneObject.SetActive(false);
    }

    /// <summary>Creates the settings, which are hidden at first.</summary>
    /// <param name="outside">The column to which the newsletter's card is added.</param>
    public static SettingsMenuPanel Make(UIMainMenu menu, out VerticalLayout outside)
    {
        var pages = new SettingsPages(menu);
        outside = pages._externalLinks;
        return pages._panel;
    }

    /// <summary>Shows the information that players need when they contact support.</summary>
    private void AddSupportLine()
    {
        Label line = UiKit.Fit(UiKit.Text(_panel, UiStyle.Small, "", UiStyle.Muted)).At(UiAnchor.BottomLeft, UiStyle.Margin, 8f, 900f, 32f);
        var info = line.SceneObject.AddComponent<PlayerProfileInfoDisplay>();
        info._displayText = line;
        foreach (PlayerProfileInfoDisplay.DisplaySettings shown in new[] { info._defaultDisplaySettings, info._realLiveDisplaySettings })
        {
            shown._displayServerUID = true;
            shown._displayNickname = true;
            shown._displayClientVersion = true;
            shown._displayServerName = true;
        }
    }

    private UiRect AddPage(string text, Action show)
    {
        ButtonClassic face = UiKit
            .Button(_tabs, "")
            .Sized((TabsWidth - 3f * UiStyle.SmallGap) / 4f, TabHeight)
            .OnClick(show)
            .WithText(text);
        UiRect page = UiKit.Box(_body, text).Fill();
        page.SceneObject.SetActive(false);
        _panel._panels = [.. _panel._panels, page.SceneObject];
        _panel._buttons = [.. _panel._buttons, WithSelectionColors(face)];
        return page;
    }

    /// <summary>Highlights the button while it is selected.</summary>
    internal static SwapableColorButton WithSelectionColors(ButtonClassic button)
    {
        var look = button.SceneObject.AddComponent<SwapableColorButton>();
        look._text = button.GetLabel();
        look._background = (Image)button.TargetGraphic!;
        look._backgroundDefaultSprite = look._backgroundSelectedSprite = UiShapes.Round;
        look._backgroundDefaultColor = UiStyle.Raised;
        look._backgroundSelectedColor = UiStyle.Accent;
        look._textDefaultColor = UiStyle.Muted;
        look._textSelectedColor = UiStyle.Text;
        look.Selected(false);
        return look;
    }

    private static (VerticalLayout Left, VerticalLayout Right) AddColumns(UiRect page)
    {
        const float gap = 40f;
        VerticalLayout left = UiKit.Column(page);
        VerticalLayout right = UiKit.Column(page);
        left.UiRect.Set(Vector2.Zero, new Vector2(0.5f, 1f), new Vector2(-gap * 0.25f, 0f), new Vector2(-gap * 0.5f, 0f));
        right.UiRect.Set(new Vector2(0.5f, 0f), Vector2.One, new Vector2(gap * 0.25f, 0f), new Vector2(-gap * 0.5f, 0f));
        return (left, right);
    }

    private void AddAids(UiRect page)
    {
        var aids = page.SceneObject.AddComponent<KivoUIAssistanceMenu>();
        aids._partOf = _panel;
        // Without this border, the left and right keys would lead from the racing line's button to the tabs above.
        page.SceneObject.AddComponent<SideBorder>();
        (VerticalLayout left, VerticalLayout right) = AddColumns(page);
        AidsPage.Fill(aids, left, right);
    }

    private void AddLanguages(UiRect page)
    {
        var languages = page.SceneObject.AddComponent<KivoLanguagesMenu>();
        languages._root = UiKit.Column(page, UiStyle.Gap).Fill(top: UiStyle.Gap).UiRect;
        languages._horizontalLayout = UiKit.Row(page).Sized(height: 110f).AsTemplate();
        languages._templateButton = WithSelectionColors(UiKit.Button(page, "").Sized(420f, 110f)).AsTemplate();
    }
}
