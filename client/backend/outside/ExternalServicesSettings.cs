namespace Zorvik.Network;

/// <summary>External services that the game may use. Without an address and a key, a service isn't used.</summary>
public sealed class ExternalServicesSettings : SingletonDataAsset<ExternalServicesSettings>
{
    [Authored]
    internal string _newsletterAddress = "";

    [Authored]
    internal string _newsletterKey = "";

    [Authored]
    internal string _newsletterSource = "";

    [Authored]
    internal string _profanityAddress = "";

    [Authored]
    internal string _profanityKey = "";

    /// <summary>The address for newsletter sign-ups. It must begin with "https://".</summary>
    public string NewsletterAddress => _newsletterAddress;
    public string NewsletterKey => _newsletterKey;

    /// <summary>Identifies the publisher and the game.</summary>
    public string NewsletterSource => _newsletterSource;

    /// <summary>The address for finding bad words in names. It must begin with "https://".</summary>
    public string ProfanityAddress => _profanityAddress;
    public string ProfanityKey => _profanityKey;

    public bool HasNewsletter => IsSet(_newsletterAddress, _newsletterKey);
    public bool HasProfanityFilter => IsSet(_profanityAddress, _profanityKey);

    private static bool IsSet(string address, string key) =>
        key.Length > 0 && address.StartsWith("https://", StringComparison.OrdinalIgnoreCase);
}
