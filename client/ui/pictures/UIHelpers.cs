namespace Zorvik.UI;

/// <summary>Brings pictures onto screens.</summary>
public static class UIHelpers
{
    /// <summary>Shows the picture at a path of the built-in resources. An image without one stays invisible.</summary>
    /// <param name="classType">Who asks, for the log.</param>
    public static void LoadImage(string path, Image? image, Action<Sprite?>? spriteLoadedEvent, Type classType)
    {
        if (image == null)
        {
            Logger.LogWarning(classType.Name, "Error loading Image, image is null");
            return;
        }
        Sprite? sprite = Resources.Load<Sprite>(path);
        if (sprite == null) Logger.LogWarning(classType.Name, $"There is no picture at {path}");
        else image!.Sprite = sprite;
        image!.SetAlpha(sprite == null ? 0f : 1f);
        spriteLoadedEvent.Alive?.Invoke(sprite);
    }

    /// <summary>The whole picture, held in its middle.</summary>
    public static Sprite Texture2dToSprite(Texture picture) => new(picture, new Rect(0f, 0f, picture.Width, picture.Height), new Vector2(0.5f, 0.5f));
}
