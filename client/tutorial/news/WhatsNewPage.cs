using Database;
using Support;
using Zorvik.AsyncResources;
using Zorvik.Localization;
using Zorvik.Serialization;

namespace WhatsNew;

/// <summary>A page about something new.</summary>
public sealed class WhatsNewPage
{
    [DtdSerializeField]
    internal LocalizedString _title = new();

    [DtdSerializeField]
    internal LocalizedString _body = new();

    [DtdSerializeField]
    internal LocalizedString _externalLinkButtonLocalization = new();

    /// <summary>Without an asset the page has no image.</summary>
    [DtdSerializeField]
    internal ResourcePath _imageResourcePath = new();

    /// <summary>Whether the link opens a section of the help pages instead of a URL.</summary>
    [DtdSerializeField]
    internal bool _isSupportSectionLink;

    /// <summary>Without a URL the page has no link.</summary>
    [DtdSerializeField]
    internal string _externalLinkURL = "";

    [DtdSerializeField]
    internal HelpDeskSection _section;

    /// <summary>Applied to the texts one after the other.</summary>
    [DtdSerializeField]
    internal List<ReplacementStringAgent> _agents = [];

    public bool IsSupportSectionLink => _isSupportSectionLink;
    public string ExternalLinkURL => _externalLinkURL;
    public HelpDeskSection Section => _section;
    public ResourcePath ImageResourcePath => _imageResourcePath;

    public string GetTitle() => GetAgentReplacedLocalizedString(_title.Identifier);

    public string GetBody() => GetAgentReplacedLocalizedString(_body.Identifier);

    public string GetExternalLinkButtonTitle() => GetAgentReplacedLocalizedString(_externalLinkButtonLocalization.Identifier);

    private string GetAgentReplacedLocalizedString(string identifier)
    {
        if (DatabaseManager.TryGetInstance is not { } database)
            return LogMissing("No database manager found.");
        if (database.GetCatalog<LocalizationCatalog>() is not { } texts)
            return LogMissing("Localization catalog is null.");
        if (!texts.HasString(identifier))
            return LogMissing($"Identifier \"{identifier}\" not found in localization catalog.");
        return _agents.Aggregate(texts.GetString(identifier), static (text, agent) => agent.ReplaceString(text));
    }

    private static string LogMissing(string message)
    {
        Logger.LogError(nameof(WhatsNewPage), message);
        return "";
    }
}
