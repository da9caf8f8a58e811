/*
 * Loads a track's picture asynchronously and keeps its path until it is released. Show starts with
 * Clear, which releases the previous picture and makes the image transparent, and then requests
 * the new one. OnLoaded sets the sprite, and OnFrame raises the alpha of a picture that isn't
 * opaque yet.
 */
using Zorvik.Kivo.Catalogs;
using Zorvik.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>The picture of a track in the weather of a race. Only the first picture fades in.</summary>
public sealed class TrackPreview : Component
{
    private const float FadeSpeed = 4f;

    [Authored]
    internal Image _image = null!;

    /// <summary>
    /// Path of the requested or loaded sprite, empty when there is nothing to release.
    /// </summary>
    private string _path = "";
    private bool _hasFaded;

    public void Show(KivoTrack? track, KivoRace? race)
    {
        Clear();
        if (track is null)
        {
            Logger.LogWarning(GetType().Name, "Null track provided : won't load track preview");
            return;
        }
        _path = track.GetTrackPreviewPath(race).AssetPath;
        if (_path.Length == 0)
            Logger.LogWarning(GetType().Name, $"No track preview found for track {track.Name}");
        else
            SpriteLoaderHelper.LoadAsyncSprite(_path, OnLoaded);
    }

    /// <summary>Releases the picture.</summary>
    public void Clear()
    {
        if (_path.Length > 0)
            SpriteLoaderHelper.ReleaseSprite(_path, false, OnLoaded);
        _path = "";
        _image.Sprite = null;
        _image.Color = Color.White.WithAlpha(0f);
    }

    protected override void OnFrame()
    {
        // With a FrameTime of 0.02 the alpha grows by 0.08 a frame and reaches 1 on the 13th.
        if (_image.Sprite is not null && _image.Color.A < 1f)
            _image.Color = Color.White.WithAlpha(MathF.Min(1f, _image.Color.A + Clock.FrameTime * FadeSpeed));
    }

    protected override void OnDestroy()
    {
        if (_path.Length > 0)
            SpriteLoaderHelper.ReleaseSprite(_path, false, OnLoaded);
        _path = "";
        base.OnDestroy();
    }

    private void OnLoaded(Sprite? sprite)
    {
        if (sprite is null || _image == null)
            return;
        _image.Sprite = sprite;
        // Later pictures become opaque at once; the first keeps the alpha of 0 from Clear, so
        // OnFrame fades it in.
        if (_hasFaded)
            _image.Color = Color.White;
        _hasFaded = true;
    }
}
