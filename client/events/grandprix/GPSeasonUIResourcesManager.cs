using System.Collections;
using Zorvik.UI;

namespace Zorvik.Kivo.Event;

public enum GPSeasonUIResourcesIndex
{
    seasonBackground = 0,
    seasonTitle = 1,
    teasingReward = 2,
    rewardBackground = 3,
}

/// <summary>The loaded pictures of one season.</summary>
public sealed record GPSeasonUIResourcesData
{
    public readonly Sprite?[] seasonUIResources = new Sprite?[(int)GPSeasonUIResourcesIndex.rewardBackground + 1];
}

/// <summary>Loads each picture of a season once for all screens, and unloads them when the player leaves the menu.</summary>
public sealed class GPSeasonUIResourcesManager : Component
{
    /// <summary>Whether requests for pictures are ignored. This saves memory while screens are prepared but not visible yet.</summary>
    internal bool IsHeld { get; set; }

    private readonly List<string> _loadedSpritesPaths = [];

    /// <summary>The path of the latest request for each image. The results of older requests aren't shown.</summary>
    private readonly Dictionary<Image, string> _requestedPaths = [];
    private Dictionary<int, GPSeasonUIResourcesData>? _asyncRefsBySeasonUID;

    public void SetSeasonBackgroundSprite(GPEventSeasonDescription? season, Image image) =>
        Show(season, GPSeasonUIResourcesIndex.seasonBackground, season?.UiSpriteBackgroundPath, image);

    public void SetSeasonTitleSprite(GPEventSeasonDescription? season, Image image) =>
        Show(season, GPSeasonUIResourcesIndex.seasonTitle, season?.UiSpriteTitlePath, image);

    public void SetSeasonRewardSprite(GPEventSeasonDescription? season, Image image) =>
        Show(season, GPSeasonUIResourcesIndex.teasingReward, season?.UiSpriteRewardsPath, image);

    /// <summary>Shows the background of the season's rewards, or the season's background if the rewards have none.</summary>
    public void SetRewardBackgroundSprite(GPEventSeasonDescription? season, Image image) =>
        Show(
            season,
            GPSeasonUIResourcesIndex.rewardBackground,
            season is { UiOverrideRewardsBackground: true, UiRewardSpriteBackgroundPath: { Length: > 0 } own }
                ? own
                : season?.UiSpriteBackgroundPath,
            image
        );

    /// <summary>Loads and shows a picture of a season. Until then, the image keeps its current sprite.</summary>
    public void SetSeasonResourceSprite(int seasonUniqueID, GPSeasonUIResourcesIndex slot, string path, Image image)
    {
        image.Color = Color.White.WithAlpha(image.Sprite == null ? 0f : 1f);
        if (IsHeld)
            return;
        _requestedPaths[image] = path;
        _asyncRefsBySeasonUID ??= [];
        if (!_asyncRefsBySeasonUID.TryGetValue(seasonUniqueID, out GPSeasonUIResourcesData? data))
        {
            data = new GPSeasonUIResourcesData();
            _asyncRefsBySeasonUID[seasonUniqueID] = data;
        }
        if (data.seasonUIResources[(int)slot] is { } loaded && loaded != null)
        {
            image.Sprite = loaded;
            image.Color = Color.White;
            return;
        }
        if (path.Length == 0)
        {
            Logger.LogWarning(nameof(GPSeasonUIResourcesManager), "Undefined title path in season Description");
            return;
        }
        RoutineManager.Start(Load(seasonUniqueID, data, slot, path, image));
    }

    /// <summary>Loads a picture. Waits two frames first, so that the page is shown before its pictures are loaded.</summary>
    private IEnumerator Load(int seasonUniqueID, GPSeasonUIResourcesData data, GPSeasonUIResourcesIndex slot, string path, Image image)
    {
        yield return null;
        yield return null;
        if (this == null || _asyncRefsBySeasonUID is null)
            yield break;
        _loadedSpritesPaths.Add(path);
        SpriteLoaderHelper.LoadAsyncSprite(
            path,
            sprite =>
            {
                data.seasonUIResources[(int)slot] = sprite;
                if (image != null && _requestedPaths.GetValueOrDefault(image) == path)
                {
                    image.Sprite = sprite;
                    image.Color = Color.White;
                }
                if (_asyncRefsBySeasonUID is { } seasons)
                    seasons[seasonUniqueID] = data;
                else
                    Logger.LogWarning(nameof(GPSeasonUIResourcesManager), "Try to persist Resources Data but dictionary is null");
            },
            PriorityLoad.Instant
        );
    }

    public void ClearData()
    {
        _asyncRefsBySeasonUID = null;
        _requestedPaths.Clear();
        foreach (string path in _loadedSpritesPaths)
            SpriteLoaderHelper.ReleaseSprite(path, forceUnload: true);
        _loadedSpritesPaths.Clear();
    }

    protected override void OnFirstFrame()
    {
        if (GameManager.TryGetInstance is { } game)
            game.GameModeStopped += OnGameModeStopped;
    }

    protected override void OnDestroy()
    {
        if (GameManager.TryGetInstance is { } game)
            game.GameModeStopped -= OnGameModeStopped;
        ClearData();
        base.OnDestroy();
    }

    private void Show(GPEventSeasonDescription? season, GPSeasonUIResourcesIndex slot, string? path, Image image)
    {
        if (season is null)
            Logger.LogWarning(nameof(GPSeasonUIResourcesManager), "Undefined season Description");
        else
            SetSeasonResourceSprite(season.UniqueID, slot, path!, image);
    }

    private void OnGameModeStopped(IGameMode mode)
    {
        if (mode is Zorvik.Common.MainMenu.MainMenu)
            ClearData();
    }
}
