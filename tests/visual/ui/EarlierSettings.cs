/*
 * Builds four screens by hand from code-made widgets: a terms question, a give-up overlay, a
 * settings popup and a tutorial message. The base class calls Show once the managers, the player
 * and Place exist. Each Show prepares the language first, creates the menu component, fills the
 * fields and buttons that component works with, and only then calls the component's own method to
 * display it or fill in its text.
 */
using Zorvik.Assets.Screens;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Visual;

/// <summary>A former screen that asks players to accept the terms of use.</summary>
internal sealed class TermsToAccept : GameScreen
{
    public override string Shows => "the former question about the terms of use. Both links open their pages";

    protected override void Show()
    {
        LanguageManager.Instance.PrepareLanguage();
        var menu = UiKit.Root<UIToSMenu>("Terms");
        menu._defaultBehaviourOnEnable = MenuEnableBehaviour.Hide;
        menu._contextLess = true;
        var dialog = new DialogFrame(menu, 1100f);
        dialog.Title.WithText("EULA_TITLE");
        dialog.AddAnswer(menu.OnCGUButtonPressed).WithText("EULA_TITLE");
        dialog.AddAnswer(menu.OnPersonalDataButtonPressed).WithText("EULA_PRIVACY");
        dialog.AddAnswer(menu.OnAcceptButtonPressed, isMain: true).WithText("COMMON_CONFIRM");
        // The dialog is complete before it moves under Place. With keepWorldPlace off, its layout
        // values are read relative to Place instead of being recalculated to hold the old
        // position.
        menu.Transform.SetParent(Place, keepWorldPlace: false);
        // Hide is also the callback handed to the menu, so no further screen follows this one.
        menu.DisplayToSMenu(menu.Hide);
    }
}

/// <summary>A former overlay of the race display.</summary>
internal sealed class GivingUp : GameScreen
{
    public override string Shows => "the former overlay for giving up a race";

    protected override void Show()
    {
        LanguageManager.Instance.PrepareLanguage();
        UiRect place = UiKit.Box(Place, "Overlay").Fill();
        // The overlay is inactive while the component is added and the buttons are made, so the
        // menu can't be enabled half built. Nothing here activates it again; that is left to Show
        // below.
        place.SceneObject.SetActive(false);
        var menu = place.SceneObject.AddComponent<UISettingsMenu>();
        var side = new SideFrame(menu, "PAUSE_PARAMETERS");
        side.Button("PAUSE_GIVE_UP", menu.GiveUp);
        side.Button("COMMON_BACK", menu.Hide, isMain: true);
        menu.Show();
    }
}

/// <summary>The settings in scenes without a main menu.</summary>
internal sealed class SettingsElsewhere : GameScreen
{
    /// <summary>
    /// Widths of a link in the page's action row and of a page-turning button. The turning row
    /// needs 90 + 120 + 90 = 300 plus two gaps, which has to fit in its width of 500.
    /// </summary>
    private const float LinkWidth = 280f;
    private const float TurnWidth = 90f;

    public override string Shows => "the settings as a popup over another screen, without the pages that don't apply there";

    protected override void Show()
    {
        LanguageManager.Instance.PrepareLanguage();
        SettingsMenuPanel settings = SettingsPages.Make(null!, out _);
        settings.Transform.SetParent(Place, keepWorldPlace: false);
        // The panel only supplies its pages. It stays hidden, while MakePopup moves the pages out
        // of it, so its inactive state no longer reaches them.
        settings.SceneObject.SetActive(false);
        var opener = Place.SceneObject.AddComponent<SettingsWidgetWrapper>();
        // The click handler is attached before the opener has its template and canvas. That works
        // because both are assigned below, before this method ends and a click can arrive.
        Button open = UiKit
            .Button(Place, "")
            .At(UiAnchor.MiddleCenter, 0f, 0f, UiStyle.ButtonWidth, UiStyle.ButtonHeight)
            .OnClick(opener.Show)
            .WithText("PAUSE_PARAMETERS");
        opener._settingsWidgetTemplate = MakePopup(settings);
        opener._parentCanvas = Place;
        // The opening button is listed here so that it doesn't show while the popup is displayed.
        opener._toDisableDuringDisplay = [open.SceneObject];
        opener.Show();
    }

    /// <summary>
    /// Moves the pages out of the given panel into a new popup and returns that popup, still
    /// inactive, for the opener to use as its template. The panel can't be used as a full settings
    /// screen afterwards.
    /// </summary>
    private SettingsWidget MakePopup(SettingsMenuPanel settings)
    {
        UiRect root = UiKit.Box(Place, "Settings popup").Fill();
        root.SceneObject.SetActive(false);
        var popup = root.SceneObject.AddComponent<SettingsWidget>();
        UiRect window = UiKit.Box(root, "Window").Fill();
        popup._handledByPopupManager = false;
        popup._modalPanel = window.SceneObject;
        var page = new PageFrame(window, "PAUSE_PARAMETERS", popup.OnBackButtonClicked);
        // Keeps the order of the panels. The cast throws if a panel's transform isn't a UiRect.
        popup.m_preFilledPages = [.. settings._panels.Select(static panel => (UiRect)panel.Transform)];
        foreach (UiRect each in popup.m_preFilledPages)
            each.SetParent(page.Body, keepWorldPlace: false);
        // This search has to follow the loop above, because the menu is on one of the pages that
        // have just moved into the window. Inactive objects are included since the popup's root is
        // still off.
        popup._assistancesMenu = window.GetComponentInChildren<KivoUIAssistanceMenu>(includeInactive: true);
        page.Action(popup.ShowHelpShift).Sized(LinkWidth, UiStyle.ButtonHeight).WithText("OPTIONS_HELP");
        page.Action(popup.ShowTermsOfService).Sized(LinkWidth, UiStyle.ButtonHeight).WithText("EULA_TITLE");
        page.Action(popup.ShowPrivacyPolicy).Sized(LinkWidth, UiStyle.ButtonHeight).WithText("EULA_PRIVACY");
        page.Action(popup.ShowCredits).Sized(LinkWidth, UiStyle.ButtonHeight).WithText("OPTIONS_CREDITS");

        HorizontalLayout turn = UiKit
            .Row(page.Title.Transform.Parent!, UiStyle.Gap, UiAnchor.MiddleRight)
            .At(UiAnchor.TopRight, 0f, -70f, 500f, UiStyle.ButtonHeight);
        popup._previousButton = UiKit.Button(turn, "<").Sized(TurnWidth, UiStyle.ButtonHeight);
        HorizontalLayout dots = UiKit.Row(turn, UiStyle.SmallGap, UiAnchor.MiddleCenter).Sized(120f, 28f);
        popup._nextButton = UiKit.Button(turn, ">").Sized(TurnWidth, UiStyle.ButtonHeight);
        popup._toggleGroup = dots.SceneObject.AddComponent<ToggleGroup>();
        popup._dotsInteractable = true;
        // Use a dot that isn't highlighted.
        popup._dotAppearance = window.PageDots(2)[1];
        // Hides the row that holds both sample dots. The chosen dot keeps its own active flag, so
        // a copy under an active parent is visible.
        popup._dotAppearance.Transform.Parent!.SceneObject.SetActive(false);
        return popup;
    }
}

/// <summary>Announces the next race to a new player.</summary>
internal sealed class LessonTeaser : GameScreen
{
    public override string Shows => "the message between two tutorial races, with the number of the next one";

    protected override void Show()
    {
        LanguageManager.Instance.PrepareLanguage();
        var teaser = UiKit.Box(Place, "Teaser").Fill().SceneObject.AddComponent<TutorialTeaserMessageMenu>();
        var dialog = new DialogFrame(teaser, 900f);
        dialog.Title.WithText("LOADING_TUTORIAL");
        // Keeps the localized text, not just the label, because the replacement at the end works
        // on this message and needs the field to be set.
        teaser._message = dialog.Body.WithText("LOADING_TUTORIAL_STEP").Localized();
        dialog.AddAnswer(teaser.OnContinueButtonPressed, isMain: true).WithText("COMMON_NEXT");
        teaser.ContinueButtonPressedEvent += () => teaser.SceneObject.SetActive(false);
        // Fills the placeholder in the message, so the text names race 2.
        teaser.ProcessStringReplacement([("%%count%%", "2")]);
    }
}
