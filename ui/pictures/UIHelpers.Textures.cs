using System.Globalization;

namespace Zorvik.Common;

public static partial class UIHelpers
{
    private const string SnapshotsFolder = "Snapshots";

    /// <summary>Upper limit of the random number that makes file names unique.</summary>
    private const int MaxFileNumber = 651568166;

    /// <summary>Creates a sprite of the whole texture, with the pivot in the centre.</summary>
    public static Sprite Texture2dToSprite(Texture texture) =>
        new(texture, new Rect(0f, 0f, texture.Width, texture.Height), new Vector2(0.5f, 0.5f));

    /// <summary>Creates a sprite from the centre of a texture, with the size of the given image.</summary>
    public static Sprite Texture2dToSprite(Texture texture, Image portrait)
    {
        UiRect frame = portrait.UiRect;
        int width = (int)frame.Size.X;
        int height = (int)frame.Size.Y;
        return new Sprite(ResizeTexture2d(texture, width, height)!, new Rect(0f, 0f, width, height), frame.Pivot);
    }

    /// <summary>Crops a texture around its centre, or adds transparent borders. Doesn't scale.</summary>
    public static Texture? ResizeTexture2d(Texture? texture, int portraitWidth, int portraitHeight)
    {
        if (texture == null)
            return null;
        (int width, int fromX, int toX) = Fit(texture.Width, portraitWidth);
        (int height, int fromY, int toY) = Fit(texture.Height, portraitHeight);
        Color32[] source = texture.GetPixels32();
        var pixels = new Color32[portraitWidth * portraitHeight];
        for (int row = 0; row < height && source.Length > 0; row++)
            source.AsSpan((fromY + row) * texture.Width + fromX, width).CopyTo(pixels.AsSpan((toY + row) * portraitWidth + toX));
        var resized = new Texture(portraitWidth, portraitHeight) { Name = texture.Name };
        resized.SetPixels(pixels);
        return resized;

        // An odd pixel is cropped or left transparent at the right and the top.
        static (int Length, int From, int To) Fit(int present, int target) =>
            (Math.Min(present, target), Math.Max(present - target, 0) / 2, Math.Max(target - present, 0) / 2);
    }

    /// <summary>Saves an image as a file in the player's snapshots folder.</summary>
    public static void SaveTexture(Texture image)
    {
        string name = string.Create(CultureInfo.InvariantCulture, $"{Clock.RealTime}{SharedRandom.Range(0, MaxFileNumber)}.png");
        SafeFile.Write(Path.Join(Device.PersistentFolder, SnapshotsFolder, name), image.EncodePng());
    }
}
