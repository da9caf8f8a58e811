using Network;

/// <summary>For developers: uploads an image as the player's own, and downloads another player's.</summary>
public sealed class DebugPlayerImage : DebugPanel
{
    /// <summary>Maximum width and height of the uploaded image. The services refuse large files.</summary>
    private const int MaxEdge = 256;

    /// <summary>The image to upload.</summary>
    [Authored]
    internal Texture? _image;

    /// <summary>A player's public id.</summary>
    [Authored]
    internal string _targetPlayerLogin = "";

    private Texture? _targetImage;

    private protected override void Fill(DeveloperWindow window)
    {
        window.Fields(("Player", _targetPlayerLogin))[0].Changed.AddListener(text => _targetPlayerLogin = text);
        window.Buttons(("Upload Image", Upload), ("Download image", Download));
        window.Picture(() => _targetImage);
    }

    private void Upload()
    {
        if (_image == null)
            return;
        CareerConnection.WithCareer(career =>
        {
            if (career is not null)
                CareerConnection.Find<QuorPlayerProfileService>()?.PerformUploadPlayerImage(career, Shrink(_image), null);
        });
    }

    private static Texture Shrink(Texture image)
    {
        int step = Math.Max(image.Width, image.Height) / MaxEdge + 1;
        int width = image.Width / step;
        int height = image.Height / step;
        Color32[] pixels = image.GetPixels32();
        var small = new Texture(width, height);
        small.SetPixels(
            Enumerable.Range(0, width * height).Select(place => pixels[place / width * step * image.Width + place % width * step]).ToArray()
        );
        return small;
    }

    private void Download()
    {
        if (GameManager.TryGetInstance?.PlayerProfile is not { } player)
            return;
        PlayerImageManager.TryGetInstance?.GetImageAsync(player, _targetPlayerLogin, (login, picture) =>
        {
            _targetImage = picture;
            Log.Info($"Image of {login} downloaded!");
        });
    }
}
