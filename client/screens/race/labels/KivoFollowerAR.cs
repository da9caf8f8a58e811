using Vehicle;
using Zorvik.Kivo.Tools;

namespace Zorvik.Kivo.Race.UI;

/// <summary>Shows up to three cars behind the player. Each marker is placed at the edge of the view, in the direction of its car.</summary>
public sealed class KivoFollowerAR : IOpponentAR, IFollowerAR
{
    /// <summary>In metres.</summary>
    private const float MaxGap = 1000f;
    private const float NoGap = -1f;

    // The markers fade out between these distances behind the player, in metres.
    [Authored]
    internal float _startFadeDistance = 50f;

    [Authored]
    internal float _endFadeDistance = 100f;

    /// <summary>The markers are reassigned to cars at this interval, in seconds.</summary>
    [Authored]
    internal float _changeDelay = 0.5f;

    /// <summary>Minimum horizontal distance between two markers, in canvas units. If they are closer, one of them is hidden.</summary>
    [Authored]
    internal float _overlapDistance = 400f;

    // Distances in metres at which the arrow has its minimum and its full opacity.
    [Authored]
    internal float _minAlpha = 75f;

    [Authored]
    internal float _maxAlpha;

    [Authored]
    internal float _minDistanceAlphaValue = 0.2f;

    [Authored]
    internal KivoFollowerARItem[] _items = [];

    private readonly Dictionary<Actor, KivoRacerPilot> _pilotMatching = [];
    private IKivoRaceMode? _kivoRaceMode;
    private float _time;
    private bool _isVisible = true;

    public float OverlapDistance => _overlapDistance;
    public Dictionary<Actor, KivoRacerPilot> PilotMatching => _pilotMatching;
    public Actor? Player => _kivoRaceMode?.MainRacer?.Actor;
    internal bool IsCockpitView => RenderView?.CameraType == RaceModeCameraType.Cockpit;

    public override void Init(RacerView? renderView)
    {
        base.Init(renderView);
        SetAlpha(BaseAlpha);
        _kivoRaceMode = renderView?.Racer?.RaceMode as IKivoRaceMode;
        if (_kivoRaceMode is null)
        {
            Enabled = false;
            return;
        }
        SceneObject.SetLayerRecursively(renderView!.SplitLayer);
        foreach (Camera camera in GetComponentsInChildren<Camera>(includeInactive: true))
            renderView.SetupViewportAndMask(camera);
        for (int i = 0; i < _items.Length; i++)
            _items[i].Init(this, i, _items);
        _pilotMatching.Clear();
        foreach (Racer racer in _kivoRaceMode.Racers)
            if (racer is { Actor: { } car, Pilot: { } pilot })
                _pilotMatching.TryAdd(car, pilot);
    }

    public void ToggleVisibility()
    {
        _isVisible = !_isVisible;
        foreach (KivoFollowerARItem item in _items)
            item.SceneObject.SetActive(_isVisible);
    }

    /// <summary>Returns how far a car is behind the player, in metres along the racing line.</summary>
    public float ComputeDistanceToFollower(float followerDistance) =>
        Player is { } player ? player.RacingLineDistance - followerDistance : 0f;

    /// <summary>Returns the gap in seconds, or -1 for cars that aren't behind the player or are too far away.</summary>
    public static float ComputeGapToFollower(float distance) =>
        distance is > 0f and < MaxGap ? distance / KivoConstants.METER_TO_SECONDS : NoGap;

    public float ComputeItemAlpha(float distance) => Maths.InverseLerp(_endFadeDistance, _startFadeDistance, distance);

    public float ProcessArrowAlpha(float distance) => MathF.Max(_minDistanceAlphaValue, (_minAlpha - distance) / (_minAlpha - _maxAlpha));

    // The markers fade separately.

    public override void FadeIn(float targetAlpha) { }

    public override void FadeOut(float targetAlpha) { }

    protected override void OnLateFrame()
    {
        if (!IsActive || RaceMode is null)
            return;
        bool isPaused = GameManager.TryGetInstance?.IsPaused() != false || VehicleManager.Instance.IsRewinding;
        // Hide the markers together with the HUD.
        SetAlpha(isPaused ? 0f : BaseAlpha);
        if (isPaused)
            return;
        ChooseFollowers();
        UpdateFollowersItem();
    }

    private void UpdateFollowersItem()
    {
        foreach (KivoFollowerARItem item in _items)
            item.UpdateItem();
    }

    private void ChooseFollowers()
    {
        if (Player is not { RaceRanking: > 0 and var rank } || _kivoRaceMode?.Ranking is not { } ranking)
            return;
        _time += Clock.FrameTime;
        if (_time < _changeDelay)
            return;
        _time -= _changeDelay;
        for (int i = 0; i < _items.Length; i++)
        {
            Actor? follower = ranking.SortedActors.Count > rank + i ? ranking.SortedActors[rank + i] : null;
            if (_kivoRaceMode.ActiveRival is null && ReferenceEquals(follower, _kivoRaceMode.RivalRacer?.Actor))
                follower = null;
            if (ReferenceEquals(follower, _items[i].Follower))
                continue;
            _items[i].ChangeFollower(follower);
            // Only duels mark the rival, although other races have one, too.
            _items[i]
                .SetRival(
                    _kivoRaceMode is DuelRaceMode && follower is not null && ReferenceEquals(follower, _kivoRaceMode.RivalRacer?.Actor)
                );
        }
    }
}
