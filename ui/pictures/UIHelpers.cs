using System.Globalization;
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Zorvik.UI;
using Zorvik.UI.Animation;

namespace Zorvik.Common;

/// <summary>UI helper functions, mostly for images.</summary>
public static class UIHelpers
{
    private const string SnapshotsFolder = "Snapshots";

    /// <summary>Upper limit of the random number that makes file names unique.</summary>
    private const int MaxFileNumber = 651568166;

    /// <summary>The last path requested for each image.</summary>
    private static readonly ConditionalWeakTable<Image, string> _requestedPaths = [];

    /// <summary>Loads a sprite and displays it. The image is invisible until then. Only the last requested sprite is displayed.</summary>
    /// <param name="spriteLoadedEvent">Called when the sprite is loaded, even if another sprite has been requested since.</param>
    /// <param name="classType">The caller's type, for the log.</param>
    public static void LoadImage(
        string path,
        Image? image,
        Action<Sprite>? spriteLoadedEvent,
        Type classType,
        PriorityLoad priority = PriorityLoad.Instant
    )
    {
        if (image == null)
        {
            Logger.LogWarning(classType.Name, "Error loading Image, image is null");
            return;
        }
        _requestedPaths.AddOrUpdate(image, path);
        if (SpriteLoaderHelper.Find(path) is not { } sprite)
        {
            image.SetAlpha(0f);
            LoadSprite(path, image, spriteLoadedEvent, priority);
            return;
        }
        spriteLoadedEvent.Alive?.Invoke(sprite);
        OnSpriteLoadedForImage(sprite, image);
    }

    public static void OnSpriteLoadedForImage(Sprite sprite, Image image)
    {
        if (image == null)
            return;
        image.Sprite = sprite;
        image.SetAlpha(1f);
    }

    /// <summary>Returns the concatenated values of all matches.</summary>
    public static string ConcatByRegex(string source, Regex regex) =>
        string.Concat(regex.Matches(source).Select(static match => match.Value));

    /// <summary>
    /// Creates an invisible object that follows an element and has its size. Animations use it as the point from which rewards fly to a counter. The
    /// caller must destroy the object.
    /// </summary>
    public static SceneObject CreateTransformDuplicate(SceneObject objectToDuplicate, Transform duplicateParent)
    {
        var source = (UiRect)objectToDuplicate.Transform;
        var duplicate = new SceneObject("DuplicatedObject", typeof(UiRect));
        var place = (UiRect)duplicate.Transform;
        place.CopyFrom(source);
        place.SetParent(duplicateParent, keepWorldPlace: false);
        var follower = duplicate.AddComponent<UIFollower>();
        follower.Target = source;
        follower.Replace();
        duplicate.AddComponent<UITarget>();
        return duplicate;
    }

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

    private static void LoadSprite(string path, Image image, Action<Sprite>? spriteLoadedEvent, PriorityLoad priority) =>
        SpriteLoaderHelper.LoadAsyncSprite(
            path,
            sprite =>
            {
                spriteLoadedEvent.Alive?.Invoke(sprite);
                if (_requestedPaths.TryGetValue(image, out string? requestedPath) && requestedPath == path)
                    OnSpriteLoadedForImage(sprite, image);
            },
            priority
        );
}
