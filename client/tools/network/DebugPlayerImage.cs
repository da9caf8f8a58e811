using Network;

/// <summary>For developers: sends a picture as the player's own, and fetches that of another one.</summary>
public sealed class DebugPlayerImage : DebugPanel
{
    /// <summary>The picture to be sent.</summary>
    [Authored(Optional = true)] internal Texture? _image;

    /// <summary>A public id.</summary>
    [Authored(Optional = true)] internal string _targetPlayerLogin = "";

    private Texture? _targetImage;

    private protected override void Fill(DeveloperWindow window)
    {
        window.Fields(("Player", _targetPlayerLogin))[0].Changed.AddListener(text => _targetPlayerLogin = text);
        window.Buttons(("Upload Image", Upload), ("Download image", Download));
        window.Picture(() => _targetImage);
    }

    private void Upload()
    {
        if (_image == null) return;
        CareerConnection.Use(career =>
        {
            if (career is not null) CareerConnection.Find<QuorPlayerProfileService>()?.PerformUploadPlayerImage(career, _image, null);
        });
    }

    private void Download()
    {
        if (GameManager.TryGetInstance?.PlayerProfile is not { } player) return;
        PlayerImageManager.TryGetInstance?.GetImageAsync(player, _targetPlayerLogin, (login, picture) =>
        {
            _targetImage = picture;
            Log.Info($"Image of {login} downloaded!");
        });
    }
}
