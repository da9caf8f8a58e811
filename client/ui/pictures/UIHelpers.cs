using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Zorvik.UI;
using Zorvik.UI.Animation;

namespace Zorvik.Common;

/// <summary>Brings pictures onto screens.</summary>
public static partial class UIHelpers
{
    /// <summary>What each image was asked to show last.</summary>
    private static readonly ConditionalWeakTable<Image, string> _requestedPaths = [];

    /// <summary>Shows a picture as soon as it is there; until then the image is invisible. Of several asked for, the last one stays.</summary>
    /// <param name="spriteLoadedEvent">Hears of the picture in any case, but never of one that can't be loaded.</param>
    /// <param name="classType">Who asks, for the log.</param>
    public static void LoadImage(string path, Image? image, Action<Sprite>? spriteLoadedEvent, Type classType, PriorityLoad priority = PriorityLoad.Instant)
    {
        if (image == null)
        {
            Logger.LogWarning(classType.Name, "Error loading Image, image is null");
            return;
        }
        _requestedPaths.AddOrUpdate(image, path);
        if (SpriteLoaderHelper.Find(path) is not { } known)
        {
            image.SetAlpha(0f);
            LoadSprite(path, image, spriteLoadedEvent, priority);
            return;
        }
        spriteLoadedEvent.Alive?.Invoke(known);
        OnSpriteLoadedForImage(known, image);
    }

    private static void LoadSprite(string path, Image image, Action<Sprite>? spriteLoadedEvent, PriorityLoad priority) =>
        SpriteLoaderHelper.LoadAsyncSprite(path, sprite =>
        {
            spriteLoadedEvent.Alive?.Invoke(sprite);
            if (_requestedPaths.TryGetValue(image, out string? wanted) && wanted == path) OnSpriteLoadedForImage(sprite, image);
        }, priority);

    public static void OnSpriteLoadedForImage(Sprite sprite, Image image)
    {
        if (image == null) return;
        image.Sprite = sprite;
        image.SetAlpha(1f);
    }

    /// <summary>The values of all matches, one after the other.</summary>
    public static string ConcatByRegex(string source, Regex regex) => string.Concat(regex.Matches(source).Select(static match => match.Value));

    /// <summary>A copy that follows an element from below another parent, for amounts to fly to. Whoever asks for it destroys it.</summary>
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
