/*
 * Builds the help window in code and hands the finished HelpPages to the support manager. AddTo
 * starts the work, Add lays out the frame, text, page dots and buttons, and Subject makes the
 * groups of pages. HelpPages gets its parts through the fields set here and its input through the
 * button handlers.
 */
using Support;
using Zorvik.Assets.Startup;
using Zorvik.Assets.Ui;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>The help window, which is available on all screens.</summary>
internal sealed class HelpWindow : IStartManagers
{
    public static void AddTo(StartParts start) =>
        start.Find<SupportManager>()._pages = Add(start.Screen("Help pages", ScreenOrders.HelpPages));

    public static HelpPages Add(Component screen)
    {
        UiRect root = UiKit.Box(screen, "Help").Fill();
        root.SceneObject.AddComponent<CanvasGroup>();
        var help = root.SceneObject.AddComponent<HelpPages>();
        UiRect place = UiKit.Box(root, "Window").Fill();
        // The frame lives in a child that starts inactive, while HelpPages sits on the root.
        // Hiding the window therefore doesn't deactivate the component.
        help._window = place.SceneObject;
        help._window.SetActive(false);
        var window = new WindowFrame(place, "", height: 720f);
        help._title = window.Title;
        help._text = window.Content.Body().FillsHeight();
        help._pageDots = window.Content.PageIndicator();
        help._previousButton = window.AddAnswer(help.OnPrevious).WithText("COMMON_PREVIOUS");
        help._nextButton = window.AddAnswer(help.OnNext).WithText("COMMON_NEXT");
        // Selected by default, unless the last page is open.
        help._defaultSelectable = help._nextButton.SceneObject;
        window.AddAnswer(help.Close, isMain: true).WithText("COMMON_BACK");
        // Count marks the general subject, as none of the entries in _subjects uses it. A section
        // from that list would give two subjects the same key.
        help._general = Subject(
            HelpDeskSection.Count,
            "OPTIONS_HELP",
            "HELP_DRIVING",
            "HELP_CAR",
            "HELP_CAREER",
            "HELP_ONE_SCREEN",
            "HELP_TOGETHER"
        );
        help._subjects =
        [
            Subject(HelpDeskSection.TermsOfService, "EULA_TITLE", "HELP_TERMS_PLAYERS", "HELP_TERMS_HOSTS"),
            Subject(HelpDeskSection.PrivacyPolicy, "EULA_PRIVACY", "HELP_PRIVACY_ALONE", "HELP_PRIVACY_TOGETHER"),
            Subject(HelpDeskSection.EliteResult, "HELP_ELITE_TITLE", "HELP_ELITE"),
            Subject(HelpDeskSection.Recycle, "HELP_RECYCLE_TITLE", "HELP_RECYCLE"),
            Subject(HelpDeskSection.SeasonTransition, "SEASON_TITLE", "HELP_SEASON"),
        ];
        return help;
    }

    private static HelpSubject Subject(HelpDeskSection section, string title, params string[] pages)
    {
        // The strings below are created directly, so their ids are added to UsedTextIds here, the
        // title as well as the pages.
        UiKit.UsedTextIds.UnionWith([title, .. pages]);
        return new HelpSubject
        {
            _section = section,
            _title = new LocalizedString(title),
            _pages = [.. pages.Select(static page => new LocalizedString(page))],
        };
    }
}
