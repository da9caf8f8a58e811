using Vehicle;
using Zorvik.Vehicle;

/// <summary>A label for another driver. It can fade in and out.</summary>
public abstract class IOpponentAR : Component
{
    public enum State
    {
        Enabled = 0,
        FadingIn = 1,
        FadingOut = 2,
        Disabled = 3,
    }

    /// <summary>Value that stands for the label's own opacity.</summary>
    protected const float DefaultAlpha = -1f;

    private const int DriverTagLength = 3;

    [Authored]
    internal float _fadeDuration = 0.5f;

    [Authored]
    internal float _baseAlpha = 1f;

    [Authored]
    internal CanvasGroup? _group;

    [Authored]
    internal Label? _nickname;

    [Authored]
    internal Label? _rank;

    private float _fadeTime;
    private float _fadeTarget;

    public bool IsActive { get; private set; }
    public State FadeState { get; private set; } = State.Disabled;
    public float BaseAlpha => _baseAlpha;
    public float CurrentAlpha => _group?.Alpha ?? 0f;
    public float FadeDuration => _fadeDuration;
    public int CurrentRank { get; set; }
    public IRaceMode? RaceMode { get; private set; }

    /// <summary>The player's view in which the label is displayed, or null if the label is attached to the other driver's car.</summary>
    public RacerView? RenderView { get; private set; }

    public static Camera? CurrentCamera => CameraManager.MainFrameCurrentCamera ?? Camera.Main;

    /// <summary>Returns the driver's short name, or a ghost's full name if there is space for it.</summary>
    public static string RetrieveNickname(Actor actor)
    {
        string name = actor.Nickname;
        if (GameManager.TryGetInstance?.CurrentGameMode is IRaceMode { Opponents: OpponentsMode.Ghosts })
        {
            name = FindGhost(actor)?.Nickname ?? "";
            if (name.Length == 0 || name.Length <= RaceARManager.TryGetInstance?.NicknameMaxLetters)
                return name;
        }
        return actor.ShortName.Length > 0 ? actor.ShortName
            : name.Length > DriverTagLength ? name[..DriverTagLength]
            : name;
    }

    /// <summary>Returns the recorded run that drives this car.</summary>
    internal static GhostReader? FindGhost(Actor? actor)
    {
        foreach (GhostReader reader in VehicleManager.Instance.GhostReaders)
            if (ReferenceEquals(reader.VehicleActor, actor))
                return reader;
        return null;
    }

    public virtual void Init(RacerView? renderView)
    {
        FadeState = State.Disabled;
        RenderView = renderView;
        SetAlpha(0f);
    }

    /// <param name="targetAlpha">-1 for the default opacity.</param>
    public virtual void FadeIn(float targetAlpha)
    {
        ShowParts(true);
        Fade(State.FadingIn, targetAlpha);
        SetAlpha(0f);
    }

    /// <param name="targetAlpha">The opacity at which the fade starts; -1 for the default opacity.</param>
    public virtual void FadeOut(float targetAlpha)
    {
        Fade(State.FadingOut, targetAlpha);
        SetAlpha(_fadeTarget);
    }

    public virtual void Activate()
    {
        IsActive = true;
        ShowParts(true);
    }

    public virtual void Deactivate()
    {
        ShowParts(false);
        IsActive = false;
    }

    public virtual void SetRank(int rank)
    {
        if (rank == CurrentRank)
            return;
        CurrentRank = rank;
        if (_rank is not null)
            _rank.Text = $"P{rank}";
    }

    public void SetAlpha(float alpha)
    {
        if (_group is not null)
            _group.Alpha = alpha;
    }

    protected override void OnEnable()
    {
        RaceMode = GameManager.TryGetInstance?.CurrentGameMode as IRaceMode;
        if (RaceMode is null)
            return;
        RaceMode.RaceStartedEvent += OnRaceStarted;
        RaceMode.RaceFinishedEvent += OnRaceFinished;
    }

    protected override void OnDisable()
    {
        if (RaceMode == null)
            return;
        RaceMode.RaceStartedEvent -= OnRaceStarted;
        RaceMode.RaceFinishedEvent -= OnRaceFinished;
    }

    protected override void OnDestroy()
    {
        RaceMode = null;
        RenderView = null;
    }

    /// <summary>Continues the fade. Doesn't use a routine, because a pause would end it.</summary>
    protected override void OnFrame()
    {
        if (FadeState is not (State.FadingIn or State.FadingOut))
            return;
        _fadeTime += Clock.FrameTime;
        float share = Maths.Clamp01(_fadeTime / _fadeDuration);
        SetAlpha(_fadeTarget * (FadeState == State.FadingIn ? share : 1f - share));
        if (share < 1f)
            return;
        if (FadeState == State.FadingOut)
            ShowParts(false);
        FadeState = FadeState == State.FadingIn ? State.Enabled : State.Disabled;
    }

    protected virtual void OnRaceStarted() { }

    protected virtual void OnRaceFinished(FinishState state) => FadeOut(DefaultAlpha);

    private void Fade(State state, float target)
    {
        FadeState = state;
        _fadeTime = 0f;
        _fadeTarget = target == DefaultAlpha ? _baseAlpha : target;
    }

    private void ShowParts(bool areShown)
    {
        for (int i = 0; i < Transform.ChildCount; i++)
            Transform.GetChild(i).SceneObject.SetActive(areShown);
    }
}
