/*
 * Attaches itself to the marker that the followed car has to reach next and keeps facing the
 * camera. Init supplies the view and the car, and OnEnable subscribes to the race and to the
 * marker event. Each marker event moves the object and sets its text, while OnLateFrame updates
 * scale, rotation, opacity and time difference between the start and the finish of the race. Until
 * Init has set the car, marker events are ignored.
 */
using Vehicle;
using Zorvik.Localization;
using static RacerProgression;

namespace Zorvik.UI.RaceHUD;

/// <summary>
/// Marks the next checkpoint or the finish line. Counts down to the time at which the player got there in their best race, then counts up.
/// </summary>
public sealed class ARCheckpoint : Component
{
    private const char NumberMark = '#';

    [Authored]
    internal Image _verticalLine = null!;

    [Authored]
    internal Image _horizontalLine = null!;

    [Authored]
    internal Label _label = null!;

    [Authored]
    internal Label _time = null!;

    /// <summary>Parent of both texts.</summary>
    [Authored]
    internal UiRect _ground = null!;

    [Authored]
    internal Canvas _canvas = null!;

    [Authored]
    internal CanvasGroup _canvasGroup = null!;

    // In metres. Invisible beyond the first distance and fully visible below the second.
    [Authored]
    internal float _startFadeDistance = 500f;

    [Authored]
    internal float _endFadeDistance = 300f;

    /// <summary>Distance in metres from which the marker keeps its size on the screen.</summary>
    [Authored]
    internal float _endScaleDistance = 150f;

    // Distances in metres between which the horizontal line fades.
    [Authored]
    internal float _startFadeLineDistance = 100f;

    [Authored]
    internal float _endFadeLineDistance = 75f;

    [Authored]
    internal Color _betterTimeColor = new(253f / 255f, 206f / 255f, 30f / 255f);

    [Authored]
    internal Color _worseTimeColor = new(223f / 255f, 67f / 255f, 46f / 255f);

    [Authored]
    internal LocalizedString _checkpointText = new();

    [Authored]
    internal LocalizedString _nextLapText = new();

    [Authored]
    internal LocalizedString _finishText = new();

    [Authored]
    internal LocalizedString _roundAboutText = new();

    /// <summary>
    /// Reused for each update. The sign is at 0 and the pairs of digits start at 1, 4 and 7, which
    /// are the positions passed in UpdateDeltaTime.
    /// </summary>
    private readonly char[] _timeStr = [.. "+00:00:00"];
    private IRaceMarker? _nextMarker;
    private IRaceMode? _raceMode;
    private RacerView? _renderView;
    private Actor? _racingActor;
    private float _baseScale = 1f;
    private float _canvasHalfHeight;
    private int _lapCount;
    private int _nextMarkerIndex;
    /// <summary>
    /// True from the start of the race to its finish; OnLateFrame does nothing outside that time.
    /// </summary>
    private bool _active;
    private bool _hideTimes;

    // Squares of the distances, for comparisons.
    private float _startFadeDistanceSqr;
    private float _endFadeDistanceSqr;
    private float _startFadeLineDistanceSqr;
    private float _endFadeLineDistanceSqr;

    /// <summary>
    /// The texts are scaled by the inverse of the viewport's height, so a player with half the
    /// screen (0.5) gets them at scale 2.
    /// </summary>
    public void Init(RacerView renderView, bool hideTimes)
    {
        _renderView = renderView;
        _hideTimes = hideTimes;
        _racingActor = renderView.Racer?.Actor;
        // Visible only in the player's part of the screen.
        SceneObject.SetLayerRecursively(renderView.SplitLayer);
        if (hideTimes)
            _time.SceneObject.SetActive(false);
        // Compensate for the height of the player's part of the screen.
        _ground.LocalScale = Vector3.One / renderView.SplitViewport.Height;
    }

    public void Show() => ShowParts(true);

    public void Hide() => ShowParts(false);

    public void Reset()
    {
        _verticalLine.Color = _verticalLine.Color.WithAlpha(0f);
        _horizontalLine.Color = _horizontalLine.Color.WithAlpha(0f);
    }

    /// <summary>Returns the opacity, which falls from 1 at <paramref name="end"/> to 0 at <paramref name="start"/>.</summary>
    internal static float ComputeRatio(float value, float start, float end) => 1f - Maths.Clamp01((value - end) / (start - end));

    protected override void OnEnable()
    {
        _baseScale = _canvas.Transform.LocalScale.X;
        ComputeSquareDistances();
        if (GameManager.TryGetInstance?.CurrentGameMode is not IRaceMode race)
            return;
        _raceMode = race;
        race.RaceStartedEvent += OnRaceStarted;
        race.RaceFinishedEvent += OnRaceFinished;
        // This event is static and would keep a reference to this object, so OnDisable has to
        // remove the handler.
        ActivateNextMarkerEvent += OnNextMarkerActivation;
        _canvasGroup.Alpha = 0f;
        _canvasGroup.Interactable = false;
        _canvasGroup.BlocksRays = false;
        Transform.Rotation = Quaternion.Identity;
        // Half the canvas height after scaling. OnNextMarkerActivation raises the object by this
        // amount above the marker's origin.
        _canvasHalfHeight = ((UiRect)_canvas.Transform).Rect.Height * _canvas.Transform.LocalScale.Y * 0.5f;
        _time.Text = "";
        Hide();
    }

    protected override void OnDisable()
    {
        // Comes before the null check because it needs no race mode. Removing a handler that was
        // never added does nothing.
        ActivateNextMarkerEvent -= OnNextMarkerActivation;
        if (_raceMode == null)
            return;
        _raceMode.RaceStartedEvent -= OnRaceStarted;
        _raceMode.RaceFinishedEvent -= OnRaceFinished;
    }

    protected override void OnLateFrame()
    {
        if (!_active || _renderView?.CurrentCamera is not { } camera || _raceMode is null || _nextMarker is null || _racingActor is null)
            return;
        Vector3 place = _nextMarker.Transform.Position;
        // Stays squared to save a square root, and must therefore only be compared with the
        // squared limits.
        float distance = (_racingActor.Transform.Position - place).SquareLength;
        UpdateCheckpointScale(camera);
        // Glyphs are rendered for the size in which this camera shows them.
        _canvas.Camera = camera;
        // Uses the camera's own axes rather than the direction to it, so the marker stays parallel
        // to the screen even at its edge.
        Transform.Rotation = Quaternion.LookRotation(camera.Transform.Forward, camera.Transform.Up);
        UpateGlobalAlpha(distance);
        UpdateLinesAlpha(distance);
        if (_raceMode.RaceType != RaceModeType.Checkpoint && !_hideTimes)
            UpdateDeltaTime();
    }

    protected override void OnDestroy()
    {
        _nextMarker = null;
        _raceMode = null;
        _renderView = null;
        _racingActor = null;
    }

    private void OnRaceStarted()
    {
        _active = true;
        _lapCount = _raceMode?.RaceModeSettings?.LapCount ?? 1;
        Show();
    }

    private void OnRaceFinished(FinishState state)
    {
        Hide();
        _active = false;
        _canvasGroup.Alpha = 0f;
    }

    private void OnNextMarkerActivation(IRaceMarker marker, bool startAsCheckpoint, LapData data)
    {
        // The event isn't tied to one car, so those of other cars are filtered out by reference.
        // Otherwise a rival's progress would move this marker.
        if (_racingActor is null || !ReferenceEquals(data.VehicleActor, _racingActor))
            return;
        Reset();
        // The old world position is dropped, and the next line sets the place relative to the new
        // parent.
        Transform.SetParent(marker.Transform, keepWorldPlace: false);
        Transform.LocalPosition = new Vector3(0f, _canvasHalfHeight, 0f);
        _nextMarker = marker;
        _nextMarkerIndex = data.MarkerIndex;
        if (_raceMode?.RaceType == RaceModeType.Checkpoint)
            UpdateText_CheckpointRace(marker, data);
        else
            UpdateText_TimeAttack(marker, startAsCheckpoint, data);
    }

    /// <summary>Sets the text for a time attack, in which checkpoints are numbered.</summary>
    private void UpdateText_TimeAttack(IRaceMarker marker, bool startAsCheckpoint, LapData data)
    {
        // A start marker can also be passed as a checkpoint and is then labelled like one.
        // Otherwise the lap, counted from 0, decides: of 3 laps, 0 and 1 announce the next lap and
        // 2 the finish. With a single lap it's the finish at once.
        if (marker is RaceCheckpoint || startAsCheckpoint)
            _label.Text = $"{_checkpointText.Text} {FindNumber(marker)}";
        else
            _label.Text = data.LapNumber < _lapCount - 1 ? _nextLapText.Text : _finishText.Text;
    }

    /// <summary>Sets the text for a checkpoint race, which only shows the type of the checkpoint.</summary>
    private void UpdateText_CheckpointRace(IRaceMarker marker, LapData data)
    {
        int last = 0;
        // When the end is also the start, the finish comes after all markers and has the index
        // MarkerCount, otherwise it's the last marker. With 10 markers that's 10 or 9.
        if (_raceMode!.RaceModeSettings?.Chrono is { } chrono)
            last = chrono.EndIsStart() ? chrono.MarkerCount : chrono.MarkerCount - 1;
        // A marker that is neither a checkpoint nor the last one leaves the previous text in
        // place.
        if (marker is RaceCheckpoint)
            _label.Text = (marker.IsReturnCheckpoint ? _roundAboutText : _checkpointText).Text;
        else if (data.MarkerIndex == last)
            _label.Text = _finishText.Text;
    }

    /// <summary>Returns the number in the marker's name, or an empty text if the name has no number.</summary>
    private static ReadOnlySpan<char> FindNumber(IRaceMarker marker)
    {
        ReadOnlySpan<char> name = marker.SceneObject.Name;
        int mark = name.IndexOf(NumberMark);
        // Takes everything after the first mark, so Gate#12 gives 12. The rest isn't checked for
        // digits.
        return mark < 0 ? default : name[(mark + 1)..];
    }

    /// <summary>
    /// Runs only in OnEnable, so distances changed later have no effect until the component is
    /// enabled again.
    /// </summary>
    private void ComputeSquareDistances()
    {
        _startFadeDistanceSqr = _startFadeDistance * _startFadeDistance;
        _endFadeDistanceSqr = _endFadeDistance * _endFadeDistance;
        _startFadeLineDistanceSqr = _startFadeLineDistance * _startFadeLineDistance;
        _endFadeLineDistanceSqr = _endFadeLineDistance * _endFadeLineDistance;
    }

    /// <summary>
    /// The blend runs over squared distances and isn't linear in metres. With 500 and 300, a car at
    /// 400 m gives 1 - (160000 - 90000) / 160000, about 0.56 instead of 0.5.
    /// </summary>
    private void UpateGlobalAlpha(float squaredDistance) =>
        _canvasGroup.Alpha = ComputeRatio(squaredDistance, _startFadeDistanceSqr, _endFadeDistanceSqr);

    private void UpdateLinesAlpha(float squaredDistance) =>
        _horizontalLine.SetAlpha(ComputeRatio(squaredDistance, _startFadeLineDistanceSqr, _endFadeLineDistanceSqr));

    private void UpdateCheckpointScale(Camera camera)
    {
        // Measured from the camera, while the fades use the car's distance. With the default of
        // 150 m, a camera at 300 m doubles the scale, which offsets the perspective; closer than
        // 150 m the scale stays at its base and the marker grows on the screen.
        float distance = (camera.Transform.Position - Transform.Position).Length;
        _canvas.Transform.LocalScale = Vector3.One * (_baseScale * MathF.Max(1f, distance / _endScaleDistance));
    }

    private void UpdateDeltaTime()
    {
        // Without a time to compare for this marker, the text is cleared, but only if it isn't
        // empty yet, to avoid setting it in each frame.
        if (!VehicleManager.Instance.TryGetRaceMarkerDeltaTime(_renderView!.SplitIndex, _nextMarkerIndex, out float lost))
        {
            if (_time.Text.Length > 0)
                _time.Text = "";
            return;
        }
        // A positive value means time lost. Exactly 0 gets the colour for a better time.
        _time.Color = lost > 0f ? _worseTimeColor : _betterTimeColor;
        NoAllocStringHelper.FormatUnsignedTimeCounter(_timeStr, lost, TimeSpan.FromSeconds(MathF.Abs(lost)), 0, 1, 4, 7);
        _time.SetText(_timeStr);
    }

    /// <summary>
    /// Switches the children rather than this object, because deactivating the object would run
    /// OnDisable and remove the subscriptions that show it again.
    /// </summary>
    private void ShowParts(bool areShown)
    {
        for (int i = 0; i < Transform.ChildCount; i++)
            Transform.GetChild(i).SceneObject.SetActive(areShown);
    }
}
