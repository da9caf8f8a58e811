using Zorvik.Race;

/// <summary>Makes the signs of roundabouts blink where the race turns round.</summary>
public sealed class RoundAboutSignSwitcher : Component
{
    protected override void OnEnable() => GameManager.Instance.GameModeStarted += OnGameModeStarted;

    protected override void OnDisable()
    {
        if (GameManager.TryGetInstance is { } game)
            game.GameModeStarted -= OnGameModeStarted;
    }

    public static void DisableLights() => Switch(first: false, last: false);

    public static void EnableFirstLights() => Switch(first: true, last: false);

    public static void EnableLastLights() => Switch(first: false, last: true);

    public static void EnableLights() => Switch(first: true, last: true);

    private static void OnGameModeStarted(IGameMode mode)
    {
        if (mode is IRaceMode { RaceModeSettings: { } settings })
            Init(settings);
    }

    private static void Init(IRaceModeSettings settings)
    {
        switch (settings.Mode)
        {
            case RouteMode.Normal:
                DisableLights();
                break;
            case RouteMode.RoundTrip when settings.ReverseTrack:
                EnableFirstLights();
                break;
            case RouteMode.RoundTrip:
                EnableLastLights();
                break;
            default:
                EnableLights();
                break;
        }
    }

    private static void Switch(bool first, bool last)
    {
        Zorvik.TrackCommon.CurrentTrack.EnableFirstRoundAboutSignAnimations = first;
        Zorvik.TrackCommon.CurrentTrack.EnableLastRoundAboutSignAnimations = last;
    }
}
