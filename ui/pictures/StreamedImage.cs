namespace Zorvik.UI;

/// <summary>Displays an image that ships with the game. The image is only in memory while it is displayed.</summary>
public sealed class StreamedImage : Component
{
    [Authored]
    internal string _imagePath = "";

    private Image? _image;

    public void LoadImage()
    {
        if (_image == null)
            return;
        _image.Sprite = Resources.Load<Sprite>(_imagePath);
        if (_image.Sprite == null)
            Logger.LogWarning(nameof(StreamedImage), $"Could not load image at path : {_imagePath}");
    }

    /// <summary>Removes the image. Its memory is freed automatically, because nothing else refers to it.</summary>
    public void UnloadImage()
    {
        if (_image != null)
            _image.Sprite = null;
    }

    protected override void OnWake() => _image = GetComponent<Image>();

    protected override void OnEnable() => LoadImage();

    protected override void OnDisable() => UnloadImage();
}
