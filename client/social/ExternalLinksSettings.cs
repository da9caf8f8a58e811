/*
 * Holds the values that ExternalLinksHelper hands out, as an asset it loads from the game's
 * resources. Authored internal fields store them, and public properties pass them through without
 * a check or change. The fields begin as empty strings, so the asset that the helper creates when
 * loading fails gives empty texts and not null. Some properties have setters and the others only
 * read.
 */
namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>Addresses of the game's web pages, store pages and support. Empty until the game's operator enters them.</summary>
public sealed class ExternalLinksSettings : DataAsset
{
    [Authored]
    internal string _iOSAppId = "";

    /// <summary>
    /// Independent of _iOSAppId, with no fallback: if only the iOS ID is entered, TvOSAppId still
    /// returns an empty string.
    /// </summary>
    [Authored]
    internal string _tvOSAppId = "";

    [Authored]
    internal string _tvOSAppName = "";

    [Authored]
    internal string _iTunesAffiliateId = "";

    [Authored]
    internal string _googlePlayBundleIdentifier = "";

    [Authored]
    internal string _tosUrl = "";

    [Authored]
    internal string _privacyPolicyUrl = "";

    [Authored]
    internal string _creditsUrl = "";

    [Authored]
    internal string _forumUrl = "";

    [Authored]
    internal string _compatibleDevicesUrl = "";

    [Authored]
    internal string _gamePageUrl = "";

    [Authored]
    internal string _facebookPageUrl = "";

    [Authored]
    internal string _twitterProfileUrl = "";

    /// <summary>
    /// Not derived from _facebookPageUrl, so when the page changes both values have to be entered
    /// anew.
    /// </summary>
    [Authored]
    internal string _facebookPageId = "";

    [Authored]
    internal string _facebookAppInviteUrl = "";

    [Authored]
    internal string _facebookAppInviteImageUrl = "";

    /// <summary>
    /// Empty means that there is no support by mail: SupportGameplayManager.HasAddress tests the
    /// length, and ShowConversation then does nothing. It is placed between "mailto:" and "?body=",
    /// so enter the bare address without a scheme or query.
    /// </summary>
    [Authored]
    internal string _supportEmail = "";

    /// <summary>
    /// Doesn't fall back to _supportEmail; left empty, it stays empty for the caller.
    /// </summary>
    [Authored]
    internal string _supportOldDeviceEmail = "";

    [Authored]
    internal string _eSportsEULAUrl = "";

    [Authored]
    internal string _eSportsRegisterEmail = "";

    /// <summary>
    /// Holds an ID and not the subject itself; ExternalLinksHelper passes it on untranslated.
    /// </summary>
    [Authored]
    internal string _eSportsRegisterSubjectLocalizedId = "";

    [Authored]
    internal string _eSportsRegisterBodyLocalizedId = "";

    /// <summary>
    /// Setting a value on the instance that ExternalLinksHelper keeps changes what its getters
    /// return, until the helper drops that instance at GameLoop.Ended.
    /// </summary>
    public string IOSAppId
    {
        get => _iOSAppId;
        set => _iOSAppId = value;
    }

    public string TvOSAppId
    {
        get => _tvOSAppId;
        set => _tvOSAppId = value;
    }

    public string TvOSAppName
    {
        get => _tvOSAppName;
        set => _tvOSAppName = value;
    }

    public string ITunesAffiliateId
    {
        get => _iTunesAffiliateId;
        set => _iTunesAffiliateId = value;
    }

    public string GooglePlayBundleIdentifier
    {
        get => _googlePlayBundleIdentifier;
        set => _googlePlayBundleIdentifier = value;
    }

    public string TosUrl
    {
        get => _tosUrl;
        set => _tosUrl = value;
    }

    public string PrivacyPolicyUrl
    {
        get => _privacyPolicyUrl;
        set => _privacyPolicyUrl = value;
    }

    public string CreditsUrl
    {
        get => _creditsUrl;
        set => _creditsUrl = value;
    }

    public string ForumUrl
    {
        get => _forumUrl;
        set => _forumUrl = value;
    }

    public string FacebookPageUrl
    {
        get => _facebookPageUrl;
        set => _facebookPageUrl = value;
    }

    public string TwitterProfileUrl
    {
        get => _twitterProfileUrl;
        set => _twitterProfileUrl = value;
    }

    public string CompatibleDevicesUrl
    {
        get => _compatibleDevicesUrl;
        set => _compatibleDevicesUrl = value;
    }

    /// <summary>The page on which the game is offered.</summary>
    public string GamePageUrl
    {
        get => _gamePageUrl;
        set => _gamePageUrl = value;
    }

    /// <summary>
    /// Without a setter, the value can be replaced only through the internal field.
    /// </summary>
    public string FacebookPageId => _facebookPageId;
    public string FacebookAppInviteUrl => _facebookAppInviteUrl;
    public string FacebookAppInviteImageUrl => _facebookAppInviteImageUrl;
    public string SupportEmail => _supportEmail;

    /// <summary>The address for players whose device is too old.</summary>
    public string SupportOldDeviceEmail
    {
        get => _supportOldDeviceEmail;
        set => _supportOldDeviceEmail = value;
    }

    public string ESportsEULAUrl => _eSportsEULAUrl;
    public string ESportsRegisterEmail => _eSportsRegisterEmail;
    public string ESportsRegisterSubjectLocalizedId => _eSportsRegisterSubjectLocalizedId;
    public string ESportsRegisterBodyLocalizedId => _eSportsRegisterBodyLocalizedId;
}
