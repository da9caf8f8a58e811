namespace Zorvik.Network;

/// <summary>Services of others that the game may ask. Whoever runs the game enters them: without an address and a key there is no such service.</summary>
public sealed class ExternalServicesSettings : SingletonDataAsset<ExternalServicesSettings>
{
    [Authored(Optional = true)] internal string _newsletterAddress = "", _newsletterKey = "", _newsletterSource = "";
    [Authored(Optional = true)] internal string _profanityAddress = "", _profanityKey = "";

    /// <summary>Where players sign up for news, encrypted.</summary>
    public string NewsletterAddress => _newsletterAddress;
    public string NewsletterKey => _newsletterKey;

    /// <summary>Names the publisher and the game.</summary>
    public string NewsletterSource => _newsletterSource;

    /// <summary>Which finds bad words in names, encrypted.</summary>
    public string ProfanityAddress => _profanityAddress;
    public string ProfanityKey => _profanityKey;

    public bool HasNewsletter => IsSet(_newsletterAddress, _newsletterKey);
    public bool HasProfanityFilter => IsSet(_profanityAddress, _profanityKey);

    private static bool IsSet(string address, string key) => key.Length > 0 && address.StartsWith("https://", StringComparison.OrdinalIgnoreCase);
}
