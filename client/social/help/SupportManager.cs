using Zorvik.Kivo.UI.Credits;
using Zorvik.Localization;

namespace Support;

/// <summary>Help pages for players.</summary>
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

/// <summary>
/// Opens help pages in the player's language: in the platform's help desk if there is one, otherwise in the game's own help screen or on a website.
/// </summary>
public sealed class SupportManager : Singleton<SupportManager>
{
    /// <summary>In seconds. Another press within this time is ignored, because the page is opening already.</summary>
    private const float SECONDS_BETWEEN_HELPSHIFT_OPENINGS = 1f;

    // Parts of addresses on the operator's own site.
    private const string HELPSHIFT_FAQ_BASE_URL = "/a/kivo-racing/?";
    private const string LANG_URL_BASE = "&l=";
    private const string EXTERNAL_URL_LANGUAGE_TAG = "[LANG]";
    private const string TermsPath = $"/terms/{EXTERNAL_URL_LANGUAGE_TAG}";

    /// <summary>The pages of the sections, in the order of <see cref="HelpDeskSection"/>.</summary>
    private static readonly HelpShiftSectionApiIdAndUrl[] _sectionsApiIdAndURL =
    [
        new("49", TermsPath),
        new("50", $"{TermsPath}#privacy"),
        new("42", "s=credits&f=kivo-racing-legal-credits"),
        new("314", "s=elite&f=what-is-the-elite-status"),
        new("319", "s=r-d&f=how-does-the-recycle-parts-feature-workn"),
        new("329", "s=general&f=transitioning-to-the-2020-season"),
    ];

    /// <summary>Address of a website that replaces the game's own help screen. Empty if there is none.</summary>
    [Authored]
    internal string _helpDesk = "";

    [Authored]
    internal HelpPages? _pages;

    [Authored]
    internal string _callbackObjectName = "";

    private readonly List<SupportAPI> _supportAPI = [];
    private float _lastHelpShiftOpenedTime = float.MinValue;

    public IReadOnlyList<SupportAPI> SupportAPI => _supportAPI;
    public string CallbackObjectName
    {
        get => _callbackObjectName;
        set => _callbackObjectName = value;
    }

    private HelpShiftAPI? HelpDesk => GetAvailableSupportAPI<HelpShiftAPI>() is { } desk && desk.IsSupported() ? desk : null;

    /// <summary>Returns the help desk of exactly this type.</summary>
    public static T? GetSupportAPI<T>()
        where T : SupportAPI
    {
        return Instance.GetAvailableSupportAPI<T>();
    }

    public T? GetAvailableSupportAPI<T>()
        where T : SupportAPI
    {
        return (T?)_supportAPI.Find(static way => way.GetType() == typeof(T));
    }

    /// <summary>Opens the general help.</summary>
    /// <param name="showInBrowser">Whether to open the help pages even if the game has a help desk.</param>
    public void ShowFAQ(bool showInBrowser) =>
        Open("FAQ", null, static pages => pages.OpenGeneral(), showInBrowser ? null : static (desk, player) => desk.ShowFAQ(player));

    /// <param name="showInBrowser">Whether to open the help page even if the game has a help desk.</param>
    public void ShowSingleFAQ(HelpDeskSection section, bool showInBrowser)
    {
        if (section is < 0 or >= HelpDeskSection.Count)
        {
            Logger.LogError(nameof(SupportManager), "Provided section is invalid");
            return;
        }
        // The game has a screen of its own for the credits.
        if (section == HelpDeskSection.Credits && Scenes.FindComponent<KivoCreditsHolder>() is { } credits)
            credits.Show();
        else
        {
            string id = _sectionsApiIdAndURL[(int)section].Id;
            Open(
                $"section (section : {section})",
                section,
                pages => pages.Open(section),
                showInBrowser ? null : (desk, player) => desk.ShowSingleFAQ(id, player)
            );
        }
    }

    /// <summary>
    /// Starts the help desks before their first use. They send their responses to the object called <see cref="CallbackObjectName"/>.
    /// </summary>
    internal void InitializeAPI()
    {
        foreach (SupportAPI way in _supportAPI)
            way.Initialize(CallbackObjectName);
    }

    /// <summary>Replaces the help desk.</summary>
    internal void SetPlatform(IHelpShiftApiPlatform platform)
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
        foreach (SupportAPI way in _supportAPI)
            way.Destroy();
        base.OnDestroy();
    }

    /// <param name="page">For the log.</param>
    /// <param name="section">Null for all sections.</param>
    private void Open(
        string page,
        HelpDeskSection? section,
        Action<HelpPages> openWithin,
        Action<HelpShiftAPI, Dictionary<string, object?>>? ask
    )
    {
        if (Clock.RealTime - _lastHelpShiftOpenedTime <= SECONDS_BETWEEN_HELPSHIFT_OPENINGS)
        {
            Logger.Log(nameof(SupportManager), $"Can not open support {page} yet");
            return;
        }
        _lastHelpShiftOpenedTime = Clock.RealTime;
        if (ask is not null && HelpDesk is { } desk)
        {
            var player = new Dictionary<string, object?>();
            desk.AddHelpshiftMetaDatas(player);
            ask(desk, player);
        }
        else if (_helpDesk.Length == 0 && _pages != null)
            openWithin(_pages);
        else
            Device.OpenLink($"{_helpDesk}{MakeLink(section, LanguageManager.TryGetInstance?.SelectedLanguageCode ?? "")}");
    }

    /// <summary>Returns the link to a help page, without the address of its site.</summary>
    internal static string MakeLink(HelpDeskSection? section, string language)
    {
        string url = section is { } one ? _sectionsApiIdAndURL[(int)one].Url : "";
        return url.Contains(EXTERNAL_URL_LANGUAGE_TAG)
            ? url.Replace(EXTERNAL_URL_LANGUAGE_TAG, HelpShiftAPI.TranslateLegalLanguage(language))
            : $"{HELPSHIFT_FAQ_BASE_URL}{url}{LANG_URL_BASE}{HelpShiftAPI.TranslateLanguage(language)}";
    }

    /// <param name="Id">Identifies the page in a help desk inside the game.</param>
    /// <param name="Url">The path of a legal text, or the query that selects another page of the site.</param>
    private readonly record struct HelpShiftSectionApiIdAndUrl(string Id, string Url);
}
