using Social;
using Zorvik.Localization;

namespace SocialGameplay;

/// <summary>What sends an invitation.</summary>
public enum InvitationHandler
{
    /// <summary>The game opens the invitation dialog of the social network.</summary>
    Facebook = 0,
    GetSocial = 1,
}

/// <summary>A way of inviting friends, with its button.</summary>
[Storable]
public sealed class InvitationProviderConfiguration
{
    [Authored]
    internal SocialType _socialType;

    /// <summary>GetSocial's ID for this way of inviting friends.</summary>
    [Authored]
    internal string _providerId = "";

    [Authored]
    internal InvitationHandler _handler = InvitationHandler.GetSocial;

    /// <summary>The ID of a text, or a name that is the same in all languages.</summary>
    [Authored]
    internal string _providerDisplayName = "";

    // Keys of the button's images in the invitation menu.
    [Authored]
    internal string _buttonSpriteNormalKey = "";

    [Authored]
    internal string _buttonSpritePressedKey = "";

    [Authored]
    internal LocalizedString _invitationSubject = new();

    [Authored]
    internal LocalizedString _invitationText = new();

    [Authored]
    internal string _invitationImageUrl = "";

    // Pixels.
    [Authored]
    internal int _imageHeight;

    [Authored]
    internal int _imageWidth;

    public SocialType SocialType => _socialType;
    public string ProviderId => _providerId;
    public InvitationHandler Handler => _handler;
    public string ProviderDisplayName => _providerDisplayName;
    public string ButtonSpriteNormalKey => _buttonSpriteNormalKey;
    public string ButtonSpritePressedKey => _buttonSpritePressedKey;
    public LocalizedString InvitationSubject => _invitationSubject;
    public LocalizedString InvitationText => _invitationText;
    public string InvitationImageUrl => _invitationImageUrl;
    public int ImageHeight => _imageHeight;
    public int ImageWidth => _imageWidth;
}

/// <summary>All ways of inviting friends.</summary>
public sealed class InvitationProviderDatabase : DataAsset
{
    [Authored]
    internal List<InvitationProviderConfiguration> _configurations = [];

    public IReadOnlyList<InvitationProviderConfiguration> Configurations => _configurations;

    public InvitationProviderConfiguration? GetConfiguration(string providerId) =>
        _configurations.Find(way => way.ProviderId == providerId);

    public InvitationProviderConfiguration? GetConfiguration(SocialType socialType) =>
        _configurations.Find(way => way.SocialType == socialType);

    public InvitationProviderConfiguration[] GetConfigurations(InvitationHandler handler) =>
        [.. _configurations.Where(way => way.Handler == handler)];
}
