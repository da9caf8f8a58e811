using Zorvik.Kivo.UI.Credits;
using Zorvik.Localization;

namespace Support;

/// <summary>Pages on which players find help.</summary>
public enum HelpDeskSection
{
    TermsOfService = 0,
    PrivacyPolicy = 1,
    Credits = 2,
    EliteResult = 3,
    Recycle = 4,
    SeasonTransition = 5,
    Count = 6,
}

/// <summary>Opens the help, in the player's language: the game's own pages, or those of whoever runs it.</summary>
public sealed class SupportManager : Singleton<SupportManager>
{
    /// <summary>Seconds. A second press means the page that is already opening.</summary>
    private const float ShortestPause = 1f;

    /// <summary>A site that takes the place of the game's pages. Empty without one.</summary>
    [Authored] internal string _helpDesk = "";
    [Authored(Optional = true)] internal HelpPages? _pages;

    private float _lastOpening = float.MinValue;

    /// <summary>All questions and answers.</summary>
    /// <inheritdoc cref="ShowSingleFAQ"/>
    public void ShowFAQ(bool showInBrowser) => Open("FAQ", static pages => pages.OpenGeneral());

    /// <param name="showInBrowser">Where the pages are decides that.</param>
    public void ShowSingleFAQ(HelpDeskSection section, bool showInBrowser)
    {
        if (section is < 0 or >= HelpDeskSection.Count)
        {
            Logger.LogError(nameof(SupportManager), "Provided section is invalid");
            return;
        }
        // The game has a screen of its own for them.
        if (section == HelpDeskSection.Credits && Scenes.FindComponent<KivoCreditsHolder>() is { } credits) credits.Show();
        else Open($"{section}", pages => pages.Open(section));
    }

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    private void Open(string page, Action<HelpPages> openWithin)
    {
        if (Clock.RealTime - _lastOpening < ShortestPause)
        {
            Logger.Log(nameof(SupportManager), $"{page} is not opened: another page has just been");
            return;
        }
        _lastOpening = Clock.RealTime;
        if (_helpDesk.Length == 0 && _pages != null) openWithin(_pages!);
        else Device.OpenLink($"{_helpDesk}/{page}?lang={LanguageManager.TryGetInstance?.SelectedLanguageCode}");
    }
}
