using Zorvik.AsyncResources;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Race;
using Zorvik.UI;

namespace Ads;

/// <summary>The game's own video ad. It shows the picture and name of a circuit, and the remaining seconds.</summary>
public sealed class VideoAdScreen : Singleton<VideoAdScreen>, IVideoAdService
{
    /// <summary>Prefix of the rewarded placements. Only these have ads, so that players are never interrupted.</summary>
    private const string RewardedPlacement = "incentive";

    /// <summary>In seconds of real time.</summary>
    [Authored]
    internal float _duration = 12f;

    /// <summary>How much the picture grows until the end, as a fraction of its size.</summary>
    [Authored]
    internal float _growth = 0.12f;

    [Authored]
    internal VideoAdPanel _panel = null!;

    [Authored]
    internal Image _picture = null!;

    [Authored]
    internal Image _bar = null!;

    [Authored]
    internal Label _nameText = null!;

    [Authored]
    internal Label _secondsText = null!;

    private readonly ResourceData _pictureData = new();
    private Action<AdsAPI.Result>? _onEnd;
    private float _end;
    private int _secondsShown;

    public bool IsInitialized { get; private set; }

    /// <summary>Makes the service ready. Ignores the arguments, because the game's own ads need no account.</summary>
    public void Initialize(string gameID, bool isTestMode) => IsInitialized = true;

    public bool IsReady(string placementID) =>
        IsInitialized && _onEnd is null && placementID.StartsWith(RewardedPlacement, StringComparison.Ordinal);

    public void Show(string placementID, Action<AdsAPI.Result> onEnd)
    {
        _onEnd = onEnd;
        _end = Clock.RealTime + _duration;
        _secondsShown = -1;
        ChooseTrack();
        _panel.SceneObject.SetActive(true);
        MenuContext.MenuContextManager.PushContext(new VideoAdContext(_panel));
    }

    /// <summary>Ends the ad early.</summary>
    public void Skip() => End(AdsAPI.Result.Skipped);

    protected override void OnFrame()
    {
        if (_onEnd is null)
            return;
        float left = _end - Clock.RealTime;
        float part = Math.Clamp(1f - left / _duration, 0f, 1f);
        _bar.FillAmount = part;
        float size = 1f + _growth * part;
        _picture.Transform.LocalScale = new Vector3(size, size, 1f);
        int seconds = Math.Max(0, (int)MathF.Ceiling(left));
        if (seconds != _secondsShown)
        {
            _secondsShown = seconds;
            _secondsText.Text = $"{seconds}";
        }
        if (left <= 0f)
            End(AdsAPI.Result.Finished);
    }

    /// <summary>Shows a random circuit. Leaves the sequence of `SharedRandom` unchanged.</summary>
    private void ChooseTrack()
    {
        KivoTrack[] tracks =
        [
            .. DatabaseManager.TryGetInstance?.GetCatalog<KivoRacesCatalog>()?.Tracks.Values.Where(static track => track.AllowInBuild)
                ?? [],
        ];
        if (tracks.Length == 0)
            return;
        KivoTrack track = tracks[Random.Shared.Next(tracks.Length)];
        _nameText.Text = track.Name;
        StartRoutine(
            _pictureData.LoadAssetRoutine<Sprite>(
                track.GetTrackPreviewPath(KivoWeather.None),
                (sprite, _) =>
                {
                    if (_picture != null)
                        _picture.Sprite = sprite;
                },
                null
            )
        );
    }

    private void End(AdsAPI.Result result)
    {
        if (_onEnd is not { } onEnd)
            return;
        _onEnd = null;
        _panel.MenuContext?.Leave();
        _panel.SceneObject.SetActive(false);
        onEnd(result);
    }
}

/// <summary>Handles the player's input during an ad.</summary>
public sealed class VideoAdPanel : BaseUIHandler;

/// <summary>Menu context of a video ad. It is modal, because the ad covers the whole screen.</summary>
public sealed class VideoAdContext(VideoAdPanel panel) : MenuContext(panel, null, DEFAULT_FLAGS | ContextFlags.Modal)
{
    public override void SetupHelpBar() =>
        Zorvik.Inputs.GameInputModule.SetHelpBarType(HelpBarSettings.HelpBarType.DefaultMenuNoBackground);

    protected override void _OnCancel(EventData? data) => VideoAdScreen.TryGetInstance?.Skip();
}
