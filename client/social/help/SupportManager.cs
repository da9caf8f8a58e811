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
    private const float SECONDS_BETWEEN_HELPSHIFT_OPENINGS = 1f;

    // How a help desk calls the pages.
    private static readonly string[] _sectionIds = ["49", "50", "42", "314", "319", "329"];

    /// <summary>A site that takes the place of the game's pages. Empty without one.</summary>
    [Authored] internal string _helpDesk = "";
    [Authored(Optional = true)] internal HelpPages? _pages;
    [Authored(Optional = true)] internal string _callbackObjectName = "";

    private readonly List<SupportAPI> _supportAPI = [];
    private float _lastOpening = float.MinValue;

    public IReadOnlyList<SupportAPI> SupportAPI => _supportAPI;
    public string CallbackObjectName { get => _callbackObjectName; set => _callbackObjectName = value; }

    private HelpShiftAPI? HelpDesk => GetAvailableSupportAPI<HelpShiftAPI>() is { } desk && desk.IsSupported() ? desk : null;

    /// <summary>Of exactly this kind.</summary>
    public static T? GetSupportAPI<T>() where T : SupportAPI => Instance.GetAvailableSupportAPI<T>();

    public T? GetAvailableSupportAPI<T>() where T : SupportAPI => (T?)_supportAPI.Find(static way => way.GetType() == typeof(T));

    /// <summary>All questions and answers.</summary>
    /// <inheritdoc cref="ShowSingleFAQ"/>
    public void ShowFAQ(bool showInBrowser) =>
        Open("FAQ", static pages => pages.OpenGeneral(), showInBrowser ? null : static (desk, player) => desk.ShowFAQ(player));

    /// <param name="showInBrowser">Only where a help desk could answer inside the game.</param>
    public void ShowSingleFAQ(HelpDeskSection section, bool showInBrowser)
    {
        if (section is < 0 or >= HelpDeskSection.Count)
        {
            Logger.LogError(nameof(SupportManager), "Provided section is invalid");
            return;
        }
        // The game has a screen of its own for them.
        if (section == HelpDeskSection.Credits && Scenes.FindComponent<KivoCreditsHolder>() is { } credits) credits.Show();
        else Open($"{section}", pages => pages.Open(section), showInBrowser ? null : (desk, player) => desk.ShowSingleFAQ(_sectionIds[(int)section], player));
    }

    /// <summary>Another help desk than none.</summary>
    internal void Use(IHelpShiftApiPlatform platform)
    {
        _supportAPI.Clear();
        _supportAPI.Add(new HelpShiftAPI(this, platform));
    }

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    protected override void Initialize()
    {
        base.Initialize();
        _supportAPI.Add(new HelpShiftAPI(this));
    }

    protected override void OnDestroy()
    {
        foreach (SupportAPI way in _supportAPI) way.Destroy();
        base.OnDestroy();
    }

    private void Open(string page, Action<HelpPages> openWithin, Action<HelpShiftAPI, Dictionary<string, object?>>? ask)
    {
        if (Clock.RealTime - _lastOpening < SECONDS_BETWEEN_HELPSHIFT_OPENINGS)
        {
            Logger.Log(nameof(SupportManager), $"{page} is not opened: another page has just been");
            return;
        }
        _lastOpening = Clock.RealTime;
        if (ask is not null && HelpDesk is { } desk)
        {
            var player = new Dictionary<string, object?>();
            desk.AddHelpshiftMetaDatas(player);
            ask(desk, player);
        }
        else if (_helpDesk.Length == 0 && _pages != null) openWithin(_pages!);
        else Device.OpenLink($"{_helpDesk}/{page}?lang={LanguageManager.TryGetInstance?.SelectedLanguageCode}");
    }
}
