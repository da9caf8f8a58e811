/*
 * Stores the player's user IDs for four networks, the Facebook token and up to three pictures, and
 * picks the network under which others see the player. GetUserId and SetUserId map a SocialType to
 * its field, and GetSocialInfos walks the priority list through GetUserId. The IDs and the token
 * travel through JSON, whereas the pictures exist only in memory. A new network has to be added to
 * the list, both mapping methods, Clear and the two JSON methods.
 */
using Social;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace QuorProfile;

/// <summary>The player's IDs in other networks. The JSON must not be saved or logged, because it contains the secret access token.</summary>
public sealed class SocialProfile : IProfile
{
    // By priority: other players see the first network to which the player is connected.
    private static readonly SocialType[] _networks =
    [
        SocialType.Facebook,
        SocialType.GameCenter,
        SocialType.GooglePlay,
        SocialType.GetSocial,
    ];

    /// <summary>
    /// A network counts as connected once its ID has at least one character. The IDs must not be
    /// null, because GetSocialInfos reads their length.
    /// </summary>
    private string _facebookUserId = "";
    private string _facebookAccessToken = "";
    private string _gameCenterUserId = "";
    private string _googlePlayUserId = "";
    private string _getSocialUserId = "";
    /// <summary>
    /// Not part of the JSON, so SetFromJSON leaves the pictures of the previous data in place.
    /// Clear removes them.
    /// </summary>
    private Texture? _facebookImage;
    private Texture? _gameCenterImage;
    private Texture? _googlePlayImage;

    public string FacebookUserId
    {
        get => _facebookUserId;
        set => _facebookUserId = value;
    }

    public string FacebookAccessToken
    {
        get => _facebookAccessToken;
        set => _facebookAccessToken = value;
    }

    public string GameCenterUserId
    {
        get => _gameCenterUserId;
        set => _gameCenterUserId = value;
    }

    public string GooglePlayUserId
    {
        get => _googlePlayUserId;
        set => _googlePlayUserId = value;
    }

    public string GetSocialUserId
    {
        get => _getSocialUserId;
        set => _getSocialUserId = value;
    }

    // The player's pictures in these networks.
    public Texture? FacebookImage
    {
        get => _facebookImage;
        set => _facebookImage = value;
    }

    public Texture? GameCenterImage
    {
        get => _gameCenterImage;
        set => _gameCenterImage = value;
    }

    public Texture? GooglePlayImage
    {
        get => _googlePlayImage;
        set => _googlePlayImage = value;
    }

    public string GetUserId(SocialType socialType) =>
        socialType switch
        {
            SocialType.Facebook => _facebookUserId,
            SocialType.GameCenter => _gameCenterUserId,
            SocialType.GooglePlay => _googlePlayUserId,
            SocialType.GetSocial => _getSocialUserId,
            _ => "",
        };

    /// <summary>
    /// A type other than these four is ignored without an error, and GetUserId gives its fallback
    /// text for it.
    /// </summary>
    public void SetUserId(string userId, SocialType socialType)
    {
        if (socialType == SocialType.Facebook)
            _facebookUserId = userId;
        else if (socialType == SocialType.GameCenter)
            _gameCenterUserId = userId;
        else if (socialType == SocialType.GooglePlay)
            _googlePlayUserId = userId;
        else if (socialType == SocialType.GetSocial)
            _getSocialUserId = userId;
    }

    /// <summary>Gets the player's first social network, or <see cref="SocialType.Dunvik"/> if they aren't connected to any.</summary>
    public void GetSocialInfos(out string socialID, out SocialType socialType)
    {
        // Array.Find returns the enum's zero value if no network matches, so the result for an
        // unconnected player depends on which member is 0. With IDs for GooglePlay and GameCenter
        // but none for Facebook, GameCenter wins by its place in the list.
        socialType = Array.Find(_networks, network => GetUserId(network).Length > 0);
        // For the zero value this uses the last arm of GetUserId, unless that value is one of the
        // four networks.
        socialID = GetUserId(socialType);
    }

    public void Clear()
    {
        _facebookUserId = "";
        _facebookAccessToken = "";
        _gameCenterUserId = "";
        _googlePlayUserId = "";
        _getSocialUserId = "";
        // Drops only the references. The textures themselves aren't destroyed here.
        _facebookImage = null;
        _gameCenterImage = null;
        _googlePlayImage = null;
    }

    public override JSONNode ToJSONString(bool ignoreDirty) =>
        new JSONClass
        {
            [Keys.FacebookUserId.Value] = FacebookUserId,
            [Keys.FacebookAccessToken.Value] = FacebookAccessToken,
            [Keys.GameCenterUserId.Value] = GameCenterUserId,
            [Keys.GooglePlayUserId.Value] = GooglePlayUserId,
            [Keys.GetSocialUserId.Value] = GetSocialUserId,
        };

    public override bool SetFromJSON(JSONNode? profileJSON)
    {
        // All five keys must be present, even for networks that the player doesn't use;
        // ToJSONString writes them all. They are checked before the first assignment, so a failed
        // read changes nothing.
        if (
            profileJSON?[Keys.FacebookUserId.Value] is not { } facebook
            || profileJSON[Keys.FacebookAccessToken.Value] is not { } token
            || profileJSON[Keys.GameCenterUserId.Value] is not { } gameCenter
            || profileJSON[Keys.GooglePlayUserId.Value] is not { } googlePlay
            || profileJSON[Keys.GetSocialUserId.Value] is not { } getSocial
        )
            return false;
        FacebookUserId = facebook.AsText;
        FacebookAccessToken = token.AsText;
        GameCenterUserId = gameCenter.AsText;
        GooglePlayUserId = googlePlay.AsText;
        GetSocialUserId = getSocial.AsText;
        return true;
    }
}
