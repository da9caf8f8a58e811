using Social;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace QuorProfile;

/// <summary>By which names other networks know the player. The token is a secret: it stays in memory, and out of logs.</summary>
public sealed class SocialProfile : IProfile
{
    // In the order in which one is chosen for others to see.
    private static readonly SocialType[] _networks = [SocialType.Facebook, SocialType.GameCenter, SocialType.GooglePlay, SocialType.GetSocial];

    private readonly Dictionary<SocialType, string> _userIds = [];

    public string FacebookUserId { get => GetUserId(SocialType.Facebook); set => SetUserId(value, SocialType.Facebook); }
    public string FacebookAccessToken { get; set; } = "";
    public string GameCenterUserId { get => GetUserId(SocialType.GameCenter); set => SetUserId(value, SocialType.GameCenter); }
    public string GooglePlayUserId { get => GetUserId(SocialType.GooglePlay); set => SetUserId(value, SocialType.GooglePlay); }
    public string GetSocialUserId { get => GetUserId(SocialType.GetSocial); set => SetUserId(value, SocialType.GetSocial); }

    // The player's pictures there.
    public Texture? FacebookImage { get; set; }
    public Texture? GameCenterImage { get; set; }
    public Texture? GooglePlayImage { get; set; }

    public string GetUserId(SocialType socialType) => _userIds.GetValueOrDefault(socialType) ?? "";

    public void SetUserId(string userId, SocialType socialType)
    {
        if (_networks.Contains(socialType)) _userIds[socialType] = userId;
    }

    /// <summary>The first network that the player is connected with; the game's own when there is none.</summary>
    public void GetSocialInfos(out string socialID, out SocialType socialType)
    {
        socialType = Array.Find(_networks, network => GetUserId(network).Length > 0);
        socialID = GetUserId(socialType);
    }

    public void Clear()
    {
        _userIds.Clear();
        FacebookAccessToken = "";
        FacebookImage = GameCenterImage = GooglePlayImage = null;
    }

    public override JSONNode ToJSONString(bool ignoreDirty) => new JSONClass
    {
        [Keys.FacebookUserId.Value] = FacebookUserId,
        [Keys.FacebookAccessToken.Value] = FacebookAccessToken,
        [Keys.GameCenterUserId.Value] = GameCenterUserId,
        [Keys.GooglePlayUserId.Value] = GooglePlayUserId,
        [Keys.GetSocialUserId.Value] = GetSocialUserId,
    };

    public override bool SetFromJSON(JSONNode? profileJSON)
    {
        if (profileJSON?[Keys.FacebookUserId.Value] is not { } facebook || profileJSON[Keys.FacebookAccessToken.Value] is not { } token
            || profileJSON[Keys.GameCenterUserId.Value] is not { } gameCenter || profileJSON[Keys.GooglePlayUserId.Value] is not { } googlePlay
            || profileJSON[Keys.GetSocialUserId.Value] is not { } getSocial) return false;
        (FacebookUserId, FacebookAccessToken, GameCenterUserId) = (facebook.AsText, token.AsText, gameCenter.AsText);
        (GooglePlayUserId, GetSocialUserId) = (googlePlay.AsText, getSocial.AsText);
        return true;
    }
}
