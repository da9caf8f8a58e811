/*
 * Puts a driver's name above the car this component sits on and fades it by distance and race
 * position. OnEnable finds the actor and the race and subscribes to its events, OnFirstFrame
 * builds the text on the car's anchor, and OnRaceStarted fills it in and resets the fade. OnFrame
 * then places the text and moves _state from Disabled through FadeIn to Enabled, and back through
 * FadeOut. If names are turned off at the first frame, or the car has no anchor, _textLabel stays
 * null and OnFrame does nothing.
 */
using Vehicle;
using Zorvik.Racing.Rendering;

namespace Zorvik.UI.RaceHUD;

/// <summary>Shows the name above a car that is close to the player and one position ahead or behind.</summary>
public sealed class UINickNameDisplay : Component
{
    public enum State
    {
        Enabled = 0,
        FadeIn = 1,
        FadeOut = 2,
        Disabled = 3,
    }

    public enum FadeType
    {
        In = 0,
        Out = 1,
    }

    public const string HOTSPOT_NAME = RaceARManager.HOTSPOT_NAME;

    /// <summary>Maximum difference between the race positions of the player and a car with a name.</summary>
    public const int NICKNAME_COUNT = 1;

    private const string TextName = "NickName";
    private const string ShortenedEnd = "...";

    /// <summary>Metres per unit of the text.</summary>
    private const float UnitSize = 0.05f / 10f;

    /// <summary>Metres to the camera below which the text keeps its minimum size.</summary>
    [Authored]
    internal float _minDistance = 10f;

    [Authored]
    internal float _maxSize = 10f;

    [Authored]
    internal float _minSize = 1f;

    [Authored]
    internal float _fadeInDistance = 60f;

    [Authored]
    internal float _fadeOutDistance = 70f;

    /// <summary>In seconds.</summary>
    [Authored]
    internal float _fadeDuration = 0.5f;

    [Authored]
    internal Vector3 _nicknameOffset = new(0f, 0.5f, 0.5f);

    [Authored]
    internal Font? _nicknameFont;

    [Authored]
    internal int _nicknameFontSize = 40;

    [Authored]
    internal bool _showInReplay;

    [Authored]
    internal int _nicknameLetterCountMaxSize = 10;

    private IRaceMode? _raceMode;
    private Actor? _actor;
    private Label? _textLabel;
    private State _state = State.Enabled;
    private Color _originalColor = Color.White;
    private bool _replay;
    /// <summary>
    /// True while the text is a half turn away from the direction CreateText gave it. Turn changes
    /// both together.
    /// </summary>
    private bool _reversed;
    private bool _update;
    private float _fadeTime;

    private static bool ShouldShow => GameManager.TryGetInstance?.PlayerProfile?.SettingsProfile.ShowGhostNames == true;

    public Label? Text => _textLabel;

    protected override void OnEnable()
    {
        if (_textLabel is not null)
            _textLabel.Text = "";
        if (!ShouldShow)
            return;
        _actor = GetComponent<Actor>();
        _raceMode = GameManager.TryGetInstance?.CurrentGameMode as IRaceMode;
        if (_raceMode is not { } race)
            return;
        race.ReplayStartedEvent += OnReplayStarted;
        race.RaceStartedEvent += OnRaceStarted;
        race.RaceFinishedEvent += OnRaceFinished;
        race.RestartRaceEvent += OnRaceRestarted;
        // A ghost may appear after the others have started.
        if (race.IsRaceStarted)
            OnRaceStarted();
    }

    protected override void OnFirstFrame()
    {
        if (!ShouldShow)
            return;
        CreateText();
        // If the race was already running during OnEnable, OnRaceStarted found no text and
        // returned early, so it is called again now that the text can exist.
        if (_raceMode is { IsRaceStarted: true })
            OnRaceStarted();
        GhostRenderManager.TryGetInstance?.GhostGraphicsHasChanged(Transform);
    }

    protected override void OnDisable()
    {
        if (_raceMode != null)
        {
            _raceMode.ReplayStartedEvent -= OnReplayStarted;
            _raceMode.RaceStartedEvent -= OnRaceStarted;
            _raceMode.RaceFinishedEvent -= OnRaceFinished;
            _raceMode.RestartRaceEvent -= OnRaceRestarted;
        }
        _raceMode = null;
        _actor = null;
    }

    protected override void OnFrame()
    {
        if (!_update || _raceMode is null || _textLabel is null || _actor is null)
            return;
        if (_replay && !_showInReplay)
            return;
        // Without a camera the distance counts as 0, so the race position alone decides.
        float distance = IOpponentAR.CurrentCamera is { } camera ? Vector3.Distance(Transform.Position, camera.Transform.Position) : 0f;
        if (_state != State.Disabled)
            Place(distance);
        // With the player in place 3, cars in places 2 to 4 qualify, and the car in place 5
        // (difference 2) doesn't. A missing ranking counts as player rank 0.
        bool isNeighbour = Math.Abs((_raceMode.Ranking?.PlayerRank ?? 0) - _actor.RaceRanking) <= NICKNAME_COUNT;
        // From 60 m up to 70 m neither branch is taken for a neighbour, so a name at the edge
        // doesn't flicker. A running fade isn't reversed; these tests apply again once it has
        // ended.
        if (_state == State.Disabled && distance < _fadeInDistance && isNeighbour)
            Begin(FadeType.In);
        else if (_state == State.Enabled && (!isNeighbour || distance >= _fadeOutDistance))
            Begin(FadeType.Out);
        if (_state is State.FadeIn or State.FadeOut)
            Fade();
    }

    protected override void OnDestroy()
    {
        // The text is a child of the canvas object, so destroying that object removes both.
        if (_textLabel != null)
            Destroy(_textLabel!.Canvas!.SceneObject);
        _textLabel = null;
        _nicknameFont = null;
    }

    private void CreateText()
    {
        if (Transform.FindChildRecursively(HOTSPOT_NAME, false) is not { } place)
        {
            Logger.LogWarning(
                nameof(UINickNameDisplay),
                "Impossible to find the Rear hotspot transform on this car, no nickname will be displayed"
            );
            return;
        }
        var sign = new SceneObject(TextName) { Layer = Layers.Ui }.AddComponent<Canvas>();
        sign.Mode = CanvasMode.World;
        sign.Transform.SetParent(place, keepWorldPlace: false);
        sign.Transform.LocalPosition = _nicknameOffset;
        sign.Transform.LocalScale = Vector3.One * UnitSize;
        // Face the cars behind.
        sign.Transform.LocalEulerAngles = new Vector3(0f, 180f, 0f);
        var text = new SceneObject("Text") { Layer = Layers.Ui };
        text.Transform.SetParent(sign.Transform, keepWorldPlace: false);
        _textLabel = text.AddComponent<Label>();
        if (_nicknameFont is { } font)
            _textLabel.Font = font;
        _textLabel.FontSize = _nicknameFontSize;
        _textLabel.Alignment = UiAnchor.MiddleCenter;
        _textLabel.Wraps = false;
    }

    private void OnRaceStarted()
    {
        _update = true;
        if (_textLabel is null)
            return;
        // SetAlpha(0f) below leaves the label transparent. At the next race start its colour could
        // be read with alpha 0, and the name would never fade in, so alpha is set back to 1.
        _originalColor = _textLabel.Color.WithAlpha(1f);
        _textLabel.Text = Label.WithoutTags(FindNickname());
        if (_reversed)
            Turn();
        _state = State.Disabled;
        SetAlpha(0f);
        _textLabel.Canvas!.SceneObject.SetActive(false);
    }

    private void OnRaceFinished(FinishState state) => _update = false;

    private void OnRaceRestarted()
    {
        if (_textLabel is not null)
            _textLabel.Text = "";
    }

    private void OnReplayStarted(bool isStarted)
    {
        _replay = isStarted;
        // OnFrame pauses during such a replay, so _state keeps its value and goes on from there
        // afterwards.
        if (!_showInReplay)
            _textLabel?.Canvas!.SceneObject.SetActive(!isStarted);
    }

    /// <summary>Returns the name of the AI driver, or of the player who recorded the ghost.</summary>
    private string FindNickname()
    {
        if (_raceMode is { Opponents: OpponentsMode.AI })
            return _actor?.Nickname ?? "";
        // AI names are returned in full above. With the default limit, a ghost's name of 12
        // characters becomes its first 10 plus three dots, and one of 10 stays whole.
        string name = IOpponentAR.FindGhost(_actor)?.Nickname ?? "";
        return name.Length > _nicknameLetterCountMaxSize ? name[.._nicknameLetterCountMaxSize] + ShortenedEnd : name;
    }

    /// <summary>Scales the name with the distance and turns it if it would be mirrored.</summary>
    private void Place(float distance)
    {
        Transform sign = _textLabel!.Canvas!.Transform;
        // At 35 m the share is (35 - 10) / (60 - 10) = 0.5 and the size 5.5, so the scale is 5.5 *
        // 0.005 = 0.0275. Beyond 60 m the clamp keeps the size at 10.
        float size =
            distance < _minDistance
                ? _minSize
                : Maths.Lerp(_minSize, _maxSize, Maths.Clamp01((distance - _minDistance) / (_fadeInDistance - _minDistance)));
        sign.LocalScale = Vector3.One * (size * UnitSize);
        // This compares the car's direction, not the text's, so _reversed has to tell which way
        // the text faces. If the camera looks against the car (dot below 0) and _reversed is
        // false, both sides are false and the text turns.
        if (IOpponentAR.CurrentCamera is { } camera && (Vector3.Dot(Transform.Forward, camera.Transform.Forward) >= 0f) == _reversed)
            Turn();
    }

    private void Turn()
    {
        _textLabel!.Canvas!.Transform.LocalEulerAngles += new Vector3(0f, 180f, 0f);
        _reversed = !_reversed;
    }

    private void Begin(FadeType fade)
    {
        _state = fade == FadeType.In ? State.FadeIn : State.FadeOut;
        _fadeTime = 0f;
        if (fade == FadeType.In)
            _textLabel!.Canvas!.SceneObject.SetActive(true);
    }

    private void Fade()
    {
        // The share uses the time before this frame is added, so a fade in begins at alpha 0. With
        // frames of 0.25 s and a duration of 0.5 s the shares are 0, 0.5 and 1, and the third call
        // ends the fade.
        float share = Maths.Clamp01(_fadeTime / _fadeDuration);
        SetAlpha(_state == State.FadeIn ? share : 1f - share);
        _fadeTime += Clock.FrameTime;
        if (share < 1f)
            return;
        if (_state == State.FadeOut)
            _textLabel!.Canvas!.SceneObject.SetActive(false);
        _state = _state == State.FadeIn ? State.Enabled : State.Disabled;
    }

    private void SetAlpha(float alpha) => _textLabel!.Color = _originalColor.WithAlpha(_originalColor.A * alpha);
}
