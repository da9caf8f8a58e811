using Zorvik.Common.Player;
using Zorvik.Network;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Network;

/// <summary>Sends the player's own picture.</summary>
public sealed class QuorUploadPlayerImageRestRequest()
    : QuorPlayerRestRequest<IPlayerProfile>(
        ReadState.Write,
        HttpTimeOut.Long,
        QuorServer.EndPoints.PlayerProfileEndPoint,
        QuorServer.Actions.SetPlayerImageAction
    )
{
    /// <summary>Sets the player and the picture, whose file is named by the player's public ID.</summary>
    public void AttachPlayerProfile(IPlayerProfile playerProfile, Texture image)
    {
        AttachPlayerProfile(playerProfile);
        AddBinaryData(Keys.Image.Value, image.EncodePng(), $"{playerProfile.PublicId}.png", "image/png");
    }
}

/// <summary>Requests the link to a player's picture. It is empty if there is none.</summary>
public sealed class QuorGetPlayerImageLinkRestRequest()
    : QuorPlayerRestRequest<QuorPlayerProfile>(
        ReadState.Read,
        HttpTimeOut.Short,
        QuorServer.EndPoints.PlayerProfileEndPoint,
        QuorServer.Actions.GetPlayerImageAction
    )
{
    private string _targetPlayerLogin = "";
    private string _targetPlayerImageLink = "";

    public string TargetPlayerImageLink => _targetPlayerImageLink;

    public bool Perform(string targetPlayerLogin)
    {
        _targetPlayerLogin = targetPlayerLogin;
        SetParameter(Keys.LogAuthLogin.Value, targetPlayerLogin);
        return Send();
    }

    protected override bool Read(HttpResponse response)
    {
        if (Parse(response) is not { } data)
            return true;
        _targetPlayerImageLink = data[Keys.Image.Value].AsText;
        if (PlayerProfile is { } player && player.AuthLogin == _targetPlayerLogin)
            player.AvatarUrl = _targetPlayerImageLink;
        return true;
    }
}

/// <summary>Fetches a picture. A picture that can't be decoded is ignored.</summary>
public sealed class QuorDownloadPlayerImageRestRequest() : QuorServiceRestRequest(ReadState.Read, Security.None, HttpTimeOut.Long)
{
    private const int MaxBytes = 1024 * 1024;

    private Texture? _targetPlayerImage;

    public override int MaxResponseBytes => MaxBytes;
    public QuorPlayerProfile? PlayerProfile { get; private set; }
    public Texture? TargetPlayerImage => _targetPlayerImage;

    public void AttachPlayerProfile(QuorPlayerProfile playerProfile) => PlayerProfile = playerProfile;

    public bool Perform(string imageUrl) => Perform(imageUrl, "");

    protected override bool Read(HttpResponse response)
    {
        if (response.BytesContent is not { Length: > 0 } file)
            return true;
        var image = new Texture(1, 1);
        if (image.ReadImage(file))
            _targetPlayerImage = image;
        return true;
    }
}
