/*
 * Hands out the game's links, store IDs and support addresses from one settings asset. The getters
 * go through TryRetrieveExternalLinksSettings, which loads the asset on first use and keeps it in
 * a static field for later calls. If the asset can't be loaded, an empty one takes its place, so
 * callers get empty strings and must check for them. The field is cleared when the game loop ends,
 * and the next getter loads again.
 */
namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>Provides the game's web addresses and its IDs in app stores.</summary>
public static class ExternalLinksHelper
{
    public const string ExternalLinksSettingsPath = "ExternalLinksSettings";

    private static ExternalLinksSettings? _externalLinksSettings;

    /// <summary>
    /// Static fields outlive a game loop that ends while the process goes on, so the kept asset is
    /// dropped here. The static constructor runs once, so there is one subscription.
    /// </summary>
    static ExternalLinksHelper() => GameLoop.Ended += static () => _externalLinksSettings = null;

    public static string GetIOSAppId() => TryRetrieveExternalLinksSettings().IOSAppId;

    public static string GetTvOSAppId() => TryRetrieveExternalLinksSettings().TvOSAppId;

    public static string GetTvOSAppName() => TryRetrieveExternalLinksSettings().TvOSAppName;

    public static string GetITunesAffiliateId() => TryRetrieveExternalLinksSettings().ITunesAffiliateId;

    public static string GetGooglePlayBundleIdentifier() => TryRetrieveExternalLinksSettings().GooglePlayBundleIdentifier;

    public static string GetTosUrl() => TryRetrieveExternalLinksSettings().TosUrl;

    public static string GetPrivacyPolicyUrl() => TryRetrieveExternalLinksSettings().PrivacyPolicyUrl;

    public static string GetCreditsUrl() => TryRetrieveExternalLinksSettings().CreditsUrl;

    public static string GetGamePageUrl() => TryRetrieveExternalLinksSettings().GamePageUrl;

    public static string GetForumUrl() => TryRetrieveExternalLinksSettings().ForumUrl;

    public static string GetFacebookPageUrl() => TryRetrieveExternalLinksSettings().FacebookPageUrl;

    public static string GetTwitterProfileUrl() => TryRetrieveExternalLinksSettings().TwitterProfileUrl;

    public static string GetFacebookPageId() => TryRetrieveExternalLinksSettings().FacebookPageId;

    public static string GetFacebookAppInviteUrl() => TryRetrieveExternalLinksSettings().FacebookAppInviteUrl;

    public static string GetFacebookAppInviteImageUrl() => TryRetrieveExternalLinksSettings().FacebookAppInviteImageUrl;

    /// <summary>
    /// Returns one address, CompatibleDevicesUrl, and not a list.
    /// </summary>
    public static string GetCompatibleDevicesList() => TryRetrieveExternalLinksSettings().CompatibleDevicesUrl;

    public static string GetSupportEmail() => TryRetrieveExternalLinksSettings().SupportEmail;

    public static string GetSupportOldDeviceEmail() => TryRetrieveExternalLinksSettings().SupportOldDeviceEmail;

    public static string GetESportsEULAUrl() => TryRetrieveExternalLinksSettings().ESportsEULAUrl;

    public static string GetESportsRegisterEmail() => TryRetrieveExternalLinksSettings().ESportsRegisterEmail;

    public static string GetESportsRegisterSubjectLocalizedId() => TryRetrieveExternalLinksSettings().ESportsRegisterSubjectLocalizedId;

    public static string GetESportsRegisterBodyLocalizedId() => TryRetrieveExternalLinksSettings().ESportsRegisterBodyLocalizedId;

    /// <summary>
    /// Reports no failure to its caller, despite its name: the result is the kept asset, a freshly
    /// loaded one or an empty substitute.
    /// </summary>
    private static ExternalLinksSettings TryRetrieveExternalLinksSettings()
    {
        if (_externalLinksSettings != null)
            return _externalLinksSettings;
        _externalLinksSettings = Resources.Load<ExternalLinksSettings>(ExternalLinksSettingsPath);
        if (_externalLinksSettings != null)
            return _externalLinksSettings;
        Logger.LogError(nameof(ExternalLinksHelper), $"{ExternalLinksSettingsPath} is missing");
        // The substitute is kept too, so a missing asset is looked up and logged once and not at
        // every getter call, until GameLoop.Ended clears the field.
        _externalLinksSettings = DataAsset.Create<ExternalLinksSettings>();
        return _externalLinksSettings;
    }
}
