using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Zorvik.UI;
using Zorvik.UI.Animation;

namespace Zorvik.Common;

/// <summary>UI helper functions, mostly for images.</summary>
public static partial class UIHelpers
{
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
}
