using Vehicle;
using Zorvik.Graphics;

/// <summary>Shows the driver behind the player, with the distance and the side of the track.</summary>
public class FollowerAR : IOpponentAR, IFollowerAR
{
    private const int LateralFilterOrder = 20;
    private const int GapDecimals = 1;

    /// <summary>In metres.</summary>
    private const float MaxGap = 1000f;

    [Authored]
    internal Label _distance = null!;

    // Maximum distance of the arrow to either side.
    [Authored]
    internal float _maxTranslation = 200f;

    [Authored]
    internal float _maxTranslationDualPlayers = 100f;

    [Authored]
    internal UiRect _hotspot = null!;

    // How far below the centre of the view the label is placed: 0 is the centre, 1 is the lower edge.
    [Authored]
    internal float _depth = 0.8f;

    [Authored]
    internal float _cockpitDepth = 0.34f;

    // The label fades out between these distances behind the player, in metres.
    [Authored]
    internal float _startFadeDistance = 50f;

    [Authored]
    internal float _endFadeDistance = 100f;

    /// <summary><see cref="Follower"/> is updated at this interval, in seconds.</summary>
    [Authored]
    internal float _changeDelay = 0.5f;

    private readonly Dictionary<Actor, string> _nicknames = [];
    private readonly char[] _distanceText = [.. "          "];
    private readonly ValueLowPassFilter _lateralTranslationFilter = new(LateralFilterOrder, 0f);
    private float _time;
    private float _currentMaxTranslation;

    /// <summary>The driver behind the player, or null if the player is the last one.</summary>
    public Actor? Follower { get; private set; }
    public Label Distance => _distance;

    private Racer? Player => RenderView?.Racer;

    /// <summary>Metres between the follower and the player.</summary>
    private float Gap =>
        Follower is { } follower && Player?.Actor is { } player ? player.RacingLineDistance - follower.RacingLineDistance : 0f;

    public override void Init(RacerView? renderView)
    {
        base.Init(renderView);
        if (renderView is null)
            return;
        foreach (Racer racer in renderView.Racer?.RaceMode?.Racers ?? [])
            if (racer != renderView.Racer && racer.Actor is { } car)
                _nicknames[car] = Label.WithoutTags(RetrieveNickname(car));
        SceneObject.SetLayerRecursively(renderView.SplitLayer);
        // Include inactive cameras, because only the current one is active.
        foreach (Camera camera in GetComponentsInChildren<Camera>(includeInactive: true))
            renderView.SetupViewportAndMask(camera);
        // The canvas needs this camera to render its text at the right resolution.
        foreach (Canvas canvas in GetComponentsInChildren<Canvas>(includeInactive: true))
            canvas.Camera = Transform.Parent?.GetComponent<Camera>();
    }

    public virtual void UpdateDistanceText(float distance)
    {
        if (distance >= MaxGap)
        {
            _distance.Text = "-";
            return;
        }
        NoAllocStringHelper.EmptyString(_distanceText);
        int length = NoAllocStringHelper.FormatNumber(_distanceText, distance, GapDecimals);
        NoAllocStringHelper.ReplaceChar(_distanceText, length + 1, 'm');
        _distance.SetText(_distanceText);
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (!IsActive || RaceMode is null || GameManager.TryGetInstance?.IsPaused() == true || Player?.Actor is not { } player)
            return;
        UpdateFollower(player);
        if (Follower is not { } follower)
            return;
        float gap = Gap;
        UpdateDistanceText(gap);
        PlaceInView();
        if (FadeState == State.Enabled && gap >= _startFadeDistance && gap <= _endFadeDistance)
            SetAlpha(ComputeAlpha(gap));
        MoveArrow(player.RacingLineLateralCoefficient, follower.RacingLineLateralCoefficient);
        SetRank(follower.RaceRanking);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _lateralTranslationFilter.Destroy();
    }

    /// <summary>Keeps the label at the same place on the screen while the field of view grows with the speed.</summary>
    private void PlaceInView()
    {
        if (_group is not { } sign || Transform.Parent?.GetComponent<Camera>() is not { } eye)
            return;
        Vector3 place = sign.Transform.LocalPosition;
        float depth = RenderView?.CameraType is RaceModeCameraType.Cockpit or RaceModeCameraType.Internal ? _cockpitDepth : _depth;
        sign.Transform.LocalPosition = place with { Y = -depth * place.Z * MathF.Tan(eye.FieldOfView * 0.5f * Maths.ToRadians) };
    }

    private float ComputeAlpha(float gap) => Maths.Clamp01((gap - _endFadeDistance) / (_startFadeDistance - _endFadeDistance));

    private void UpdateFollower(Actor player)
    {
        if (player.RaceRanking == 0 || (_time += Clock.FrameTime) < _changeDelay)
            return;
        _time -= _changeDelay;
        Actor? next = null;
        foreach (Racer racer in RaceMode!.Racers)
            if (racer != Player && racer.Actor is { } car && car.RaceRanking == player.RaceRanking + 1)
            {
                next = car;
                break;
            }
        if (!ReferenceEquals(next, Follower))
            Change(next);
    }

    private void Change(Actor? follower)
    {
        Follower = follower;
        bool isShown = FadeState is State.Enabled or State.FadingIn;
        if (follower is null)
        {
            if (isShown)
                FadeOut(DefaultAlpha);
            return;
        }
        if (_nickname is not null)
            _nickname.Text = _nicknames.GetValueOrDefault(follower, "");
        float alpha = ComputeAlpha(Gap);
        if (isShown)
            SetAlpha(alpha);
        else
            FadeIn(alpha);
    }

    private void MoveArrow(float own, float other)
    {
        if (_currentMaxTranslation == 0f)
        {
            _currentMaxTranslation =
                RaceMode!.Data?.GetMultiPlayerMode() == MultiPlayerMode.TwoPlayers ? _maxTranslationDualPlayers : _maxTranslation;
        }
        if (own > other)
            _lateralTranslationFilter.AddValue(Maths.Lerp(-_currentMaxTranslation, 0f, Maths.Clamp01(other / own)));
        else if (own < other)
            _lateralTranslationFilter.AddValue(Maths.Lerp(0f, _currentMaxTranslation, Maths.Clamp01((other - own) / (1f - own))));
        _hotspot.AnchoredPosition = _hotspot.AnchoredPosition with { X = _lateralTranslationFilter.FilteredValue };
    }
}
