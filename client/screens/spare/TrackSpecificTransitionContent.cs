using Transitions;
using Zorvik.Common;
using Zorvik.Kivo.Catalogs;

/// <summary>Shows the image of the track that is being loaded, regardless of the game mode.</summary>
public sealed class TrackSpecificTransitionContent : TransitionContent
{
    private const int DefaultTrack = -1;

    [Authored]
    internal Image? _trackInfoImage;

    [Authored]
    internal List<TrackBackground> _trackBackgrounds = [];

    private readonly Dictionary<int, TrackBackground> _backgroundsByTrack = [];

    /// <summary>The images of a track. The entry with the id -1 is for all tracks without their own images.</summary>
    [Storable]
    public struct TrackBackground
    {
        [Authored]
        public int trackId;

        [Authored]
        public Sprite? background;

        [Authored]
        public Sprite? trackInfoImage;
    }

    public override void Initialize()
    {
        foreach (TrackBackground entry in _trackBackgrounds)
            if (!_backgroundsByTrack.TryAdd(entry.trackId, entry))
            {
                Logger.LogWarning(
                    nameof(TrackSpecificTransitionContent),
                    $"Track {entry.trackId} has more than one background. The first one is used."
                );
            }

        int trackId = FindTrackId();
        if (trackId != DefaultTrack && _backgroundsByTrack.TryGetValue(trackId, out TrackBackground own))
        {
            Show(_background, own.background);
            Show(_trackInfoImage, own.trackInfoImage);
            return;
        }
        _trackInfoImage?.SceneObject.SetActive(false);
        if (_backgroundsByTrack.TryGetValue(DefaultTrack, out TrackBackground common))
        {
            Show(_background, common.background);
            Logger.LogWarning(nameof(TrackSpecificTransitionContent), "Track not found: showing default background.");
            return;
        }
        if (_background is { } image)
        {
            image.Sprite = null;
            image.SceneObject.SetActive(false);
        }
        Logger.LogWarning(nameof(TrackSpecificTransitionContent), "No default background set !");
    }

    protected override void OnDestroy()
    {
        _trackInfoImage = null;
        _backgroundsByTrack.Clear();
        _trackBackgrounds = [];
        base.OnDestroy();
    }

    /// <summary>Returns the id of the track. If several game modes have a track, the lowest game mode on the stack counts.</summary>
    private static int FindTrackId()
    {
        try
        {
            var catalog = Database.DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()!;
            return GameManager
                .Instance.StackedGameModes.Reverse()
                .Select(mode => catalog.GetTrackId(mode.RawSceneName))
                .FirstOrDefault(static id => id != DefaultTrack, DefaultTrack);
        }
        catch (Exception error)
        {
            Logger.LogError(nameof(TrackSpecificTransitionContent), $"[Transition] Track ID not found:\n{error.Message}", error);
            return DefaultTrack;
        }
    }

    private static void Show(Image? image, Sprite? picture)
    {
        if (image is null)
            return;
        image.SceneObject.SetActive(true);
        image.Sprite = picture;
    }
}
